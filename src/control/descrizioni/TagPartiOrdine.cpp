#include "control/descrizioni/TagPartiOrdine.h"

#include "common/HelperString.h"
#include "common/preferenze/Preferenze.h"
#include "common/preferenze/PreferenzeStatiche.h"
#include "control/account/Modalita.h"
#include "control/descrizioni/TabellaTag.h"
#include "control/descrizioni/ValoriTag.h"
#include "objects/clienti/Soggetto.h"
#include "objects/ordini/Ordine.h"

using namespace Qt::StringLiterals;

namespace tagParti {
using namespace ValoriTag;
using Parti = TagPartiOrdine;

template<auto Lettore>
constexpr QString (*delCliente)(const Parti &) = &di<&Parti::getCliente, Lettore>;
template<auto Lettore>
constexpr QString (*dellaSede)(const Parti &) = &di<&Parti::getSede, Lettore>;

QString getCodiceAgente()
{
    return Preferenze::getPreferenzaString(Definizioni::CODICE_AGENTE_DANEA);
}

QString getCodiceConPrefisso(const Soggetto &cliente)
{
    return cliente.getCodice().isEmpty() ? u""_s : "c_"_L1 + cliente.getCodice();
}

QString getCodiceContabile(const Parti &parti, const Tag &tag)
{
    if (!parti.getCliente())
        return tag.filtra(u""_s);
    const QString codice = tag.filtra(parti.getCliente()->getCodice());
    return codice.isEmpty() ? u"CNEW0001"_s : "CC"_L1 + HelperString::rimpiazzaPrimo(codice, "."_L1, u""_s);
}

QString getAgenteOppureCliente(const Parti &parti)
{
    const QString agente = getCodiceAgente();
    return agente.isEmpty() ? delCliente<&getCodiceConPrefisso>(parti) : agente;
}

/// A customer may have another agent for each company.
QString getAgenteDellOrdine(const Parti &parti)
{
    const Soggetto *cliente = parti.getCliente();
    if (!cliente)
        return getCodiceAgente();
    if (PreferenzeStatiche::isMultiazienda) {
        const QString coppie =
            cliente->getCampoNumero(int(Preferenze::getPreferenzaUInt(Definizioni::MULTIAZIENDA_CAMPO_AGENTE)));
        const QString agente =
            HelperString::cercaElementoChiaveValore(parti.getOrdine().getAzienda(), coppie).value_or(u""_s);
        if (!agente.isEmpty())
            return agente;
    }
    return Modalita::isModalitaCliente() && !cliente->getAgente().isEmpty() ? cliente->getAgente() : getCodiceAgente();
}

const TabellaTag<Parti> &tabella()
{
    using S = Soggetto;
    static const TabellaTag<Parti> tabella{
        // The customer
        {u"cust", delCliente<&S::getDenominazione>},
        {u"deno", delCliente<&S::getDenominazione>},
        {u"codc", delCliente<&S::getCodice>},
        {u"cod9", delCliente<&S::getCodiceNumerico>},
        {u"cocp", delCliente<&getCodiceConPrefisso>},
        {u"cocv", &getCodiceContabile},
        {u"indi", delCliente<&S::getIndirizzo>},
        {u"indc", delCliente<&S::getIndirizzoCompleto>},
        {u"capc", delCliente<&S::getCap>},
        {u"comu", delCliente<&S::getComune>},
        {u"citt", delCliente<&S::getComune>},
        {u"citc", delCliente<&S::getComuneCompleto>},
        {u"prov", delCliente<&S::getProvincia>},
        {u"nazi", delCliente<&S::getNazione>},
        {u"tele", delCliente<&S::getTelefono>},
        {u"cell", delCliente<&S::getCellulare>},
        {u"fax", delCliente<&S::getFax>},
        {u"emai", delCliente<&S::getEmail>},
        {u"pec", delCliente<&S::getPec>},
        {u"piva", delCliente<&S::getPartitaIva>},
        {u"codf", delCliente<&S::getCodiceFiscale>},
        {u"cfel", delCliente<&S::getCodiceFattura>},
        {u"notc", delCliente<&S::getNote>},
        {u"cam1", delCliente<&S::getCampo1>},
        {u"cam2", delCliente<&S::getCampo2>},
        {u"cam3", delCliente<&S::getCampo3>},

        // Where the goods go
        {u"sede", dellaSede<&S::getCodice>},
        {u"sedv", [](const Parti &parti) { return parti.getSede() ? parti.getSede()->getCodice() : u"000"_s; }},
        {u"sedd", dellaSede<&S::getDenominazione>},
        {u"sedi", dellaSede<&S::getIndirizzo>},
        {u"sedm", dellaSede<&S::getIndirizzoCompleto>},
        {u"seda", dellaSede<&S::getCap>},
        {u"sedc", dellaSede<&S::getComune>},
        {u"sedp", dellaSede<&S::getProvincia>},
        {u"sedn", dellaSede<&S::getNazione>},

        // The agent
        {u"cagc", &getAgenteOppureCliente},
        {u"cags", [](const Parti &parti) { return Parti::getAgenteDellUtente(&parti.getOrdine()); }},
        {u"agem", &getAgenteDellOrdine},
    };
    return tabella;
}
} // namespace tagParti

QString TagPartiOrdine::getValore(const Tag &tag) const
{
    return tagParti::tabella().getValore(*this, tag);
}

const Soggetto *TagPartiOrdine::getCliente() const
{
    if (!m_cliente)
        m_cliente = m_ordine.getCliente();
    return m_cliente->get();
}

const Soggetto *TagPartiOrdine::getSede() const
{
    if (!m_sede)
        m_sede = m_ordine.getSede();
    return m_sede->get();
}

QString TagPartiOrdine::getAgenteDellUtente(const Ordine *ordine)
{
    if (Modalita::isModalitaAgente())
        return tagParti::getCodiceAgente();
    const std::shared_ptr<Soggetto> cliente = ordine && Modalita::isModalitaCliente() ? ordine->getCliente() : nullptr;
    return cliente ? cliente->getAgente() : u""_s;
}
