#pragma once

#include "common/preferenze/Preferenze.h"
#include "themes/ZelvoTheme.h"

/// The shape of the large tiles, which the user chooses. RiquadroIcona.qml draws one.
class HelperButtons
{
public:
    static ZelvoTheme::Stile getStile()
    {
        return Preferenze::getPreferenzaBoolean(Definizioni::BOTTONI_ROTONDI, Preferenze::BOTTONI_ROTONDI_DEFAULT)
                   ? ZelvoTheme::ROUND_BIG_BUTTON
                   : ZelvoTheme::ROUND_BIG_CORNER_BUTTON;
    }
};
