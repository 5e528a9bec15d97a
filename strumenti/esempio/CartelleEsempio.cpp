#include "Esempio.h"

QString Esempio::getCartella()
{
    return QStringLiteral(ZELVO_ESEMPIO_AZIENDA);
}

QString Esempio::getCartellaFigure()
{
    return QStringLiteral(ZELVO_ESEMPIO_FIGURE);
}
