#include "control/aggiunta/RegoleQuantita.h"

#include <algorithm>
#include <cmath>

double RegoleQuantita::dopoPressione(double attuale, double pressioni, double step, Modo modo)
{
    const bool isStep = modo == Modo::Confezioni || (modo == Modo::Minimo && attuale == 0 && pressioni > 0);
    return pulisci(attuale + (isStep ? step : 1) * pressioni);
}

double RegoleQuantita::perEccesso(double quantita, double step)
{
    return step > 0 ? pulisci(std::ceil(pulisci(quantita / step)) * step) : quantita;
}

double RegoleQuantita::aMultipliInteri(double variazione, double step)
{
    return std::copysign(perEccesso(std::abs(variazione), step), variazione);
}

double RegoleQuantita::tronca(double quantita, int decimali)
{
    const double fattore = std::pow(10, std::max(decimali, 0));
    return std::trunc(pulisci(quantita * fattore)) / fattore;
}

RegoleQuantita::Quantita RegoleQuantita::limita(Quantita richiesta, double disponibile)
{
    if (pulisci(richiesta.pagata + richiesta.omaggio) <= disponibile)
        return richiesta;
    const double pagata = std::min(richiesta.pagata, disponibile);
    return {pagata, pulisci(disponibile - pagata)};
}

double RegoleQuantita::pulisci(double valore)
{
    constexpr double FATTORE = 1e9;
    constexpr double SENZA_POLVERE = 1e6; // from here on a double has no room for the ninth decimal
    // Adding 0 turns a negative zero into a plain one.
    return std::abs(valore) < SENZA_POLVERE ? std::round(valore * FATTORE) / FATTORE + 0.0 : valore;
}
