#include "export/formati/FornitoreFileEsolver.h"

#include "common/HelperDate.h"
#include "common/HelperNumber.h"
#include "common/HelperString.h"
#include "common/file/HelperFile.h"
#include "control/account/Modalita.h"
#include "control/descrizioni/ValoriRiga.h"
#include "export/formati/DatiExport.h"
#include "objects/clienti/Soggetto.h"
#include "objects/ordini/Ordine.h"
#include "objects/ordini/RigaOrdine.h"

using namespace Qt::StringLiterals;
using namespace DatiExport;

namespace {
/// A record from its fields that are not empty, each with its position from 1.
QString getRecordEsolver(std::initializer_list<std::pair<int, QString>> campi)
{
    QStringList record(29);
    for (const auto &[posizione, valore] : campi)
        record[posizione - 1] = valore;
    return record.join(u';') + "\r\n"_L1;
}

/// The format has no quoting: nothing in a text may look like the end of a field or of a record.
QString tagliaEsolver(const QString &testo, int lunghezza)
{
    return HelperString::limita(suUnaRiga(testo).replace(u';', u','), lunghezza);
}
} // namespace

QString FornitoreFileEsolver::componiNome(const Ordine &ordine)
{
    const QString agente = esigiAgente(Modalita::getCodiceAgenteOppureCliente());
    esigiCliente(ordine);
    return "ordine_"_L1 + agente + u'_' + getNumero(ordine) + ".csv"_L1;
}

void FornitoreFileEsolver::scrivi(const Ordine &ordine, const QString &file)
{
    const std::shared_ptr<Soggetto> cliente = esigiCliente(ordine);
    const QString numeroOrdine = getNumero(ordine);
    QString testo = getRecordEsolver({
        {1, u"TES"_s},
        {2, u"0"_s},
        {3, u"1"_s},
        {4, HelperDate::getDMYnumerico(ordine.getData())},
        {5, numeroOrdine.size() == 9 ? numeroOrdine.last(5) : numeroOrdine.left(7)}, // nine digits begin with the year
        {6, u"710"_s},
        {7, tagliaEsolver(oppure(cliente->getCodice(), u"*"_s), 8)},
        {8, tagliaEsolver(Modalita::getCodiceAgenteOppureCliente(), 8)},
        {9, tagliaEsolver(cliente->getIndirizzo(), 70)},
        {10, tagliaEsolver(cliente->getCap(), 7)},
        {11, tagliaEsolver(cliente->getComune(), 25)},
        {13, tagliaEsolver(cliente->getProvincia(), 2)},
        {15, HelperNumber::rappresenta(ordine.getScontoPercentuale(), 2)},
        {18, tagliaEsolver(ordine.getNota(), 500)},
    });
    const QString consegna = HelperDate::getDMYnumerico(ordine.getDataPrevistaOppureOrdine());
    for (const auto &riga : getRighe(ordine)) {
        const auto &[quantita, unita] = ValoriRiga::getQuantita(*riga);
        testo += getRecordEsolver({
            {1, u"RIG"_s},
            {3, u"1"_s},
            {19, u"1"_s},
            {20, tagliaEsolver(riga->getCodiceArticolo(), 25)},
            {21, tagliaEsolver(unita, 2)},
            {22, u"0,0000"_s},
            {23, u"0,0000"_s},
            {24, HelperNumber::rappresenta(quantita, 4)},
            {25, HelperNumber::rappresenta(riga->getPrezzo(), 6)},
            {26, HelperNumber::rappresenta(riga->getScontoLegacy(), 4)},
            {29, consegna},
        });
    }
    HelperFile::scriviByteSuFile(file, testo.toUtf8());
}
