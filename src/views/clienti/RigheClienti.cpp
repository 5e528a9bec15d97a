#include "views/clienti/RigheClienti.h"

#include "common/eccezioni/Tenta.h"
#include "objects/clienti/Soggetto.h"

RigheClienti::RigheClienti(Mostra mostra) : m_mostra(std::move(mostra))
{
    connect(this, &RigheClienti::scomparso, this, &RigheClienti::rimuovi, Qt::QueuedConnection);
}

void RigheClienti::setClienti(std::shared_ptr<ListaClienti> clienti)
{
    beginResetModel();
    m_clienti = std::move(clienti);
    endResetModel();
}

std::shared_ptr<Soggetto> RigheClienti::getCliente(int riga) const
{
    return riga >= 0 && riga < rowCount() ? m_clienti->getCliente(riga) : nullptr;
}

QString RigheClienti::getId(int riga) const
{
    return riga >= 0 && riga < rowCount() ? m_clienti->getId(riga) : QString();
}

void RigheClienti::rimuovi(const QString &idCliente)
{
    for (int riga = 0; riga < rowCount(); ++riga) {
        if (m_clienti->getId(riga) != idCliente)
            continue;
        beginRemoveRows({}, riga, riga);
        m_clienti->rimuovi(riga);
        endRemoveRows();
        return;
    }
}

int RigheClienti::getNumeroRighe() const noexcept
{
    return !m_clienti ? 0 : int(m_clienti->size());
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
