#include "control/aggiunta/AggiuntaQuantita.h"

#include "common/HelperNumber.h"
#include "common/HelperString.h"
#include "common/preferenze/Preferenze.h"
#include "common/preferenze/PreferenzeStatiche.h"
#include "control/account/Modalita.h"
#include "control/aggiunta/AggiuntaRegole.h"
#include "control/aggiunta/Immissione.h"
#include "control/ordini/HelperDisponibilita.h"
#include "objects/articoli/Articolo.h"
#include "objects/articoli/ArticoloOrdinabile.h"
#include "objects/articoli/ImageDescriptor.h"
#include "objects/articoli/Multiplo.h"

#include <cmath>

using namespace Qt::StringLiterals;

namespace {
constexpr double NON_GESTITA = -1;

bool isLimitata(const ArticoloOrdinabile &unita)
{
    return PreferenzeStatiche::isVincolaQuantita || unita.isSparita;
}

/// How many pieces of a unit the others leave, paid and free.
double getTetto(const Immissione::Voce &voce, const ArticoloOrdinabile &unita)
{
    using H = HelperDisponibilita;
    if (unita.isSparita) // there is no more of it than the order holds, or had sold
        return std::max(unita.getOrdinati(), H::getDisponibilita(unita, true));
    if (H::isScortaPropria(unita))
        return H::getDisponibilita(unita, true);
    double comune = H::getDisponibilita(*AggiuntaRegole::getTessera(unita), true);
    if (comune == NON_GESTITA)
        return comune;
    for (const std::shared_ptr<ArticoloOrdinabile> &altra : voce.unita) {
        const bool isComune = unita.isOmaggio() || !H::isScortaPropria(*altra);
        if (isComune && altra->getId() == unita.getId() && !altra->isClone() && !altra->isCloneDi(unita))
            comune -= altra->getQuantitaTotale();
    }
    return std::max(HelperNumber::pulisci(comune), 0.0);
}

/// The same when an article is opened again, whose units are then others.
QStringList getChiaveConfezione(const ArticoloOrdinabile &confezione)
{
    const auto &varianti = confezione.getVarianti();
    return QStringList(varianti.cbegin(), varianti.cend())
           << confezione.getId() << confezione.getCodiceForzato() << confezione.getStepDescrizione()
           << QString::number(confezione.getStepForzato()) << QString::number(confezione.isClone());
}

/// The pieces of a shared quantity that one of its packs has, the largest of which comes first. What was typed or
/// pressed stays there as long as it is whole packs and adds up; else each has the packs that the larger ones leave.
double getParteDi(const ArticoloOrdinabile &unita, const ListaDi<ArticoloOrdinabile> &confezioni, double quantita,
                  double RegoleQuantita::Quantita::*quale)
{
    const auto &parti = Immissione::get().parti;
    double somma = 0;
    bool isIntere = true;
    for (const std::shared_ptr<ArticoloOrdinabile> &confezione : confezioni) {
        const double data = parti.value(getChiaveConfezione(*confezione)).*quale;
        somma += std::abs(data);
        isIntere &=
            confezione == confezioni.last() || RegoleQuantita::perEccesso(data, confezione->getStepForzato()) == data;
    }
    if (isIntere && HelperNumber::pulisci(somma) == std::abs(quantita))
        return parti.value(getChiaveConfezione(unita)).*quale;

    for (const std::shared_ptr<ArticoloOrdinabile> &confezione : confezioni) {
        const double step = confezione->getStepForzato();
        const double sua =
            confezione == confezioni.last() ? quantita : RegoleQuantita::tronca(quantita / step, 0) * step;
        if (confezione.get() == &unita)
            return HelperNumber::pulisci(sua);
        quantita = HelperNumber::pulisci(quantita - sua);
    }
    return quantita;
}

/// The packs of a unit share its quantities; where only one may be used, the one that holds something locks the others.
void cambiaQuantita(const Immissione::Voce &voce, ArticoloOrdinabile &unita, RegoleQuantita::Quantita nuova,
                    bool isInUso)
{
    nuova = {AggiuntaQuantita::getPermessa(nuova.pagata), AggiuntaQuantita::getPermessa(nuova.omaggio)};
    const QList<ArticoloOrdinabile *> confezioni = voce.getConfezioni(unita);
    QHash<QStringList, RegoleQuantita::Quantita> parti;
    for (const ArticoloOrdinabile *confezione : confezioni)
        parti.insert(getChiaveConfezione(*confezione), AggiuntaQuantita::getParte(*confezione));
    RegoleQuantita::Quantita &sua = parti[getChiaveConfezione(unita)];
    sua = {HelperNumber::pulisci(sua.pagata + nuova.pagata - unita.getQuantitaAggiunta()),
           HelperNumber::pulisci(sua.omaggio + nuova.omaggio - unita.getQuantitaOmaggio())};
    Immissione::get().parti.insert(parti);
    for (ArticoloOrdinabile *confezione : confezioni) {
        confezione->setQuantitaAggiunta(nuova.pagata);
        confezione->setQuantitaOmaggio(nuova.omaggio);
        if (PreferenzeStatiche::isArticoliStepMultipliEsclusivi)
            confezione->isSolaLettura = isInUso && confezione != &unita;
    }
    AggiuntaRegole::cambiataQuantitaArticoli(unita);
}

void premi(const Immissione::Voce &voce, ArticoloOrdinabile &unita, double variazione, bool isOmaggio)
{
    using P = PreferenzeStatiche;
    if (P::isPacchetto)
        variazione =
            RegoleQuantita::aMultipliInteri(variazione, AggiuntaQuantita::getQuantitaPacchetto(*voce.articolo));
    RegoleQuantita::Quantita quantita{unita.getQuantitaAggiunta(), unita.getQuantitaOmaggio()};
    double &premuta = isOmaggio ? quantita.omaggio : quantita.pagata;
    const RegoleQuantita::Modo modo = AggiuntaQuantita::getModoPressione();
    double nuova = RegoleQuantita::dopoPressione(premuta, variazione,
                                                 P::isArticoloOrdinabileStep1 ? 1 : unita.getStepValido(), modo);
    if (modo != RegoleQuantita::Modo::Pezzi && nuova < 0 && !P::isQuantitaNegativa)
        nuova = 0;
    if (nuova > premuta && !AggiuntaQuantita::isDisponibile(unita, unita.getQuantitaTotale() - premuta + nuova))
        return;
    premuta = HelperNumber::arrotondaQuantita(nuova);
    cambiaQuantita(voce, unita, quantita, nuova != 0);
}

/// What is shown is what is charged: 1,5 must not be printed as 2 pieces at the price of one and a half.
double comeMostrata(const ArticoloOrdinabile &unita, double voluta, double attuale)
{
    return voluta == attuale || AggiuntaQuantita::isConservata(voluta, unita.getStepValido())
               ? voluta
               : HelperNumber::arrotondaQuantita(voluta);
}

/// Whether the stock has what the units gain by being rounded up to their article's step, as they will be.
bool isArrotondataDisponibile(const Immissione::Voce &voce)
{
    struct Merce
    {
        double disponibile;
        double quantita = 0;
        bool isAumentata = false;

        void aggiungi(const ArticoloOrdinabile &unita, double step)
        {
            const double arrotondata = RegoleQuantita::perEccesso(unita.getQuantitaAggiunta(), step)
                                       + RegoleQuantita::perEccesso(unita.getQuantitaOmaggio(), step);
            isAumentata |= arrotondata > unita.getQuantitaTotale();
            quantita += arrotondata;
        }
        bool isCoperta() const
        {
            return !isAumentata || disponibile == NON_GESTITA || HelperNumber::pulisci(quantita) <= disponibile;
        }
    };
    QHash<QString, Merce> comuni;
    for (const std::shared_ptr<ArticoloOrdinabile> &unita : voce.unita) {
        if (unita->isClone())
            continue;
        const std::shared_ptr<ImageDescriptor> tessera = AggiuntaRegole::getTessera(*unita);
        const double step = unita->isSparita ? 0 : tessera->getStep();
        if (HelperDisponibilita::isScortaPropria(*unita)) {
            Merce propria{HelperDisponibilita::getDisponibilita(*unita, true)};
            propria.aggiungi(*unita, step);
            if (!propria.isCoperta())
                return false;
        } else {
            auto comune = comuni.find(unita->getId());
            if (comune == comuni.end())
                comune = comuni.insert(unita->getId(), {HelperDisponibilita::getDisponibilita(*tessera, true)});
            comune->aggiungi(*unita, step);
        }
    }
    return std::ranges::all_of(std::as_const(comuni), &Merce::isCoperta);
}

/// False when the stock kept it lower.
bool cambiaEntroDisponibilita(const Immissione::Voce &voce, ArticoloOrdinabile &unita, RegoleQuantita::Quantita voluta)
{
    RegoleQuantita::Quantita nuova = voluta;
    if (isLimitata(unita) && nuova.pagata + nuova.omaggio > unita.getQuantitaTotale()) {
        if (const double tetto = getTetto(voce, unita); tetto >= 0)
            nuova = RegoleQuantita::limita(nuova, tetto);
    }
    cambiaQuantita(voce, unita, nuova, nuova.pagata != 0 || nuova.omaggio != 0);
    return nuova.pagata == voluta.pagata && nuova.omaggio == voluta.omaggio;
}
} // namespace

RegoleQuantita::Modo AggiuntaQuantita::getModoPressione()
{
    if (PreferenzeStatiche::isOrdinaMinimo)
        return RegoleQuantita::Modo::Minimo;
    return PreferenzeStatiche::isOrdinaConfezioni ? RegoleQuantita::Modo::Confezioni : RegoleQuantita::Modo::Pezzi;
}

double AggiuntaQuantita::getPermessa(double quantita)
{
    return Modalita::isModalitaCliente() && !PreferenzeStatiche::isQuantitaNegativa ? std::max(quantita, 0.0)
                                                                                    : quantita;
}

void AggiuntaQuantita::aggiungiAO(qsizetype posizione, double variazione, bool isOmaggio)
{
    const Immissione::Voce &voce = Immissione::get().voce;
    for (qsizetype i = 0; i < voce.unita.size(); ++i) {
        if (posizione == 0 ? !voce.unita[i]->isClone() : posizione == i + 1)
            premi(voce, *voce.unita[i], variazione, isOmaggio);
    }
}

double AggiuntaQuantita::getPezziConfezione(const ArticoloOrdinabile &unita)
{
    const double step = unita.getStepForzato();
    return PreferenzeStatiche::isVariantiGruppo || step == 0 ? 1 : step;
}

double AggiuntaQuantita::getPezziDigitati(const ArticoloOrdinabile &unita, const QString &testo)
{
    return HelperNumber::pulisci(HelperString::getQuantitaValidaSommataNaN(testo) * getPezziConfezione(unita));
}

RegoleQuantita::Quantita AggiuntaQuantita::getParte(const ArticoloOrdinabile &unita)
{
    const RegoleQuantita::Quantita tutta{unita.getQuantitaAggiunta(), unita.getQuantitaOmaggio()};
    if (!PreferenzeStatiche::isArticoliStepMultipli)
        return tutta;
    if (unita.isSolaLettura) { // it only tells how many of its packs the whole quantity makes
        const double taglio = unita.getTaglio(), step = unita.getStepForzato();
        const auto getIntere = [=](double pezzi) {
            return taglio == 0 ? pezzi : Multiplo::getConfezioni(pezzi, taglio, step) * step;
        };
        return {getIntere(tutta.pagata), getIntere(tutta.omaggio)};
    }
    ListaDi<ArticoloOrdinabile> confezioni = Immissione::get().voce.unita;
    confezioni.removeIf([&unita](const auto &altra) { return altra->isSolaLettura || !altra->isCloneDi(unita); });
    if (std::ranges::none_of(confezioni, &ArticoloOrdinabile::getTaglio))
        return tutta;
    std::ranges::stable_sort(confezioni, std::greater(), &ArticoloOrdinabile::getStepForzato);
    return {getParteDi(unita, confezioni, tutta.pagata, &RegoleQuantita::Quantita::pagata),
            getParteDi(unita, confezioni, tutta.omaggio, &RegoleQuantita::Quantita::omaggio)};
}

bool AggiuntaQuantita::isConservata(double pezzi, double step)
{
    const auto isMostrata = [](double quantita) { return HelperNumber::arrotondaQuantita(quantita) == quantita; };
    return std::isnan(pezzi) || isMostrata(pezzi) || !isMostrata(step); // no number changes nothing
}

bool AggiuntaQuantita::modificataQuantita(qsizetype indice, const std::optional<QString> &pagata,
                                          const std::optional<QString> &omaggio)
{
    const Immissione::Voce &voce = Immissione::get().voce;
    const std::shared_ptr<ArticoloOrdinabile> unita = voce.unita.value(indice);
    if (!unita)
        return true;
    const auto leggi = [&](const std::optional<QString> &testo, double attuale, double parte) {
        const double digitata = testo ? comeMostrata(*unita, getPezziDigitati(*unita, *testo), parte) : parte;
        return HelperNumber::pulisci(attuale - parte + digitata);
    };
    const RegoleQuantita::Quantita parte = getParte(*unita);
    RegoleQuantita::Quantita nuova{leggi(pagata, unita->getQuantitaAggiunta(), parte.pagata),
                                   leggi(omaggio, unita->getQuantitaOmaggio(), parte.omaggio)};
    if (!std::isfinite(nuova.pagata))
        return true;
    if (!std::isfinite(nuova.omaggio))
        nuova.omaggio = unita->getQuantitaOmaggio();
    return cambiaEntroDisponibilita(voce, *unita, nuova);
}

bool AggiuntaQuantita::impostaPezzi(qsizetype indice, double pezzi)
{
    const Immissione::Voce &voce = Immissione::get().voce;
    const std::shared_ptr<ArticoloOrdinabile> unita = voce.unita.value(indice);
    return unita
           && cambiaEntroDisponibilita(
               voce, *unita, {comeMostrata(*unita, pezzi, unita->getQuantitaAggiunta()), unita->getQuantitaOmaggio()});
}

bool AggiuntaQuantita::aggiungiPezzi(qsizetype indice, double variazione)
{
    const Immissione::Voce &voce = Immissione::get().voce;
    const std::shared_ptr<ArticoloOrdinabile> unita = voce.unita.value(indice);
    if (!unita)
        return false;
    const double nuova = std::max(0.0, HelperNumber::pulisci(unita->getQuantitaAggiunta() + variazione));
    if (variazione > 0 && !isDisponibile(*unita, nuova + unita->getQuantitaOmaggio()))
        return false;
    cambiaQuantita(voce, *unita, {nuova, unita->getQuantitaOmaggio()}, nuova != 0);
    return true;
}

bool AggiuntaQuantita::isDisponibile(const ArticoloOrdinabile &unita, double pezzi)
{
    if (!isLimitata(unita))
        return true;
    const double tetto = getTetto(Immissione::get().voce, unita);
    return tetto == NON_GESTITA || HelperNumber::pulisci(pezzi) <= tetto;
}

bool AggiuntaQuantita::isDoublePlus()
{
    return !PreferenzeStatiche::isArticoliStepMultipli && !PreferenzeStatiche::isOmaggi;
}

bool AggiuntaQuantita::isQuantitaMinimaEsatta()
{
    azzeraQuantitaMinima();
    const ListaDi<ArticoloOrdinabile> vendute = Immissione::get().voce.getVendute(); // others can't be filled up
    return std::ranges::all_of(vendute, [](const auto &una) { return controllaQuantitaMinima(*una); });
}

bool AggiuntaQuantita::controllaQuantitaMinima(const ArticoloOrdinabile &unita)
{
    const std::shared_ptr<Articolo> articolo = unita.getArticolo();
    const double step = articolo ? HelperNumber::arrotondaQuantita(articolo->getStep()) : 0;
    if (PreferenzeStatiche::isIgnoraConfezioni || step == 0)
        return true;
    Immissione::Minimo &minimo = Immissione::get().minimo;
    if (minimo.codice != unita.getCodice())
        minimo = {unita.getCodice()};
    const double quantita = unita.getQuantitaAggiunta();

    if (PreferenzeStatiche::isConfezioniVarianti) {
        if (!unita.isClone()) // a further pack only repeats its unit's quantity
            minimo.totale = HelperNumber::getIntRigoroso(minimo.totale + quantita);
        return PreferenzeStatiche::isStepMinimo ? minimo.totale == 0 || minimo.totale >= step
                                                : RegoleQuantita::perEccesso(minimo.totale, step) == minimo.totale;
    }
    const double resto = HelperNumber::arrotondaQuantita(std::fmod(std::abs(quantita), step));
    minimo.isErrato |= PreferenzeStatiche::isStepMinimo ? quantita > 0 && quantita < step : resto != 0 && resto != step;
    return !minimo.isErrato;
}

void AggiuntaQuantita::azzeraQuantitaMinima()
{
    Immissione::get().minimo = {};
}

QString AggiuntaQuantita::isQuantitaMinimaArrotondabile()
{
    if (PreferenzeStatiche::isConfezioniVarianti)
        return ARROTONDABILE_NO_VARIANTI;
    if (Preferenze::getPreferenzaBoolean(Definizioni::ORDINA_CONFEZIONI_VINCOLA))
        return ARROTONDABILE_NO_VINCOLA;
    const Immissione::Voce &voce = Immissione::get().voce;
    if (voce.articolo && PreferenzeStatiche::isVincolaQuantita
        && Preferenze::getPreferenzaBoolean(Definizioni::VINCOLA_CONTROLLA_DISPONIBILITA)
        && !isArrotondataDisponibile(voce))
        return ARROTONDABILE_NO_ECCEDE_DISPONIBILITA;
    return u""_s;
}

double AggiuntaQuantita::getQuantitaMinima()
{
    const std::shared_ptr<ArticoloOrdinabile> prima = Immissione::get().voce.unita.value(0);
    const std::shared_ptr<Articolo> articolo = prima ? prima->getArticolo() : nullptr;
    return articolo ? articolo->getStep() : 1;
}

double AggiuntaQuantita::getPrimaQuantita(const ImageDescriptor &articolo, double step)
{
    const double pressioni = PreferenzeStatiche::isPacchetto ? getQuantitaPacchetto(articolo) : 1;
    return RegoleQuantita::dopoPressione(0, pressioni, step, getModoPressione());
}

double AggiuntaQuantita::getQuantitaPacchetto(const ImageDescriptor &articolo)
{
    const QStringList parti = articolo.getGruppo().split(u',');
    const double quantita = parti.size() == 2 && !parti[0].isEmpty() ? HelperNumber::parse(parti[1]) : 0;
    return quantita > 0 ? quantita : 1;
}

void AggiuntaQuantita::aggiornaDisponibilita(const QString &codice, double quantita)
{
    if (codice.isEmpty())
        return;
    if (quantita < 0 && quantita != NON_GESTITA)
        quantita = 0;
    if (Preferenze::getPreferenzaBoolean(Definizioni::DISPONIBILITA_TEMPO_REALE_AGGIORNA_DB)) {
        ResolverGenerico::getInstance().eseguiQueryUpdate(u"UPDATE articoli SET disponibilita = ? WHERE codice = ?"_s,
                                                          {quantita, codice});
    }
    const std::shared_ptr<ImageDescriptor> &articolo = Immissione::get().voce.articolo;
    if (articolo && articolo->getCodice() == codice)
        articolo->setDisponibilita(quantita);
}
