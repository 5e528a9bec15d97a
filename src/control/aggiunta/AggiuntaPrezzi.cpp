#include "control/aggiunta/AggiuntaPrezzi.h"

#include "common/HelperNumber.h"
#include "common/NumeroDigitato.h"
#include "common/preferenze/Preferenze.h"
#include "common/preferenze/PreferenzeStatiche.h"
#include "common/testi/M.h"
#include "common/testi/MCatalogo.h"
#include "control/account/Modalita.h"
#include "control/aggiunta/Immissione.h"
#include "control/aggiunta/RegoleQuantita.h"
#include "control/descrizioni/DescrizioniArticoli.h"
#include "control/ordini/OrdineCorrente.h"
#include "control/prezzi/GestoreCanvass.h"
#include "control/prezzi/GestoreProvvigioni.h"
#include "control/prezzi/GestoreSconti.h"
#include "control/prezzi/HelperSconto.h"
#include "objects/articoli/Articolo.h"
#include "objects/articoli/ArticoloOrdinabile.h"
#include "objects/articoli/ImageDescriptor.h"
#include "objects/ordini/Ordine.h"
#include "objects/ordini/RigaOrdine.h"

#include <cmath>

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

/// What the rules give a unit at a quantity, beside the entry's manual discounts.
ListaDi<Sconto> scegliRegole(const Immissione::Voce &voce, const ArticoloOrdinabile &unita, double quantita,
                             double prezzo)
{
    using P = PreferenzeStatiche;
    const ScelteUtente scelte{voce.prezzoScelto != 0 ? AggiuntaPrezzi::getCodiceListinoCorrente() : QString(),
                              voce.isRitoccata || voce.isTettoTolto};
    const auto scegli = [&](double riferimento) {
        return GestoreSconti::getScontiCompatibili(
            voce.articolo.get(), GestoreSconti::getScontiTuttiNonFiltrati(*voce.articolo, quantita, &unita, riferimento,
                                                                          voce.sconti, scelte));
    };
    ListaDi<Sconto> regole = scegli(prezzo);
    const std::shared_ptr<Sconto> conPrezzo = GestoreSconti::getPrezzoManuale(regole);
    if (!conPrezzo || !P::isListiniQuantita || P::isListiniQuantitaNetto
        || (P::isListiniQuantitaVariante && voce.conPrezzoProprio.contains(&unita)))
        return regole;

    // A price break that is a percentage leads from the rule's price to its own, and only downwards.
    regole = scegli(conPrezzo->getPrezzo());
    for (std::shared_ptr<Sconto> &regola : regole) {
        const bool isScaglione =
            regola->getTipo() == HelperSconto::SCONTO_QUANTITA_LISTINI || GestoreSconti::isScontoVarianti(*regola);
        if (isScaglione && regola->getScontoLegacy() < 0)
            regola = GestoreSconti::crea(regola->getTipo(), u""_s);
    }
    return regole;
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

/// A typed price is a manual discount in place of all rules. Those that it has replaced are not new, and stay out.
bool isPrezzoDigitatoDaTenere(const Immissione::Voce &voce, const ArticoloOrdinabile &unita, double quantita)
{
    if (HelperSconto::getTipiSconti(voce.sconti) != HelperSconto::SCONTO_MANUALE)
        return false;
    const auto descrivi = [](const ListaDi<Sconto> &regole) {
        const std::shared_ptr<Sconto> conPrezzo = GestoreSconti::getPrezzoManuale(regole);
        return std::pair(GestoreSconti::getScontiStringa(regole), conPrezzo ? conPrezzo->getPrezzo() : 0);
    };
    return descrivi(scegliRegoleDiPrima(voce, unita, quantita))
           == descrivi(scegliRegole(voce, unita, quantita, voce.prezzoListino));
}

/// A cap that the rules themselves ran into at the quantity before is nobody's gift: it must not outlast them.
void togliTettoDelleRegole(Immissione &immissione, const ArticoloOrdinabile &unita, double quantita)
{
    Immissione::Voce &voce = immissione.voce;
    if (!voce.sconti.contains(HelperSconto::SCONTO_MASSIMO))
        return;
    Immissione::Voce senza = voce;
    senza.setTermini(HelperSconto::SCONTO_MASSIMO, {});
    senza.isTettoTolto = true;
    if (isConTetto(scegliRegoleDiPrima(senza, unita, quantita))) {
        voce.setSconti(senza.sconti);
        voce.isTettoTolto = true;
    }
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

/// The article has several units, and each gets the price break of its own quantity.
bool isScaglioniPerUnita(const Immissione::Voce &voce)
{
    using P = PreferenzeStatiche;
    return P::isListiniQuantita && P::isListiniQuantitaVariante && !P::isScontoManualeImpedisceRicalcolo
           && std::ranges::count_if(voce.unita, [](const auto &unita) { return !unita->isClone(); }) > 1;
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

/// A stored line without a discount reads "Q0", as if it had a quantity price. At the unit's base price it has none.
QString getScontiVeri(const Immissione::Voce &voce, const ArticoloOrdinabile &unita, const RigaOrdine &riga)
{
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
    if (!PreferenzeStatiche::isVariantiOnDemand
        || (PreferenzeStatiche::isListiniQuantita && PreferenzeStatiche::isListiniQuantitaVariante))
        return;
    for (const std::shared_ptr<ArticoloOrdinabile> &unita : voce.unita) {
        if (!unita->isOmaggio())
            unita->setScontoForzato(0);
    }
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
}

void setScontoTra(Immissione::Voce &voce, Chiave tipo, double prezzoIniziale, double prezzoFinale)
{
    voce.setSconti(tipo + HelperNumber::getTesto(HelperSconto::getScontoTra(prezzoIniziale, prezzoFinale)));
    voce.prezzoManuale = prezzoFinale;
    voce.prezzoScontato = voce.getListinoScontato();
}

/// A net price stands in the list price's place. The next typed price corrects it, and is no discount on it.
void togliPrezzoNetto(Immissione::Voce &voce)
{
    const std::shared_ptr<ArticoloOrdinabile> unita = voce.unita.value(0);
    if (unita && voce.sconti.contains(HelperSconto::SCONTO_NETTO))
        voce.setPrezzoListino(voce.getPrezzoBase(*unita), voce.conPrezzoProprio.contains(unita.get()));
}

/// The price that a quantity discount gives, with the quantity that it takes.
void scegliScontoQuantita(Immissione::Voce &voce, const Listino &scelta)
{
    if (voce.unita.size() != 1)
        return;
    ArticoloOrdinabile &unita = *voce.unita.first();
    if (scelta.getQuantita() > 0 && unita.getQuantitaAggiunta() < scelta.getQuantita())
        unita.setQuantitaAggiunta(scelta.getQuantita());
    if (Preferenze::getPreferenzaBoolean(Definizioni::SCONTO_QUANTITA_MANUALE_NETTO, true)) {
        voce.setSconti(u"Q0"_s);
        voce.setPrezzi(scelta.getPrezzo());
        return;
    }
    voce.setTermini(HelperSconto::SCONTO_QUANTITA,
                    HelperNumber::getTesto(HelperSconto::getScontoApplicato(voce.prezzoListino, scelta.getPrezzo())));
    voce.prezzoManuale = voce.prezzoScontato = scelta.getPrezzo();
}

/// What a price is multiplied by to be shown as the user types it.
double getFattoreIva(const Immissione::Voce &voce)
{
    const bool isIvato = PreferenzeStatiche::isPrezziIvati && voce.articolo && voce.articolo->getAliquota() > 0;
    return isIvato ? 1 + voce.articolo->getAliquota() / 100 : 1;
}
} // namespace

void AggiuntaPrezzi::calcolaScontoIniziale()
{
    Immissione::Voce &voce = Immissione::get().voce;
    if (!voce.articolo)
        return;
    if (const std::shared_ptr<ArticoloOrdinabile> prima = voce.unita.value(0))
        voce.setPrezzoListino(prima->getPrezzoApplicabile(), voce.conPrezzoProprio.contains(prima.get()));
    const bool isPerUnita = isScaglioniPerUnita(voce);
    bool isOrdinato = false;
    QString comuni;
    for (const std::shared_ptr<ArticoloOrdinabile> &unita : std::as_const(voce.unita)) {
        const std::shared_ptr<RigaOrdine> riga = unita->isClone() ? nullptr : RigaOrdine::getRigaOrdine(*unita);
        if (!riga || riga->getQuantita() == 0)
            continue;
        riprendiListino(voce, *riga);
        const bool isScaglione =
            isPerUnita
            && Listino::getListinoQuantita(getCodiceListinoCorrente(), riga->getIdArticolo(), riga->getQuantita());
        if (isScaglione && !PreferenzeStatiche::isListiniQuantitaNetto)
            HelperSconto::setScontoRiga(riga.get(), {}, HelperSconto::SCONTO_QUANTITA); // its unit's alone
        const bool isSoloSuo =
            (isScaglione && PreferenzeStatiche::isListiniQuantitaNetto) || voce.conPrezzoProprio.contains(unita.get());
        if (!isSoloSuo || !isOrdinato || voce.isPrezzoDiUna)
            voce.setPrezzoListino(GestoreCanvass::getPrezzoOriginario(*riga), isSoloSuo);
        isOrdinato = true;
        if (const QString suoi = getScontiVeri(voce, *unita, *riga); !unita->isOmaggio())
            comuni = comuni.isEmpty() || comuni == suoi ? suoi : QString();
    }
    if (!isOrdinato) {
        calcolaScontoInizialeIgnoraRighe();
        return;
    }
    voce.setSconti(comuni);
    voce.prezzoScontato = comuni.isEmpty() || isPrezzoManualePossibile() ? voce.getListinoScontato() : 0;
}

void AggiuntaPrezzi::riprendiTermini(const ArticoloOrdinabile &unita, const RigaOrdine &riga)
{
    Immissione::Voce &voce = Immissione::get().voce;
    riprendiListino(voce, riga);
    voce.quantitaPrezzata.reset();
    voce.setPrezzoListino(GestoreCanvass::getPrezzoOriginario(riga), voce.conPrezzoProprio.contains(&unita));
    voce.setSconti(getScontiVeri(voce, unita, riga));
    voce.prezzoManuale = voce.getListinoScontato();
}

void AggiuntaPrezzi::calcolaScontoInizialeIgnoraRighe()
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
    if (isPrezzoManualePossibile())
        voce.prezzoManuale = voce.prezzoScontato = voce.getListinoScontato();
    else
        voce.prezzoScontato = 0;
}

void AggiuntaPrezzi::cambiataQuantitaArticoli(ArticoloOrdinabile &unita)
{
    Immissione::Voce &voce = Immissione::get().voce;
    if (!voce.articolo || !unita.getArticolo())
        return;
    const double quantita = getQuantitaPerSconti(Immissione::get());
    if (PreferenzeStatiche::isScontoManualeImpedisceRicalcolo)
        return;

    togliTettoDelleRegole(Immissione::get(), unita, quantita);
    const QString daTenere = isPrezzoDigitatoDaTenere(voce, unita, quantita) ? voce.sconti : QString();
    voce.quantitaPrezzata = voce.getQuantita();
    const QString tipiPrima = HelperSconto::getTipiSconti(voce.sconti);
    // First, for a price break that is a percentage must be one of the price that it comes off.
    if (isPrezzoPerQuantita(voce, tipiPrima))
        voce.setPrezzoListino(voce.getPrezzoBase(unita), voce.conPrezzoProprio.contains(&unita));
    const double listino = voce.prezzoListino;
    const ListaDi<Sconto> regole = scegliRegole(voce, unita, quantita, listino);
    voce.setSconti(u""_s);
    voce.dettaglioSconti.clear();
    dimenticaScontiQuantita(voce);
    applicaRegole(voce, unita, regole);

    // What new rules bring takes the place of a manual discount.
    const bool eraManuale =
        tipiPrima.contains(HelperSconto::SCONTO_MANUALE) || tipiPrima.contains(HelperSconto::SCONTO_MASSIMO);
    if (!daTenere.isEmpty()) {
        voce.setSconti(daTenere);
    } else if (eraManuale && HelperSconto::getTipiSconti(voce.sconti).size() > tipiPrima.size()) {
        voce.setTermini(HelperSconto::SCONTO_MANUALE, {});
        voce.setTermini(HelperSconto::SCONTO_MASSIMO, {});
        if (isConTetto(regole)) { // it stood for the rules too, which are still due
            voce.isTettoTolto = true;
            const ListaDi<Sconto> dovute = scegliRegole(voce, unita, quantita, listino);
            voce.setSconti(u""_s);
            applicaRegole(voce, unita, dovute);
        }
    }
    voce.prezzoManuale = voce.prezzoScontato = voce.getListinoScontato();
}

void AggiuntaPrezzi::applicaScaglioni()
{
    const Immissione::Voce &voce = Immissione::get().voce;
    if (!isScaglioniPerUnita(voce))
        return;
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

QString AggiuntaPrezzi::modificatoPrezzoManualeGUI(const QString &testo, bool isForzato)
{
    // Read as 0, "1.250,00" would give the goods away.
    if (NumeroDigitato::isFrainteso(testo, PreferenzeStaticheCommon::decimaliIntermedi))
        return M::m(MCatalogo::ORDINA_ARTICOLO_PREZZO_MANUALE_ERRATO);
    const Immissione::Voce &voce = Immissione::get().voce;
    double prezzo = RegoleQuantita::pulisci(HelperNumber::parse(testo) / getFattoreIva(voce));
    if (prezzo == 0 || !voce.articolo)
        return modificatoPrezzoManuale(testo.trimmed(), isForzato);
    const uint campo = PreferenzeStatiche::moltiplicatorePrezzoManuale;
    const double misura = campo == 1 ? voce.articolo->getNumerico1() : campo == 2 ? voce.articolo->getNumerico2() : 1;
    if (std::isnormal(misura) && misura != 1)
        prezzo = HelperNumber::arrotondaIntermedio(prezzo * misura);
    return modificatoPrezzoManuale(HelperNumber::getTesto(prezzo), isForzato);
}

QString AggiuntaPrezzi::modificatoPrezzoManuale(const QString &testo, bool isForzato)
{
    Immissione::Voce &voce = Immissione::get().voce;
    if (testo.isEmpty()) {
        voce.isRitoccata = true;
        togliPrezzoNetto(voce);
        voce.setSconti(u""_s);
        voce.prezzoManuale = voce.prezzoScontato = voce.prezzoListino;
        return u""_s;
    }
    const double prezzo = HelperNumber::parse(testo);
    const std::shared_ptr<ArticoloOrdinabile> unita = voce.unita.value(0);
    if (!unita || !std::isfinite(prezzo)) {
        voce.prezzoManuale = 0;
        return M::m(MCatalogo::ORDINA_ARTICOLO_PREZZO_MANUALE_ERRATO);
    }
    Immissione::Voce aListino = voce;
    togliPrezzoNetto(aListino);
    const bool isMaggiorato = prezzo > aListino.prezzoListino;
    if (isMaggiorato && !Preferenze::getPreferenzaBoolean(Definizioni::PREZZO_MAGGIORATO_ABILITATO, true))
        return M::m(MCatalogo::ORDINA_ARTICOLO_MAGGIORAZIONE_NON_PERMESSA);
    voce = aListino;
    voce.isRitoccata = true;
    if (!PreferenzeStatiche::isIgnoraScontomax && !isPrezzoValido(unita.get(), prezzo)) {
        setScontoTra(voce, HelperSconto::SCONTO_MASSIMO, unita->getPrezzoApplicabile(), getPrezzoMinimo(unita.get()));
        return M::m(MCatalogo::ORDINA_ARTICOLO_PREZZO_MANUALE_ERRATO);
    }
    if (isForzato || isMaggiorato || voce.prezzoListino == 0) {
        voce.setSconti(u"N0"_s);
        voce.setPrezzi(prezzo);
    } else {
        setScontoTra(voce, HelperSconto::SCONTO_MANUALE, voce.prezzoListino, prezzo);
    }
    return u""_s;
}

void AggiuntaPrezzi::modificatoSconto(const QString &testo, bool isForzato)
{
    Immissione::Voce &voce = Immissione::get().voce;
    voce.isNetto = isForzato;
    QString valori = HelperSconto::parse(testo);
    const double massimo = std::min(PreferenzeStatiche::scontoMassimoAgente,
                                    voce.unita.isEmpty() ? 100 : voce.unita.first()->getScontomax());
    const bool isTroppo = HelperSconto::getSconto(valori) > massimo;
    if (isTroppo)
        valori = HelperNumber::getTesto(massimo);
    // The customer's own discount, typed again, stays his.
    const double sconto = HelperSconto::getSconto(valori);
    if (sconto == HelperSconto::getSconto(voce.sconti)
        && sconto == HelperSconto::getScontoSpecifico(voce.sconti, HelperSconto::SCONTO_SOGGETTO))
        return;

    voce.isRitoccata = true;
    for (const QChar &tipo : std::as_const(PreferenzeStatiche::scontiModificabili))
        voce.setTermini({&tipo, 1}, u"0"_s);
    voce.setTermini(isTroppo ? HelperSconto::SCONTO_MASSIMO : HelperSconto::SCONTO_MANUALE, valori);
    if (isTroppo)
        voce.setTermini(HelperSconto::SCONTO_MANUALE, {});
    voce.prezzoManuale = voce.prezzoScontato = voce.getListinoScontato();
}

void AggiuntaPrezzi::setPrezzoListinoCorrente(const std::shared_ptr<Listino> &scelta)
{
    Immissione::Voce &voce = Immissione::get().voce;
    if (!scelta)
        return;
    voce.isRitoccata = true;
    if (scelta->getCodice() == Listino::CODICE_SCONTO_QUANTITA) {
        scegliScontoQuantita(voce, *scelta);
        return;
    }
    const double prezzo = scelta->getPrezzo();
    if (!scelta->getCodice().isEmpty()) {
        voce.listino = scelta;
        voce.prezzoScelto = prezzo;
        voce.setPrezzi(prezzo);
    }
    if (Preferenze::getPreferenzaBoolean(Definizioni::LISTINI_RICALCOLA_SCONTO_MANUALE)) {
        calcolaScontoInizialeIgnoraRighe();
        voce.setPrezzoListino(prezzo);
    } else {
        voce.setSconti(u""_s);
    }
    voce.prezzoManuale = prezzo;
    voce.prezzoScontato = voce.getListinoScontato();
    if (scelta->getCodice().isEmpty()) {
        const bool isUltimo = scelta->getDescrizione() == M::m(MCatalogo::PREZZO_ULTIMO_PRATICATO);
        setScontoTra(voce, isUltimo ? HelperSconto::SCONTO_ULTIMO : HelperSconto::SCONTO_MANUALE, voce.prezzoListino,
                     prezzo);
    }
}

void AggiuntaPrezzi::setForzaPrezzoManuale(bool isForzato, bool isScelta)
{
    Immissione::Voce &voce = Immissione::get().voce;
    voce.isNetto = isForzato;
    voce.isRitoccata |= isScelta;
}

bool AggiuntaPrezzi::getImpostaPrezzoManuale()
{
    return Immissione::get().voce.isNetto;
}

bool AggiuntaPrezzi::isPrezzoManualePossibile()
{
    const std::shared_ptr<ImageDescriptor> &articolo = Immissione::get().voce.articolo;
    return !PreferenzeStatiche::isRaggruppaImmagini && !(articolo && articolo->isPrezziMultipli());
}

double AggiuntaPrezzi::getScontoConsentito(double massimoArticolo)
{
    return Modalita::isModalitaTitolare() ? massimoArticolo
                                          : std::min(massimoArticolo, PreferenzeStatiche::scontoMassimoAgente);
}

double AggiuntaPrezzi::getPrezzoMinimo(const ArticoloOrdinabile *unita)
{
    if (!unita)
        return 0;
    return HelperNumber::arrotondaIntermedio(
        HelperNumber::calcolaPrezzoScontato(unita->getPrezzoApplicabile(), getScontoConsentito(unita->getScontomax())));
}

bool AggiuntaPrezzi::isPrezzoValido(const ArticoloOrdinabile *unita, double prezzo)
{
    return prezzo >= getPrezzoMinimo(unita);
}

std::shared_ptr<Listino> AggiuntaPrezzi::getPrezzoListinoCorrente()
{
    return Immissione::get().voce.listino;
}

QString AggiuntaPrezzi::getCodiceListinoCorrente()
{
    Immissione &immissione = Immissione::get();
    std::shared_ptr<Listino> &listino = immissione.voce.listino;
    if (!listino && immissione.ordine && !immissione.ordine->getListino().isEmpty()) {
        listino = std::make_shared<Listino>();
        listino->setCodice(immissione.ordine->getListino());
    }
    return listino ? listino->getCodice() : u""_s;
}

double AggiuntaPrezzi::getPrezzoListinoCorrenteValore()
{
    return Immissione::get().voce.prezzoListino;
}

QString AggiuntaPrezzi::getPrezzoListinoCorrenteS()
{
    return HelperNumber::rappresentaIntermedio(getPrezzoListinoCorrenteValore());
}

double AggiuntaPrezzi::getPrezzoManualeCorrente()
{
    return HelperNumber::arrotondaIntermedio(Immissione::get().voce.prezzoManuale);
}

double AggiuntaPrezzi::getPrezzoManualeCorrenteGUI()
{
    const Immissione::Voce &voce = Immissione::get().voce;
    return HelperNumber::arrotondaIntermedio(voce.prezzoManuale * getFattoreIva(voce));
}

QString AggiuntaPrezzi::getPrezzoManualeCorrenteS()
{
    const std::shared_ptr<ImageDescriptor> articolo = Immissione::get().voce.articolo;
    return articolo ? DescrizioniArticoli::interpretaPrezzoManuale(*articolo) : u""_s;
}

double AggiuntaPrezzi::getPrezzoScontatoCorrente()
{
    return Immissione::get().voce.prezzoScontato;
}

QString AggiuntaPrezzi::getPrezzoManualeDefault()
{
    const double prezzo = getPrezzoScontatoCorrente();
    return isPrezzoManualePossibile() && prezzo != 0 ? HelperNumber::rappresentaIntermedio(prezzo) : u""_s;
}

QString AggiuntaPrezzi::getScontiCorrenti()
{
    return Immissione::get().voce.sconti;
}

QString AggiuntaPrezzi::getScontoCorrenteS()
{
    return HelperSconto::rappresenta(getScontiCorrenti(), HelperSconto::TIPO_ORDINE, true);
}

QString AggiuntaPrezzi::getScontoModificabileS()
{
    QString testo = u""_s;
    for (const QChar &tipo : std::as_const(PreferenzeStatiche::scontiModificabili)) {
        if (!testo.isEmpty())
            testo += u'+';
        testo += HelperSconto::getScontiSpecifici(getScontiCorrenti(), {&tipo, 1});
    }
    return testo;
}

double AggiuntaPrezzi::getProvvigioneCorrente()
{
    const Immissione::Voce &voce = Immissione::get().voce;
    if (voce.unita.isEmpty())
        return 0;
    return GestoreProvvigioni::getProvvigione(voce.unita.first().get(), voce.prezzoListino,
                                              HelperSconto::getSconto(voce.sconti));
}

double AggiuntaPrezzi::getProvvigionePercentualeCorrente()
{
    const double provvigione = getProvvigioneCorrente();
    const double prezzo = Immissione::get().voce.getListinoScontato();
    return provvigione > 0 ? HelperSconto::getScontoTra(prezzo, prezzo - provvigione) : 0;
}
