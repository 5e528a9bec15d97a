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
#include <numeric>

using namespace Qt::StringLiterals;

namespace {
constexpr double NON_GESTITA = -1;

bool isLimitata(const ArticoloOrdinabile &unita)
{
    return PreferenzeStatiche::isVincolaQuantita || unita.isSparita;
}

/// How many pieces of a unit the others leave, paid and free.
double getTetto(const ArticoloOrdinabile &unita)
{
    using H = HelperDisponibilita;
    if (unita.isSparita) // there is no more of it than the order holds, or had sold
        return std::max(unita.getOrdinati(), H::getDisponibilita(unita, true));
    if (H::isScortaPropria(unita))
        return H::getDisponibilita(unita, true);
    double comune = H::getDisponibilita(*AggiuntaRegole::getTessera(unita), true);
    if (comune == NON_GESTITA)
        return comune;
    for (const std::shared_ptr<ArticoloOrdinabile> &altra : std::as_const(Immissione::get().voce.unita)) {
        const bool isComune = unita.isOmaggio() || !H::isScortaPropria(*altra);
        if (isComune && altra->getId() == unita.getId() && !altra->isCloneDi(unita))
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
           << QString::number(confezione.getStepForzato());
}

using Quantita = RegoleQuantita::Quantita;

Quantita getIntera(const ArticoloOrdinabile &unita)
{
    return {unita.getQuantitaAggiunta(), unita.getQuantitaOmaggio()};
}

/// The same once a row of it has other quantities than now.
Quantita getIntera(const ArticoloOrdinabile &unita, Quantita sua)
{
    const Quantita intera = getIntera(unita), prima = AggiuntaQuantita::getParte(unita);
    return {HelperNumber::pulisci(intera.pagata - prima.pagata + sua.pagata),
            HelperNumber::pulisci(intera.omaggio - prima.omaggio + sua.omaggio)};
}

/// -1 for a row that isn't one of them. Where the catalogue lists a variant twice, two rows have one place.
qsizetype getPosto(const ListaDi<ArticoloOrdinabile> &righe, const ArticoloOrdinabile &unita)
{
    const auto isSua = [&unita](const auto &riga) {
        return riga->getStepForzato() == unita.getStepForzato()
               && riga->getStepDescrizione() == unita.getStepDescrizione();
    };
    const auto posto = std::ranges::find_if(righe, isSua);
    return unita.isSolaLettura || posto == righe.end() ? -1 : posto - righe.begin();
}

/// The rows that add up to what is ordered of a unit, the largest pack first. None where each shows the whole.
ListaDi<ArticoloOrdinabile> getAddendi(const ArticoloOrdinabile &unita)
{
    if (!PreferenzeStatiche::isArticoliStepMultipli)
        return {};
    ListaDi<ArticoloOrdinabile> righe;
    for (const std::shared_ptr<ArticoloOrdinabile> &altra : std::as_const(Immissione::get().voce.mostrate)) {
        if (altra->isCloneDi(unita) && !altra->isSolaLettura && getPosto(righe, *altra) < 0)
            righe.append(altra);
    }
    if (std::ranges::none_of(righe, &ArticoloOrdinabile::getTaglio))
        return {};
    std::ranges::stable_sort(righe, std::greater(), &ArticoloOrdinabile::getStepForzato);
    return righe;
}

QList<double> getConfezioni(const ListaDi<ArticoloOrdinabile> &righe)
{
    QList<double> confezioni;
    for (const std::shared_ptr<ArticoloOrdinabile> &riga : righe)
        confezioni.append(riga->getStepForzato());
    return confezioni;
}

/// What each of these rows has of the whole: as it was typed or pressed, while that still adds up.
QList<double> getParti(const ListaDi<ArticoloOrdinabile> &righe, double Quantita::*quale)
{
    QList<double> parti;
    for (const std::shared_ptr<ArticoloOrdinabile> &riga : righe)
        parti.append(Immissione::get().voce.parti.value(getChiaveConfezione(*riga)).*quale);
    const double intera = getIntera(*righe.first()).*quale;
    return HelperNumber::pulisci(std::accumulate(parti.cbegin(), parti.cend(), 0.0)) == intera
               ? parti
               : RegoleQuantita::ripartisci(intera, getConfezioni(righe));
}

/// Before a unit's quantities change with those of one row. Of a pack that single presses or the stock have opened, the
/// rest goes to the smaller ones.
void ricordaParti(const ArticoloOrdinabile &unita, Quantita sua, bool isAperta)
{
    const ListaDi<ArticoloOrdinabile> righe = getAddendi(unita);
    const qsizetype posto = getPosto(righe, unita);
    if (posto < 0)
        return;
    for (const auto quale : {&Quantita::pagata, &Quantita::omaggio}) {
        QList<double> parti = getParti(righe, quale);
        const double variazione = HelperNumber::pulisci(std::abs(sua.*quale - parti[posto]));
        parti[posto] = sua.*quale;
        if (isAperta && RegoleQuantita::perEccesso(variazione, unita.getStepForzato()) != variazione) {
            const QList<double> aperte =
                RegoleQuantita::ripartisci(std::exchange(parti[posto], 0), getConfezioni(righe).sliced(posto));
            for (qsizetype i = 0; i < aperte.size(); ++i)
                parti[posto + i] = HelperNumber::pulisci(parti[posto + i] + aperte[i]);
        }
        for (qsizetype i = 0; i < righe.size(); ++i)
            Immissione::get().voce.parti[getChiaveConfezione(*righe[i])].*quale = parti[i];
    }
}

/// Where only one pack may be used, the one that holds something locks the others.
void cambiaQuantita(ArticoloOrdinabile &unita, Quantita nuova)
{
    unita.setQuantitaAggiunta(nuova.pagata);
    unita.setQuantitaOmaggio(nuova.omaggio);
    for (const std::shared_ptr<ArticoloOrdinabile> &riga : std::as_const(Immissione::get().voce.mostrate)) {
        if (PreferenzeStatiche::isArticoliStepMultipliEsclusivi && riga->isCloneDi(unita))
            riga->isSolaLettura = nuova != Quantita() && riga.get() != &unita;
    }
    AggiuntaRegole::cambiataQuantitaArticoli(unita);
}

/// What is shown is what is charged: 1,5 must not be printed as 2 pieces at the price of one and a half.
double comeMostrata(const ArticoloOrdinabile &unita, double voluta, double attuale)
{
    return voluta == attuale || AggiuntaQuantita::isConservata(voluta, unita.getStepValido())
               ? voluta
               : HelperNumber::arrotondaQuantita(voluta);
}

Quantita getPermessa(Quantita quantita)
{
    return {AggiuntaQuantita::getPermessa(quantita.pagata), AggiuntaQuantita::getPermessa(quantita.omaggio)};
}

void premiFinoA(ArticoloOrdinabile &unita, Quantita sua)
{
    sua = getPermessa(sua);
    const Quantita intera = getIntera(unita, sua);
    ricordaParti(unita, sua, true);
    cambiaQuantita(unita, intera);
}

void premi(ArticoloOrdinabile &unita, double variazione, bool isOmaggio)
{
    using P = PreferenzeStatiche;
    if (P::isPacchetto) {
        const double pacchetto = AggiuntaQuantita::getQuantitaPacchetto(*Immissione::get().voce.articolo);
        variazione = RegoleQuantita::aMultipliInteri(variazione, pacchetto);
    }
    Quantita sua = AggiuntaQuantita::getParte(unita);
    double &premuta = isOmaggio ? sua.omaggio : sua.pagata;
    const RegoleQuantita::Modo modo = AggiuntaQuantita::getModoPressione();
    double nuova = RegoleQuantita::dopoPressione(premuta, variazione,
                                                 P::isArticoloOrdinabileStep1 ? 1 : unita.getStepValido(), modo);
    if (modo != RegoleQuantita::Modo::Pezzi && nuova < 0 && !P::isQuantitaNegativa)
        nuova = 0;
    if (nuova > premuta && !AggiuntaQuantita::isDisponibile(unita, unita.getQuantitaTotale() - premuta + nuova))
        return;
    premuta = comeMostrata(unita, nuova, premuta);
    premiFinoA(unita, sua);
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
        const std::shared_ptr<ImageDescriptor> tessera = AggiuntaRegole::getTessera(*unita);
        const double step = unita->isSparita ? 0 : RegoleQuantita::getConfezione(voce.getStep(*unita));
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

/// What is typed in a row stays there, as far as the stock allows it. False when that kept it lower.
bool cambiaEntroDisponibilita(ArticoloOrdinabile &unita, Quantita sua)
{
    sua = getPermessa(sua);
    const Quantita voluta = getIntera(unita, sua);
    Quantita nuova = voluta;
    if (isLimitata(unita) && nuova.pagata + nuova.omaggio > unita.getQuantitaTotale()) {
        if (const double tetto = getTetto(unita); tetto >= 0)
            nuova = RegoleQuantita::limita(nuova, tetto);
    }
    sua = {HelperNumber::pulisci(sua.pagata + nuova.pagata - voluta.pagata),
           HelperNumber::pulisci(sua.omaggio + nuova.omaggio - voluta.omaggio)};
    if (nuova == voluta || std::min(sua.pagata, sua.omaggio) >= 0)
        ricordaParti(unita, sua, nuova != voluta);
    cambiaQuantita(unita, nuova);
    return nuova == voluta;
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
    const ListaDi<ArticoloOrdinabile> premute = posizione == 0 ? voce.unita : voce.mostrate.mid(posizione - 1, 1);
    for (const std::shared_ptr<ArticoloOrdinabile> &unita : premute)
        premi(*unita, variazione, isOmaggio);
}

double AggiuntaQuantita::getPezziConfezione(const ArticoloOrdinabile &unita)
{
    return unita.isInConfezioni && unita.getStepForzato() != 0 ? unita.getStepForzato() : 1;
}

double AggiuntaQuantita::getPezziCella(const ArticoloOrdinabile &unita)
{
    return unita.getStepDescrizione().isEmpty() ? 1 : getPezziConfezione(unita);
}

double AggiuntaQuantita::getPezziDigitati(const ArticoloOrdinabile &unita, const QString &testo)
{
    return HelperNumber::pulisci(HelperString::getQuantitaValidaSommataNaN(testo) * getPezziConfezione(unita));
}

RegoleQuantita::Quantita AggiuntaQuantita::getParte(const ArticoloOrdinabile &unita)
{
    const Quantita intera = getIntera(unita);
    if (unita.isSolaLettura && unita.getTaglio() != 0) { // it only tells how many of its packs the whole makes
        const auto conta = [step = unita.getStepForzato(), taglio = unita.getTaglio()](double pezzi) {
            return Multiplo::getConfezioni(pezzi, taglio, step) * step;
        };
        return {conta(intera.pagata), conta(intera.omaggio)};
    }
    const ListaDi<ArticoloOrdinabile> righe = getAddendi(unita);
    const qsizetype posto = getPosto(righe, unita);
    if (posto < 0)
        return intera;
    return {getParti(righe, &Quantita::pagata)[posto], getParti(righe, &Quantita::omaggio)[posto]};
}

bool AggiuntaQuantita::isConservata(double pezzi, double step)
{
    const auto isMostrata = [](double quantita) { return HelperNumber::arrotondaQuantita(quantita) == quantita; };
    return std::isnan(pezzi) || isMostrata(pezzi) || !isMostrata(step); // no number changes nothing
}

bool AggiuntaQuantita::modificataQuantita(qsizetype indice, const std::optional<QString> &pagata,
                                          const std::optional<QString> &omaggio)
{
    const std::shared_ptr<ArticoloOrdinabile> unita = Immissione::get().voce.mostrate.value(indice);
    if (!unita)
        return true;
    const Quantita prima = getParte(*unita);
    const auto leggi = [&](const std::optional<QString> &testo, double attuale) {
        return testo ? comeMostrata(*unita, getPezziDigitati(*unita, *testo), attuale) : attuale;
    };
    Quantita sua{leggi(pagata, prima.pagata), leggi(omaggio, prima.omaggio)};
    if (!std::isfinite(sua.pagata))
        return true;
    if (!std::isfinite(sua.omaggio))
        sua.omaggio = prima.omaggio;
    return cambiaEntroDisponibilita(*unita, sua);
}

bool AggiuntaQuantita::impostaPezzi(qsizetype indice, double pezzi)
{
    const std::shared_ptr<ArticoloOrdinabile> unita = Immissione::get().voce.mostrate.value(indice);
    if (!unita)
        return false;
    const Quantita prima = getParte(*unita);
    return cambiaEntroDisponibilita(*unita, {comeMostrata(*unita, pezzi, prima.pagata), prima.omaggio});
}

bool AggiuntaQuantita::aggiungiPezzi(qsizetype indice, double variazione)
{
    const std::shared_ptr<ArticoloOrdinabile> unita = Immissione::get().voce.mostrate.value(indice);
    if (!unita)
        return false;
    Quantita sua = getParte(*unita);
    sua.pagata = std::max(0.0, HelperNumber::pulisci(sua.pagata + variazione));
    const Quantita intera = getIntera(*unita, sua);
    if (variazione > 0 && !isDisponibile(*unita, intera.pagata + intera.omaggio))
        return false;
    premiFinoA(*unita, sua);
    return true;
}

bool AggiuntaQuantita::isDisponibile(const ArticoloOrdinabile &unita, double pezzi)
{
    if (!isLimitata(unita))
        return true;
    const double tetto = getTetto(unita);
    return tetto == NON_GESTITA || HelperNumber::pulisci(pezzi) <= tetto;
}

bool AggiuntaQuantita::isDoublePlus()
{
    return !PreferenzeStatiche::isArticoliStepMultipli && !PreferenzeStatiche::isOmaggi;
}

bool AggiuntaQuantita::isQuantitaMinimaEsatta()
{
    const ListaDi<ArticoloOrdinabile> vendute = Immissione::get().voce.getVendute(); // others can't be filled up
    return std::ranges::all_of(vendute, [](const auto &una) { return controllaQuantitaMinima(*una); });
}

bool AggiuntaQuantita::controllaQuantitaMinima(const ArticoloOrdinabile &unita)
{
    const double sua = unita.getQuantitaAggiunta();
    const bool isInsieme = sua != 0 && PreferenzeStatiche::isConfezioniVarianti;
    return isConfezioniIntere(unita, isInsieme ? Immissione::get().voce.getQuantita(unita.getId()) : sua);
}

bool AggiuntaQuantita::isConfezioniIntere(const ArticoloOrdinabile &unita, double quantita)
{
    using P = PreferenzeStatiche;
    if (P::isIgnoraConfezioni || quantita <= 0)
        return true;
    const double step = RegoleQuantita::getConfezione(Immissione::get().voce.getStep(unita)); // with all its decimals
    return P::isStepMinimo ? quantita >= step : RegoleQuantita::perEccesso(quantita, step) == quantita;
}

bool AggiuntaQuantita::isConfezioniVincolate()
{
    return Preferenze::getPreferenzaBoolean(Definizioni::ORDINA_CONFEZIONI_VINCOLA)
           && !Preferenze::getPreferenzaBoolean(Definizioni::ORDINA_ARTICOLI_IGNORA_CONFEZIONI);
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
    const Immissione::Voce &voce = Immissione::get().voce;
    return voce.unita.isEmpty() ? 1 : voce.getStep(*voce.unita.first());
}

double AggiuntaQuantita::getQuantitaPressione(const ImageDescriptor &articolo, double step, double attuale)
{
    const double pressioni = PreferenzeStatiche::isPacchetto ? getQuantitaPacchetto(articolo) : 1;
    return HelperNumber::pulisci(RegoleQuantita::dopoPressione(attuale, pressioni, step, getModoPressione()) - attuale);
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
