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
    for (;; ++decimali) {
        const double percentuale = HelperNumber::arrotonda((pieno - prezzo) / pieno * 100, uint(decimali));
        const PrezziRiga avuti{pieno, quantita, percentuale};
        if (decimali >= DECIMALI_MASSIMI
            || (avuti.unitarioScontato() == unitarioScontato() && avuti.totaleScontato() == totaleScontato()))
            return percentuale;
    }
}
