#include "control/articoli/DatiArticolo.h"

#include "common/preferenze/DellAccount.h"
#include "common/preferenze/PreferenzeStatiche.h"
#include "common/testi/M.h"
#include "common/testi/MCatalogo.h"
#include "control/articoli/GestoreCategorie.h"
#include "control/descrizioni/DescrizioniArticoli.h"
#include "database/ResolverGenerico.h"
#include "objects/articoli/ImageDescriptor.h"

#include <QSet>

using namespace Qt::StringLiterals;

namespace {
DellAccount<std::optional<QSet<QString>>> s_articoliConVarianti; ///< their ids
}

bool DatiArticolo::isArticoloVarianti(const ImageDescriptor &articolo)
{
    if (!s_articoliConVarianti) {
        const QStringList id = ResolverGenerico::getInstance().getValoriCampoQuery(
            u"SELECT articolo FROM varianti WHERE variante1 <> '' OR variante2 <> '' OR variante3 <> ''"
            " OR variante4 <> '' OR variante5 <> '' OR variante6 <> '' GROUP BY articolo HAVING COUNT(*) > 1"_s);
        s_articoliConVarianti = QSet<QString>(id.begin(), id.end());
    }
    return s_articoliConVarianti->contains(articolo.getIdArticolo());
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
