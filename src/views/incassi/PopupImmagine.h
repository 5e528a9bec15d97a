#pragma once

#include "views/popups/Popup.h"

#include <QImage>

/// A picture to look at, as large as the screen lets it be.
class PopupImmagine : public Popup
{
    Q_OBJECT
    QML_ELEMENT
    QML_UNCREATABLE("opened by apri")
    Q_PROPERTY(QVariant immagine READ getImmagine CONSTANT) ///< a QImage
    Q_PROPERTY(QSize misura READ getMisura CONSTANT)

public:
    static void apri(const QImage &immagine);

    explicit PopupImmagine(const QImage &immagine);
    QVariant getImmagine() const { return m_immagine; }
    QSize getMisura() const { return m_immagine.size(); }

private:
    QImage m_immagine;
};
