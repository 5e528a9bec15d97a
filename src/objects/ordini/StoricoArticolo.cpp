#include "objects/ordini/StoricoArticolo.h"

#include "objects/clienti/Soggetto.h"

using namespace Qt::StringLiterals;

bool StoricoArticolo::isStoricoSoggetto(const Soggetto &cliente)
{
    if (!cliente.isSalvato())
        return false;
    try {
        return !ResolverGenerico::getInstance()
                    .getValoriCampoQuery(u"SELECT 1 FROM sconti WHERE soggetto = ? AND note LIKE '%|%|%' LIMIT 1"_s,
                                         {cliente.getId()})
                    .isEmpty();
    } catch (const std::exception &) {
        return false;
    }
}
