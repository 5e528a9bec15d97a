#pragma once

#include "common/preferenze/DellAccount.h"
#include "themes/ZelvoTheme.h"

#include <QSizeF>

#include <optional>

/// The shape of the large tiles, which the user chooses, and their size. RiquadroIcona.qml draws one.
class HelperButtons
{
public:
    /// None until a tile asks for it. Whoever stores another shape empties it; so does every reload of the settings.
    static inline DellAccount<std::optional<ZelvoTheme::Stile>> styleName{Durata::ricarica()};

    static ZelvoTheme::Stile getStile();

    struct Griglia
    {
        int colonne = 1;
        int lato = 0;
    };
    /// How so many tiles lie on a page, with that much room between them.
    static Griglia disponi(const QSizeF &area, int spazio, int quanti);
};
