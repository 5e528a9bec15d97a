#include "views/ordini/Firma.h"

#include <QPainter>

void Firma::setFoglio(QSizeF misura, double scala)
{
    if (misura.width() <= 2 * PADDING_FIRMA || misura.height() <= 2 * PADDING_FIRMA)
        return;
    m_misura = misura;
    m_scala = scala;
    double fattore = 1;
    for (const QLineF &tratto : std::as_const(m_tratti)) {
        fattore = std::min({fattore, (misura.width() - PADDING_FIRMA) / std::max(tratto.x1(), tratto.x2()),
                            (misura.height() - PADDING_FIRMA) / std::max(tratto.y1(), tratto.y2())});
    }
    for (QLineF &tratto : m_tratti)
        tratto = {tratto.p1() * fattore, tratto.p2() * fattore};
}

QPointF Firma::entro(QPointF punto) const
{
    return {std::max(PADDING_FIRMA, std::min(punto.x(), m_misura.width() - PADDING_FIRMA)),
            std::max(PADDING_FIRMA, std::min(punto.y(), m_misura.height() - PADDING_FIRMA))};
}

QRectF Firma::trascina(QPointF punto)
{
    punto = entro(punto);
    if (m_penna == punto)
        return {};
    m_tratti.emplaceBack(std::exchange(m_penna, punto), punto);
    if (m_tratti.size() == 1)
        Q_EMIT iniziata();
    return getIngombro(m_tratti.last());
}

QRectF Firma::getIngombro(const QLineF &tratto)
{
    return QRectF(tratto.p1(), tratto.p2()).normalized().adjusted(-SPESSORE, -SPESSORE, SPESSORE, SPESSORE);
}

void Firma::disegna(QPainter &pittore, const QRectF &parte) const
{
    pittore.setRenderHint(QPainter::Antialiasing);
    pittore.setPen(QPen(QColor(COLORE_TRATTO), SPESSORE, Qt::SolidLine, Qt::RoundCap));
    for (const QLineF &tratto : m_tratti) {
        if (getIngombro(tratto).intersects(parte))
            pittore.drawLine(tratto);
    }
}

QImage Firma::getImmagine() const
{
    QImage immagine((m_misura * m_scala).toSize(), QImage::Format_RGB32);
    immagine.fill(QColor(COLOR_WHITE));
    QPainter pittore(&immagine);
    pittore.scale(m_scala, m_scala);
    disegna(pittore, QRectF({}, m_misura));
    pittore.end();
    return immagine;
}
