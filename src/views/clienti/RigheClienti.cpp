#include "views/clienti/RigheClienti.h"

#include "common/eccezioni/Tenta.h"
#include "objects/clienti/Soggetto.h"

void RigheClienti::setClienti(const std::shared_ptr<ListaClienti> &clienti)
{
    m_clienti = clienti;
    setId(clienti ? clienti->getId() : QStringList());
}

std::shared_ptr<Soggetto> RigheClienti::getCliente(int riga) const
{
    const QString id = getId(riga);
    return id.isEmpty() ? nullptr : m_clienti->getCliente(id);
}

QVariant RigheClienti::getDato(int riga, int) const
{
    std::shared_ptr<Soggetto> cliente;
    const bool isLetto = tenta([&] { cliente = getCliente(riga); });
    if (!cliente) {
        cliente = std::make_shared<Soggetto>();
        cliente->setId(getId(riga));
        if (isLetto)
            Q_EMIT scomparso(cliente->getId());
    }
    return m_mostra(cliente);
}
