#include "control/descrizioni/DescrizioniRighe.h"

#include "common/HelperNumber.h"
#include "common/preferenze/Preferenze.h"
#include "common/preferenze/PreferenzeStatiche.h"
#include "control/account/Modalita.h"
#include "control/descrizioni/DescrizioniOrdini.h"
#include "control/descrizioni/DescrizioniUnita.h"
#include "control/descrizioni/TabellaTag.h"
#include "control/descrizioni/TagPartiOrdine.h"
#include "control/descrizioni/UscitaDescrizioni.h"
#include "control/descrizioni/ValoriRiga.h"
#include "control/descrizioni/ValoriTag.h"
#include "control/ordini/HelperDisponibilita.h"
#include "control/prezzi/GestoreProvvigioni.h"
#include "control/prezzi/HelperSconto.h"
#include "objects/articoli/Articolo.h"
#include "objects/clienti/Soggetto.h"
#include "objects/ordini/Ordine.h"
#include "objects/ordini/RigaOrdine.h"

#include <QScopedValueRollback>

#include <cmath>

using namespace Qt::StringLiterals;

namespace tagRiga {
using namespace ValoriTag;
using R = RigaOrdine;

// The article

template<auto Lettore, auto Forma = &comeSta>
constexpr QString (*dellArticolo)(const R &) = &di<&R::getArticolo, Lettore, Forma>;

template<uint Numero>
QString variante(const R &riga)
{
    return riga.getVariante(Numero);
}

QString getCodiceSenzaPrefisso(const R &riga, const Tag &tag)
{
    const QString codice = tag.filtra(riga.getCodiceArticolo());
    return codice.sliced(codice.indexOf(u'-') + 1);
}

QString getDescrizioneSenzaVarianti(const R &riga)
{
    return DescrizioniRighe::getVariantiTesto(&riga).isEmpty() ? riga.getDescrizioneArticolo() : u""_s;
}

double getDisponibilita(const R &riga)
{
    return riga.getArticolo() ? riga.getArticolo()->getDisponibilita() : 0;
}

double getAliquotaArticolo(const R &riga)
{
    return riga.getArticolo() ? riga.getArticolo()->getAliquotaiva() : riga.getAliquotaIva();
}

// Quantities

double getPezzi(const R &riga)
{
    return HelperNumber::pulisci(riga.getQuantita() + riga.getQuantitaOmaggio());
}

template<auto Numerico, class Operazione>
QString quantitaConvertita(const R &riga)
{
    const double fattore = (riga.*Numerico)();
    return HelperNumber::rappresentaQuantita(Operazione()(riga.getQuantita(), fattore == 0 ? 1 : fattore));
}

// Prices

/// A price that the user can hide from whoever looks on.
template<auto Lettore, auto Forma>
QString prezzo(const R &riga)
{
    return PreferenzeStatiche::isNascondiPrezzo ? u""_s : valore<Lettore, Forma>(riga);
}

/// The price of one of the units that a number of the article counts. A star marks a discounted whole price.
template<auto Numerico>
QString prezzoDiviso(const R &riga, const Tag &tag)
{
    if (PreferenzeStatiche::isNascondiPrezzo)
        return tag.filtra(u""_s);
    const double scontato = riga.getPrezzoUnitarioScontato();
    if (scontato == 0)
        return tag.filtra(INTERMEDIO(0));
    const auto mostrato = [&riga](double netto) {
        return INTERMEDIO(DescrizioniUnita::prezzo(netto, nullptr, nullptr, riga.getAliquotaIva()));
    };
    const double unita = HelperNumber::arrotondaIntermedio((riga.*Numerico)());
    if (unita > 0)
        return mostrato(scontato / unita);
    const bool isScontato =
        HelperNumber::arrotondaIntermedio(scontato) != HelperNumber::arrotondaIntermedio(riga.getPrezzo());
    return tag.filtra(mostrato(scontato) + (isScontato ? "*"_L1 : ""_L1));
}

double getIva(const R &riga)
{
    return riga.getPrezzoTotaleScontato() * riga.getAliquotaIva() / 100;
}

double getTotaleConIva(const R &riga)
{
    return riga.getPrezzoTotaleScontato() + getIva(riga);
}

double getRiferimento(const R &riga)
{
    const double forzato = HelperDisponibilita::getPrezzoListino(riga.getCodiceForzato());
    return forzato != 0 ? forzato : HelperDisponibilita::getPrezzoListino(riga.getCodiceArticolo());
}

double getRiferimentoIvato(const R &riga)
{
    const double netto = getRiferimento(riga);
    return netto + netto * riga.getAliquotaIva() / 100;
}

// Discounts and commission

/// Programs need all decimals of a discount that leads to a price; people don't.
double perChiLegge(double sconto)
{
    return UscitaDescrizioni::isSuFile() ? sconto : HelperNumber::arrotondaSconto(sconto);
}

template<int Livello>
QString sconto(const R &riga)
{
    return SEMPLICE(perChiLegge(ValoriRiga::getSconti(riga).value(Livello - 1)));
}

QString getSconti(const R &riga)
{
    const QString sconti =
        UscitaDescrizioni::isSuFile()
            ? ValoriRiga::getScontiEsatti(riga)
            : HelperSconto::getScontiTesto(HelperSconto::getScontiNormalizzati(riga.getSconti(), false));
    return HelperSconto::rappresenta(sconti, HelperSconto::TIPO_EXPORT);
}

double getSconto(const R &riga)
{
    return perChiLegge(riga.getScontoLegacy());
}

double getProvvigione(const R &riga)
{
    return GestoreProvvigioni::getProvvigione(nullptr, 0, 0, &riga);
}

double getProvvigionePercentuale(const R &riga)
{
    const double totale = riga.getPrezzoTotaleScontato();
    return totale > 0
               ? HelperNumber::arrotondaSconto(HelperNumber::calcolaSconto(totale, totale - getProvvigione(riga)))
               : 0;
}

double getProvvigioneCapoarea(const R &riga)
{
    const double quota = Preferenze::getPreferenzaNumber(Definizioni::PROVVIGIONI_PERCENTUALE_CAPOAREA);
    return quota > 0 && quota <= 100 ? getProvvigione(riga) * 100 / quota : 0;
}

// The order

/// An export renders an order and then its lines: those need not read it again for every tag.
std::shared_ptr<const Ordine> getOrdine(const R &riga)
{
    const std::shared_ptr<const Ordine> reso = DescrizioniOrdini::getUltimoOrdineReso();
    return reso && reso->isSalvato() && reso->getId() == riga.getIdOrdine() ? reso : riga.getOrdine();
}

template<auto Lettore, auto Forma = &comeSta>
constexpr QString (*dellOrdine)(const R &) = &di<&getOrdine, Lettore, Forma>;
template<auto Lettore, auto Soggetto = &Ordine::getCliente>
constexpr QString (*delCliente)(const R &) = dellOrdine<&di<Soggetto, Lettore, &comeSta, Ordine>>;

static std::optional<bool> s_isUltima; ///< while an export renders a line

QString getUltima(const R &riga)
{
    const std::shared_ptr<const Ordine> ordine = DescrizioniOrdini::getUltimoOrdineReso();
    if (!s_isUltima && !ordine)
        return u""_s;
    return (s_isUltima ? *s_isUltima : ordine->isUltimaRiga(riga)) ? u"1"_s : u"0"_s;
}

double getPosizioneDaZero(const R &riga)
{
    return double(riga.getNumeroRiga()) - 1;
}

const TabellaTag<R> &tabella()
{
    using A = Articolo;
    using S = Soggetto;
    static const TabellaTag<R> tabella{
        // The article
        {u"code", &valore<&R::getCodiceArticolo>},
        {u"codm", &getCodiceSenzaPrefisso},
        {u"codf", &valore<&R::getCodiceForzato>},
        {u"desc", &valore<&R::getDescrizioneArticolo>},
        {u"desv", &getDescrizioneSenzaVarianti},
        {u"barc", dellArticolo<&A::getBarcode>},
        {u"unit", [](const R &riga) { return ValoriRiga::getQuantita(riga).unita; }},
        {u"cam1", dellArticolo<&A::getCampo1>},
        {u"cam2", dellArticolo<&A::getCampo2>},
        {u"cam3", dellArticolo<&A::getCampo3>},
        {u"num1", &valore<&R::getNumerico1, SEMPLICE>},
        {u"num2", &valore<&R::getNumerico2, SEMPLICE>},
        {u"avai", &valore<&getDisponibilita, SEMPLICE>},
        {u"aliq", &valore<&getAliquotaArticolo, SEMPLICE>},
        {u"alir", dellArticolo<&A::getAliquotaiva, TOTALE>},

        // The line
        {u"alif", &valore<&R::getAliquotaIva, SEMPLICE>},
        {u"list", &valore<&R::getListino>},
        {u"note", &valore<&R::getNota>},
        {u"numr", &intero<&R::getNumeroRiga, SEMPLICE>},
        {u"numz", &intero<&getPosizioneDaZero, SEMPLICE>},
        {u"ulti", &getUltima},
        {u"vars", [](const R &riga) { return DescrizioniUnita::getDescrizioneVarianti(riga); }},
        {u"var1", &variante<1>},
        {u"var2", &variante<2>},
        {u"var3", &variante<3>},
        {u"var4", &variante<4>},
        {u"var5", &variante<5>},
        {u"var6", &variante<6>},

        // Quantities and free goods
        {u"qtyo", &valore<&R::getQuantita, QUANTITA>},
        {u"qtyn", &valore<&R::getQuantita, SEMPLICE>},
        {u"qtyi", [](const R &riga) { return SEMPLICE(std::trunc(riga.getQuantita())); }},
        {u"qtyt", &valore<&getPezzi, SEMPLICE>},
        {u"qttr", &valore<&getPezzi, QUANTITA>},
        {u"step", &valore<&ValoriRiga::getPezziPerConfezione, SEMPLICE>},
        {u"qtyu", [](const R &riga) { return QUANTITA(ValoriRiga::getConfezioni(riga).numero); }},
        {u"qtm1", &quantitaConvertita<&R::getNumerico1, std::multiplies<>>},
        {u"qtm2", &quantitaConvertita<&R::getNumerico2, std::multiplies<>>},
        {u"qtd1", &quantitaConvertita<&R::getNumerico1, std::divides<>>},
        {u"qtd2", &quantitaConvertita<&R::getNumerico2, std::divides<>>},
        {u"omaq", &intero<&R::getQuantitaOmaggio, SEMPLICE>},
        {u"omai", &intero<&R::getAliquotaIvaOmaggio, SEMPLICE>},
        {u"omat", [](const R &riga) { return riga.getTipoOmaggio(); }},
        {u"omtf", [](const R &riga) { return riga.getTipoOmaggio(true); }},

        // The price of one
        {u"pric", &prezzo<&R::getPrezzo, SEMPLICE>},
        {u"prir", &prezzo<&R::getPrezzo, INTERMEDIO>},
        {u"pris", &prezzo<&R::getPrezzoUnitarioScontato, SEMPLICE>},
        {u"pref", &prezzo<&R::getPrezzoUnitarioScontato, SEMPLICE>},
        {u"prei", &prezzo<&R::getPrezzoUnitarioScontato, INTERMEDIO>},
        {u"priu", &prezzo<&R::getPrezzoUnitarioScontato, INTERMEDIO>},
        {u"prii", &prezzo<&R::getPrezzoUnitarioScontatoIvato, SEMPLICE>},
        {u"prri", &prezzo<&R::getPrezzoUnitarioScontatoIvato, INTERMEDIO>},
        {u"prd1", &prezzoDiviso<&R::getNumerico1>},
        {u"prd2", &prezzoDiviso<&R::getNumerico2>},
        {u"prle", &prezzo<&getRiferimento, INTERMEDIO>},
        {u"prli", &prezzo<&getRiferimentoIvato, INTERMEDIO>},
        {u"prln", [](const R &riga) { return SEMPLICE(HelperNumber::arrotondaIntermedio(getRiferimento(riga))); }},

        // Totals
        {u"prit", &prezzo<&R::getPrezzoTotaleScontato, TOTALE>},
        {u"prtn", &prezzo<&R::getPrezzoTotaleScontato, ARROTONDATO>},
        {u"prti", &prezzo<&R::getPrezzoTotaleIvato, TOTALE>},
        {u"prtb", &prezzo<&R::getPrezzoTotaleIvato, ARROTONDATO>},
        {u"toti", &valore<&getTotaleConIva, ARROTONDATO>},
        {u"totr", &valore<&getTotaleConIva, TOTALE>},
        {u"ivar", &valore<&getIva, TOTALE>},
        {u"ivat", &valore<&getIva, SEMPLICE>},

        // Discounts and commission
        {u"scon", &valore<&R::getScontoLegacy, SCONTO>},
        {u"scor", &valore<&getSconto, SEMPLICE>},
        {u"scos", &getSconti},
        {u"scrs", [](const R &riga) { return getSconti(riga).replace(u'.', u','); }},
        {u"sco1", &sconto<1>},
        {u"sco2", &sconto<2>},
        {u"sco3", &sconto<3>},
        {u"sco4", &sconto<4>},
        {u"sco5", &sconto<5>},
        {u"sco6", &sconto<6>},
        {u"sco7", &sconto<7>},
        {u"sco8", &sconto<8>},
        {u"prov", &valore<&getProvvigione, SEMPLICE>},
        {u"prop", &valore<&getProvvigionePercentuale, SEMPLICE>},
        {u"proc", &valore<&getProvvigioneCapoarea, SEMPLICE>},

        // The order and its parties
        {u"ordn", dellOrdine<&Ordine::getNumeroOrdine, SEMPLICE>},
        {u"ordd", dellOrdine<&Ordine::getData, DATA>},
        {u"orde", dellOrdine<&Ordine::getDataPrevistaOppureOrdine, DATA>},
        {u"ordo", dellOrdine<&Ordine::getNota>},
        {u"ords", delCliente<&S::getCodice, &Ordine::getSede>},
        {u"sede", delCliente<&S::getCodice, &Ordine::getSede>},
        {u"ordb", delCliente<&S::getCodice>},
        {u"ordc", delCliente<&S::getDenominazione>},
        {u"soga", delCliente<&S::getCap>},
        {u"sogc", delCliente<&S::getComune>},
        {u"sogi", delCliente<&S::getIndirizzo>},
        {u"sogr", delCliente<&S::getProvincia>},
        {u"sogf", delCliente<&S::getCodiceFiscale>},
        {u"sogp", delCliente<&S::getPartitaIva>},
        {u"cagc", [](const R &) { return Modalita::getCodiceAgenteOppureCliente(); }},
        {u"cags", [](const R &riga) { return TagPartiOrdine::getAgenteDellUtente(getOrdine(riga).get()); }},
        {u"sezi", [](const R &) { return Preferenze::getPreferenzaString(Definizioni::SEZIONALE); }},
        {u"seza",
         [](const R &riga) { return DescrizioniOrdini::getSezionaleAgenteOAnagrafica(getOrdine(riga).get()); }},
    };
    return tabella;
}
} // namespace tagRiga

QString DescrizioniRighe::elaboraRigaOrdine(const QString &modello, const RigaOrdine &riga,
                                            std::optional<bool> isUltima)
{
    const QScopedValueRollback ultima(tagRiga::s_isUltima, isUltima);
    return tagRiga::tabella().rendi(modello, riga);
}

QString DescrizioniRighe::elaboraRigaOrdineInterno(const RigaOrdine &riga, const Tag &tag)
{
    return tagRiga::tabella().getValore(riga, tag);
}

QString DescrizioniRighe::getVariantiTesto(const RigaOrdine *riga)
{
    if (!riga)
        return u""_s;
    QStringList valori;
    for (const QString &valore : riga->getVarianti()) {
        if (!valore.isEmpty())
            valori += valore;
    }
    return valori.join(PreferenzeStatiche::separatoreVariantiTesto);
}
