#include "control/prezzi/CalcoloPrezzo.h"

#include "common/HelperNumber.h"
#include "control/prezzi/HelperSconto.h"
#include "control/prezzi/PrezziRiga.h"

using namespace Qt::StringLiterals;

namespace {
using Regola = std::shared_ptr<Sconto>;
using Termini = CalcoloPrezzo::Termini;
using Tipo = Accordo::Tipo;

bool isScaglione(const Regola &regola)
{
    return regola->getTipo() == HelperSconto::SCONTO_QUANTITA_LISTINI || SceltaSconti::isScontoVarianti(*regola);
}

/// A price of 0 is none, and no reason to give the goods away.
bool isMenoCaro(const Termini &uno, double altro)
{
    constexpr double POLVERE = 1e-9; // of the arithmetic
    return uno.prezzo != 0 && uno.getUnitario() < altro - POLVERE;
}

/// The answer to one question.
class Calcolo
{
public:
    explicit Calcolo(const CalcoloPrezzo::Domanda &domanda) : d(domanda) { }

    Termini getDaSole() const { return getBase(m_adesso); }

    /// What the chosen price list gives, or else the rules; with the user's discount or without.
    Termini getBase(const ListaDi<Sconto> &adesso, bool conSconto = false) const
    {
        const CalcoloPrezzo::Articolo &a = d.articolo;
        if (d.accordo.listino.isEmpty())
            return applica(adesso, a.isProprio, conSconto);
        // The list's price stands until its own breaks, or more than a single piece, lead further down.
        ListaDi<Sconto> diUno = d.regole(1, 1);
        diUno.removeIf(isScaglione);
        const ListaDi<Sconto> percentuali = d.impostazioni.isListinoConSconti ? d.regole(0, 0) : ListaDi<Sconto>();
        const Termini suoi = applica(adesso, a.isProprio);
        const bool isSuperato = isMenoCaro(suoi, applica(percentuali, true).getUnitario())
                                && isMenoCaro(suoi, applica(diUno, a.isProprio).getUnitario());
        return isSuperato ? applica(adesso, a.isProprio, conSconto) : applica(percentuali, true, conSconto);
    }

    Termini getDati(const Termini &daSole) const
    {
        const Accordo &accordo = d.accordo;
        switch (accordo.tipo) {
        case Tipo::Niente:
            break;
        case Tipo::Prezzo:
            return getDaPrezzo(daSole.prezzo, accordo.getGenere());
        case Tipo::PrezzoNetto:
            return crea(accordo.prezzo, u"N0"_s);
        case Tipo::Acquisto:
            return crea(accordo.prezzo, getScontiAcquisto());
        case Tipo::SenzaSconti:
            return crea(daSole.prezzo, {});
        case Tipo::Sconto:
            return getBase(getNote(), true);
        case Tipo::ScontoUnico:
            return crea(getBase(getNote()).prezzo,
                        HelperSconto::setSconto({}, accordo.sconti, HelperSconto::SCONTO_MANUALE));
        case Tipo::PrezzoQuantita:
            if (d.pezzi < accordo.minimo || isMenoCaro(getUnoInMeno(accordo.minimo), accordo.prezzo))
                break;
            return d.impostazioni.isPrezzoQuantitaNetto ? crea(accordo.prezzo, u"Q0"_s)
                                                        : getDaPrezzo(daSole.prezzo, HelperSconto::SCONTO_QUANTITA);
        }
        return daSole;
    }

private:
    /// Just below a quantity: nobody pays more a piece for having come up to it.
    Termini getUnoInMeno(double minimo) const
    {
        return getBase(d.regole(d.quantita - d.pezzi + minimo - 1, minimo - 1));
    }

    Termini crea(double prezzo, const QString &sconti, bool isAlMassimo = false) const
    {
        const double arrotondato = HelperNumber::arrotondaIntermedio(prezzo);
        return {.prezzo = arrotondato,
                .sconti = arrotondato == 0 ? u"N0"_s : sconti,
                .listino = d.articolo.listino,
                .isAlMassimo = isAlMassimo,
                .pieno = d.articolo.prezzo};
    }

    /// With all their decimals: one of them may have led to the price that was paid.
    QString getScontiAcquisto() const
    {
        QString testo = u"N0"_s;
        for (const QString &valore : d.accordo.sconti.split(u'+', Qt::SkipEmptyParts))
            testo += valore == u'0' ? QString() : u'+' + HelperSconto::SCONTO_MANUALE + valore;
        return testo;
    }

    /// Today's rules of the kinds that there were when the discount was given: it was meant beside those.
    ListaDi<Sconto> getNote() const
    {
        const ListaDi<Sconto> allora = d.regole(d.accordo.quantita, d.accordo.pezzi);
        ListaDi<Sconto> note = m_adesso;
        for (Regola &regola : note) {
            const auto isDelGenere = [&](const Regola &altra) { return altra->getTipo() == regola->getTipo(); };
            if (std::ranges::any_of(allora, isDelGenere))
                continue;
            const bool isConPrezzo = regola->getPrezzo() != 0
                                     && d.impostazioni.prezziCompatibili.contains(regola->getTipo())
                                     && (d.impostazioni.isScaglioniNetti || !isScaglione(regola));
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

    /// The last price, but none below what a piece cost before the typed discount: that may have led to it by now.
    Regola getUltimoPrima(const Sconto &ultimo) const
    {
        const double prima = PrezziRiga{d.accordo.getPrimaDelloSconto(), d.pezzi}.getScontoDa(
            d.articolo.prezzo, d.impostazioni.decimaliSconto);
        const double sconto = std::min(prima, HelperSconto::getSconto(ultimo.getSconti()));
        return SceltaSconti::crea(ultimo.getTipo(), ultimo.getTipo() + HelperNumber::getTesto(sconto));
    }

    ListaDi<Sconto> scegli(ListaDi<Sconto> candidati, bool conSconto) const
    {
        if (conSconto) {
            const Regola manuale = SceltaSconti::crea(HelperSconto::SCONTO_MANUALE, d.accordo.sconti);
            if (const Regola solitaria = SceltaSconti::getSolitario(candidati))
                return {solitaria->getTipo() == HelperSconto::SCONTO_ULTIMO ? getUltimoPrima(*solitaria) : solitaria,
                        manuale};
            candidati.append(manuale);
        }
        return SceltaSconti::scegli(candidati, d.impostazioni.criteri, d.articolo.prezzo);
    }

    /// The rule that sets the price, if any. A price break does so only when it leads downwards.
    Regola getConPrezzo(const ListaDi<Sconto> &regole, bool isProprio) const
    {
        ListaDi<Sconto> speciali = regole;
        speciali.removeIf(isScaglione);
        const Regola speciale = isProprio ? nullptr : SceltaSconti::getPrezzoManuale(speciali);
        double prezzo = speciale ? speciale->getPrezzo() : d.articolo.prezzo;
        Regola scelta = speciale;
        for (const Regola &regola : regole) {
            const double suo = regola->getPrezzo();
            if ((isProprio ? SceltaSconti::isScontoVarianti(*regola) : isScaglione(regola)) && suo != 0
                && (prezzo == 0 || suo < prezzo)) {
                prezzo = suo;
                scelta = regola;
            }
        }
        return scelta;
    }

    Termini applica(ListaDi<Sconto> candidati, bool isProprio, bool conSconto = false) const
    {
        if (d.articolo.isProprio) // a price that doesn't take the place of its own takes away no discount either
            candidati.removeIf([](const Regola &regola) { return regola->getPrezzo() != 0 && !isScaglione(regola); });
        const bool isScaglioniNetti = d.impostazioni.isScaglioniNetti;
        const auto conScaglioni = [&](double comune) {
            return scegli(isScaglioniNetti ? candidati : inPercentuale(candidati, comune), conSconto);
        };
        ListaDi<Sconto> regole = conScaglioni(d.articolo.comune);
        const Regola conPrezzo = getConPrezzo(regole, isProprio);
        if (conPrezzo && !isScaglioniNetti)
            regole = conScaglioni(conPrezzo->getPrezzo());

        Termini termini =
            crea(conPrezzo ? conPrezzo->getPrezzo() : d.articolo.prezzo, getTesto(regole, conPrezzo.get(), conSconto));
        for (const Regola &regola : std::as_const(regole)) {
            termini.tipi += regola->getTipo();
            if (isScaglione(regola) && (regola == conPrezzo || !regola->getSconti().isEmpty())) // one that counted
                termini.scaglione = HelperSconto::getPrezzoScontato(termini.prezzo, regola->getSconti());
            if (!regola->getNote().isEmpty())
                termini.nota = regola->getNote();
        }
        return termini;
    }

    QString getTesto(const ListaDi<Sconto> &regole, const Sconto *conPrezzo, bool conSconto) const
    {
        // Alone, the discount that leads to the last price does so to the cent.
        if (!conPrezzo && regole.size() == 1 && regole.first()->getTipo() == HelperSconto::SCONTO_ULTIMO)
            return HelperSconto::SCONTO_ULTIMO + HelperSconto::parse(regole.first()->getSconti());
        const CalcoloPrezzo::Impostazioni &i = d.impostazioni;
        QString testo, manuali;
        if (conPrezzo && !SceltaSconti::isScontoVarianti(*conPrezzo)
            && !i.prezziCompatibili.contains(conPrezzo->getTipo()))
            testo = conPrezzo->getTipo() + u'0';
        bool isLimitato = false;
        for (const Regola &regola : regole) {
            const QString &tipo = regola->getTipo(), valori = regola->getSconti();
            if (valori.isEmpty() || regola->getPrezzo() != 0)
                continue;
            isLimitato |= tipo == HelperSconto::SCONTO_MASSIMO;
            if (SceltaSconti::isScontoVarianti(*regola)) {
                if (HelperSconto::getSconto(valori)
                    > HelperSconto::getScontoSpecifico(testo, HelperSconto::SCONTO_QUANTITA))
                    testo = HelperSconto::setSconto(testo, valori, HelperSconto::SCONTO_QUANTITA);
            } else if (conSconto && tipo == HelperSconto::SCONTO_MANUALE) {
                manuali = valori;
            } else {
                testo = HelperSconto::setSconto(testo, valori, tipo);
            }
        }
        if (conSconto && (isLimitato || !manuali.isEmpty())) // a fixed rule stands alone
            testo = conDato(testo, manuali, isLimitato);
        return SceltaSconti::filtraTesto(testo, i.criteri.incompatibili);
    }

    /// The user's discount stands for all kinds that he edits.
    QString conDato(QString testo, const QString &manuali, bool isLimitato) const
    {
        const SceltaSconti::Criteri &criteri = d.impostazioni.criteri;
        for (const QChar &lettera : criteri.modificabili) {
            const QStringView tipo(&lettera, 1);
            if (tipo != HelperSconto::SCONTO_MANUALE && tipo != HelperSconto::SCONTO_MASSIMO)
                testo = HelperSconto::setSconto(testo, u"0"_s, tipo);
        }
        if (!isLimitato)
            testo = HelperSconto::setSconto(testo, manuali, d.accordo.getGenere());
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
        const double percentuale = PrezziRiga{prezzo, d.pezzi}.getScontoDa(pieno, d.impostazioni.decimaliSconto);
        const QString tipo = isAlMassimo ? HelperSconto::SCONTO_MASSIMO.toString() : genere;
        return crea(pieno, percentuale == 0 ? QString() : tipo + HelperNumber::getTesto(percentuale), isAlMassimo);
    }

    const CalcoloPrezzo::Domanda &d;
    const ListaDi<Sconto> m_adesso = d.regole(d.quantita, d.pezzi);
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
    return Calcolo(domanda).getDaSole();
}

CalcoloPrezzo::Termini CalcoloPrezzo::calcola(const Domanda &domanda)
{
    const Calcolo calcolo(domanda);
    const Termini daSole = calcolo.getDaSole();
    Termini dati = calcolo.getDati(daSole);
    dati.scaglione = daSole.scaglione;
    const Accordo &accordo = domanda.accordo;
    // A percentage only comes close to a price that was given.
    const double dato = accordo.prezzo != 0 && !dati.isAlMassimo ? accordo.prezzo : dati.getUnitario();
    if (!accordo.isCedevole() || !isMenoCaro(daSole, dato) || !isMenoCaro(daSole, accordo.daSole))
        return dati;
    Termini ceduti = daSole;
    ceduti.isCeduto = true;
    return ceduti;
}
