#include "control/descrizioni/ValoriRiga.h"

#include "common/HelperNumber.h"
#include "common/preferenze/PreferenzeStatiche.h"
#include "control/prezzi/HelperSconto.h"
#include "objects/articoli/Articolo.h"
#include "objects/ordini/RigaOrdine.h"

ValoriRiga::Quantita ValoriRiga::getQuantita(const RigaOrdine &riga)
{
    // Beside a step of its own the line's unit names a pack, while quantity and price are still those of pieces.
    const QString &propria = riga.getUnitadimisuraForzata();
    if (riga.getStepForzato() == 0 && !propria.isEmpty())
        return {riga.getQuantita(), propria};
    return {riga.getQuantita(), riga.getArticolo() ? riga.getArticolo()->getUnitadimisura() : QString()};
}

ValoriRiga::Quantita ValoriRiga::getConfezioni(const RigaOrdine &riga)
{
    const QString &scelta = riga.getUnitadimisuraForzata();
    const bool isScelta = riga.getStepForzato() != 0 && !scelta.isEmpty();
    return {riga.getQuantita() / getPezziPerConfezione(riga),
            isScelta ? scelta : PreferenzeStatiche::descrizioneConfezione};
}

double ValoriRiga::getPezziPerConfezione(const RigaOrdine &riga)
{
    if (riga.getStepForzato() != 0)
        return riga.getStepForzato();
    return riga.getArticolo() ? riga.getArticolo()->getStep() : 1;
}

QList<double> ValoriRiga::getSconti(const RigaOrdine &riga)
{
    QList<double> sconti;
    while (const double sconto = HelperSconto::getScontoLivello(riga.getSconti(), int(sconti.size()) + 1))
        sconti.append(sconto);
    return sconti;
}

double ValoriRiga::getTotaleDopo(const RigaOrdine &riga, const QList<double> &sconti)
{
    double netto = riga.getPrezzo() * riga.getQuantita();
    for (const double sconto : sconti)
        netto -= netto * sconto / 100;
    return HelperNumber::arrotondaTotale(netto);
}

QString ValoriRiga::getScontiEsatti(const RigaOrdine &riga)
{
    const double somma = riga.getScontoLegacy();
    return getTotaleDopo(riga, getSconti(riga)) == getTotaleDopo(riga, {somma})
               ? riga.getSconti()
               : HelperNumber::getTestoCalcolato(somma);
}
