#include "objects/articoli/Multiplo.h"

#include "common/HelperNumber.h"
#include "common/preferenze/Preferenze.h"
#include "common/testi/MCatalogo.h"
#include "objects/articoli/Articolo.h"

#include <cmath>

using namespace Qt::StringLiterals;

namespace {
/// An item of the steps text: 6, CF=6, CF=6=1 for one that can't be changed, CF=6=0=36 with its cut.
Multiplo leggi(const QString &voce)
{
    const QStringList parti = voce.split(u'=');
    if (parti.size() == 1)
        return {M::m(MCatalogo::CONFEZIONE_SIGLA), HelperNumber::parse(voce)};
    return {parti[0], HelperNumber::parse(parti[1]), parti.size() > 3 ? HelperNumber::parse(parti[3]) : 0,
            parti.size() > 2 && HelperNumber::parseRigoroso(parti[2]) == 1};
}
} // namespace

QList<Multiplo> Multiplo::getMultipli(const Articolo &articolo)
{
    const auto isAttiva = [](Chiave chiave, bool predefinito = false) {
        return Preferenze::getPreferenzaBoolean(chiave, predefinito);
    };
    QList<Multiplo> multipli;
    const bool isUnita = isAttiva(Definizioni::ARTICOLI_STEP_MULTIPLI_UNITA);
    if (isUnita) {
        multipli.append(
            {articolo.getUnitadimisura(), 1, 0, isAttiva(Definizioni::ARTICOLI_STEP_MULTIPLI_UNITA_BLOCCATA)});
    }
    const bool isUnoEscluso = isUnita && !isAttiva(Definizioni::ARTICOLI_STEP_MULTIPLI_INCLUDI1);
    for (const QString &voce : articolo.getSteps().split(u';', Qt::SkipEmptyParts)) {
        const Multiplo multiplo = leggi(voce);
        if (multiplo.moltiplicatore > 0 && !(isUnoEscluso && multiplo.moltiplicatore == 1))
            multipli.append(multiplo);
    }

    if (multipli.size() > 1 && isAttiva(Definizioni::ARTICOLI_STEP_MULTIPLI_TAGLIA, true)) {
        for (qsizetype i = isAttiva(Definizioni::ARTICOLI_STEP_MULTIPLI_TAGLIA_UNITA) ? 0 : 1; i < multipli.size() - 1;
             ++i)
            multipli[i].taglio = multipli[i + 1].moltiplicatore;
        multipli.last().taglio = std::numeric_limits<double>::max();
    }
    if (multipli.size() == 1)
        multipli.first().solaLettura = false;
    return multipli;
}

double Multiplo::getConfezioni(double quantita, double taglio, double moltiplicatore)
{
    // Binary numbers hold neither a box of 1.44 square metres nor a pallet of 40 as they are.
    const auto intere = [](double pezzi, double confezione) {
        return std::trunc(HelperNumber::pulisci(pezzi / confezione));
    };
    const double resto = taglio > 0 && quantita > 0 ? quantita - intere(quantita, taglio) * taglio : quantita;
    return intere(resto, moltiplicatore);
}
