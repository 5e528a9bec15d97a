#include "control/aggiunta/AggiuntaRegole.h"

#include "common/HelperNumber.h"
#include "common/preferenze/PreferenzeStatiche.h"
#include "control/aggiunta/AggiuntaPrezzi.h"
#include "control/aggiunta/Immissione.h"
#include "control/aggiunta/RegoleQuantita.h"
#include "control/ordini/OrdineCorrente.h"
#include "control/prezzi/GestoreCanvass.h"
#include "control/prezzi/GestoreSconti.h"
#include "control/prezzi/HelperSconto.h"
#include "objects/articoli/Articolo.h"
#include "objects/articoli/ArticoloOrdinabile.h"
#include "objects/articoli/ImageDescriptor.h"
#include "objects/ordini/RigaOrdine.h"

using namespace Qt::StringLiterals;

namespace {
/// The entry's quantity, or that of its whole group in the order. Takes note of the lines that then depend on it.
double getQuantitaPerSconti(Immissione &immissione)
{
    const Immissione::Voce &voce = immissione.voce;
    if (!PreferenzeStatiche::isListiniQuantitaGruppi)
        return voce.getQuantita();
    if (immissione.gruppo && immissione.gruppo->articolo != voce.articolo)
        return immissione.gruppo->quantita;
    if (voce.articolo->getGruppo().isEmpty())
        return voce.getQuantita();

    Immissione::Gruppo gruppo{voce.articolo, {}, voce.getQuantita(), voce.getQuantita() - voce.quantitaIniziale};
    const ListaDi<RigaOrdine> righe = OrdineCorrente::getRigheAttuali();
    RigaOrdine::caricaArticoli(righe);
    for (const std::shared_ptr<RigaOrdine> &riga : righe) {
        const std::shared_ptr<Articolo> &articolo = riga->getArticolo();
        const auto isSua = [&](const std::shared_ptr<ArticoloOrdinabile> &unita) { return riga->riguarda(*unita); };
        if (!articolo || articolo->getGruppo() != voce.articolo->getGruppo()
            || std::any_of(voce.unita.begin(), voce.unita.end(), isSua))
            continue;
        gruppo.quantita = RegoleQuantita::pulisci(gruppo.quantita + riga->getQuantita());
        gruppo.codici.append(articolo->getCodice());
    }
    gruppo.codici.removeAll(QString());
    gruppo.codici.removeDuplicates();
    if (!gruppo.codici.isEmpty())
        immissione.gruppo = gruppo;
    return gruppo.quantita;
}

bool isConTetto(const ListaDi<Sconto> &regole)
{
    return std::ranges::any_of(regole,
                               [](const auto &regola) { return regola->getTipo() == HelperSconto::SCONTO_MASSIMO; });
}

/// What a price break for all units is a percentage of: no price that only one of them has.
double getPrezzoComune(const Immissione::Voce &voce, double prezzo)
{
    if (!voce.isPrezzoDiUna || PreferenzeStatiche::isListiniQuantitaVariante)
        return prezzo;
    const auto comune = std::ranges::find_if(
        voce.unita, [&](const auto &unita) { return !voce.conPrezzoProprio.contains(unita.get()); });
    return voce.getPrezzoBase(comune == voce.unita.end() ? *voce.unita.first() : **comune);
}

/// A price break that is a percentage only leads downwards. One that led up would also make room below the maximum.
void togliAumenti(ListaDi<Sconto> &regole)
{
    for (std::shared_ptr<Sconto> &regola : regole) {
        const bool isScaglione =
            regola->getTipo() == HelperSconto::SCONTO_QUANTITA_LISTINI || GestoreSconti::isScontoVarianti(*regola);
        if (isScaglione && regola->getScontoLegacy() < 0)
            regola = GestoreSconti::crea(regola->getTipo(), u""_s);
    }
}

/// What the rules give a unit at a quantity, beside the entry's manual discounts.
ListaDi<Sconto> scegliRegole(const Immissione::Voce &voce, const ArticoloOrdinabile &unita, double quantita,
                             double prezzo)
{
    using P = PreferenzeStatiche;
    const ScelteUtente scelte{voce.prezzoScelto != 0 ? AggiuntaPrezzi::getCodiceListinoCorrente() : QString(),
                              voce.isRitoccata || voce.isManualeTolto};
    const auto scegli = [&](double riferimento, bool isSoloInMeno) {
        ListaDi<Sconto> candidati = GestoreSconti::getScontiTuttiNonFiltrati(*voce.articolo, quantita, &unita,
                                                                             riferimento, voce.sconti, scelte);
        if (isSoloInMeno)
            togliAumenti(candidati);
        if (!voce.isScaglioniPerUnita())
            return GestoreSconti::getScontiCompatibili(voce.articolo.get(), candidati);
        // The article's maximum cuts what its units have in common, and then each line with the break of its unit.
        ListaDi<Sconto> scaglioni = GestoreSconti::getScontiCompatibili(voce.articolo.get(), candidati, 100);
        const auto isScaglione = [](const auto &regola) { return GestoreSconti::isScontoVarianti(*regola); };
        scaglioni.removeIf(std::not_fn(isScaglione));
        candidati.removeIf(isScaglione);
        return GestoreSconti::getScontiCompatibili(voce.articolo.get(), candidati) + scaglioni;
    };
    const ListaDi<Sconto> regole = scegli(getPrezzoComune(voce, prezzo), false);
    const std::shared_ptr<Sconto> conPrezzo = GestoreSconti::getPrezzoManuale(regole);
    if (!conPrezzo || !P::isListiniQuantita || P::isListiniQuantitaNetto
        || (P::isListiniQuantitaVariante && voce.conPrezzoProprio.contains(&unita)))
        return regole;

    // A price break that is a percentage leads from the rule's price to its own.
    return scegli(conPrezzo->getPrezzo(), true);
}

/// What they gave before the change that has led to this quantity.
ListaDi<Sconto> scegliRegoleDiPrima(const Immissione::Voce &voce, const ArticoloOrdinabile &unita, double quantita)
{
    const Immissione &immissione = Immissione::get();
    const double propria = voce.getQuantita() - voce.quantitaPrezzata.value_or(voce.quantitaIniziale);
    const bool isTrascinato = immissione.gruppo && immissione.gruppo->articolo != voce.articolo;
    const double prima = RegoleQuantita::pulisci(quantita - (isTrascinato ? immissione.gruppo->variazione : propria));
    ArticoloOrdinabile comEra = unita;
    comEra.setQuantitaAggiunta(RegoleQuantita::pulisci(unita.getQuantitaAggiunta() - propria));
    return scegliRegole(voce, comEra, prima, voce.prezzoListino);
}

/// Whether the change gives the article's only unit another price break: what was typed came off another price.
bool isScaglioneNuovo(const Immissione::Voce &voce, const ArticoloOrdinabile &unita, double quantita)
{
    if (!PreferenzeStatiche::isListiniQuantitaVariante || !voce.isUnitaSola())
        return false;
    const auto getPrezzo = [](const ListaDi<Sconto> &regole) {
        const auto scaglione =
            std::ranges::find_if(regole, [](const auto &r) { return SceltaSconti::isScontoVarianti(*r); });
        return scaglione == regole.end() ? 0 : (*scaglione)->getPrezzo();
    };
    const double nuovo = getPrezzo(scegliRegole(voce, unita, quantita, voce.prezzoListino));
    return nuovo != 0 && nuovo != getPrezzo(scegliRegoleDiPrima(voce, unita, quantita));
}

/// The terms of a typed price, if they outlast the change. A net one always does, with the discount typed on it.
/// Another is a manual discount, or its cap, in place of all rules: those that it has replaced are not new, and stay
/// out.
QString getScontiDaTenere(const Immissione::Voce &voce, const ArticoloOrdinabile &unita, double quantita)
{
    const QString propri = voce.getScontiPropri();
    const QString tipi = HelperSconto::getTipiSconti(propri);
    if (tipi.contains(HelperSconto::SCONTO_NETTO))
        return propri;
    if (tipi != HelperSconto::SCONTO_MANUALE && tipi != HelperSconto::SCONTO_MASSIMO)
        return {};
    const auto descrivi = [](const ListaDi<Sconto> &regole) {
        const std::shared_ptr<Sconto> conPrezzo = GestoreSconti::getPrezzoManuale(regole);
        return std::pair(GestoreSconti::getScontiStringa(regole), conPrezzo ? conPrezzo->getPrezzo() : 0);
    };
    const bool isComePrima = descrivi(scegliRegoleDiPrima(voce, unita, quantita))
                             == descrivi(scegliRegole(voce, unita, quantita, voce.prezzoListino));
    return isComePrima ? voce.sconti : QString();
}

/// A cap that the rules themselves ran into at the quantity before is nobody's gift: it must not outlast them.
void togliTettoDelleRegole(Immissione &immissione, const ArticoloOrdinabile &unita, double quantita)
{
    Immissione::Voce &voce = immissione.voce;
    if (!voce.sconti.contains(HelperSconto::SCONTO_MASSIMO))
        return;
    Immissione::Voce senza = voce;
    senza.setTermini(HelperSconto::SCONTO_MASSIMO, {});
    senza.isManualeTolto = true;
    if (isConTetto(scegliRegoleDiPrima(senza, unita, quantita))) {
        voce.setSconti(senza.sconti);
        voce.isManualeTolto = true;
    }
}

/// Whether the list price is that of one of these rules, which may not hold any longer.
bool isPrezzoDiRegola(const Immissione::Voce &voce, const ListaDi<Sconto> &regole)
{
    const std::shared_ptr<Sconto> conPrezzo = GestoreSconti::getPrezzoManuale(regole);
    return conPrezzo
           && HelperNumber::arrotondaIntermedio(conPrezzo->getPrezzo())
                  == HelperNumber::arrotondaIntermedio(voce.prezzoListino);
}

/// Whether the list price may be one that the quantity before gave.
bool isPrezzoPerQuantita(const Immissione::Voce &voce, const QString &tipi)
{
    using P = PreferenzeStatiche;
    if (tipi.contains(HelperSconto::SCONTO_NETTO)) // the user's own, whatever the quantity
        return false;
    const auto isTipoQuantita = [](const QChar &tipo) { return HelperSconto::isQuantita({&tipo, 1}); };
    if (P::isListiniQuantitaVariante || std::ranges::any_of(tipi, isTipoQuantita))
        return true;
    // Such a price may have left no term in the text, or lost it to a discount that replaces all: its amount tells.
    const auto isSuo = [&](const auto &regola) {
        return regola->getPrezzo() != 0
               && HelperNumber::arrotondaIntermedio(regola->getPrezzo())
                      == HelperNumber::arrotondaIntermedio(voce.prezzoListino);
    };
    return (P::isScontiAbilitati
            && std::ranges::any_of(GestoreSconti::getScontiQuantitaTutti(voce.articolo->getCodice()), isSuo))
           || (P::isListiniQuantita
               && std::ranges::any_of(Listino::getListiniQuantita(AggiuntaPrezzi::getCodiceListinoCorrente(),
                                                                  voce.articolo->getIdArticolo()),
                                      isSuo));
}

/// A line stays with the price list that was chosen for it.
void riprendiListino(Immissione::Voce &voce, const RigaOrdine &riga)
{
    if (!PreferenzeStatiche::isListiniAbilitati || PreferenzeStatiche::isListiniBloccati || riga.getListino().isEmpty()
        || riga.getListino() == AggiuntaPrezzi::getCodiceListinoCorrente())
        return;
    if (const std::shared_ptr<Listino> suo = Listino::getListino(riga.getArticolo().get(), riga.getListino())) {
        voce.listino = suo;
        voce.prezzoScelto = suo->getPrezzo();
    }
}

/// What the rules gave a line before its unit's price break led to the maximum; none when it is not they who did.
std::optional<QString> getScontiSenzaTetto(Immissione::Voce voce, const ArticoloOrdinabile &unita,
                                           const RigaOrdine &riga)
{
    if (!voce.isScaglioniPerUnita() || PreferenzeStatiche::isListiniQuantitaNetto
        || !riga.getSconti().contains(HelperSconto::SCONTO_MASSIMO) || riga.getRigheImportate().isEmpty())
        return {};
    voce.sconti.clear();
    voce.isManualeTolto = true;
    ArticoloOrdinabile comEra = unita;
    comEra.setQuantitaAggiunta(riga.getRigheImportate().first()->getQuantita());
    ListaDi<Sconto> regole = scegliRegole(voce, comEra, voce.quantitaIniziale, voce.getPrezzoBase(unita));
    if (HelperSconto::getScontoDaVector(regole) <= unita.getScontomax())
        return {};
    regole.removeIf([](const auto &regola) { return GestoreSconti::isScontoVarianti(*regola); });
    return GestoreSconti::getScontiStringa(regole);
}

/// A stored line without a discount reads "Q0", as if it had a quantity price. At the unit's base price it has none.
QString riprendiSconti(Immissione::Voce &voce, const ArticoloOrdinabile &unita, const RigaOrdine &riga)
{
    if (const std::optional<QString> sconti = getScontiSenzaTetto(voce, unita, riga)) {
        voce.isManualeTolto = true;
        return *sconti;
    }
    const bool isSenza =
        riga.getSconti() == "Q0"_L1
        && GestoreCanvass::getPrezzoOriginario(riga) == HelperNumber::arrotondaIntermedio(voce.getPrezzoBase(unita));
    return isSenza ? QString() : riga.getSconti();
}

void applicaScaglione(const Immissione::Voce &voce, ArticoloOrdinabile &unita, const Sconto &scaglione)
{
    if (unita.isOmaggio()) // its discount is what makes it free
        return;
    for (ArticoloOrdinabile *confezione : voce.getConfezioni(unita)) {
        // First its base price, which a unit without one of its own would otherwise forget.
        confezione->setPrezzo(confezione->getPrezzoOriginario());
        if (scaglione.getPrezzo() != 0 || !voce.conPrezzoProprio.contains(confezione))
            confezione->setPrezzo(scaglione.getPrezzo()); // at 0 the entry's price holds, which a rule may have set
        confezione->setScontoForzato(scaglione.getPrezzo() != 0 ? 0 : scaglione.getScontoLegacy());
    }
}

/// A variant made on demand comes back with its line's quantity discount, which was that of the quantity before.
void dimenticaScontiQuantita(const Immissione::Voce &voce)
{
    if (!PreferenzeStatiche::isVariantiOnDemand || voce.isScaglioniPerUnita())
        return;
    for (const std::shared_ptr<ArticoloOrdinabile> &unita : voce.unita) {
        if (!unita->isOmaggio())
            unita->setScontoForzato(0);
    }
}

/// The quantity is again that of the order, whose line will stay as it is: it tells the price, not the rules.
bool isComeInOrdine(const Immissione &immissione)
{
    const Immissione::Voce &voce = immissione.voce;
    return voce.quantitaIniziale != 0 && voce.getQuantita() == voce.quantitaIniziale && !voce.isRitoccata
           && !immissione.isPacchettoInCorso && voce.isUnitaSola();
}

/// What the only unit costs is what the article costs: else a typed price would come off another than the one shown.
void mostraPrezzoUnita(Immissione::Voce &voce, ArticoloOrdinabile &unita)
{
    if (!voce.isUnitaSola() || unita.isOmaggio())
        return;
    if (unita.getPrezzoVariante() != 0)
        voce.setPrezzoListino(unita.getPrezzoVariante(), voce.conPrezzoProprio.contains(&unita));
    if (unita.getScontoForzato() == 0)
        return;
    voce.setTermini(HelperSconto::SCONTO_QUANTITA, HelperNumber::getTesto(unita.getScontoForzato()));
    for (ArticoloOrdinabile *confezione : voce.getConfezioni(unita))
        confezione->setScontoForzato(0);
}

void applicaRegole(Immissione::Voce &voce, ArticoloOrdinabile &unita, const ListaDi<Sconto> &regole)
{
    const std::shared_ptr<Sconto> conPrezzo = GestoreSconti::getPrezzoManuale(regole);
    if (conPrezzo) {
        if (!PreferenzeStatiche::scontiPrezzoScontoCompatibile.contains(conPrezzo->getTipo()))
            voce.setTermini(conPrezzo->getTipo(), u"0"_s);
        voce.setPrezzoListino(conPrezzo->getPrezzo());
    }
    // A cap stands for the unit's price break too: an earlier one must not stay beside it.
    if (PreferenzeStatiche::isListiniQuantitaVariante && isConTetto(regole))
        applicaScaglione(voce, unita, Sconto());
    for (const std::shared_ptr<Sconto> &regola : regole) {
        if (PreferenzeStatiche::numeroVarianteDettagliSconto > 0 && !regola->getNote().isEmpty())
            voce.dettaglioSconti = regola->getNote();
        if (GestoreSconti::isScontoVarianti(*regola))
            applicaScaglione(voce, unita, *regola);
        else if (regola != conPrezzo && !regola->getSconti().isEmpty())
            voce.setTermini(regola->getTipo(), regola->getSconti());
    }
    mostraPrezzoUnita(voce, unita);
}
} // namespace

void AggiuntaRegole::calcolaScontoIniziale()
{
    Immissione::Voce &voce = Immissione::get().voce;
    if (!voce.articolo)
        return;
    if (const std::shared_ptr<ArticoloOrdinabile> prima = voce.unita.value(0))
        voce.setPrezzoListino(prima->getPrezzoApplicabile(), voce.isPrezzoSoloSuo(*prima));
    const bool isPerUnita = voce.isScaglioniPerUnita();
    bool isOrdinato = false;
    QString comuni;
    for (const std::shared_ptr<ArticoloOrdinabile> &unita : std::as_const(voce.unita)) {
        if (unita->isClone() || unita->isOmaggio()) // free goods tell no price
            continue;
        const std::shared_ptr<RigaOrdine> riga = RigaOrdine::getRigaOrdine(*unita);
        if (riga->getQuantita() == 0 || voce.isSenzaPrezzo(*unita))
            continue;
        riprendiListino(voce, *riga);
        const bool isScaglione = isPerUnita
                                 && Listino::getListinoQuantita(AggiuntaPrezzi::getCodiceListinoCorrente(),
                                                                riga->getIdArticolo(), riga->getQuantita());
        if (isScaglione && !PreferenzeStatiche::isListiniQuantitaNetto)
            HelperSconto::setScontoRiga(riga.get(), {}, HelperSconto::SCONTO_QUANTITA); // its unit's alone
        const bool isSoloSuo =
            (isScaglione && PreferenzeStatiche::isListiniQuantitaNetto) || voce.conPrezzoProprio.contains(unita.get());
        if (!isSoloSuo || !isOrdinato || voce.isPrezzoDiUna)
            voce.setPrezzoListino(GestoreCanvass::getPrezzoOriginario(*riga), isSoloSuo);
        isOrdinato = true;
        const QString suoi = riprendiSconti(voce, *unita, *riga);
        comuni = comuni.isEmpty() || comuni == suoi ? suoi : QString();
    }
    if (!isOrdinato) {
        calcolaScontoInizialeIgnoraRighe();
        return;
    }
    voce.setSconti(comuni);
    voce.prezzoScontato =
        comuni.isEmpty() || AggiuntaPrezzi::isPrezzoManualePossibile() ? voce.getListinoScontato() : 0;
}

void AggiuntaRegole::riprendiTermini(const ArticoloOrdinabile &unita, const RigaOrdine &riga)
{
    Immissione::Voce &voce = Immissione::get().voce;
    riprendiListino(voce, riga);
    voce.quantitaPrezzata.reset();
    voce.setPrezzoListino(GestoreCanvass::getPrezzoOriginario(riga), voce.conPrezzoProprio.contains(&unita));
    voce.setSconti(riprendiSconti(voce, unita, riga));
    voce.prezzoManuale = voce.getListinoScontato();
}

void AggiuntaRegole::calcolaScontoInizialeIgnoraRighe()
{
    Immissione::Voce &voce = Immissione::get().voce;
    if (!voce.articolo)
        return;
    const bool isFisso = voce.articolo->isFisso() || (voce.listino && voce.listino->isFisso());
    const ListaDi<Sconto> regole = GestoreSconti::getScontiCompatibili(
        voce.articolo.get(), GestoreSconti::getScontiTuttiNonFiltrati(*voce.articolo, 0, nullptr, voce.prezzoListino),
        isFisso ? 0 : 100);
    voce.setSconti(GestoreSconti::getScontiStringa(regole));
    if (const std::shared_ptr<Sconto> conPrezzo = GestoreSconti::getPrezzoManuale(regole)) {
        voce.setTermini(conPrezzo->getTipo(), u"0"_s);
        voce.setPrezzoListino(voce.prezzoManuale = conPrezzo->getPrezzo());
    }
    if (AggiuntaPrezzi::isPrezzoManualePossibile())
        voce.prezzoManuale = voce.prezzoScontato = voce.getListinoScontato();
    else
        voce.prezzoScontato = 0;
}

void AggiuntaRegole::cambiataQuantitaArticoli(ArticoloOrdinabile &unita)
{
    Immissione::Voce &voce = Immissione::get().voce;
    if (!voce.articolo || !unita.getArticolo())
        return;
    const double quantita = getQuantitaPerSconti(Immissione::get());
    if (PreferenzeStatiche::isScontoManualeImpedisceRicalcolo)
        return;
    if (isComeInOrdine(Immissione::get())) {
        togliScaglioni();
        calcolaScontoIniziale();
        voce.prezzoManuale = voce.getListinoScontato();
        voce.quantitaPrezzata.reset();
        return;
    }

    togliTettoDelleRegole(Immissione::get(), unita, quantita);
    const QString tipiPrima = HelperSconto::getTipiSconti(voce.sconti);
    const bool eraManuale =
        tipiPrima.contains(HelperSconto::SCONTO_MANUALE) || tipiPrima.contains(HelperSconto::SCONTO_MASSIMO);
    const bool isSuperato = eraManuale && isScaglioneNuovo(voce, unita, quantita);
    const QString daTenere = isSuperato ? QString() : getScontiDaTenere(voce, unita, quantita);
    const bool isDiRegola = isPrezzoDiRegola(voce, scegliRegoleDiPrima(voce, unita, quantita));
    voce.quantitaPrezzata = voce.getQuantita();
    // First, for a price break that is a percentage must be one of the price that it comes off.
    if (isDiRegola || isPrezzoPerQuantita(voce, tipiPrima))
        voce.setPrezzoListino(voce.getPrezzoBase(unita), voce.isPrezzoSoloSuo(unita));
    const double listino = voce.prezzoListino;
    const ListaDi<Sconto> regole = scegliRegole(voce, unita, quantita, listino);
    voce.setSconti(u""_s);
    voce.dettaglioSconti.clear();
    dimenticaScontiQuantita(voce);
    applicaRegole(voce, unita, regole);

    // What new rules bring takes the place of a manual discount.
    if (!daTenere.isEmpty()) {
        voce.setSconti(daTenere);
    } else if (isSuperato || (eraManuale && HelperSconto::getTipiSconti(voce.sconti).size() > tipiPrima.size())) {
        // It stood for others too, those that the user edits or a cap holds, which are due again.
        const QString sostituiti =
            HelperSconto::SCONTO_MANUALE + HelperSconto::SCONTO_MASSIMO + PreferenzeStatiche::scontiModificabili;
        for (const QChar &tipo : sostituiti)
            voce.setTermini({&tipo, 1}, {});
        voce.isManualeTolto = true;
        const ListaDi<Sconto> dovute = scegliRegole(voce, unita, quantita, listino);
        voce.setSconti(u""_s);
        applicaRegole(voce, unita, dovute);
    }
    voce.prezzoManuale = voce.prezzoScontato = voce.getListinoScontato();
}

void AggiuntaRegole::applicaScaglioni()
{
    const Immissione::Voce &voce = Immissione::get().voce;
    if (!voce.isScaglioniPerUnita())
        return dimenticaScontiQuantita(voce);
    const double quantita = voce.getQuantita();
    for (const std::shared_ptr<ArticoloOrdinabile> &unita : voce.unita) {
        if (unita->isClone() || unita->getQuantitaAggiunta() == 0)
            continue;
        for (const std::shared_ptr<Sconto> &regola : scegliRegole(voce, *unita, quantita, voce.getPrezzoBase(*unita))) {
            if (GestoreSconti::isScontoVarianti(*regola))
                applicaScaglione(voce, *unita, *regola);
        }
    }
}

void AggiuntaRegole::togliScaglioni()
{
    const Immissione::Voce &voce = Immissione::get().voce;
    if (!PreferenzeStatiche::isListiniQuantitaVariante)
        return;
    for (const std::shared_ptr<ArticoloOrdinabile> &unita : voce.unita)
        applicaScaglione(voce, *unita, Sconto());
}
