#include "export/formati/DatiExport.h"

#include "common/HelperNumber.h"
#include "control/prezzi/NumeroFinito.h"
#include "objects/articoli/Articolo.h"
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

QString DatiExport::getCampoArticolo(const Articolo *articolo, uint numero)
{
    constexpr std::array CAMPI{&Articolo::getCampo1, &Articolo::getCampo2, &Articolo::getCampo3};
    return articolo && numero >= 1 && numero <= CAMPI.size() ? (articolo->*CAMPI[numero - 1])() : QString();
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
