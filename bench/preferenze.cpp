// 100,000 reads of settings with three variants tried, beside a bare hash that holds the same entries.
#include "common/preferenze/Preferenze.h"
#include "CasaProva.h"
#include "Misura.h"
#include "common/dispositivo/Properties.h"

#include <QCoreApplication>
#include <QElapsedTimer>

using namespace Qt::StringLiterals;

static constexpr int LETTURE = 100'000;

template<typename Lettura>
static double misura(const QStringList &chiavi, Lettura lettura)
{
    QElapsedTimer tempo;
    tempo.start();
    qsizetype caratteri = 0;
    for (int i = 0; i < LETTURE; ++i)
        caratteri += lettura(chiavi[i % chiavi.size()]).size();
    const double millisecondi = getMillisecondi(tempo);
    return caratteri > 0 ? millisecondi : -1; // what is used can't be optimised away
}

int main(int argc, char *argv[])
{
    const CasaProva casa;
    const QCoreApplication applicazione(argc, argv);
    Properties::testoSistema = [] { return u"Windows"_s; }; // there the first variant is always tried

    QStringList chiavi;
    QHash<QString, QString> nuda;
    {
        const Preferenze::Gruppo gruppo;
        for (int i = 0; i < 2500; ++i) {
            chiavi.append(u"CHIAVE_DI_PROVA_%1"_s.arg(i));
            if (i % 2 == 0) { // the other half is looked for in vain
                Preferenze::setPreferenzaString(chiavi.last(), u"valore"_s);
                nuda.insert(chiavi.last(), u"valore"_s);
            }
        }
    }
    const double nostra =
        misura(chiavi, [](const QString &chiave) { return Preferenze::getPreferenzaString(chiave, {}, true, u"OR"); });
    const double base = misura(chiavi, [&nuda](const QString &chiave) { return nuda.value(chiave); });
    Cifra("100,000 settings read, three variants tried", nostra).accanto("a bare hash", base);
}
