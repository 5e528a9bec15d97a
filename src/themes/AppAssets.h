#pragma once

#include "common/preferenze/Chiave.h"
#include "themes/AtlanteFigure.h"
#include "themes/Icone.h"

#include <functional>
#include <future>

/// The icons of the application, and two full pictures, by their names.
class AppAssets
{
public:
#define COSTANTE(nome, file, fonte) CHIAVE_COME(nome, file);
    ICONE(COSTANTE)
#undef COSTANTE
    CHIAVE_COME(IMMAGINE_CATALOGO, "immaginecatalogo");
    CHIAVE_COME(IMMAGINE_ORDINI, "immagineordini");

    static AppAssets &instance();

    /// Reads the icons beside the running program, then calls on the GUI thread. Pictures that are missing stop
    /// nothing.
    void loadResources(std::function<void()> completato);
    /// A null picture when there is none of this name.
    static QImage getTexture(const QString &nome);
    /// The icons themselves, as soon as they are read.
    const AtlanteFigure &getIcone();

private:
    AppAssets() = default;

    std::shared_future<AtlanteFigure> m_icone;
};
