#include "export/formati/FornitoreFileSimpleTXT.h"

#include "common/file/HelperFile.h"
#include "control/account/Modalita.h"
#include "export/formati/DatiExport.h"
#include "objects/clienti/Soggetto.h"
#include "objects/ordini/Ordine.h"
#include "objects/ordini/RigaOrdine.h"

using namespace Qt::StringLiterals;
using namespace DatiExport;

QString FornitoreFileSimpleTXT::componiNome(const Ordine &ordine)
{
    esigiAgente(Modalita::getCodiceAgenteOppureCliente());
    return esigiCliente(ordine)->getCodice() + u'_' + getNumero(ordine) + ".txt"_L1;
}

void FornitoreFileSimpleTXT::scrivi(const Ordine &ordine, const QString &file)
{
    // The receiver counts characters, and an emoji is one.
    const auto largo = [](const QString &valore, int larghezza) {
        std::u32string caratteri = suUnaRiga(valore).toStdU32String();
        caratteri.resize(larghezza, U' ');
        return QString::fromStdU32String(caratteri);
    };
    QString testo;
    for (const auto &riga : getRighe(ordine)) {
        testo += largo(riga->getCodiceArticolo(), 20) + largo(numero(riga->getQuantita()), 10)
                 + largo(riga->getNota(), 100) + "\r\n"_L1;
    }
    HelperFile::scriviByteSuFile(file, testo.toUtf8());
}
