#include "themes/SettoreFigura.h"

#include "themes/ZelvoTheme.h"

#include <QPainter>
#include <QPainterPath>

SettoreFigura::SettoreFigura()
{
    connect(this, &SettoreFigura::cambiata, this, [this] { update(); });
}

void SettoreFigura::paint(QPainter *pennello)
{
    const QRectF area = boundingRect();
    if (m_parte < 1) {
        QPainterPath settore(area.center());
        // Beyond the corners of the picture, so that only the two straight edges cut it.
        const QRectF fuori = area.adjusted(-area.width(), -area.height(), area.width(), area.height());
        settore.arcTo(fuori, 90, -360 * m_parte);
        pennello->setClipPath(settore);
    }
    const QSize pixel = pennello->combinedTransform().mapRect(area).size().toSize();
    pennello->setRenderHint(QPainter::SmoothPixmapTransform);
    const QImage figura = ZelvoTheme::getInstance().getAtlante().getImmagine(m_figura);
    pennello->drawImage(
        area, AtlanteFigure::tingi(figura.scaled(pixel, Qt::IgnoreAspectRatio, Qt::SmoothTransformation), m_tinta));
}
