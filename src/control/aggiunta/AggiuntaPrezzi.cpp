#include "control/aggiunta/AggiuntaPrezzi.h"

#include "common/HelperNumber.h"
#include "common/NumeroDigitato.h"
#include "common/preferenze/Preferenze.h"
#include "common/preferenze/PreferenzeStatiche.h"
#include "common/testi/M.h"
#include "common/testi/MCatalogo.h"
#include "control/account/Modalita.h"
#include "control/aggiunta/AggiuntaRegole.h"
#include "control/aggiunta/Immissione.h"
#include "control/aggiunta/RegoleQuantita.h"
#include "control/descrizioni/DescrizioniArticoli.h"
#include "control/prezzi/GestoreProvvigioni.h"
#include "control/prezzi/GestoreSconti.h"
#include "control/prezzi/HelperSconto.h"
#include "objects/articoli/ArticoloOrdinabile.h"
#include "objects/articoli/ImageDescriptor.h"
#include "objects/articoli/Listino.h"
#include "objects/ordini/Ordine.h"
#include "objects/ordini/RigaOrdine.h"

#include <cmath>

using namespace Qt::StringLiterals;

namespace {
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
    if (!unita || !voce.sconti.contains(HelperSconto::SCONTO_NETTO))
        return;
    const double proprio = voce.isUnitaSola() ? unita->getPrezzoVariante() : 0; // its price break
    voce.setPrezzoListino(proprio != 0 ? proprio : voce.getPrezzoBase(*unita),
                          voce.conPrezzoProprio.contains(unita.get()));
}

/// A net price may have used the maximum already, and leaves only what lies above the minimum price.
double getMassimoDigitabile(const Immissione::Voce &voce, const ArticoloOrdinabile *unita)
{
    const double massimo = std::min(PreferenzeStatiche::scontoMassimoAgente, unita ? unita->getScontomax() : 100);
    if (PreferenzeStatiche::isIgnoraScontomax || !voce.sconti.contains(HelperSconto::SCONTO_NETTO))
        return massimo;
    const double residuo = HelperSconto::getScontoTra(voce.prezzoListino, AggiuntaPrezzi::getPrezzoMinimo(unita));
    return voce.prezzoListino > 0 ? std::min(massimo, std::max(residuo, 0.0)) : massimo;
}

struct ScontoDigitato
{
    Chiave tipo;
    QString valori;
};

/// Beyond the maximum it is that.
ScontoDigitato leggiSconto(const Immissione::Voce &voce, const ArticoloOrdinabile *unita, const QString &testo)
{
    const QString valori = HelperSconto::parse(testo);
    const double massimo = getMassimoDigitabile(voce, unita);
    if (HelperSconto::getSconto(valori) > massimo)
        return {HelperSconto::SCONTO_MASSIMO, HelperNumber::getTesto(massimo)};
    return {HelperSconto::SCONTO_MANUALE, valori};
}

QStringList getModificabili(const QString &sconti)
{
    QStringList valori;
    for (const QChar &tipo : std::as_const(PreferenzeStatiche::scontiModificabili))
        valori += HelperSconto::getScontiSpecifici(sconti, {&tipo, 1});
    return valori;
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
        voce.ritocca();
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
    voce.ritocca();
    if (!PreferenzeStatiche::isIgnoraScontomax && !isPrezzoValido(unita.get(), prezzo)) {
        // A rule may have lowered the list price: the whole maximum on top of that would go below the minimum.
        setScontoTra(voce, HelperSconto::SCONTO_MASSIMO, std::min(voce.prezzoListino, unita->getPrezzoApplicabile()),
                     std::min(voce.prezzoListino, getPrezzoMinimo(unita.get())));
        // Or raised it: then the maximum doesn't lead down to the minimum, and what is charged is shown.
        voce.prezzoManuale = std::max(voce.prezzoManuale, voce.prezzoScontato);
        return M::m(MCatalogo::ORDINA_ARTICOLO_PREZZO_MANUALE_ERRATO);
    }
    // Units that each have the price break of their quantity have no price in common that a discount could come off.
    if (isForzato || isMaggiorato || voce.prezzoListino == 0 || voce.isScaglioniPerUnita()) {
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
    ArticoloOrdinabile *prima = voce.unita.value(0).get();
    // The customer's own discount, typed again, stays his.
    const double sconto = HelperSconto::getSconto(leggiSconto(voce, prima, testo).valori);
    if (sconto == HelperSconto::getSconto(voce.sconti)
        && sconto == HelperSconto::getScontoSpecifico(voce.sconti, HelperSconto::SCONTO_SOGGETTO))
        return;

    voce.ritocca();
    setScontoManuale(testo, prima);
}

void AggiuntaPrezzi::setScontoManuale(const QString &testo, ArticoloOrdinabile *unita)
{
    Immissione::Voce &voce = Immissione::get().voce;
    if (unita && voce.sconti.contains(HelperSconto::SCONTO_MASSIMO)) {
        // The cap of what was typed before stood for the rules too.
        voce.setTermini(HelperSconto::SCONTO_MASSIMO, {});
        voce.isManualeTolto = true;
        AggiuntaRegole::cambiataQuantitaArticoli(*unita);
    }
    const auto [genere, valori] = leggiSconto(voce, unita, testo);
    for (const QChar &tipo : std::as_const(PreferenzeStatiche::scontiModificabili))
        voce.setTermini({&tipo, 1}, u"0"_s);
    voce.setTermini(genere, valori);
    if (genere == HelperSconto::SCONTO_MASSIMO)
        voce.setTermini(HelperSconto::SCONTO_MANUALE, {});
    // Not more on top of the rules either: the next change of the quantity would take it back.
    if (unita)
        voce.setSconti(GestoreSconti::limitaTesto(voce.sconti, unita->getScontomax()));
    voce.prezzoManuale = voce.prezzoScontato = voce.getListinoScontato();
}

void AggiuntaPrezzi::modificatoScontoUnita(qsizetype indice, const QString &testo)
{
    Immissione::Voce &voce = Immissione::get().voce;
    if (const std::shared_ptr<ArticoloOrdinabile> unita = voce.unita.value(indice))
        voce.scontiDiUna.insert(unita.get(), testo);
}

void AggiuntaPrezzi::setPrezzoListinoCorrente(const std::shared_ptr<Listino> &scelta)
{
    Immissione::Voce &voce = Immissione::get().voce;
    if (!scelta)
        return;
    voce.ritocca();
    AggiuntaRegole::togliScaglioni();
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
        AggiuntaRegole::calcolaScontoInizialeIgnoraRighe();
        voce.setPrezzoListino(prezzo);
    } else {
        voce.setSconti(u""_s);
    }
    voce.prezzoManuale = prezzo;
    voce.prezzoScontato = voce.getListinoScontato();
    if (scelta->getCodice().isEmpty() && voce.isScaglioniPerUnita()) {
        voce.setSconti(u"N0"_s);
        voce.setPrezzi(prezzo);
    } else if (scelta->getCodice().isEmpty()) {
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
    for (const QString &valori : getModificabili(getScontiCorrenti()))
        testo += testo.isEmpty() ? valori : u'+' + valori;
    return testo;
}

QString AggiuntaPrezzi::getScontoUnitaS(qsizetype indice)
{
    const Immissione::Voce &voce = Immissione::get().voce;
    const std::shared_ptr<ArticoloOrdinabile> unita = voce.unita.value(indice);
    if (!unita)
        return u""_s;
    if (const auto suo = voce.scontiDiUna.constFind(unita.get()); suo != voce.scontiDiUna.cend())
        return leggiSconto(voce, unita.get(), *suo).valori.replace(u'.', u',');
    const std::shared_ptr<RigaOrdine> riga = RigaOrdine::getRigaOrdine(*unita);
    if (voce.isRitoccata || riga->getQuantita() == 0)
        return u""_s;
    // The line's own, as far as it outlasts a change of the quantity.
    const QStringList comuni = getModificabili(voce.sconti);
    const Immissione::Parentesi parentesi;
    ArticoloOrdinabile copia = *unita;
    AggiuntaRegole::riprendiTermini(copia, *riga);
    if (voce.getQuantita() != voce.quantitaIniziale)
        AggiuntaRegole::cambiataQuantitaArticoli(copia);
    const QStringList valori = getModificabili(voce.sconti);
    return valori == comuni ? u""_s : HelperSconto::parse(valori.join(u'+')).replace(u'.', u',');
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
