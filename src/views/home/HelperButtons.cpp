#include "views/home/HelperButtons.h"

#include "common/preferenze/Preferenze.h"

ZelvoTheme::Stile HelperButtons::getStile()
{
    if (!styleName) {
        const bool isTondo =
            Preferenze::getPreferenzaBoolean(Definizioni::BOTTONI_ROTONDI, Preferenze::BOTTONI_ROTONDI_DEFAULT);
        styleName = isTondo ? ZelvoTheme::ROUND_BIG_BUTTON : ZelvoTheme::ROUND_BIG_CORNER_BUTTON;
    }
    return *styleName;
}
