#include "export/formati/DatiExport.h"

#include "common/HelperNumber.h"
#include "control/prezzi/NumeroFinito.h"
#include "objects/ordini/Ordine.h"
#include "objects/ordini/RigaOrdine.h"

using namespace Qt::StringLiterals;

ListaDi<RigaOrdine> DatiExport::getRighe(const Ordine &ordine)
{
    const ListaDi<RigaOrdine> righe = ordine.getRighe();
    RigaOrdine::caricaArticoli(righe);
    return righe;
}

ListaDi<RigaOrdine> DatiExport::getRigheTutte(const Ordine &ordine)
{
    return getRighe(ordine) + ordine.getRigheFuoriMagazzino();
}

double DatiExport::getAcconto(const Ordine &ordine)
{
    return numeroFinito(ordine.getAcconto());
}

double DatiExport::getPercentualeProvvigione(const RigaOrdine &riga, double provvigione)
{
    const double totale = riga.getPrezzoTotaleScontato();
    return totale == 0 ? 0 : HelperNumber::calcolaSconto(totale, totale - provvigione);
}

QString DatiExport::numero(double valore)
{
    return HelperNumber::getTestoCalcolato(valore);
}

QString DatiExport::suUnaRiga(QString testo)
{
    return testo.replace("\r\n"_L1, " "_L1).replace(u'\r', u' ').replace(u'\n', u' ');
}
