#include "control/descrizioni/DescrizioniClienti.h"

#include "common/HelperDate.h"
#include "common/HelperNumber.h"
#include "common/preferenze/Preferenze.h"
#include "common/testi/MCatalogo.h"
#include "control/account/Modalita.h"
#include "control/clienti/ElencoClienti.h"
#include "control/clienti/SediCliente.h"
#include "control/descrizioni/TabellaTag.h"
#include "control/ordini/UltimiOrdini.h"
#include "control/prezzi/HelperSconto.h"
#include "objects/clienti/Soggetto.h"
#include "objects/clienti/Sospeso.h"
#include "objects/ordini/Ordine.h"

using namespace Qt::StringLiterals;
using P = PreferenzeStatiche;

namespace {
template<auto Lettore>
QString campo(const Soggetto &cliente)
{
    return (cliente.*Lettore)();
}

template<int Livello>
QString sconto(const Soggetto &cliente)
{
    return HelperNumber::getTesto(HelperSconto::getScontoLivello(cliente.getSconti(), Livello));
}

/// A field of the customer's first branch.
template<auto Lettore>
QString campoPrimaSede(const Soggetto &cliente)
{
    const ListaDi<Soggetto> sedi = SediCliente::getSedi(cliente, false);
    return sedi.isEmpty() ? u""_s : campo<Lettore>(*sedi.first());
}

QString getCodiceAgente(const Soggetto &cliente)
{
    if (Modalita::isModalitaAgente())
        return Preferenze::getPreferenzaString(Definizioni::CODICE_AGENTE_DANEA);
    return Modalita::isModalitaCliente() ? cliente.getAgente() : u""_s;
}

QString getCodiceTraParentesi(const Soggetto &cliente)
{
    return cliente.getCodice().isEmpty() ? u""_s : u'(' + cliente.getCodice() + u')';
}

QString getDenominazioneVirgola(const Soggetto &cliente)
{
    return cliente.getDenominazione().isEmpty() ? u""_s : cliente.getDenominazione() + ", "_L1;
}

QString getIndirizzoFatture(const Soggetto &cliente, const Tag &)
{
    return Tag::lasciaIntero(cliente.getCodiceFattura().isEmpty() ? cliente.getPec() : cliente.getCodiceFattura());
}

QString getFatturato(const Soggetto &cliente)
{
    if (!P::mappaIdFatturatoCliente)
        ElencoClienti::getMappaFatturato();
    const auto fatturato = P::mappaIdFatturatoCliente->constFind(cliente.getId());
    return fatturato == P::mappaIdFatturatoCliente->cend() ? u"0"_s : HelperNumber::rappresentaTotale(*fatturato);
}

QString getSospesoTraParentesi(const Soggetto &cliente)
{
    return cliente.getSospeso() == 0
               ? u""_s
               : " ("_L1 + P::valuta + u' ' + HelperNumber::rappresentaTotale(cliente.getSospeso()) + u')';
}

QString getUltimoOrdine(const Soggetto &cliente)
{
    const std::shared_ptr<Ordine> ordine = UltimiOrdini::getUltimoOrdine(cliente);
    return ordine ? HelperDate::getDMY(ordine->getData()) : u""_s;
}

const TabellaTag<Soggetto> &tabella()
{
    using S = Soggetto;
    static const TabellaTag<Soggetto> tabella{
        // Who it is
        {u"code", &campo<&S::getCodice>},
        {u"codc", &campo<&S::getCodice>},
        {u"codp", &getCodiceTraParentesi},
        {u"cod9", &campo<&S::getCodiceNumerico>},
        {u"deno", &campo<&S::getDenominazione>},
        {u"desc", &campo<&S::getDenominazione>},
        {u"denv", &getDenominazioneVirgola},
        {u"note", &campo<&S::getNote>},
        {u"cam1", &campo<&S::getCampo1>},
        {u"cam2", &campo<&S::getCampo2>},
        {u"cam3", &campo<&S::getCampo3>},
        {u"cags", &getCodiceAgente},

        // Where it is
        {u"indi", &campo<&S::getIndirizzo>},
        {u"citt", &campo<&S::getComune>},
        {u"comu", &campo<&S::getComune>},
        {u"citc", &campo<&S::getComuneCompleto>},
        {u"cap", &campo<&S::getCap>},
        {u"capc", &campo<&S::getCap>},
        {u"prov", &campo<&S::getProvincia>},
        {u"nazi", &campo<&S::getNazione>},
        {u"dens", &campoPrimaSede<&S::getDenominazione>},
        {u"inds", &campoPrimaSede<&S::getIndirizzo>},

        // How to reach it
        {u"tel", &campo<&S::getTelefono>},
        {u"cell", &campo<&S::getCellulare>},
        {u"fax", &campo<&S::getFax>},
        {u"emai", &campo<&S::getEmail>},
        {u"pec", &campo<&S::getPec>},

        // Invoices and payments
        {u"piva", &campo<&S::getPartitaIva>},
        {u"codf", &campo<&S::getCodiceFiscale>},
        {u"cfel", &campo<&S::getCodiceFattura>},
        {u"cfe", &campo<&S::getCodiceFattura>},
        {u"cfep", &getIndirizzoFatture},
        {u"banc", &campo<&S::getBanca>},
        {u"iban", &campo<&S::getIban>},

        // Prices
        {u"list", &campo<&S::getListino>},
        {u"scos", &campo<&S::getSconti>},
        {u"scon",
         [](const S &cliente) { return HelperNumber::getTesto(HelperSconto::getSconto(cliente.getSconti())); }},
        {u"sco1", &sconto<1>},
        {u"sco2", &sconto<2>},
        {u"sco3", &sconto<3>},

        // Business done
        {u"fatt", &getFatturato},
        {u"sosc", [](const S &cliente) { return HelperNumber::rappresentaTotale(Sospeso::getSaldoCliente(cliente)); }},
        {u"sosp", [](const S &cliente) { return HelperNumber::rappresentaTotale(cliente.getSospeso()); }},
        {u"sosq", &getSospesoTraParentesi},
        {u"ulto", &getUltimoOrdine},
    };
    return tabella;
}

const QString &getModelloElenco()
{
    const QString &ordinamento = ElencoClienti::getOrdinamento();
    if (Soggetto::XML_COMUNE == ordinamento || Soggetto::XML_PROVINCIA == ordinamento)
        return P::descrizioneClienteOrdinaCitta;
    if (Soggetto::XML_CAP == ordinamento)
        return P::descrizioneClienteOrdinaCap;
    if (MCatalogo::CLIENTI_FATTURATO == ordinamento)
        return P::descrizioneClienteOrdinaFatturato;
    return P::descrizioneCliente;
}
} // namespace

QString DescrizioniClienti::rendiSoggetto(const QString &modello, const Soggetto &cliente)
{
    return tabella().rendi(modello, cliente);
}

QString DescrizioniClienti::interpretaSoggetto(const Soggetto &cliente, const QString &modello)
{
    return rendiSoggetto(modello.isEmpty() ? getModelloElenco() : modello, cliente);
}

QString DescrizioniClienti::interpretaSede(const Soggetto &sede)
{
    return rendiSoggetto(Preferenze::getPreferenzaString(Definizioni::DESCRIZIONE_SEDE), sede);
}
