#include "control/prezzi/PrezziRiga.h"

#include "common/HelperNumber.h"
#include "common/preferenze/PreferenzeStatiche.h"

double PrezziRiga::unitarioScontato() const
{
    if (sconto == 0 || sconto > 100)
        return HelperNumber::arrotondaIntermedio(prezzo);
    if (PreferenzeStatiche::isCalcoloQuantita && quantita > 1)
        return HelperNumber::arrotondaIntermedio((prezzo * quantita - prezzo * quantita * (sconto / 100)) / quantita);
    return HelperNumber::arrotondaIntermedio(prezzo - prezzo * (sconto / 100));
}

double PrezziRiga::unitarioScontatoIvato() const
{
    const double unitario = unitarioScontato();
    return HelperNumber::arrotondaIntermedio(unitario + unitario * aliquota / 100);
}

double PrezziRiga::unitarioIvato() const
{
    return prezzo + prezzo * aliquota / 100;
}

double PrezziRiga::totaleListino() const
{
    return HelperNumber::arrotondaTotale(quantita * prezzo);
}

double PrezziRiga::totaleScontato() const
{
    if (!PreferenzeStatiche::isCalcoloQuantita)
        return HelperNumber::arrotondaTotale(quantita * unitarioScontato());
    if (sconto == 0 || sconto > 100)
        return totaleListino();
    return HelperNumber::arrotondaTotale(prezzo * quantita - prezzo * quantita * (sconto / 100));
}

double PrezziRiga::totaleIvato() const
{
    const double totale = totaleScontato();
    return HelperNumber::arrotondaTotale(totale + totale * aliquota / 100);
}

double PrezziRiga::getScontoDa(double pieno, int decimali) const
{
    constexpr int DECIMALI_MASSIMI = 6;
    constexpr double ULTIMO = 1e-6;
    const double esatto = (pieno - prezzo) / pieno * 100;
    for (; decimali <= DECIMALI_MASSIMI; ++decimali) {
        const PrezziRiga avuti{pieno, quantita, HelperNumber::arrotonda(esatto, uint(decimali))};
        if (avuti.unitarioScontato() == unitarioScontato() && avuti.totaleScontato() == totaleScontato())
            return avuti.sconto;
    }
    // Half a cent, as of 2.5 kilos at 1.55, is lost to a percentage that was rounded up.
    return HelperNumber::arrotondaDifetto(quantita < 0 ? esatto + ULTIMO : esatto, DECIMALI_MASSIMI);
}
