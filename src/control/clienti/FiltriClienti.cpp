#include "control/clienti/FiltriClienti.h"

#include "common/testi/M.h"
#include "common/testi/MCatalogo.h"
#include "database/ResolverGenerico.h"
#include "objects/clienti/Soggetto.h"

using namespace Qt::StringLiterals;

static QList<FiltroClienti> getFiltroGenerico(Chiave tutti, const QString &query, bool isTutti)
{
    QList<FiltroClienti> filtri;
    if (isTutti)
        filtri.append({u""_s, M::m(tutti)});
    ResolverGenerico::getInstance().perOgniRiga(query, {}, [&filtri](const Riga &riga) {
        filtri.append({riga.getTesto(0), riga.getTesto(0) + " ("_L1 + riga.getTesto(1) + u')'});
    });
    std::ranges::stable_sort(filtri, {}, [](const FiltroClienti &filtro) { return filtro.k.toLower(); });
    return filtri;
}

QList<FiltroClienti> FiltriClienti::getFiltri(bool isTutti)
{
    return getFiltroGenerico(MCatalogo::CLIENTI_FILTRI,
                             "SELECT gruppo, COUNT(*) FROM soggetti WHERE "_L1 + QLatin1StringView(Soggetto::IN_ELENCO)
                                 + " AND gruppo <> '' GROUP BY gruppo"_L1,
                             isTutti);
}

QList<FiltroClienti> FiltriClienti::getAgenti(bool isTutti)
{
    return getFiltroGenerico(MCatalogo::CLIENTI_AGENTI,
                             "SELECT agente, COUNT(*) FROM soggetti WHERE "_L1 + QLatin1StringView(Soggetto::IN_ELENCO)
                                 + " AND agente <> '' GROUP BY agente"_L1,
                             isTutti);
}

QStringList FiltriClienti::getGruppi()
{
    return ResolverGenerico::getInstance().getValoriCampoQuery(
        u"SELECT DISTINCT gruppo FROM soggetti WHERE gruppo <> '' AND COALESCE(nascosto, 0) = 0"_s);
}
