#include "control/aggiunta/AggiuntaRegole.h"

#include "common/HelperNumber.h"
#include "common/preferenze/PreferenzeStatiche.h"
#include "control/account/Modalita.h"
#include "control/aggiunta/AggiuntaPrezzi.h"
#include "control/aggiunta/Immissione.h"
#include "control/articoli/GestoreCategorie.h"
#include "control/ordini/OrdineCorrente.h"
#include "control/prezzi/GestoreSconti.h"
#include "objects/articoli/Articolo.h"
#include "objects/articoli/ArticoloOrdinabile.h"
#include "objects/articoli/ImageDescriptor.h"
#include "objects/articoli/Listino.h"
#include "objects/ordini/RigaOrdine.h"

using namespace Qt::StringLiterals;

namespace {
using Voce = Immissione::Voce;
using Termini = CalcoloPrezzo::Termini;

/// Of all articles of a group, as it is entered or else as the order has it.
double getQuantitaDelGruppo(const Voce &voce, const QString &gruppo)
{
    const ListaDi<RigaOrdine> righe = OrdineCorrente::getRigheAttuali();
    RigaOrdine::caricaArticoli(righe);
    const auto isDelGruppo = [&](const auto &oggetto) {
        return oggetto->getArticolo() && oggetto->getArticolo()->getGruppo() == gruppo && !oggetto->isOmaggio();
    };
    double quantita = 0;
    for (const std::shared_ptr<ArticoloOrdinabile> &unita : voce.unita)
        quantita += isDelGruppo(unita) ? unita->getQuantitaAggiunta() : 0;
    for (const std::shared_ptr<RigaOrdine> &riga : righe) {
        const auto isSua = [&](const auto &unita) { return riga->riguarda(*unita); };
        if (isDelGruppo(riga) && std::ranges::none_of(voce.unita, isSua))
            quantita += riga->getQuantita();
    }
    return HelperNumber::pulisci(quantita);
}

/// The quantity by which a unit's discounts are chosen.
double getQuantitaPerSconti(const Voce &voce, const ArticoloOrdinabile &unita, const ImageDescriptor &tessera)
{
    if (!PreferenzeStatiche::isListiniQuantitaGruppi || tessera.getGruppo().isEmpty())
        return voce.getQuantita(unita.getId());
    return getQuantitaDelGruppo(voce, tessera.getGruppo());
}

/// What the article itself costs, whatever the unit's own price is.
double getPrezzoComune(ArticoloOrdinabile unita)
{
    const double proprio = unita.getPrezzoApplicabile();
    unita.setPrezzo(0);
    const double comune = unita.getPrezzoApplicabile();
    return comune != 0 ? comune : proprio;
}

CalcoloPrezzo::Articolo getArticolo(const Voce &voce, const ArticoloOrdinabile &unita, const Accordo &accordo,
                                    const Listino *scelto)
{
    const bool isDellArticolo = voce.isDellArticolo(&unita);
    const double proprio = unita.getPrezzoVariante(accordo.listino);
    const double delListino = scelto ? scelto->getPrezzo() : 0;
    CalcoloPrezzo::Articolo articolo{
        .prezzo = proprio, .isProprio = isDellArticolo && proprio != 0, .listino = accordo.listino};
    // Articles of one picture or group may have their prices in different lists.
    if (accordo.listino.isEmpty())
        articolo.listino = Listino::getCheVale(*unita.getArticolo(), OrdineCorrente::getCodiceListinoCorrente());
    else if (!articolo.isProprio)
        articolo.prezzo = delListino != 0  ? delListino
                          : isDellArticolo ? accordo.prezzoListino // the list has it no longer
                                           : 0;
    if (articolo.prezzo == 0)
        articolo.prezzo = unita.getPrezzoApplicabile();
    // Goods that the company has no price for any longer are not given away. A price that was given needs none.
    if (articolo.prezzo == 0 && accordo.tipo != Accordo::Tipo::Prezzo && accordo.tipo != Accordo::Tipo::PrezzoNetto)
        articolo.prezzo = accordo.prezzoListino;
    const bool isAltroComune = articolo.isProprio && !PreferenzeStatiche::isListiniQuantitaNetto;
    articolo.comune = !isAltroComune ? articolo.prezzo : delListino != 0 ? delListino : getPrezzoComune(unita);
    return articolo;
}

CalcoloPrezzo::Domanda getDomanda(const ArticoloOrdinabile &unita, const Accordo &accordo)
{
    const Voce &voce = Immissione::get().voce;
    const std::shared_ptr<ImageDescriptor> tessera = AggiuntaRegole::getTessera(unita);
    const std::shared_ptr<Listino> scelto =
        accordo.listino.isEmpty() ? nullptr : Listino::getListino(unita.getArticolo().get(), accordo.listino);
    const CalcoloPrezzo::Articolo articolo = getArticolo(voce, unita, accordo, scelto.get());
    const std::shared_ptr<RigaOrdine> riga = voce.righe.value(&unita);
    const QString presenti = riga ? riga->getSconti() : QString();
    const auto getRegole = [=](double quantita, double pezzi) {
        return GestoreSconti::getScontiTuttiNonFiltrati(*tessera, quantita, pezzi, articolo.prezzo, presenti,
                                                        articolo.listino);
    };
    const std::optional<double> massimo = scelto && scelto->isFisso() ? std::optional(0.0) : std::nullopt;
    CalcoloPrezzo::Domanda domanda{.articolo = articolo,
                                   .quantita = getQuantitaPerSconti(voce, unita, *tessera),
                                   .pezzi = unita.getQuantitaAggiunta(),
                                   .accordo = accordo,
                                   .regole = getRegole,
                                   .impostazioni = GestoreSconti::getImpostazioni(*tessera, massimo)};
    if (!PreferenzeStatiche::isIgnoraScontomax)
        domanda.impostazioni.scontoConsentito = AggiuntaPrezzi::getScontoConsentito(unita.getScontomax());
    return domanda;
}
} // namespace

void AggiuntaRegole::calcolaScontoIniziale()
{
    Voce &voce = Immissione::get().voce;
    if (!voce.articolo)
        return;
    std::optional<Accordo> comune;
    double prezzoListino = 0;
    for (const std::shared_ptr<ArticoloOrdinabile> &unita : std::as_const(voce.unita)) {
        const std::shared_ptr<RigaOrdine> riga = voce.righe.value(unita.get());
        if (!riga || riga->getRigheImportate().isEmpty() || unita->isOmaggio()) // free goods tell no price
            continue;
        Accordo suo = Accordo::di(*riga, voce.listinoOrdine);
        if (riga->getAccordo().isEmpty())
            suo = misura(*unita, suo);
        voce.accordi.insert(unita.get(), suo);
        if (voce.isDellArticolo(unita.get()) && (prezzoListino == 0 || unita->getPrezzoVariante(suo.listino) == 0))
            prezzoListino = suo.prezzoListino; // not what one size costs alone
        if (suo.isDiUna)
            continue;
        comune = !comune || comune->isLoStesso(suo) ? suo : Accordo();
        voce.idComune = unita->getId();
    }
    voce.comune = comune.value_or(Accordo());
    voce.comune.prezzoListino = prezzoListino;
    if (const QString &listino = voce.comune.listino; !listino.isEmpty()) {
        voce.listino = std::make_shared<Listino>();
        voce.listino->setCodice(listino);
        voce.listino->setPrezzo(voce.comune.prezzoListino);
    }
    mostraTermini();
}

void AggiuntaRegole::calcolaScontoInizialeIgnoraRighe()
{
    Immissione::get().voce.dai({});
}

void AggiuntaRegole::cambiataQuantitaArticoli(ArticoloOrdinabile &unita)
{
    if (unita.getArticolo())
        mostraTermini();
}

void AggiuntaRegole::mostraTermini()
{
    Voce &voce = Immissione::get().voce;
    if (const std::shared_ptr<ArticoloOrdinabile> prima = voce.getPrima())
        voce.termini = getTermini(*prima).value_or(Termini());
}

std::shared_ptr<ImageDescriptor> AggiuntaRegole::getTessera(const ArticoloOrdinabile &unita)
{
    Voce &voce = Immissione::get().voce;
    if (unita.getId() == voce.articolo->getIdArticolo())
        return voce.articolo;
    std::shared_ptr<ImageDescriptor> &sua = voce.altreTessere[unita.getId()];
    if (!sua)
        sua = GestoreCategorie::getTessere(u"articoli.id = ?"_s, {unita.getId()}).value(0, voce.articolo);
    return sua;
}

std::optional<Termini> AggiuntaRegole::getTermini(const ArticoloOrdinabile &unita)
{
    const Voce &voce = Immissione::get().voce;
    // A further pack costs what the line of its unit does.
    const ListaDi<ArticoloOrdinabile> tutte = voce.unita + voce.intero;
    const auto sua = std::ranges::find_if(tutte, [&](const auto &altra) { return altra->isCloneDi(unita); });
    if (!voce.articolo || sua == tutte.end())
        return {};
    if (!voce.isPrezzoFermo(sua->get()))
        return prezza(**sua);
    const RigaOrdine &riga = *voce.righe.value(sua->get());
    return Termini{riga.getPrezzo(), riga.getSconti(), riga.getListino()};
}

Termini AggiuntaRegole::prezza(const ArticoloOrdinabile &unita)
{
    const CalcoloPrezzo::Domanda domanda = getDomanda(unita, getAccordo(unita));
    if (!PreferenzeStatiche::scontiDatiOpzionali.isEmpty())
        GestoreSconti::scriviDatiOpzionali(*getTessera(unita), domanda.regole(domanda.quantita, domanda.pezzi));
    const Termini scelti = CalcoloPrezzo::calcola(domanda);
    if (!Modalita::isModalitaCliente() || domanda.accordo.isLoStesso({}))
        return scelti;
    // Whoever orders for himself never pays more for having chosen than by his own terms.
    const Termini suoi = getDaSole(unita, {});
    return suoi.prezzo != 0 && suoi.getUnitario() < scelti.getUnitario() ? suoi : scelti;
}

Termini AggiuntaRegole::getDaSole(const ArticoloOrdinabile &unita, Accordo accordo)
{
    accordo.tipo = Accordo::Tipo::Niente;
    return CalcoloPrezzo::getDaSole(getDomanda(unita, accordo));
}

Accordo AggiuntaRegole::getAccordo(const ArticoloOrdinabile &unita)
{
    const Accordo accordo = Immissione::get().voce.getAccordo(&unita);
    return accordo.isInAttesa ? misura(unita, accordo) : accordo;
}

void AggiuntaRegole::chiudiAttese()
{
    Voce &voce = Immissione::get().voce;
    for (const std::shared_ptr<ArticoloOrdinabile> &unita : voce.getPagate()) {
        if (voce.getAccordo(unita.get()).isInAttesa)
            voce.accordi.insert(unita.get(), getAccordo(*unita));
    }
    if (const std::shared_ptr<ArticoloOrdinabile> prima = voce.comune.isInAttesa ? voce.getPrima() : nullptr)
        voce.comune = misura(*prima, voce.comune);
}

Accordo AggiuntaRegole::misura(const ArticoloOrdinabile &unita, Accordo accordo)
{
    const Voce &voce = Immissione::get().voce;
    accordo.quantita = getQuantitaPerSconti(voce, unita, *getTessera(unita));
    accordo.pezzi = unita.getQuantitaAggiunta();
    accordo.isInAttesa = false;
    if (accordo.tipo != Accordo::Tipo::Niente)
        accordo.daSole = getDaSole(unita, accordo).getUnitario();
    return accordo;
}

Accordo AggiuntaRegole::accetta(const ArticoloOrdinabile &unita, const Accordo &accordo)
{
    using Tipo = Accordo::Tipo;
    const Voce &voce = Immissione::get().voce;
    Accordo suo = misura(unita, accordo);
    if (suo.tipo == Tipo::Sconto) {
        const bool isPerUnita = suo.isDiUna || voce.isScaglioniPerUnita();
        suo.isInAttesa = (isPerUnita ? unita.getQuantitaAggiunta() : voce.getQuantita(unita.getId())) == 0;
    }
    if (suo.tipo != Tipo::Prezzo && suo.tipo != Tipo::PrezzoNetto)
        return suo;
    CalcoloPrezzo::Domanda domanda = getDomanda(unita, suo);
    domanda.accordo.tipo = Tipo::Prezzo;
    if (const Termini dati = CalcoloPrezzo::calcola(domanda); dati.isAlMassimo) {
        suo.tipo = Tipo::Prezzo;
        suo.prezzo = HelperNumber::arrotondaIntermedio(dati.getUnitario());
        suo.isAlMassimo = true;
    } else if (suo.tipo == Tipo::Prezzo
               && (voce.isPrezziSeparati() || suo.prezzo > CalcoloPrezzo::getDaSole(domanda).prezzo)) {
        suo.tipo = Tipo::PrezzoNetto;
        suo.isDaSolo = true;
    }
    return suo;
}
