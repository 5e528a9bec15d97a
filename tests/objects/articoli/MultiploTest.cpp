#include "Prova.h"

#include "common/HelperNumber.h"
#include "common/testi/MCatalogo.h"
#include "objects/CatalogoProva.h"
#include "objects/articoli/Articolo.h"
#include "objects/articoli/Multiplo.h"

using namespace Qt::StringLiterals;

/// Settings beside the default ones, named without their common beginning.
using Opzioni = QMap<QString, bool>;
const QString UNITA = u"_UNITA"_s;
const QString BLOCCATA = u"_UNITA_BLOCCATA"_s;
const QString INCLUDI1 = u"_INCLUDI1"_s;
const QString TAGLIA = u"_TAGLIA"_s;
const QString TAGLIA_UNITA = u"_TAGLIA_UNITA"_s;

class MultiploTest : public QObject
{
    Q_OBJECT

    /// Name, multiplier and cut of each pack, "max" for the last one's cut, and a mark for the read-only ones.
    static QString descrivi(const QList<Multiplo> &multipli)
    {
        QStringList testi;
        for (const Multiplo &m : multipli) {
            const bool isUltimo = m.taglio == std::numeric_limits<double>::max();
            testi << m.descrizione + u' ' + HelperNumber::getTesto(m.moltiplicatore) + u' '
                         + (isUltimo ? u"max"_s : HelperNumber::getTesto(m.taglio)) + (m.solaLettura ? u"!"_s : u""_s);
        }
        return testi.join(", "_L1);
    }

private Q_SLOTS:
    void initTestCase() { apriCatalogoNuovo(); }

    void readsThePacksOfAnArticle_data()
    {
        QTest::addColumn<QString>("steps");
        QTest::addColumn<Opzioni>("opzioni");
        QTest::addColumn<QString>("attesi");
        const QString sigla = M::m(MCatalogo::CONFEZIONE_SIGLA);
        const auto prova = [](const char *nome, const char *steps, const Opzioni &opzioni, const QString &attesi) {
            QTest::newRow(nome) << QString::fromLatin1(steps) << opzioni << attesi;
        };
        prova("none", "", {}, {});
        prova("three", "PZ=1;CF=6;CT=36", {}, u"PZ 1 0, CF 6 36, CT 36 max"_s);
        prova("the first is cut too", "PZ=1;CF=6;CT=36", {{TAGLIA_UNITA, true}}, u"PZ 1 6, CF 6 36, CT 36 max"_s);
        prova("the piece comes first", "PZ=1;CF=6;CT=36", {{UNITA, true}}, u"KG 1 0, CF 6 36, CT 36 max"_s);
        prova("ones stay beside the piece", "PZ=1;CF=6", {{UNITA, true}, {INCLUDI1, true}},
              u"KG 1 0, PZ 1 6, CF 6 max"_s);
        prova("the piece is blocked", "CF=6", {{UNITA, true}, {BLOCCATA, true}}, u"KG 1 0!, CF 6 max"_s);
        prova("a single one never is", "", {{UNITA, true}, {BLOCCATA, true}}, u"KG 1 0"_s);
        prova("a single read-only one", "CF=6=1", {}, u"CF 6 0"_s);
        prova("read-only", "CF=6= 1.0 ;CT=24=1,0", {}, u"CF 6 0!, CT 24 max"_s);
        prova("only a number", "6", {}, sigla + " 6 0"_L1);
        prova("nothing to count by", "CF=0;CF=x;CF=-1;;", {}, {});
        prova("a decimal comma", "CF=2,5", {}, u"CF 2.5 0"_s);
        prova("an own cut on the first", "CF=6=0=24;CT=36", {}, u"CF 6 24, CT 36 max"_s);
        prova("an own cut gives way", "CF=6=0=24;CT=36", {{TAGLIA_UNITA, true}}, u"CF 6 36, CT 36 max"_s);
        prova("no cuts", "CF=6=0=24;CT=36", {{TAGLIA, false}}, u"CF 6 24, CT 36 0"_s);
    }
    void readsThePacksOfAnArticle()
    {
        QFETCH(QString, steps);
        QFETCH(Opzioni, opzioni);
        Preferenze::eliminaPreferenze();
        for (auto opzione = opzioni.cbegin(); opzione != opzioni.cend(); ++opzione)
            Preferenze::setPreferenzaBoolean("ARTICOLI_STEP_MULTIPLI"_L1 + opzione.key(), opzione.value());
        Articolo articolo;
        articolo.setUnitadimisura(u"KG"_s);
        articolo.setSteps(steps);
        QTEST(descrivi(Multiplo::getMultipli(articolo)), "attesi");
    }

    void spreadsAQuantityOverThePacks_data()
    {
        QTest::addColumn<QString>("steps");
        QTest::addColumn<double>("quantita");
        QTest::addColumn<QList<double>>("attese");
        const QString pezzi = u"PZ=1;CF=6;CT=36"_s, metri = u"SC=1.44;PA=57.6"_s;
        QTest::newRow("50") << pezzi << 50.0 << QList<double>{2, 2, 1};
        QTest::newRow("36") << pezzi << 36.0 << QList<double>{0, 0, 1};
        QTest::newRow("35") << pezzi << 35.0 << QList<double>{5, 5, 0};
        QTest::newRow("none") << pezzi << 0.0 << QList<double>{0, 0, 0};
        QTest::newRow("a pallet and a box of tiles") << metri << 59.04 << QList<double>{1, 1};
        QTest::newRow("three pallets") << metri << 172.8 << QList<double>{0, 3};
    }
    void spreadsAQuantityOverThePacks()
    {
        QFETCH(QString, steps);
        QFETCH(double, quantita);
        Preferenze::eliminaPreferenze();
        Preferenze::setPreferenzaBoolean(Definizioni::ARTICOLI_STEP_MULTIPLI_TAGLIA_UNITA, true);
        Articolo articolo;
        articolo.setSteps(steps);
        QList<double> confezioni;
        for (const Multiplo &multiplo : Multiplo::getMultipli(articolo))
            confezioni << Multiplo::getConfezioni(quantita, multiplo.taglio, multiplo.moltiplicatore);
        QTEST(confezioni, "attese");
    }
};

PROVA(MultiploTest);
#include "MultiploTest.moc"
