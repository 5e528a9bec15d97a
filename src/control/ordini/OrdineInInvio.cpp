#include "control/ordini/OrdineInInvio.h"

#include "control/ordini/ElencoOrdini.h"
#include "control/ordini/StatiOrdine.h"
#include "objects/ordini/Ordine.h"

#include <QHash>

namespace {
/// By id, the time that each row had as its sending began.
QHash<QString, qint64> &ordiniInViaggio()
{
    static QHash<QString, qint64> ordini;
    return ordini;
}
} // namespace

std::unique_ptr<OrdineInInvio> OrdineInInvio::inizia(const QString &id, Scopo scopo)
{
    std::shared_ptr<Ordine> ordine = ordiniInViaggio().contains(id) ? nullptr : ElencoOrdini::getFromId(id);
    if (!ordine)
        return nullptr;
    const bool isInAttesa = scopo == Scopo::Invio
                                ? StatiOrdine::isDaInviare(*ordine)
                                : Definizioni::ORDINE_STATO_INVIATO == ordine->getStato() && ordine->getCloud() == 0;
    if (!isInAttesa)
        return nullptr;
    ordine->getRigheTutte(false); // now, so that they are those of this header whatever is saved later
    return std::unique_ptr<OrdineInInvio>(new OrdineInInvio(std::move(ordine)));
}

OrdineInInvio::OrdineInInvio(std::shared_ptr<Ordine> ordine) : m_ordine(std::move(ordine))
{
    ordiniInViaggio().insert(m_ordine->getId(), qint64(m_ordine->getTs()));
}

OrdineInInvio::~OrdineInInvio()
{
    ordiniInViaggio().remove(m_ordine->getId());
}

std::optional<qint64> OrdineInInvio::getTsIniziale(const QString &id)
{
    const auto ts = ordiniInViaggio().constFind(id);
    return ts == ordiniInViaggio().cend() ? std::nullopt : std::optional(*ts);
}
