#include "control/prezzi/SceltaSconti.h"

#include "common/HelperNumber.h"
#include "control/prezzi/HelperSconto.h"

using namespace Qt::StringLiterals;

namespace {
using Regola = std::shared_ptr<Sconto>;

bool isTraTipi(QStringView tipo, QStringView tipi)
{
    return !tipo.isEmpty() && tipi.contains(tipo);
}

Regola cercaTipo(const ListaDi<Sconto> &regole, QStringView tipo)
{
    const auto trovata = std::ranges::find_if(regole, [&](const Regola &regola) { return regola->getTipo() == tipo; });
    return trovata == regole.end() ? nullptr : *trovata;
}

/// Of each entry, the first kind drops the others wherever it is present.
template<class Lista, class LeggiTipo>
void togliIncompatibili(Lista &lista, QStringView voci, LeggiTipo getTipo)
{
    for (const QStringView voce : voci.tokenize(u',')) {
        const auto isPrimo = [&](const auto &elemento) { return getTipo(elemento) == voce.first(1); };
        if (voce.size() >= 2 && std::any_of(lista.cbegin(), lista.cend(), isPrimo))
            lista.removeIf([&](const auto &elemento) { return isTraTipi(getTipo(elemento), voce.sliced(1)); });
    }
}

/// The entry by which a manual discount drops the other kinds that the user edits.
QString getVoceManuale(QString modificabili)
{
    if (const qsizetype manuale = modificabili.indexOf(HelperSconto::SCONTO_MANUALE); manuale >= 0)
        modificabili.remove(manuale, 1);
    return HelperSconto::SCONTO_MANUALE + modificabili;
}

/// Of equal ones the cheapest: a rule may bring a price of its own.
void tieniMaggiore(ListaDi<Sconto> &regole, const QString &tipi, double prezzo)
{
    const auto costo = [prezzo](const Regola &regola) {
        return regola->getPrezzo() != 0 ? regola->getPrezzo()
                                        : HelperSconto::getPrezzoScontato(prezzo, regola->getSconti());
    };
    const auto valore = [&](const Regola &regola) { return std::pair(regola->getScontoLegacy(), -costo(regola)); };
    Regola maggiore;
    for (const Regola &regola : std::as_const(regole)) {
        if (isTraTipi(regola->getTipo(), tipi) && (!maggiore || valore(regola) >= valore(maggiore)))
            maggiore = regola;
    }
    regole.removeIf([&](const Regola &regola) { return regola != maggiore && isTraTipi(regola->getTipo(), tipi); });
}

/// Whether a rule's discount says nothing. A special price may come with the one that leads to it: the order takes the
/// price as it is, and the article's maximum has nothing to cut. A rule without a discount, which may only carry data,
/// does not take away that of another of its kind.
bool isScontoMuto(const Sconto &regola, const ListaDi<Sconto> &regole)
{
    if (regola.getSconti().isEmpty() || SceltaSconti::isScontoVarianti(regola))
        return false;
    return regola.getPrezzo() != 0
           || (regola.getScontoLegacy() == 0 && std::ranges::any_of(regole, [&regola](const auto &altra) {
                   return altra->getPrezzo() == 0 && altra->getTipo() == regola.getTipo()
                          && altra->getScontoLegacy() != 0;
               }));
}

void togliScontiMuti(ListaDi<Sconto> &regole)
{
    for (Regola &regola : regole) {
        if (!isScontoMuto(*regola, regole))
            continue;
        regola = regola->getClone(); // the rule itself serves other articles and quantities
        regola->setSconti(u""_s);
    }
}

void ordinaPerTipo(ListaDi<Sconto> &regole, const QString &ordinamento)
{
    const auto posizione = [&](const Regola &regola) {
        return regola->getTipo().isEmpty() ? -2 : ordinamento.indexOf(regola->getTipo());
    };
    std::ranges::stable_sort(regole, {}, posizione);
}

void isolaFisso(ListaDi<Sconto> &regole, const QString &compatibili)
{
    const auto trovata = std::find_if(regole.cbegin(), regole.cend(), std::mem_fn(&Sconto::isFisso));
    if (trovata == regole.cend())
        return;
    const Regola fissa = *trovata;
    regole.removeIf([&](const Regola &regola) {
        // A manual discount that was cut to its maximum goes where a manual one goes.
        const bool isTettoManuale =
            regola->getTipo() == HelperSconto::SCONTO_MASSIMO && isTraTipi(HelperSconto::SCONTO_MANUALE, compatibili);
        return regola != fissa && !isTettoManuale && !isTraTipi(regola->getTipo(), compatibili);
    });
}

/// The percentages for which a maximum can stand. Prices stay, and so does the order-wide discount: each recalculation
/// gives it anew, and would give it on top of a maximum that already stood for it.
bool isLimitabile(QStringView tipo, double sconto)
{
    return sconto != 0 && tipo != HelperSconto::SCONTO_GESTORE_RIGHE;
}

void limitaAlMassimo(ListaDi<Sconto> &regole, double massimo)
{
    ListaDi<Sconto> limitate = regole;
    limitate.removeIf([](const Regola &regola) { return !isLimitabile(regola->getTipo(), regola->getScontoLegacy()); });
    if (HelperSconto::getScontoDaVector(limitate) <= massimo)
        return;
    regole.removeIf([&limitate](const Regola &regola) { return limitate.contains(regola); });
    regole.append(SceltaSconti::crea(HelperSconto::SCONTO_MASSIMO,
                                     HelperSconto::SCONTO_MASSIMO + HelperNumber::getTesto(massimo)));
}

/// Makes one of the discounts of each kind, whatever stands between them.
void unisciPerTipo(ListaDi<Sconto> &regole)
{
    ListaDi<Sconto> unite;
    for (const Regola &regola : std::as_const(regole)) {
        const auto prima = std::ranges::find_if(unite, [&](const Regola &altra) {
            return altra->getTipo() == regola->getTipo() && altra->getScontoLegacy() != 0;
        });
        if (prima == unite.end() || regola->getScontoLegacy() == 0) {
            unite.append(regola);
            continue;
        }
        const QString sconti = (*prima)->getSconti() + u'+' + regola->getSconti();
        *prima = (*prima)->getClone();
        (*prima)->setSconti(sconti);
    }
    regole = unite;
}
} // namespace

ListaDi<Sconto> SceltaSconti::scegli(ListaDi<Sconto> candidati, const Criteri &criteri, double prezzo)
{
    if (!criteri.codiceEscluso.isEmpty()) {
        candidati.removeIf(
            [&](const Regola &regola) { return regola->getNote().split(u',').contains(criteri.codiceEscluso); });
    }
    if (const Regola solitario = getSolitario(candidati))
        return {solitario};

    const auto getTipo = [](const Regola &regola) { return QStringView(regola->getTipo()); };
    togliIncompatibili(candidati, criteri.incompatibili, getTipo);
    togliIncompatibili(candidati, getVoceManuale(criteri.modificabili), getTipo);
    tieniMaggiore(candidati, criteri.esclusivi, prezzo);
    togliScontiMuti(candidati); // only now: the discount that leads to a special price may be the greatest
    ordinaPerTipo(candidati, criteri.ordinamento);
    isolaFisso(candidati, criteri.compatibiliFisso);
    limitaAlMassimo(candidati, criteri.massimo);
    unisciPerTipo(candidati);
    if (criteri.isScarta001)
        candidati.removeIf([](const Regola &regola) { return regola->getScontoLegacy() == 0.01; });
    return candidati;
}

std::shared_ptr<Sconto> SceltaSconti::getSolitario(const ListaDi<Sconto> &candidati)
{
    const Regola netto = cercaTipo(candidati, HelperSconto::SCONTO_NETTO);
    return netto ? netto : cercaTipo(candidati, HelperSconto::SCONTO_ULTIMO);
}

QString SceltaSconti::filtraTesto(const QString &sconti, const QString &incompatibili)
{
    QStringList termini = HelperSconto::getScontiNormalizzati(sconti, false);
    togliIncompatibili(termini, incompatibili, [](const QString &termine) { return QStringView(termine).first(1); });
    return HelperSconto::getScontiTesto(termini);
}

QString SceltaSconti::limitaTesto(const QString &sconti, double massimo)
{
    QStringList limitati, altri;
    for (const QString &termine : HelperSconto::getScontiNormalizzati(sconti, false))
        (isLimitabile(QStringView(termine).first(1), HelperSconto::getSconto(termine)) ? limitati : altri) += termine;
    if (HelperSconto::getSconto(HelperSconto::getScontiTesto(limitati)) <= massimo)
        return sconti;
    return HelperSconto::getScontiTesto(altri << HelperSconto::SCONTO_MASSIMO + HelperNumber::getTesto(massimo));
}

QString SceltaSconti::getScontiStringa(const ListaDi<Sconto> &regole)
{
    return HelperSconto::getScontiDaVector(regole);
}

std::shared_ptr<Sconto> SceltaSconti::getPrezzoManuale(const ListaDi<Sconto> &regole)
{
    Regola minore;
    for (const Regola &regola : regole) {
        if (!isScontoVarianti(*regola) && regola->getPrezzo() != 0
            && (!minore || regola->getPrezzo() < minore->getPrezzo()))
            minore = regola;
    }
    return minore;
}

bool SceltaSconti::isScontoVarianti(const Sconto &regola)
{
    return regola.getTipo() == HelperSconto::SCONTO_QUANTITA_VARIANTI;
}

std::shared_ptr<Sconto> SceltaSconti::crea(QStringView tipo, const QString &sconti, double prezzo)
{
    const auto regola = std::make_shared<Sconto>();
    regola->setTipo(tipo.toString());
    regola->setSconti(sconti);
    regola->setPrezzo(prezzo);
    return regola;
}
