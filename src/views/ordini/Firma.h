#pragma once

#include <QImage>
#include <QLineF>
#include <QQmlEngine>

/// A signature while it is written: the strokes on its pad, and the picture that they make.
class Firma : public QObject
{
    Q_OBJECT
    QML_ELEMENT
    QML_UNCREATABLE("part of PopupFirma2")
    Q_PROPERTY(bool isModificata READ isModificata NOTIFY iniziata)

public:
    static constexpr QRgb COLOR_WHITE = 0xFFFFFF;
    static constexpr QRgb COLORE_TRATTO = 0x404040;
    static constexpr double SPESSORE = 2;
    static constexpr double PADDING_FIRMA = 3; ///< the strokes stay so far from the edges

    /// The pad in points, and the pixels of a point. On a pad that changes, what is written shrinks until it fits.
    void setFoglio(QSizeF misura, double scala);

    void appoggia(QPointF punto) { m_penna = entro(punto); }
    /// Answers the part of the pad that changed.
    QRectF trascina(QPointF punto);

    bool isModificata() const { return !m_tratti.isEmpty(); }
    /// Draws the strokes that touch this part of the pad.
    void disegna(QPainter &pittore, const QRectF &parte) const;
    /// On white, in the pixels of the screen.
    QImage getImmagine() const;

Q_SIGNALS:
    void iniziata();

private:
    QPointF entro(QPointF punto) const;
    static QRectF getIngombro(const QLineF &tratto);

    QList<QLineF> m_tratti;
    QPointF m_penna;
    QSizeF m_misura;
    double m_scala = 1;
};
