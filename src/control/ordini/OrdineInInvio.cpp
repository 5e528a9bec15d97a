#include "control/ordini/OrdineInInvio.h"

#include "common/preferenze/Preferenze.h"
#include "control/ciclo/FornitoreInvio.h"
#include "control/ordini/ElencoOrdini.h"
#include "control/ordini/StatiOrdine.h"
#include "objects/clienti/Visita.h"
#include "objects/ordini/Ordine.h"

#include <QHash>

namespace {
/// By id.
QHash<QString, OrdineInInvio::Partenza> &ordiniInViaggio()
{
    static QHash<QString, OrdineInInvio::Partenza> ordini;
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
    // Now, so that they are those of this header whatever is saved later.
    ordine->getRigheTutte(false);
    ordine->getVisita();
    return std::unique_ptr<OrdineInInvio>(new OrdineInInvio(std::move(ordine)));
}

OrdineInInvio::OrdineInInvio(std::shared_ptr<Ordine> ordine) : m_ordine(std::move(ordine))
{
    const std::shared_ptr<Visita> visita = getVisitaAllegata(*m_ordine);
    ordiniInViaggio().insert(m_ordine->getId(),
                             {qint64(m_ordine->getTs()), visita ? visita->getImprontaAllegati() : QString()});
}

OrdineInInvio::~OrdineInInvio()
{
    ordiniInViaggio().remove(m_ordine->getId());
}

std::optional<OrdineInInvio::Partenza> OrdineInInvio::getPartenza(const QString &id)
{
    const auto partenza = ordiniInViaggio().constFind(id);
    return partenza == ordiniInViaggio().cend() ? std::nullopt : std::optional(*partenza);
}

std::shared_ptr<Visita> OrdineInInvio::getVisitaAllegata(const Ordine &ordine)
{
    using D = Definizioni;
    if (!Preferenze::getPreferenzaBoolean(D::INVIO_ALLEGA_VISITA, false, false, ordine.getTipoDocumento()))
        return nullptr;
    // Only the send service takes them.
    const std::shared_ptr<FornitoreInvio> fornitore = FornitoreInvio::getDellAccount();
    return fornitore && fornitore->isCloud() ? ordine.getVisita() : nullptr;
}
