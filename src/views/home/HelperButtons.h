#pragma once

#include "common/preferenze/DellAccount.h"
#include "themes/ZelvoTheme.h"

#include <optional>

/// The shape of the large tiles, which the user chooses. RiquadroIcona.qml draws one.
class HelperButtons
{
public:
    /// None until a tile asks for it. Whoever stores another shape empties it; so does every reload of the settings.
    static inline DellAccount<std::optional<ZelvoTheme::Stile>> styleName{Durata::ricarica()};

    static ZelvoTheme::Stile getStile();
};
