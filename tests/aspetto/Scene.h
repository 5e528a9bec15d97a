#pragma once

#include <QString>

#include <functional>

class FinestraProva;
class QQuickItem;

/// What prove_aspetto draws: every page Foglio*.qml of this folder, every screen that the navigator knows, as a new
/// account sees it, and the scenes that stand in files here: SCENA(name) { what to open }. Each begins in a new
/// process with an empty account.
class Scene
{
public:
    using Apri = void (*)();
    static bool aggiungi(const char *nome, Apri apri);
    /// Shows a page of this folder.
    static void mostraFoglio(const QString &pagina);
    /// What a popup is best seen on.
    static void mostraHome();
    /// The item of that name in what is shown, once it has come to rest.
    static QQuickItem *trova(const QString &nome);
    /// Presses the button of that name, counted from the top.
    static void premi(const QString &nome, int quale = 0);
    static const FinestraProva &getFinestra();
    /// Runs after the last picture.
    static void allaFine(std::function<void()> funzione);
};

#define SCENA(nome)                                                                                                    \
    static void scena_##nome();                                                                                        \
    static const bool aggiunta_##nome = Scene::aggiungi(#nome, scena_##nome);                                          \
    static void scena_##nome()
