#include "control/ordini/ComparatoreDocumenti.h"

#include "common/file/HelperXML.h"
#include "control/ordini/CondizioniOrdini.h"
#include "control/ordini/ElencoOrdini.h"
#include "objects/ordini/Ordine.h"

namespace {
template<class Mappa>
QString cerca(const Mappa &mappa, const typename Mappa::key_type &chiave)
{
    const auto trovato = mappa.find(chiave);
    return trovato == mappa.end() ? QString() : trovato->second;
}
} // namespace

ComparatoreDocumenti::ComparatoreDocumenti()
{
    for (const std::shared_ptr<Ordine> &ordine : CondizioniOrdini().getOrdini()) {
        const Numero numero{ordine->getTipoDocumento(), ordine->getNumeroAssegnato(), ordine->getAgente()};
        m_perId.try_emplace({numero, ordine->getId()}, ordine->getId());
        m_perData.try_emplace({numero, ordine->getData()}, ordine->getId());
    }
}

ComparatoreDocumenti::Numero ComparatoreDocumenti::getNumero(const ElementoXML &xml)
{
    return {HelperXML::getString(xml, "tip"), HelperXML::getString(xml, "num").toLongLong(),
            HelperXML::getString(xml, "age")};
}

void ComparatoreDocumenti::aggiungi(const ElementoXML &xml, const QString &idOrdine)
{
    const Numero numero = getNumero(xml);
    if (const QString id = HelperXML::getString(xml, "id"); !id.isEmpty())
        m_perId.try_emplace({numero, id}, idOrdine);
    m_perData.try_emplace({numero, HelperXML::getDate(xml, "dat")}, idOrdine);
}

std::shared_ptr<Ordine> ComparatoreDocumenti::getDocumento(const ElementoXML &xml) const
{
    const Numero numero = getNumero(xml);
    const QString proprio = cerca(m_perId, {numero, HelperXML::getString(xml, "id")});
    return ElencoOrdini::getFromId(proprio.isEmpty() ? cerca(m_perData, {numero, HelperXML::getDate(xml, "dat")})
                                                     : proprio);
}
