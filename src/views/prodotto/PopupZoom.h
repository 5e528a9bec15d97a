#pragma once

#include "views/popups/Popup.h"

#include <QRectF>

/// A picture over the whole screen, to be moved and enlarged.
class PopupZoom : public Popup
{
    Q_OBJECT
    QML_ELEMENT
    QML_UNCREATABLE("opened by its screen")
    Q_PROPERTY(QString immagine MEMBER m_immagine CONSTANT)
    Q_PROPERTY(QRectF partenza MEMBER m_partenza CONSTANT) ///< where in the window it grows from

public:
    PopupZoom(const QString &immagine, const QRectF &partenza)
        : Popup(QStringLiteral("PopupZoomPage")), m_immagine(immagine), m_partenza(partenza)
    { }

private:
    QString m_immagine;
    QRectF m_partenza;
};
