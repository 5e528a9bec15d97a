#include "control/clienti/ListaClienti.h"

#include "objects/clienti/Soggetto.h"

ListaClienti::ListaClienti(const QStringList &id)
{
    m_voci.reserve(id.size());
    for (const QString &uno : id)
        m_voci.append({uno});
}

std::shared_ptr<Soggetto> ListaClienti::getCliente(qsizetype posizione)
{
    Voce &voce = m_voci[posizione];
    if (!voce.cliente)
        voce.cliente = ResolverGenerico::getInstance().getOggetto<Soggetto>(voce.id);
    return voce.cliente;
}
