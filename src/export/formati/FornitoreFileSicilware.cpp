#include "export/formati/FornitoreFileSicilware.h"

#include "common/HelperDate.h"
#include "common/file/HelperFile.h"
#include "common/preferenze/Preferenze.h"
#include "export/formati/DatiExport.h"
#include "objects/articoli/Articolo.h"
#include "objects/clienti/Soggetto.h"
#include "objects/ordini/Ordine.h"
#include "objects/ordini/RigaOrdine.h"

using namespace Qt::StringLiterals;
using namespace DatiExport;
using D = Definizioni;

QString FornitoreFileSicilware::componiNome(const Ordine &ordine)
{
    const QString agente = esigiAgente(Preferenze::getPreferenzaString(D::CODICE_AGENTE_DANEA));
    return QStringList{esigiCliente(ordine)->getCodice(), HelperDate::getYMD(ordine.getData()), agente,
                       getNumero(ordine)}
               .join(u'_')
           + ".vbo"_L1;
}

void FornitoreFileSicilware::scrivi(const Ordine &ordine, const QString &file)
{
    QString testo;
    for (const auto &riga : getRigheTutte(ordine)) {
        const Articolo *articolo = riga->getArticolo().get();
        const QStringList campi{
            articolo ? oppure(articolo->getBarcode(), articolo->getCodice()) : QString(),
            numero(riga->getQuantita()),
            numero(riga->getPrezzoUnitarioIvato()),
            numero(riga->getScontoLegacy()),
            u"0"_s,
        };
        testo += campi.join(u'\t') + "\r\n"_L1;
    }
    HelperFile::scriviByteSuFile(file, testo.toUtf8());
}
