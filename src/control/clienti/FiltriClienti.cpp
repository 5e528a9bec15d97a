#include "control/clienti/FiltriClienti.h"

#include "common/testi/MCatalogo.h"
#include "database/ResolverGenerico.h"
#include "objects/clienti/Soggetto.h"

using namespace Qt::StringLiterals;

static QList<FiltroClienti> getFiltroGenerico(Chiave tutti, QLatin1StringView colonna, bool isTutti)
{
    QList<FiltroClienti> filtri;
    if (isTutti)
        filtri.append({u""_s, M::m(tutti)});
    const QString query = u"SELECT %1, COUNT(*) FROM soggetti WHERE %2 AND %1 <> '' GROUP BY %1"_s;
    ResolverGenerico::getInstance().perOgniRiga(
        query.arg(colonna, QLatin1StringView(Soggetto::IN_ELENCO)), {}, [&filtri](const Riga &riga) {
            filtri.append({riga.getTesto(0), riga.getTesto(0) + " ("_L1 + riga.getTesto(1) + u')'});
        });
    std::ranges::stable_sort(filtri, {}, [](const FiltroClienti &filtro) { return filtro.k.toLower(); });
    return filtri;
}

QList<FiltroClienti> FiltriClienti::getFiltri(bool isTutti)
{
    return getFiltroGenerico(MCatalogo::CLIENTI_FILTRI, "gruppo"_L1, isTutti);
}

QList<FiltroClienti> FiltriClienti::getAgenti(bool isTutti)
{
    return getFiltroGenerico(MCatalogo::CLIENTI_AGENTI, "agente"_L1, isTutti);
}

QStringList FiltriClienti::getGruppi()
{
    return ResolverGenerico::getInstance().getValoriCampoQuery(
        u"SELECT DISTINCT gruppo FROM soggetti WHERE gruppo <> '' AND COALESCE(nascosto, 0) = 0"_s);
}
