#include "control/aggiunta/AggiuntaRegole.h"

#include "common/HelperNumber.h"
#include "common/preferenze/Preferenze.h"
#include "common/preferenze/PreferenzeStatiche.h"
#include "control/aggiunta/AggiuntaPrezzi.h"
#include "control/aggiunta/Immissione.h"
#include "control/articoli/GestoreCategorie.h"
#include "control/ordini/OrdineCorrente.h"
#include "control/prezzi/GestoreSconti.h"
#include "control/prezzi/HelperSconto.h"
#include "objects/articoli/Articolo.h"
#include "objects/articoli/ArticoloOrdinabile.h"
#include "objects/articoli/ImageDescriptor.h"
#include "objects/articoli/Listino.h"
#include "objects/ordini/RigaOrdine.h"

using namespace Qt::StringLiterals;

namespace {
using Voce = Immissione::Voce;
using Termini = CalcoloPrezzo::Termini;

/// Articles that share a picture, and the components of a group, each have their own rules.
std::shared_ptr<ImageDescriptor> getTessera(const ArticoloOrdinabile &unita)
{
    Voce &voce = Immissione::get().voce;
    if (unita.getId() == voce.articolo->getIdArticolo())
        return voce.articolo;
    std::shared_ptr<ImageDescriptor> &sua = voce.altreTessere[unita.getId()];
    if (!sua)
        sua = GestoreCategorie::getTessere(u"articoli.id = ?"_s, {unita.getId()}).value(0, voce.articolo);
    return sua;
}

/// Of all articles of a group, as it is entered or else as the order has it.
double getQuantitaDelGruppo(const Voce &voce, const QString &gruppo)
{
    const ListaDi<RigaOrdine> righe = OrdineCorrente::getRigheAttuali();
    RigaOrdine::caricaArticoli(righe);
    const auto isDelGruppo = [&](const auto &oggetto) {
        return oggetto->getArticolo() && oggetto->getArticolo()->getGruppo() == gruppo;
    };
    double quantita = 0;
    for (const std::shared_ptr<ArticoloOrdinabile> &unita : voce.unita)
        quantita += !unita->isClone() && isDelGruppo(unita) ? unita->getQuantitaAggiunta() : 0;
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
    if (PreferenzeStatiche::isScontoManualeImpedisceRicalcolo)
        return 0;
    if (!PreferenzeStatiche::isListiniQuantitaGruppi || tessera.getGruppo().isEmpty())
        return voce.getQuantita(unita.getId());
    return getQuantitaDelGruppo(voce, tessera.getGruppo());
}

CalcoloPrezzo::Impostazioni getImpostazioni(const ImageDescriptor &tessera, const ArticoloOrdinabile &unita,
                                            bool isFisso)
{
    using P = PreferenzeStatiche;
    return {.criteri = GestoreSconti::getCriteri(&tessera, isFisso ? std::optional(0.0) : std::nullopt),
            .prezziCompatibili = P::scontiPrezzoScontoCompatibile,
            .scontoConsentito = P::isIgnoraScontomax ? 100 : AggiuntaPrezzi::getScontoConsentito(unita.getScontomax()),
            .decimaliSconto = PreferenzeStaticheCommon::decimaliSconto,
            .isScaglioniNetti = P::isListiniQuantitaNetto,
            .isPrezzoQuantitaNetto = Preferenze::getPreferenzaBoolean(Definizioni::SCONTO_QUANTITA_MANUALE_NETTO),
            .isListinoConSconti = Preferenze::getPreferenzaBoolean(Definizioni::LISTINI_RICALCOLA_SCONTO_MANUALE)};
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
    const bool isDellArticolo = unita.getId() == voce.articolo->getIdArticolo();
    CalcoloPrezzo::Articolo articolo{.prezzo = unita.getPrezzoApplicabile(),
                                     .isProprio = isDellArticolo && unita.getPrezzoVariante() != 0,
                                     .listino = accordo.listino};
    // Articles of one picture or group may have their prices in different lists.
    if (accordo.listino.isEmpty())
        articolo.listino = Listino::getCheVale(*unita.getArticolo(), OrdineCorrente::getCodiceListinoCorrente());
    if (scelto && !articolo.isProprio)
        articolo.prezzo = scelto->getPrezzo();
    else if (!accordo.listino.isEmpty() && isDellArticolo && !articolo.isProprio)
        articolo.prezzo = accordo.prezzoListino; // the list doesn't have it any longer
    const bool isAltroComune = articolo.isProprio && !PreferenzeStatiche::isListiniQuantitaNetto;
    articolo.comune = isAltroComune ? getPrezzoComune(unita) : articolo.prezzo;
    return articolo;
}

CalcoloPrezzo::Domanda getDomanda(const ArticoloOrdinabile &unita, const Accordo &accordo)
{
    using P = PreferenzeStatiche;
    const Voce &voce = Immissione::get().voce;
    const std::shared_ptr<ImageDescriptor> tessera = getTessera(unita);
    const std::shared_ptr<Listino> scelto =
        accordo.listino.isEmpty() ? nullptr : Listino::getListino(unita.getArticolo().get(), accordo.listino);
    CalcoloPrezzo::Domanda domanda{.articolo = getArticolo(voce, unita, accordo, scelto.get()),
                                   .pezzi = unita.getQuantitaAggiunta(),
                                   .accordo = accordo,
                                   .regole = {},
                                   .impostazioni = getImpostazioni(*tessera, unita, scelto && scelto->isFisso())};

    const std::shared_ptr<RigaOrdine> riga = voce.righe.value(&unita);
    const QString presenti = riga ? riga->getSconti() : QString();
    const auto getRegole = [&](double quantita, double pezzi) {
        ArticoloOrdinabile comEra = unita;
        comEra.setQuantitaAggiunta(pezzi);
        ListaDi<Sconto> regole = GestoreSconti::getScontiTuttiNonFiltrati(
            *tessera, quantita, &comEra, domanda.articolo.prezzo, presenti, domanda.articolo.listino);
        regole.removeIf([](const auto &r) { return SceltaSconti::isScontoVarianti(*r) && r->getPrezzo() == 0; });
        return regole;
    };
    CalcoloPrezzo::Regole &regole = domanda.regole;
    if (accordo.tipo == Accordo::Tipo::Sconto || accordo.tipo == Accordo::Tipo::ScontoUnico)
        regole.allora = getRegole(accordo.quantita, accordo.pezzi);
    if (accordo.tipo == Accordo::Tipo::PrezzoQuantita) {
        const double meno = accordo.minimo - 1;
        const double altri = getQuantitaPerSconti(voce, unita, *tessera) - domanda.pezzi;
        regole.allora = P::isScontoManualeImpedisceRicalcolo ? getRegole(0, 0) : getRegole(altri + meno, meno);
    }
    if (!accordo.listino.isEmpty()) {
        regole.perNessuno = getRegole(0, 0);
        regole.perUno = P::isScontoManualeImpedisceRicalcolo ? regole.perNessuno : getRegole(1, 1);
    }
    // Last, for the data in their notes go onto the tile.
    regole.adesso = getRegole(getQuantitaPerSconti(voce, unita, *tessera), domanda.pezzi);
    return domanda;
}
} // namespace

void AggiuntaRegole::calcolaScontoIniziale()
{
    Voce &voce = Immissione::get().voce;
    if (!voce.articolo)
        return;
    std::optional<Accordo> comune;
    for (const std::shared_ptr<ArticoloOrdinabile> &unita : std::as_const(voce.unita)) {
        const std::shared_ptr<RigaOrdine> riga = voce.righe.value(unita.get());
        if (!riga || riga->getRigheImportate().isEmpty() || unita->isOmaggio()) // free goods tell no price
            continue;
        Accordo suo = Accordo::di(*riga, voce.listinoOrdine);
        if (riga->getAccordo().isEmpty())
            suo = misura(*unita, suo);
        voce.accordi.insert(unita.get(), suo);
        if (!suo.isDiUna)
            comune = !comune || comune->isLoStesso(suo) ? suo : Accordo();
    }
    voce.comune = comune.value_or(Accordo());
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

std::optional<Termini> AggiuntaRegole::getTermini(const ArticoloOrdinabile &unita)
{
    const Voce &voce = Immissione::get().voce;
    const auto isQuesta = [&](const std::shared_ptr<ArticoloOrdinabile> &altra) { return altra.get() == &unita; };
    if (!voce.articolo || std::ranges::none_of(voce.unita, isQuesta))
        return {};
    if (!voce.isPrezzoFermo(&unita))
        return prezza(unita);
    const RigaOrdine &riga = *voce.righe.value(&unita);
    return Termini{riga.getPrezzo(), riga.getSconti(), riga.getListino()};
}

Termini AggiuntaRegole::prezza(const ArticoloOrdinabile &unita)
{
    return CalcoloPrezzo::calcola(getDomanda(unita, Immissione::get().voce.getAccordo(&unita)));
}

Termini AggiuntaRegole::getDaSole(const ArticoloOrdinabile &unita, const Accordo &accordo)
{
    return CalcoloPrezzo::getDaSole(getDomanda(unita, accordo));
}

Accordo AggiuntaRegole::misura(const ArticoloOrdinabile &unita, Accordo accordo)
{
    const Voce &voce = Immissione::get().voce;
    accordo.quantita = getQuantitaPerSconti(voce, unita, *getTessera(unita));
    accordo.pezzi = unita.getQuantitaAggiunta();
    if (accordo.tipo != Accordo::Tipo::Niente)
        accordo.daSole = getDaSole(unita, accordo).getUnitario();
    return accordo;
}

Accordo AggiuntaRegole::accetta(const ArticoloOrdinabile &unita, const Accordo &accordo)
{
    using Tipo = Accordo::Tipo;
    Accordo suo = misura(unita, accordo);
    if (suo.tipo != Tipo::Prezzo && suo.tipo != Tipo::PrezzoNetto)
        return suo;
    CalcoloPrezzo::Domanda domanda = getDomanda(unita, suo);
    domanda.accordo.tipo = Tipo::Prezzo;
    if (const Termini dati = CalcoloPrezzo::calcola(domanda); dati.isAlMassimo) {
        suo.tipo = Tipo::Prezzo;
        suo.prezzo = HelperNumber::arrotondaIntermedio(dati.getUnitario());
        suo.genere = HelperSconto::SCONTO_MASSIMO;
    } else if (suo.prezzo > CalcoloPrezzo::getDaSole(domanda).prezzo) {
        suo.tipo = Tipo::PrezzoNetto;
    }
    return suo;
}
