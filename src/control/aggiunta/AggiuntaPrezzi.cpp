#include "control/aggiunta/AggiuntaPrezzi.h"

#include "common/HelperNumber.h"
#include "common/NumeroDigitato.h"
#include "common/preferenze/Preferenze.h"
#include "common/preferenze/PreferenzeStatiche.h"
#include "common/testi/MCatalogo.h"
#include "control/account/Modalita.h"
#include "control/aggiunta/AggiuntaCondizioni.h"
#include "control/aggiunta/AggiuntaQuantita.h"
#include "control/aggiunta/AggiuntaRegole.h"
#include "control/aggiunta/Immissione.h"
#include "control/descrizioni/DescrizioniArticoli.h"
#include "control/ordini/OrdineCorrente.h"
#include "control/prezzi/GestoreProvvigioni.h"
#include "control/prezzi/GestoreScontoRiga.h"
#include "control/prezzi/HelperSconto.h"
#include "objects/articoli/ArticoloOrdinabile.h"
#include "objects/articoli/ImageDescriptor.h"
#include "objects/articoli/Listino.h"
#include "objects/ordini/Ordine.h"

#include <cmath>

using namespace Qt::StringLiterals;

namespace {
using Tipo = Accordo::Tipo;

/// As far as the user may give it. His 0 takes away the other kinds that he edits.
Accordo leggiSconto(const ArticoloOrdinabile &unita, const QString &testo)
{
    const QString valori = HelperSconto::parse(testo);
    const double sconto = HelperSconto::getSconto(valori);
    const double massimo = AggiuntaPrezzi::getScontoConsentito(unita.getScontomax());
    if (sconto > massimo)
        return {.tipo = Tipo::Sconto, .sconti = HelperNumber::getTesto(massimo), .isAlMassimo = true};
    const auto isAltro = [](QChar tipo) { return tipo != u'M' && tipo != u'X'; };
    if (sconto == 0 && (testo.isEmpty() || std::ranges::none_of(PreferenzeStatiche::scontiModificabili, isAltro)))
        return {};
    return {.tipo = Tipo::Sconto, .sconti = sconto == 0 ? u"0"_s : valori};
}

QStringList getModificabili(const QString &sconti)
{
    QStringList valori;
    for (const QChar &tipo : std::as_const(PreferenzeStatiche::scontiModificabili))
        valori += HelperSconto::getScontiSpecifici(sconti, {&tipo, 1});
    return valori;
}

double getFattoreIva(const Immissione::Voce &voce)
{
    const std::shared_ptr<ArticoloOrdinabile> prima = voce.getPrima();
    return prima ? AggiuntaCondizioni::getFattoreIva(AggiuntaCondizioni::getAliquotaIva(*prima)) : 1;
}

/// What a typed price is multiplied by, such as the article's weight.
double getMisura(const Immissione::Voce &voce)
{
    const uint campo = PreferenzeStatiche::moltiplicatorePrezzoManuale;
    if (!voce.articolo || (campo != 1 && campo != 2))
        return 1;
    const double misura = campo == 1 ? voce.articolo->getNumerico1() : voce.articolo->getNumerico2();
    return std::isnormal(misura) ? misura : 1;
}

/// The price of a piece from that of the field.
double getPrezzoDa(double digitato, const Immissione::Voce &voce)
{
    const double prezzo = HelperNumber::pulisci(digitato / getFattoreIva(voce)), misura = getMisura(voce);
    return misura == 1 ? prezzo : HelperNumber::arrotondaIntermedio(prezzo * misura);
}
} // namespace

QString AggiuntaPrezzi::modificatoPrezzoManualeGUI(const QString &testo, bool isForzato)
{
    const double digitato = HelperNumber::parse(testo);
    const uint decimali = PreferenzeStaticheCommon::decimaliIntermedi;
    const bool isDiUnPezzo = getMisura(Immissione::get().voce) == 1; // a kilo's price may have more decimals
    // Read as 0, "1.250,00" would give the goods away.
    if (NumeroDigitato::isLettoMale(testo, decimali, digitato)
        || (isDiUnPezzo && NumeroDigitato::isMigliaia(testo, decimali)))
        return M::m(MCatalogo::ORDINA_ARTICOLO_PREZZO_MANUALE_ERRATO);
    if (digitato == 0)
        return modificatoPrezzoManuale(testo.trimmed(), isForzato);
    return daiPrezzo({.tipo = isForzato ? Tipo::PrezzoNetto : Tipo::Prezzo,
                      .prezzo = getPrezzoDa(digitato, Immissione::get().voce),
                      .digitato = digitato});
}

QString AggiuntaPrezzi::modificatoPrezzoManuale(const QString &testo, bool isForzato)
{
    if (testo.isEmpty()) {
        Immissione::get().voce.dai({.tipo = Tipo::SenzaSconti});
        return u""_s;
    }
    return daiPrezzo({.tipo = isForzato ? Tipo::PrezzoNetto : Tipo::Prezzo, .prezzo = HelperNumber::parse(testo)});
}

QString AggiuntaPrezzi::ripetiAcquisto(double prezzo, const QString &sconti)
{
    const double netto = HelperSconto::getPrezzoScontato(prezzo, sconti);
    const QString rifiuto = daiPrezzo({.tipo = Tipo::PrezzoNetto, .prezzo = netto, .isProprio = true});
    if (rifiuto.isEmpty()) {
        Immissione::get().voce.dai(
            {.tipo = Tipo::Acquisto, .prezzo = prezzo, .sconti = HelperSconto::parse(sconti), .isProprio = true});
    }
    return rifiuto;
}

QString AggiuntaPrezzi::ripetiAcquisto(const RigaOrdine &acquisto)
{
    const GestoreScontoRiga::Proprio proprio = GestoreScontoRiga::getProprio(acquisto);
    return ripetiAcquisto(proprio.prezzo, proprio.sconti);
}

QString AggiuntaPrezzi::daiPrezzo(Accordo accordo)
{
    Immissione::Voce &voce = Immissione::get().voce;
    const std::shared_ptr<ArticoloOrdinabile> unita = voce.getPrima(accordo.isProprio);
    if (!unita || !std::isfinite(accordo.prezzo))
        return M::m(MCatalogo::ORDINA_ARTICOLO_PREZZO_MANUALE_ERRATO);
    if (!PreferenzeStatiche::isPrezziIvati) // else the round price is the one with VAT
        accordo.prezzo = HelperNumber::arrotondaIntermedio(accordo.prezzo);
    if (accordo.prezzo > AggiuntaRegole::getDaSole(*unita, voce.getAccordo(unita.get())).prezzo
        && !Preferenze::getPreferenzaBoolean(Definizioni::PREZZO_MAGGIORATO_ABILITATO))
        return M::m(MCatalogo::ORDINA_ARTICOLO_MAGGIORAZIONE_NON_PERMESSA);
    voce.dai(accordo);
    const bool isAlMassimo = voce.getAccordo(unita.get()).isAlMassimo;
    return isAlMassimo ? M::m(MCatalogo::ORDINA_ARTICOLO_PREZZO_MANUALE_ERRATO) : u""_s;
}

void AggiuntaPrezzi::modificatoSconto(const QString &testo, bool)
{
    Immissione::Voce &voce = Immissione::get().voce;
    const std::shared_ptr<ArticoloOrdinabile> prima = voce.getPrima();
    if (!prima)
        return;
    const Accordo dato = leggiSconto(*prima, testo);
    // The customer's own discount, typed again, stays his, also where it is more than the user may give.
    const QString regole = AggiuntaRegole::getDaSole(*prima, voce.getAccordo(prima.get())).sconti;
    const double suo = HelperSconto::getScontoSpecifico(regole, HelperSconto::SCONTO_SOGGETTO);
    const double digitato = HelperSconto::getSconto(HelperSconto::parse(testo));
    const bool isDelCliente = suo != 0 && suo == HelperSconto::getSconto(regole)
                              && (suo == digitato || suo == HelperSconto::getSconto(dato.sconti));
    voce.dai(isDelCliente ? Accordo() : dato);
}

void AggiuntaPrezzi::modificatoScontoUnita(qsizetype indice, const QString &testo)
{
    Immissione::Voce &voce = Immissione::get().voce;
    if (const std::shared_ptr<ArticoloOrdinabile> unita = voce.mostrate.value(indice)) {
        Accordo suo = leggiSconto(*unita, testo);
        suo.isDiUna = true;
        voce.dai(suo, unita.get());
    }
}

void AggiuntaPrezzi::setPrezzoListinoCorrente(const std::shared_ptr<Listino> &scelta)
{
    Immissione::Voce &voce = Immissione::get().voce;
    if (!scelta)
        return;
    // To whoever orders for himself a list's price for a quantity comes with that quantity, too.
    const bool isQuantita = scelta->getCodice() == Listino::CODICE_SCONTO_QUANTITA
                            || (Modalita::isModalitaCliente() && scelta->getQuantita() > 0);
    const bool isListino = !isQuantita && !scelta->getCodice().isEmpty();
    if (isListino)
        voce.listino = scelta;
    if (scelta->getPrezzo() == 0) // is none, and no reason to give the goods away
        return;
    if (isListino) {
        voce.dai({.listino = scelta->getCodice(), .prezzoListino = scelta->getPrezzo()});
    } else if (!isQuantita) {
        voce.dai({.tipo = Tipo::Prezzo,
                  .prezzo = scelta->getPrezzo(),
                  .genere = scelta->isUltimoPagato() ? HelperSconto::SCONTO_ULTIMO : HelperSconto::SCONTO_MANUALE,
                  .isOfferto = true,
                  .isProprio = true});
    } else if (const std::shared_ptr<ArticoloOrdinabile> sola = voce.getSola()) {
        AggiuntaQuantita::impostaPezzi(voce.mostrate.indexOf(sola),
                                       std::max(sola->getQuantitaAggiunta(), scelta->getQuantita()));
        voce.dai({.tipo = Tipo::PrezzoQuantita,
                  .prezzo = scelta->getPrezzo(),
                  .minimo = scelta->getQuantita(),
                  .isOfferto = true});
    }
}

void AggiuntaPrezzi::setForzaPrezzoManuale(bool isForzato, bool isScelta)
{
    Immissione::Voce &voce = Immissione::get().voce;
    voce.forzate.clear();
    for (const std::shared_ptr<ArticoloOrdinabile> &unita : std::as_const(voce.unita)) {
        Accordo suo = voce.getAccordo(unita.get());
        if (isForzato && (isScelta || (voce.ritoccate.contains(unita.get()) && suo.isDigitato())))
            voce.forzate.insert(unita.get());
        if (!isScelta || (!isForzato && (suo.tipo != Tipo::PrezzoNetto || suo.isDaSolo)))
            continue;
        if (!isForzato)
            suo.tipo = Tipo::Prezzo;
        voce.accordi.insert(unita.get(), suo);
        voce.ritoccate.insert(unita.get());
    }
}

bool AggiuntaPrezzi::getImpostaPrezzoManuale()
{
    return Immissione::get().voce.termini.isNetto();
}

bool AggiuntaPrezzi::isPrezzoNettoDaSolo()
{
    const Immissione::Voce &voce = Immissione::get().voce;
    const std::shared_ptr<ArticoloOrdinabile> prima = voce.getPrima();
    return prima && voce.getAccordo(prima.get()).isDaSolo;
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
    const Immissione::Voce &voce = Immissione::get().voce;
    const double pieno = voce.articolo ? AggiuntaRegole::getDaSole(*unita, voce.getAccordo(unita)).prezzo
                                       : unita->getPrezzoApplicabile();
    return CalcoloPrezzo::getPrezzoMinimo(pieno, getScontoConsentito(unita->getScontomax()));
}

bool AggiuntaPrezzi::isPrezzoValido(const ArticoloOrdinabile *unita, double prezzo)
{
    return prezzo >= getPrezzoMinimo(unita);
}

std::shared_ptr<ArticoloOrdinabile> AggiuntaPrezzi::getUnitaMostrata()
{
    return Immissione::get().voce.getPrima();
}

std::shared_ptr<Listino> AggiuntaPrezzi::getPrezzoListinoCorrente()
{
    return Immissione::get().voce.listino;
}

QString AggiuntaPrezzi::getCodiceListinoCorrente()
{
    Immissione &immissione = Immissione::get();
    std::shared_ptr<Listino> &listino = immissione.voce.listino;
    const bool isDellOrdine = !listino && immissione.ordine;
    if (const QString codice = isDellOrdine ? OrdineCorrente::getCodiceListinoCorrente() : u""_s; !codice.isEmpty()) {
        listino = std::make_shared<Listino>();
        listino->setCodice(codice);
    }
    return listino ? listino->getCodice() : u""_s;
}

double AggiuntaPrezzi::getPrezzoListinoCorrenteValore()
{
    return Immissione::get().voce.termini.prezzo;
}

QString AggiuntaPrezzi::getPrezzoListinoCorrenteS()
{
    return HelperNumber::rappresentaIntermedio(getPrezzoListinoCorrenteValore());
}

double AggiuntaPrezzi::getPrezzoManualeCorrente()
{
    return getPrezzoScontatoCorrente();
}

double AggiuntaPrezzi::getPrezzoManualeCorrenteGUI()
{
    const Immissione::Voce &voce = Immissione::get().voce;
    const double prezzo = getPrezzoManualeCorrente();
    if (const std::shared_ptr<ArticoloOrdinabile> prima = voce.getPrima()) {
        const double digitato = voce.getAccordo(prima.get()).digitato;
        if (digitato != 0 && HelperNumber::arrotondaIntermedio(getPrezzoDa(digitato, voce)) == prezzo)
            return digitato;
    }
    return HelperNumber::arrotondaIntermedio(getPrezzoScontatoCorrente() * getFattoreIva(voce) / getMisura(voce));
}

QString AggiuntaPrezzi::getPrezzoManualeCorrenteS()
{
    const std::shared_ptr<ImageDescriptor> articolo = Immissione::get().voce.articolo;
    return articolo ? DescrizioniArticoli::interpretaPrezzoManuale(*articolo) : u""_s;
}

double AggiuntaPrezzi::getPrezzoScontatoCorrente()
{
    return HelperNumber::arrotondaIntermedio(Immissione::get().voce.termini.getUnitario()); // as the line has it
}

QString AggiuntaPrezzi::getPrezzoManualeDefault()
{
    const double prezzo = getPrezzoScontatoCorrente();
    return isPrezzoManualePossibile() && prezzo != 0 ? HelperNumber::rappresentaIntermedio(prezzo) : u""_s;
}

QString AggiuntaPrezzi::getScontiCorrenti()
{
    return Immissione::get().voce.termini.sconti;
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
    const std::shared_ptr<ArticoloOrdinabile> unita = voce.mostrate.value(indice);
    if (!unita)
        return u""_s;
    const Accordo suo = voce.getAccordo(unita.get());
    if (!suo.isDiUna || AggiuntaRegole::prezza(*unita).isCeduto)
        return u""_s;
    return suo.sconti.isEmpty() ? u"0"_s : QString(suo.sconti).replace(u'.', u',');
}

double AggiuntaPrezzi::getProvvigioneCorrente()
{
    const Immissione::Voce &voce = Immissione::get().voce;
    if (voce.unita.isEmpty())
        return 0;
    return GestoreProvvigioni::getProvvigione(voce.unita.first().get(), voce.termini.prezzo,
                                              HelperSconto::getSconto(voce.termini.sconti));
}

double AggiuntaPrezzi::getProvvigionePercentualeCorrente()
{
    const double provvigione = getProvvigioneCorrente();
    const double prezzo = getPrezzoScontatoCorrente();
    return provvigione > 0 ? HelperSconto::getScontoTra(prezzo, prezzo - provvigione) : 0;
}
