#pragma once

#include <QString>

/// What prove_aspetto draws: every page Foglio*.qml of this folder, every screen that the navigator knows, as a new
/// account sees it, and the scenes that stand in files here: SCENA(name) { what to open }
class Scene
{
public:
    using Apri = void (*)();
    static bool aggiungi(const char *nome, Apri apri);
    /// Shows a page of this folder.
    static void mostraFoglio(const QString &pagina);
};

#define SCENA(nome)                                                                                                    \
    static void scena_##nome();                                                                                        \
    static const bool aggiunta_##nome = Scene::aggiungi(#nome, scena_##nome);                                          \
    static void scena_##nome()
