#include "export/formati/FornitoreFileSimpleCSV.h"

#include "common/file/HelperFile.h"
#include "common/preferenze/Preferenze.h"
#include "control/account/Modalita.h"
#include "control/descrizioni/GestoreDescrizioni.h"
#include "export/formati/DatiExport.h"
#include "objects/ordini/Ordine.h"
#include "objects/ordini/RigaOrdine.h"

using namespace Qt::StringLiterals;
using namespace DatiExport;
using D = Definizioni;

QString FornitoreFileSimpleCSV::componiNome(const Ordine &ordine)
{
    const QString modello =
        Preferenze::getPreferenzaString(D::DESCRIZIONE_EXPORTCSV_NOMEFILE, u"ordini_[coda]_[nume].csv"_s);
    if (modello.contains("[coda]"_L1))
        esigiAgente(Modalita::getCodiceAgenteOppureCliente());
    return GestoreDescrizioni::elaboraOrdine(modello, &ordine);
}

void FornitoreFileSimpleCSV::scrivi(const Ordine &ordine, const QString &file)
{
    const QString intestazione =
        Preferenze::getPreferenzaString(D::DESCRIZIONE_EXPORTCSV_INTESTAZIONE, u"CODICE;QUANTITA;SCONTO"_s);
    const QString modello = Preferenze::getPreferenzaString(D::DESCRIZIONE_EXPORTCSV_RIGA, u"[code];[qtyn];[scor]"_s);
    const UscitaDescrizioni uscita({.isSuUnaRiga = true}); // a line break in a note would begin another record
    QString testo = GestoreDescrizioni::elaboraOrdine(intestazione, &ordine);
    if (!testo.isEmpty())
        testo += "\r\n"_L1;
    const ListaDi<RigaOrdine> righe = getRighe(ordine);
    for (const auto &riga : righe)
        testo += GestoreDescrizioni::elaboraRigaOrdine(modello, *riga, riga == righe.last()) + "\r\n"_L1;
    HelperFile::scriviByteSuFile(file, testo.toUtf8());
}
