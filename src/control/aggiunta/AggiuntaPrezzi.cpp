#include "control/aggiunta/AggiuntaPrezzi.h"

#include "common/HelperNumber.h"
#include "common/preferenze/Preferenze.h"
#include "common/preferenze/PreferenzeStatiche.h"
#include "common/testi/M.h"
#include "common/testi/MCatalogo.h"
#include "control/account/Modalita.h"
#include "control/aggiunta/Immissione.h"
#include "control/aggiunta/RegoleQuantita.h"
#include "control/descrizioni/DescrizioniArticoli.h"
#include "control/ordini/OrdineCorrente.h"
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

    Immissione::Gruppo gruppo{voce.articolo, {}, voce.getQuantita()};
    const ListaDi<RigaOrdine> righe = OrdineCorrente::getRigheAttuali();
    RigaOrdine::caricaArticoli(righe);
    for (const std::shared_ptr<RigaOrdine> &riga : righe) {
        const std::shared_ptr<Articolo> &articolo = riga->getArticolo();
        const auto isSua = [&](const std::shared_ptr<ArticoloOrdinabile> &unita) { return riga->riguarda(*unita); };
        if (!articolo || articolo->getGruppo() != voce.articolo->getGruppo()
            || std::any_of(voce.unita.begin(), voce.unita.end(), isSua))
            continue;
        gruppo.quantita += riga->getQuantita();
        gruppo.codici.append(articolo->getCodice());
    }
    gruppo.codici.removeAll(QString());
    gruppo.codici.removeDuplicates();
    if (!gruppo.codici.isEmpty())
        immissione.gruppo = gruppo;
    return gruppo.quantita;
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

/// What a unit costs before any rule.
double getPrezzoBase(const Immissione::Voce &voce, const ArticoloOrdinabile &unita)
{
    return voce.prezzoScelto != 0 && unita.getPrezzoVariante() == 0 ? voce.prezzoScelto : unita.getPrezzoOriginario();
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
    const bool isSenza = riga.getSconti() == "Q0"_L1
                         && riga.getPrezzo() == HelperNumber::arrotondaIntermedio(getPrezzoBase(voce, unita));
    return isSenza ? QString() : riga.getSconti();
}

void applicaScaglione(const Immissione::Voce &voce, ArticoloOrdinabile &unita, const Sconto &scaglione)
{
    if (unita.isOmaggio()) // its discount is what makes it free
        return;
    for (ArticoloOrdinabile *confezione : voce.getConfezioni(unita)) {
        // First its base price, which a unit without one of its own would otherwise forget.
        confezione->setPrezzo(getPrezzoBase(voce, *confezione));
        if (scaglione.getPrezzo() != 0)
            confezione->setPrezzo(scaglione.getPrezzo());
        confezione->setScontoForzato(scaglione.getPrezzo() != 0 ? 0 : scaglione.getScontoLegacy());
    }
}

void applicaRegole(Immissione::Voce &voce, ArticoloOrdinabile &unita, const ListaDi<Sconto> &regole)
{
    const std::shared_ptr<Sconto> conPrezzo = GestoreSconti::getPrezzoManuale(regole);
    if (conPrezzo) {
        if (!PreferenzeStatiche::scontiPrezzoScontoCompatibile.contains(conPrezzo->getTipo()))
            voce.setTermini(conPrezzo->getTipo(), u"0"_s);
        voce.prezzoListino = conPrezzo->getPrezzo();
    }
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
    if (!voce.unita.isEmpty())
        voce.prezzoListino = voce.unita.first()->getPrezzoApplicabile();
    bool isOrdinato = false;
    QString comuni;
    for (const std::shared_ptr<ArticoloOrdinabile> &unita : std::as_const(voce.unita)) {
        const std::shared_ptr<RigaOrdine> riga = unita->isClone() ? nullptr : RigaOrdine::getRigaOrdine(*unita);
        if (!riga || riga->getQuantita() == 0)
            continue;
        isOrdinato = true;
        voce.prezzoListino = riga->getPrezzo();
        riprendiListino(voce, *riga);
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
    voce.prezzoListino = riga.getPrezzo();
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
        voce.prezzoManuale = voce.prezzoListino = conPrezzo->getPrezzo();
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

    const QString tipiPrima = HelperSconto::getTipiSconti(voce.sconti);
    // First, for a price break that is a percentage must be one of the price that it comes off.
    if (isPrezzoPerQuantita(voce, tipiPrima))
        voce.prezzoListino = getPrezzoBase(voce, unita);
    const ScelteUtente scelte{voce.prezzoScelto != 0 ? getCodiceListinoCorrente() : QString(), voce.isRitoccata};
    const ListaDi<Sconto> regole = GestoreSconti::getScontiCompatibili(
        voce.articolo.get(), GestoreSconti::getScontiTuttiNonFiltrati(*voce.articolo, quantita, &unita,
                                                                      voce.prezzoListino, voce.sconti, scelte));
    voce.setSconti(u""_s);
    voce.dettaglioSconti.clear();
    applicaRegole(voce, unita, regole);

    // What new rules bring takes the place of a manual discount.
    const bool eraManuale =
        tipiPrima.contains(HelperSconto::SCONTO_MANUALE) || tipiPrima.contains(HelperSconto::SCONTO_MASSIMO);
    if (eraManuale && HelperSconto::getTipiSconti(voce.sconti).size() > tipiPrima.size()) {
        voce.setTermini(HelperSconto::SCONTO_MANUALE, {});
        voce.setTermini(HelperSconto::SCONTO_MASSIMO, {});
    }
    voce.prezzoManuale = voce.prezzoScontato = voce.getListinoScontato();
}

QString AggiuntaPrezzi::modificatoPrezzoManualeGUI(const QString &testo, bool isForzato)
{
    const Immissione::Voce &voce = Immissione::get().voce;
    double prezzo = RegoleQuantita::pulisci(HelperNumber::parse(testo) / getFattoreIva(voce));
    if (prezzo == 0 || !voce.articolo)
        return modificatoPrezzoManuale(testo, isForzato);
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
        voce.setSconti(u""_s);
        voce.prezzoManuale = voce.prezzoListino;
        return u""_s;
    }
    const double prezzo = HelperNumber::parse(testo);
    const std::shared_ptr<ArticoloOrdinabile> unita = voce.unita.value(0);
    if (!unita || !std::isfinite(prezzo)) {
        voce.prezzoManuale = 0;
        return M::m(MCatalogo::ORDINA_ARTICOLO_PREZZO_MANUALE_ERRATO);
    }
    const bool isMaggiorato = prezzo > voce.prezzoListino;
    if (isMaggiorato && !Preferenze::getPreferenzaBoolean(Definizioni::PREZZO_MAGGIORATO_ABILITATO, true))
        return M::m(MCatalogo::ORDINA_ARTICOLO_MAGGIORAZIONE_NON_PERMESSA);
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
    voce.prezzoManuale = voce.getListinoScontato();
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
        voce.prezzoListino = prezzo;
    } else {
        voce.setSconti(u""_s);
    }
    voce.prezzoManuale = prezzo;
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
