#include "control/articoli/DatiArticolo.h"

#include "common/preferenze/DellAccount.h"
#include "common/preferenze/PreferenzeStatiche.h"
#include "common/testi/MCatalogo.h"
#include "control/articoli/GestoreCategorie.h"
#include "control/descrizioni/DescrizioniArticoli.h"
#include "database/ResolverGenerico.h"
#include "objects/articoli/ImageDescriptor.h"

using namespace Qt::StringLiterals;

namespace {
DellAccount<QHash<QString, bool>> s_articoliConVarianti; ///< by id, for those that were asked about
}

bool DatiArticolo::isArticoloVarianti(const ImageDescriptor &articolo)
{
    // One article at a time: the first tiles must not wait for a pass over all variants.
    const QString &id = articolo.getIdArticolo();
    if (!s_articoliConVarianti.contains(id)) {
        const uint varianti = ResolverGenerico::getInstance().eseguiQueryUpdate(
            u"SELECT COUNT(*) AS numero FROM (SELECT 1 FROM varianti WHERE articolo = ? AND (variante1 <> ''"
            " OR variante2 <> '' OR variante3 <> '' OR variante4 <> '' OR variante5 <> '' OR variante6 <> '') LIMIT 2)"_s,
            {id});
        s_articoliConVarianti.insert(id, varianti > 1);
    }
    return s_articoliConVarianti.value(id);
}

QString DatiArticolo::getCodiceDaIdCache(const QString &id, const QString &predefinito)
{
    if (!PreferenzeStatiche::cacheCodiciDaId) {
        QHash<QString, QString> codici;
        GestoreCategorie::getInstance().getValoriMappa(codici, GestoreCategorieInterface::MAPPA_CODICI_DA_ID);
        PreferenzeStatiche::cacheCodiciDaId = std::move(codici);
    }
    return PreferenzeStatiche::cacheCodiciDaId->value(id, predefinito);
}

QString DatiArticolo::getDescrizioneDisponibilita(const ImageDescriptor &articolo)
{
    if (articolo.getDisponibilitaReale() == -1)
        return M::m(MCatalogo::ORDINA_ARTICOLO_DISPONIBILE);
    return articolo.getDisponibilitaReale() == articolo.getDisponibilita()
               ? DescrizioniArticoli::interpretaDisponibilita(articolo)
               : DescrizioniArticoli::interpretaDisponibilitaStimata(articolo);
}

void DatiArticolo::svuotaDatiArticolo()
{
    s_articoliConVarianti.svuota();
}
