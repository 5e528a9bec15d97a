#include "views/rapporti/ScalaGrafico.h"

#include "common/HelperNumber.h"

#include <array>
#include <cmath>
#include <numbers>

ScalaGrafico::ScalaGrafico(const QList<std::shared_ptr<SoggettoRapporto>> &serie)
{
    if (!serie.isEmpty() && !serie.first()->graphicValues.isEmpty())
        m_minimo = m_massimo = serie.first()->graphicValues.constFirst().value;
    for (const std::shared_ptr<SoggettoRapporto> &una : serie) {
        if (!una->isVisibile)
            continue;
        m_isVisibile = true;
        m_colonne = una->graphicValues;
        for (const GraphicValue &punto : std::as_const(m_colonne)) {
            m_minimo = std::min(m_minimo, punto.value);
            m_massimo = std::max(m_massimo, punto.value);
        }
    }
    m_isSottoZero = m_minimo < 0;
    const double margine = m_massimo == m_minimo ? 1 : (m_massimo - m_minimo) * MARGINE_VERTICALE;
    m_minimo -= margine;
    m_massimo += margine;
}

bool ScalaGrafico::isDisegnabile() const
{
    return m_isVisibile && std::isnormal(m_massimo - m_minimo);
}

double ScalaGrafico::getPassoColonne() const
{
    return (m_area.width() - 2 * MARGINE_ORIZZONTALE) / double(std::max<qsizetype>(m_colonne.size() - 1, 1));
}

QList<double> ScalaGrafico::getLivelli() const
{
    const double cima = roundTopValue(m_massimo);
    const double passo = std::max(std::trunc(cima / (LINEE_GRIGLIA - 1)), 1.0);
    const double fondo = m_isSottoZero ? m_minimo : std::max(m_minimo, 0.0); // there is no "-1 visits"
    QList<double> livelli;
    for (int linea = 0; linea < LINEE_GRIGLIA; ++linea) {
        if (const double valore = cima - linea * passo; valore <= m_massimo && valore >= fondo)
            livelli.append(valore);
    }
    return livelli;
}

double ScalaGrafico::getX(qsizetype colonna) const
{
    return m_area.left() + MARGINE_ORIZZONTALE + getPassoColonne() * double(colonna);
}

double ScalaGrafico::getY(double valore) const
{
    return m_area.bottom() - (valore - m_minimo) / (m_massimo - m_minimo) * m_area.height();
}

QPolygonF ScalaGrafico::getCurva(const QList<GraphicValue> &punti) const
{
    static const auto salita = [] {
        std::array<double, PEZZI_PER_SEGMENTO + 1> quote{};
        for (int pezzo = 0; pezzo <= PEZZI_PER_SEGMENTO; ++pezzo)
            quote.at(pezzo) = (1 - std::cos(std::numbers::pi * pezzo / PEZZI_PER_SEGMENTO)) / 2;
        return quote;
    }();

    QPolygonF curva;
    curva.reserve(punti.size() * PEZZI_PER_SEGMENTO);
    for (qsizetype i = 0; i < punti.size(); ++i) {
        const QPointF a(getX(i), getY(punti.at(i).value));
        if (i > 0) {
            const QPointF da = curva.last();
            for (int pezzo = 1; pezzo < PEZZI_PER_SEGMENTO; ++pezzo) {
                curva.append({std::lerp(da.x(), a.x(), double(pezzo) / PEZZI_PER_SEGMENTO),
                              std::lerp(da.y(), a.y(), salita.at(pezzo))});
            }
        }
        curva.append(a);
    }
    return curva;
}

double ScalaGrafico::roundTopValue(double valore)
{
    const double potenza = std::pow(10, HelperNumber::rappresenta(std::trunc(valore), 0).size() - 1);
    return potenza * (std::trunc(valore / potenza) + 1);
}
