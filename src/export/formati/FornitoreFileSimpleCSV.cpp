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

namespace {
/// Stands for a ";" that the template itself puts into a value, to make two columns of it. No text holds it.
constexpr QChar POSTO_DEL_SEPARATORE = QChar(0xFDD1);

QString segnaSeparatori(const QString &modello)
{
    static const QRegularExpression sostituto(u";regexr=(.+?)(?:;regexm=[01])?;regexend"_s);
    QString segnato = modello;
    for (const QRegularExpressionMatch &trovato : sostituto.globalMatch(modello)) {
        for (qsizetype i = trovato.capturedStart(1); i < trovato.capturedEnd(1); ++i) {
            if (modello[i] == u';')
                segnato[i] = POSTO_DEL_SEPARATORE;
        }
    }
    return segnato;
}
} // namespace

QString FornitoreFileSimpleCSV::componiNome(const Ordine &ordine)
{
    const QString modello = Preferenze::getPreferenzaString(D::DESCRIZIONE_EXPORTCSV_NOMEFILE);
    if (modello.contains("[coda]"_L1))
        esigiAgente(Modalita::getCodiceAgenteOppureCliente());
    return GestoreDescrizioni::elaboraOrdine(modello, &ordine);
}

void FornitoreFileSimpleCSV::scrivi(const Ordine &ordine, const QString &file)
{
    const QString intestazione =
        segnaSeparatori(Preferenze::getPreferenzaString(D::DESCRIZIONE_EXPORTCSV_INTESTAZIONE));
    const QString modello = segnaSeparatori(Preferenze::getPreferenzaString(D::DESCRIZIONE_EXPORTCSV_RIGA));
    const UscitaDescrizioni uscita({.isCampoCSV = true}); // a note must not begin another record or column
    QString testo = GestoreDescrizioni::elaboraOrdine(intestazione, &ordine);
    if (!testo.isEmpty())
        testo += "\r\n"_L1;
    const ListaDi<RigaOrdine> righe = getRighe(ordine);
    for (const auto &riga : righe)
        testo += GestoreDescrizioni::elaboraRigaOrdine(modello, *riga, riga == righe.last()) + "\r\n"_L1;
    HelperFile::scriviByteSuFile(file, testo.replace(POSTO_DEL_SEPARATORE, u';').toUtf8());
}
