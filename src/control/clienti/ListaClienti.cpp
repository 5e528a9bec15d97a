#include "control/clienti/ListaClienti.h"

#include "objects/clienti/Soggetto.h"

std::shared_ptr<Soggetto> ListaClienti::getCliente(const QString &id)
{
    std::shared_ptr<Soggetto> &cliente = m_letti[id];
    if (!cliente)
        cliente = ResolverGenerico::getInstance().getOggetto<Soggetto>(id);
    return cliente;
}
