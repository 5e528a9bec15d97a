#pragma once

#include "common/preferenze/Chiave.h"
#include "themes/AtlanteFigure.h"
#include "themes/Icone.h"

#include <optional>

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

    /// Begins to read the icons. Pictures that are missing stop nothing.
    void loadResources();
    /// A null picture when there is none of this name.
    static QImage getTexture(const QString &nome);
    /// The icons themselves.
    const AtlanteFigure &getIcone();

private:
    AppAssets() = default;

    std::optional<AtlanteFigure> m_icone;
};
