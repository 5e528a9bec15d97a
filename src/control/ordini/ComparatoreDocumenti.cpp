#include "control/ordini/ComparatoreDocumenti.h"

#include "control/ordini/CondizioniOrdini.h"
#include "control/ordini/ElencoOrdini.h"
#include "objects/ordini/Ordine.h"

ComparatoreDocumenti::ComparatoreDocumenti()
{
    for (const std::shared_ptr<Ordine> &ordine : CondizioniOrdini().getOrdini())
        m_id.try_emplace({ordine->getTipoDocumento(), ordine->getNumeroAssegnato(), ordine->getAgente()},
                         ordine->getId());
}

std::shared_ptr<Ordine> ComparatoreDocumenti::getDocumento(const QString &tipo, qint64 numero,
                                                           const QString &agente) const
{
    const auto trovato = m_id.find({tipo, numero, agente});
    return trovato == m_id.end() ? nullptr : ElencoOrdini::getFromId(trovato->second);
}
