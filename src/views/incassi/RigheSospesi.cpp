#include "views/incassi/RigheSospesi.h"

#include "common/preferenze/PreferenzeStatiche.h"
#include "control/descrizioni/GestoreDescrizioni.h"
#include "objects/clienti/Sospeso.h"

namespace {
bool isDaIncassare(const Sospeso &sospeso)
{
    return PreferenzeStatiche::isIncassi && sospeso.getSaldo() != 0;
}
} // namespace

void RigheSospesi::setSospesi(const ListaDi<Sospeso> &sospesi)
{
    beginResetModel();
    m_sospesi = sospesi;
    m_scelti.clear();
    endResetModel();
}

bool RigheSospesi::scegli(int riga)
{
    const std::shared_ptr<Sospeso> sospeso = m_sospesi.value(riga);
    if (!sospeso || !isDaIncassare(*sospeso))
        return false;
    if (!m_scelti.removeOne(sospeso))
        m_scelti.append(sospeso);
    Q_EMIT dataChanged(index(riga), index(riga), {IsScelto});
    return true;
}

QHash<int, QByteArray> RigheSospesi::roleNames() const
{
    return {{Scadenza, "scadenza"},
            {Riferimento, "riferimento"},
            {Dare, "dare"},
            {Avere, "avere"},
            {Saldo, "saldo"},
            {IsScaduto, "isScaduto"},
            {IsSceglibile, "isSceglibile"},
            {IsScelto, "isScelto"}};
}

QVariant RigheSospesi::getDato(int riga, int ruolo) const
{
    const Sospeso &sospeso = *m_sospesi.at(riga);
    switch (Ruolo(ruolo)) {
    case Scadenza:
        return GestoreDescrizioni::interpretaSospesoData(sospeso);
    case Riferimento:
        return GestoreDescrizioni::interpretaSospesoRiferimento(sospeso).trimmed();
    case Dare:
        return GestoreDescrizioni::interpretaSospesoDare(sospeso);
    case Avere:
        return GestoreDescrizioni::interpretaSospesoAvere(sospeso);
    case Saldo:
        return GestoreDescrizioni::interpretaSospesoSaldo(sospeso);
    case IsScaduto:
        return sospeso.isScaduto();
    case IsSceglibile:
        return isDaIncassare(sospeso);
    case IsScelto:
        return m_scelti.contains(m_sospesi.at(riga));
    }
    return {};
}
