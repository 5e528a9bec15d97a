#include "views/ordini/TavolettaFirma.h"

#include <QPainter>
#include <QQuickWindow>

TavolettaFirma::TavolettaFirma(QQuickItem *genitore) : QQuickPaintedItem(genitore)
{
    setAcceptedMouseButtons(Qt::LeftButton);
    setKeepMouseGrab(true); // a stroke must not scroll what the pad lies in
    setKeepTouchGrab(true);
    connect(this, &QQuickItem::widthChanged, this, &QQuickItem::polish);
    connect(this, &QQuickItem::heightChanged, this, &QQuickItem::polish);
}

void TavolettaFirma::updatePolish()
{
    if (m_firma)
        m_firma->setFoglio(size(), window()->effectiveDevicePixelRatio());
    update();
}

void TavolettaFirma::paint(QPainter *pittore)
{
    if (m_firma)
        m_firma->disegna(*pittore, pittore->hasClipping() ? pittore->clipBoundingRect() : boundingRect());
}

void TavolettaFirma::trascina(QPointF punto)
{
    if (const QRectF parte = m_firma ? m_firma->trascina(punto) : QRectF(); !parte.isEmpty())
        update(parte.toAlignedRect());
}
