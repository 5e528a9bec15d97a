#include "geo/SoggettoMappa.h"

#include "database/ResolverGenerico.h"
#include "objects/clienti/Soggetto.h"

std::shared_ptr<Soggetto> SoggettoMappa::leggi() const
{
    return ResolverGenerico::getInstance().getOggetto<Soggetto>(id);
}
