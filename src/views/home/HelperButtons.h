#pragma once

#include "themes/ZelvoTheme.h"

#include <optional>

/// The shape of the large tiles, which the user chooses. RiquadroIcona.qml draws one.
class HelperButtons
{
public:
    /// None until a tile asks for it. Whoever stores another shape empties it; so does every reload of the settings.
    static inline std::optional<ZelvoTheme::Stile> styleName;

    static ZelvoTheme::Stile getStile();
};
