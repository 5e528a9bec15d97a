#include "themes/DensitaSchermo.h"

#include "themes/ZelvoTheme.h"

#include <QQuickWindow>

void DensitaSchermo::itemChange(ItemChange cambio, const ItemChangeData &valore)
{
    if (cambio == ItemDevicePixelRatioHasChanged)
        ZelvoTheme::getInstance().setDensita(valore.realValue);
    else if (cambio == ItemSceneChange && valore.window)
        ZelvoTheme::getInstance().setDensita(valore.window->effectiveDevicePixelRatio());
    QQuickItem::itemChange(cambio, valore);
}
