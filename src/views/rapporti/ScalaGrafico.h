#pragma once

#include "objects/rapporti/SoggettoRapporto.h"

#include <QPolygonF>
#include <QRectF>

/// Where the values of a chart lie in an area: its scale, its columns, its grid and its curves.
class ScalaGrafico
{
public:
    static constexpr double MARGINE_VERTICALE = 0.2; ///< of the range, below it and above it
    static constexpr double MARGINE_ORIZZONTALE = 30;
    static constexpr int PEZZI_PER_SEGMENTO = 15;
    static constexpr int LINEE_GRIGLIA = 11;

    ScalaGrafico() = default;
    explicit ScalaGrafico(const QList<std::shared_ptr<SoggettoRapporto>> &serie);
    void setArea(const QRectF &area) { m_area = area; }

    /// False when no series is shown, or the values are beyond what can be drawn.
    bool isDisegnabile() const;
    const QRectF &getArea() const { return m_area; }
    double getMinimo() const { return m_minimo; }
    double getMassimo() const { return m_massimo; }
    /// The points of the last series that is shown: every series is drawn on their columns.
    const QList<GraphicValue> &getColonne() const { return m_colonne; }
    double getPassoColonne() const;
    /// The values of the horizontal lines that fall within the chart, from the top.
    QList<double> getLivelli() const;

    double getX(qsizetype colonna) const;
    double getY(double valore) const;
    /// The line through the points, which leaves and reaches each of them level.
    QPolygonF getCurva(const QList<GraphicValue> &punti) const;

    /// The next number above that has one digit and then zeros: 2000 for 1234.5.
    static double roundTopValue(double valore);

private:
    bool m_isVisibile = false;
    bool m_isSottoZero = false;
    double m_minimo = 0;
    double m_massimo = 100;
    QList<GraphicValue> m_colonne;
    QRectF m_area;
};
