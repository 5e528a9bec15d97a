#pragma once

#include <QImage>
#include <QPolygonF>

/// Draws lines that only ever go to the right, round at their joints and ends, into an opaque picture. Knowing that, it
/// goes over the picture once, column by column: many times faster than a painter, which first builds a line's outline.
class Pennello
{
public:
    /// All measures are in the units of the picture's device pixel ratio.
    Pennello(QImage &tela, bool isSfumato);

    void traccia(const QPolygonF &linea, double spessore, QRgb colore) const;
    void disco(QPointF centro, double raggio, QRgb colore) const { traccia({centro, centro}, 2 * raggio, colore); }

private:
    QImage &m_tela;
    bool m_isSfumato;
};
