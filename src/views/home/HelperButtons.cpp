#include "views/home/HelperButtons.h"

#include "common/dispositivo/Properties.h"
#include "common/preferenze/Preferenze.h"

namespace {
// Of a tile on a screen that lies across
constexpr int LATO_MASSIMO = 240;
constexpr int LATO_MINIMO = 112;
} // namespace

ZelvoTheme::Stile HelperButtons::getStile()
{
    if (!styleName) {
        const bool isTondo =
            Preferenze::getPreferenzaBoolean(Definizioni::BOTTONI_ROTONDI, Preferenze::BOTTONI_ROTONDI_DEFAULT);
        styleName = isTondo ? ZelvoTheme::ROUND_BIG_BUTTON : ZelvoTheme::ROUND_BIG_CORNER_BUTTON;
    }
    return *styleName;
}

MisureRiquadri HelperButtons::disponi(const QSizeF &area, int aria, int quanti)
{
    const int larghezza = int(area.width());
    const int altezza = int(area.height());
    const int spazio = larghezza * aria / 100;
    MisureRiquadri griglia{.spazio = spazio};
    griglia.colonne = Properties::getInstance()->isTablet() ? 3 : 2;
    griglia.lato = (larghezza - 4 * spazio) / griglia.colonne;
    if (larghezza > altezza) {
        // So wide a screen would show one row of them: they lie side by side, as large as all of them have room.
        griglia.lato = 0;
        for (int colonne = 1; colonne <= quanti; ++colonne) {
            const int righe = (quanti + colonne - 1) / colonne;
            const int lato = std::min((larghezza - spazio) / colonne, (altezza - spazio) / righe) - spazio;
            if (lato > griglia.lato) {
                griglia.lato = lato;
                griglia.colonne = colonne;
            }
        }
        griglia.lato = std::min(griglia.lato, LATO_MASSIMO);
        if (griglia.lato < LATO_MINIMO) {
            griglia.lato = LATO_MINIMO;
            griglia.colonne = std::max(1, (larghezza - spazio) / (griglia.lato + spazio));
        }
    }
    return griglia;
}
