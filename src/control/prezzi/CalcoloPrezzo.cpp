#include "control/prezzi/CalcoloPrezzo.h"

#include "common/HelperNumber.h"
#include "control/prezzi/HelperSconto.h"
#include "control/prezzi/PrezziRiga.h"

using namespace Qt::StringLiterals;

namespace {
using Regola = std::shared_ptr<Sconto>;
using Termini = CalcoloPrezzo::Termini;
using Tipo = Accordo::Tipo;

/// A discount that the user gives beside the rules.
struct ScontoDato
{
    QString valori;
    QString genere;
};

bool isScaglione(const Regola &regola)
{
    return regola->getTipo() == HelperSconto::SCONTO_QUANTITA_LISTINI || SceltaSconti::isScontoVarianti(*regola);
}

bool isMenoCaro(const Termini &uno, double altro)
{
    constexpr double POLVERE = 1e-9; // of the arithmetic
    return uno.getUnitario() < altro - POLVERE;
}

/// The answer to one question.
class Calcolo
{
public:
    explicit Calcolo(const CalcoloPrezzo::Domanda &domanda) : d(domanda) { }

    /// What the chosen price list gives, or else the rules; with the user's discount, if there is one.
    Termini getBase(const ListaDi<Sconto> &adesso, const ScontoDato *sconto = nullptr) const
    {
        const CalcoloPrezzo::Articolo &a = d.articolo;
        if (d.accordo.listino.isEmpty())
            return applica(adesso, a.isProprio, sconto);
        // The list's price stands until its own rules lead further down than for a single piece.
        const ListaDi<Sconto> percentuali = d.impostazioni.isListinoConSconti ? d.regole.perNessuno : ListaDi<Sconto>();
        const Termini suoi = applica(adesso, a.isProprio);
        const bool isSuperato = isMenoCaro(suoi, applica(percentuali, true).getUnitario())
                                && isMenoCaro(suoi, applica(d.regole.perUno, a.isProprio).getUnitario());
        return isSuperato ? applica(adesso, a.isProprio, sconto) : applica(percentuali, true, sconto);
    }

    Termini getDati(const Termini &daSole) const
    {
        const Accordo &accordo = d.accordo;
        switch (accordo.tipo) {
        case Tipo::Niente:
            break;
        case Tipo::Prezzo:
            return getDaPrezzo(daSole.prezzo, accordo.genere);
        case Tipo::PrezzoNetto:
            return crea(accordo.prezzo, u"N0"_s);
        case Tipo::Acquisto:
            return crea(accordo.prezzo, HelperSconto::setSconto(u"N0"_s, accordo.sconti, HelperSconto::SCONTO_MANUALE));
        case Tipo::SenzaSconti:
            return crea(daSole.prezzo, {});
        case Tipo::Sconto: {
            const ScontoDato sconto{accordo.sconti, accordo.genere};
            return getBase(getNote(), &sconto);
        }
        case Tipo::ScontoUnico:
            return crea(getBase(getNote()).prezzo,
                        HelperSconto::setSconto({}, accordo.sconti, HelperSconto::SCONTO_MANUALE));
        case Tipo::PrezzoQuantita:
            // Nobody pays more a piece for having come up to its quantity.
            if (d.pezzi < accordo.minimo || isMenoCaro(getBase(d.regole.allora), accordo.prezzo))
                break;
            return d.impostazioni.isPrezzoQuantitaNetto ? crea(accordo.prezzo, u"Q0"_s)
                                                        : getDaPrezzo(daSole.prezzo, HelperSconto::SCONTO_QUANTITA);
        }
        return daSole;
    }

private:
    Termini crea(double prezzo, const QString &sconti, bool isAlMassimo = false) const
    {
        const double arrotondato = HelperNumber::arrotondaIntermedio(prezzo);
        return {.prezzo = arrotondato,
                .sconti = arrotondato == 0 ? u"N0"_s : sconti,
                .listino = d.articolo.listino,
                .isAlMassimo = isAlMassimo};
    }

    /// Today's rules of the kinds that there were when the discount was given: it was meant beside those.
    ListaDi<Sconto> getNote() const
    {
        ListaDi<Sconto> note = d.regole.adesso;
        for (Regola &regola : note) {
            const auto isDelGenere = [&](const Regola &altra) { return altra->getTipo() == regola->getTipo(); };
            if (std::ranges::any_of(d.regole.allora, isDelGenere))
                continue;
            const bool isConPrezzo =
                regola->getPrezzo() != 0 && d.impostazioni.prezziCompatibili.contains(regola->getTipo());
            regola = isConPrezzo ? SceltaSconti::crea(regola->getTipo(), {}, regola->getPrezzo()) : nullptr;
        }
        note.removeAll(nullptr);
        return note;
    }

    /// Price breaks that are discounts, as percentages of these prices. They lead only downwards.
    ListaDi<Sconto> inPercentuale(ListaDi<Sconto> regole, double comune) const
    {
        for (Regola &regola : regole) {
            if (!isScaglione(regola) || regola->getPrezzo() == 0)
                continue;
            const bool isSuo = d.articolo.isProprio && SceltaSconti::isScontoVarianti(*regola);
            const double da = isSuo ? d.articolo.prezzo : comune;
            const double sconto = HelperSconto::getScontoTra(da, regola->getPrezzo());
            regola = SceltaSconti::crea(regola->getTipo(), sconto > 0 ? HelperNumber::getTesto(sconto) : QString());
        }
        return regole;
    }

    ListaDi<Sconto> scegli(ListaDi<Sconto> candidati, const ScontoDato *sconto) const
    {
        if (!sconto)
            return SceltaSconti::scegli(candidati, d.impostazioni.criteri);
        const Regola manuale = SceltaSconti::crea(HelperSconto::SCONTO_MANUALE, sconto->valori);
        const Regola solitaria = SceltaSconti::getSolitario(candidati);
        return solitaria ? ListaDi<Sconto>{solitaria, manuale}
                         : SceltaSconti::scegli(candidati << manuale, d.impostazioni.criteri);
    }

    /// The rule that sets the price, if any. A price break does so only when it leads downwards.
    Regola getConPrezzo(const ListaDi<Sconto> &regole, bool isProprio) const
    {
        ListaDi<Sconto> speciali = regole;
        speciali.removeIf(isScaglione);
        const Regola speciale = isProprio ? nullptr : SceltaSconti::getPrezzoManuale(speciali);
        const double senza = speciale ? speciale->getPrezzo() : d.articolo.prezzo;
        const auto scaglione = std::ranges::find_if(regole, [&](const Regola &regola) {
            return (isProprio ? SceltaSconti::isScontoVarianti(*regola) : isScaglione(regola))
                   && regola->getPrezzo() != 0 && (senza == 0 || regola->getPrezzo() < senza);
        });
        return scaglione == regole.end() ? speciale : *scaglione;
    }

    Termini applica(const ListaDi<Sconto> &candidati, bool isProprio, const ScontoDato *sconto = nullptr) const
    {
        const CalcoloPrezzo::Impostazioni &i = d.impostazioni;
        const auto conScaglioni = [&](double comune) {
            return scegli(i.isScaglioniNetti ? candidati : inPercentuale(candidati, comune), sconto);
        };
        ListaDi<Sconto> regole = conScaglioni(d.articolo.comune);
        const Regola conPrezzo = getConPrezzo(regole, isProprio);
        if (conPrezzo && !i.isScaglioniNetti)
            regole = conScaglioni(conPrezzo->getPrezzo());

        QString testo, manuali, nota;
        if (conPrezzo && !SceltaSconti::isScontoVarianti(*conPrezzo)
            && !i.prezziCompatibili.contains(conPrezzo->getTipo()))
            testo = conPrezzo->getTipo() + u'0';
        for (const Regola &regola : std::as_const(regole)) {
            if (!regola->getNote().isEmpty())
                nota = regola->getNote();
            const QString &tipo = regola->getTipo(), valori = regola->getSconti();
            if (valori.isEmpty() || regola->getPrezzo() != 0)
                continue;
            if (SceltaSconti::isScontoVarianti(*regola)) {
                if (HelperSconto::getSconto(valori)
                    > HelperSconto::getScontoSpecifico(testo, HelperSconto::SCONTO_QUANTITA))
                    testo = HelperSconto::setSconto(testo, valori, HelperSconto::SCONTO_QUANTITA);
            } else if (sconto && tipo == HelperSconto::SCONTO_MANUALE) {
                manuali = valori;
            } else {
                testo = HelperSconto::setSconto(testo, valori, tipo);
            }
        }
        if (sconto)
            testo = conSconto(testo, manuali, *sconto);
        Termini termini = crea(conPrezzo ? conPrezzo->getPrezzo() : d.articolo.prezzo,
                               SceltaSconti::filtraTesto(testo, i.criteri.incompatibili));
        termini.nota = nota;
        return termini;
    }

    /// The user's discount stands for all kinds that he edits.
    QString conSconto(QString testo, const QString &manuali, const ScontoDato &sconto) const
    {
        const SceltaSconti::Criteri &criteri = d.impostazioni.criteri;
        const bool isLimitato = testo.contains(HelperSconto::SCONTO_MASSIMO);
        if (manuali.isEmpty() && !isLimitato) // a fixed rule stands alone
            return testo;
        for (const QChar &lettera : criteri.modificabili) {
            const QStringView tipo(&lettera, 1);
            if (tipo != HelperSconto::SCONTO_MANUALE && tipo != HelperSconto::SCONTO_MASSIMO)
                testo = HelperSconto::setSconto(testo, u"0"_s, tipo);
        }
        if (!isLimitato)
            testo = HelperSconto::setSconto(testo, manuali, sconto.genere);
        return SceltaSconti::limitaTesto(testo, criteri.massimo);
    }

    Termini getDaPrezzo(double pieno, const QString &genere) const
    {
        const Accordo &accordo = d.accordo;
        const double minimo = CalcoloPrezzo::getPrezzoMinimo(pieno, d.impostazioni.scontoConsentito);
        const bool isAlMassimo = !accordo.isOfferto && accordo.prezzo < minimo;
        const double prezzo = isAlMassimo ? minimo : accordo.prezzo;
        if (pieno == 0 || prezzo > pieno)
            return crea(prezzo, u"N0"_s, isAlMassimo);
        const double percentuale = getPercentuale(pieno, prezzo);
        const QString tipo = isAlMassimo ? HelperSconto::SCONTO_MASSIMO.toString() : genere;
        return crea(pieno, percentuale == 0 ? QString() : tipo + HelperNumber::getTesto(percentuale), isAlMassimo);
    }

    /// With as many decimals as it takes to come back to the price, and to the amount of the line.
    double getPercentuale(double pieno, double prezzo) const
    {
        constexpr int DECIMALI_MASSIMI = 6;
        const PrezziRiga voluti{prezzo, d.pezzi};
        for (int decimali = d.impostazioni.decimaliSconto;; ++decimali) {
            const double percentuale = HelperNumber::arrotonda((pieno - prezzo) / pieno * 100, uint(decimali));
            const PrezziRiga avuti{pieno, d.pezzi, percentuale};
            if (decimali >= DECIMALI_MASSIMI
                || (avuti.unitarioScontato() == voluti.unitarioScontato()
                    && avuti.totaleScontato() == voluti.totaleScontato()))
                return percentuale;
        }
    }

    const CalcoloPrezzo::Domanda &d;
};
} // namespace

bool CalcoloPrezzo::Termini::isNetto() const
{
    return HelperSconto::setSconto(sconti, {}, HelperSconto::SCONTO_GESTORE_RIGHE) == "N0"_L1;
}

double CalcoloPrezzo::Termini::getUnitario() const
{
    return HelperSconto::getPrezzoScontato(prezzo, sconti);
}

double CalcoloPrezzo::getPrezzoMinimo(double pieno, double scontoConsentito)
{
    return HelperNumber::arrotondaIntermedio(HelperNumber::calcolaPrezzoScontato(pieno, scontoConsentito));
}

CalcoloPrezzo::Termini CalcoloPrezzo::getDaSole(const Domanda &domanda)
{
    return Calcolo(domanda).getBase(domanda.regole.adesso);
}

CalcoloPrezzo::Termini CalcoloPrezzo::calcola(const Domanda &domanda)
{
    const Termini daSole = getDaSole(domanda);
    const Termini dati = Calcolo(domanda).getDati(daSole);
    const Accordo &accordo = domanda.accordo;
    // A percentage only comes close to a price that was given.
    const double dato = accordo.prezzo != 0 && !dati.isAlMassimo ? accordo.prezzo : dati.getUnitario();
    if (!accordo.isCedevole() || !isMenoCaro(daSole, dato) || !isMenoCaro(daSole, accordo.daSole))
        return dati;
    Termini ceduti = daSole;
    ceduti.isCeduto = true;
    return ceduti;
}
