#include "control/aggiunta/RegoleQuantita.h"

#include "common/HelperNumber.h"

#include <algorithm>
#include <cmath>

double RegoleQuantita::dopoPressione(double attuale, double pressioni, double step, Modo modo)
{
    const bool isStep = modo == Modo::Confezioni || (modo == Modo::Minimo && attuale == 0 && pressioni > 0);
    return HelperNumber::pulisci(attuale + (isStep ? step : 1) * pressioni);
}

double RegoleQuantita::perEccesso(double quantita, double step)
{
    return step > 0 && quantita > 0 ? HelperNumber::pulisci(std::ceil(HelperNumber::pulisci(quantita / step)) * step)
                                    : quantita;
}

double RegoleQuantita::primaDiArrotondare(double quantita, double step, int decimali)
{
    const double minima = quantita - step + std::pow(10, -std::max(decimali, 0));
    const bool isMultiplo = step > 0 && quantita > 0 && perEccesso(quantita, step) == HelperNumber::pulisci(quantita);
    return isMultiplo ? std::min(minima, quantita) : quantita;
}

double RegoleQuantita::aMultipliInteri(double variazione, double step)
{
    return std::copysign(perEccesso(std::abs(variazione), step), variazione);
}

double RegoleQuantita::tronca(double quantita, int decimali)
{
    const double fattore = std::pow(10, std::max(decimali, 0));
    return std::trunc(HelperNumber::pulisci(quantita * fattore)) / fattore;
}

QList<double> RegoleQuantita::ripartisci(double quantita, const QList<double> &confezioni)
{
    if (confezioni.size() == 1)
        return {quantita};
    if (quantita < 0) {
        QList<double> parti = ripartisci(-quantita, confezioni);
        std::ranges::transform(parti, parti.begin(), [](double parte) { return 0 - parte; });
        return parti;
    }
    QList<double> prime;
    const double step = confezioni[0], massimo = tronca(quantita / step, 0);
    for (double numero = massimo; numero >= 0; --numero) {
        const double meno = HelperNumber::pulisci((massimo - numero) * step);
        if (meno > 0 && perEccesso(meno, confezioni[1]) == meno) // from here on the rests recur
            break;
        const double sua = HelperNumber::pulisci(numero * step);
        const QList<double> parti =
            QList{sua} + ripartisci(HelperNumber::pulisci(quantita - sua), confezioni.sliced(1));
        if (perEccesso(parti.last(), confezioni.last()) == parti.last())
            return parti;
        if (prime.isEmpty())
            prime = parti;
    }
    return prime;
}

RegoleQuantita::Quantita RegoleQuantita::limita(Quantita richiesta, double disponibile)
{
    if (HelperNumber::pulisci(richiesta.pagata + richiesta.omaggio) <= disponibile)
        return richiesta;
    const double pagata = std::min(richiesta.pagata, disponibile);
    return {pagata, HelperNumber::pulisci(disponibile - pagata)};
}
