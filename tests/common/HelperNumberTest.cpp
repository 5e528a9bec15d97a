#include "Prova.h"

#include "common/HelperNumber.h"
#include "common/preferenze/PreferenzeStaticheCommon.h"

#include <cmath>

#include <QRandomGenerator>
#include <QScopedValueRollback>

using namespace Qt::StringLiterals;
using Comuni = PreferenzeStaticheCommon;

class HelperNumberTest : public QObject
{
    Q_OBJECT

private Q_SLOTS:
    void cleanup()
    {
        Comuni::isArrotondamentoFix = true;
        Comuni::isSimboloPercentuale = false;
        Comuni::scontiPredefiniti.clear();
        Comuni::decimaliIntermedi = 2;
        Comuni::decimaliCalcolo = 0;
    }

    void readsWhatUsersType_data()
    {
        QTest::addColumn<QString>("testo");
        QTest::addColumn<double>("numero");
        QTest::addColumn<int>("intero");
        QTest::newRow("comma") << u" 12,5 "_s << 12.5 << 12;
        QTest::newRow("point") << u"-3.7"_s << -3.7 << -3;
        QTest::newRow("exponent") << u"+1.5e2"_s << 150.0 << 150;
        QTest::newRow("grouped") << u"1.234,56"_s << 0.0 << 0;
        QTest::newRow("two commas") << u"1,234,56"_s << 0.0 << 0;
        QTest::newRow("a comma and an exponent") << u"-,25E1"_s << -2.5 << -2;
        QTest::newRow("with a sign of percent") << u"10%"_s << 0.0 << 0;
        QTest::newRow("only a sign") << u"-"_s << 0.0 << 0;
        QTest::newRow("two signs") << u"+-5"_s << 0.0 << 0;
        QTest::newRow("a word that libraries take") << u"inf"_s << 0.0 << 0;
        QTest::newRow("hexadecimal") << u"0x10"_s << 0.0 << 0;
        QTest::newRow("null") << QString() << 0.0 << 0;
    }
    void readsWhatUsersType()
    {
        QFETCH(QString, testo);
        QTEST(HelperNumber::parse(testo), "numero");
        QTEST(HelperNumber::parseInt(testo), "intero");
    }

    void readsStoredValuesStrictly_data()
    {
        QTest::addColumn<QString>("testo");
        QTest::addColumn<double>("numero");
        QTest::newRow("blanks") << u" 7 "_s << 7.0;
        QTest::newRow("only blanks") << u"  "_s << 0.0;
        QTest::newRow("hexadecimal") << u"0x10"_s << 16.0;
        QTest::newRow("infinity") << u"-Infinity"_s << -HUGE_VAL;
        QTest::newRow("comma") << u"2,5"_s << std::nan("");
        QTest::newRow("exponent") << u"+5.e-1"_s << 0.5;
        QTest::newRow("exponent without digits") << u"5e+"_s << std::nan("");
        QTest::newRow("two signs") << u"+-5"_s << std::nan("");
        QTest::newRow("a point alone") << u"."_s << std::nan("");
        QTest::newRow("too large") << u"-1e999"_s << -HUGE_VAL;
        QTest::newRow("hexadecimal without digits") << u"0x"_s << std::nan("");
    }
    void readsStoredValuesStrictly()
    {
        QFETCH(QString, testo);
        QTEST(HelperNumber::parseRigoroso(testo), "numero");
    }

    void readsToTheLastBit()
    {
        QRandomGenerator caso(1);
        for (int i = 0; i < 20'000; ++i) {
            QString testo = QString::number(caso.generate64() >> caso.bounded(64));
            testo.insert(caso.bounded(testo.size() + 1), u'.');
            const double numero = testo.toDouble();
            QVERIFY2(HelperNumber::parse(testo) == numero, qPrintable(testo));
            QVERIFY2(HelperNumber::parse(testo.replace(u'.', u',')) == numero, qPrintable(testo));
        }
    }

    void cutsToSigned32Bits()
    {
        QCOMPARE(HelperNumber::getIntRigoroso(-3.9), -3);
        QCOMPARE(HelperNumber::getIntRigoroso(4294967295.0), -1);
        QCOMPARE(HelperNumber::getIntRigoroso(std::nan("")), 0);
    }

    void rounds_data()
    {
        QTest::addColumn<double>("valore");
        QTest::addColumn<int>("decimali");
        QTest::addColumn<bool>("correzione");
        QTest::addColumn<double>("atteso");
        QTest::newRow("a half that binary cannot hold") << 1.005 << 2 << true << 1.01;
        QTest::newRow("nor in a large amount") << 655.795 * 937 << 2 << true << 614479.92;
        QTest::newRow("of a return") << -655.795 * 937 << 2 << true << -614479.91;
        QTest::newRow("the same without the fix") << 1.005 << 2 << false << 1.0;
        QTest::newRow("a negative half goes up") << -2.5 << 0 << true << -2.0;
        QTest::newRow("a half goes up") << 2.5 << 0 << false << 3.0;
        QTest::newRow("not a number") << std::nan("") << 2 << true << std::nan("");
    }
    void rounds()
    {
        QFETCH(double, valore);
        QFETCH(int, decimali);
        QFETCH(bool, correzione);
        Comuni::isArrotondamentoFix = correzione;
        QTEST(HelperNumber::arrotonda(valore, uint(decimali)), "atteso");
    }

    void writes_data()
    {
        QTest::addColumn<double>("valore");
        QTest::addColumn<int>("decimali");
        QTest::addColumn<int>("seIntero");
        QTest::addColumn<QString>("atteso");
        QTest::newRow("no grouping") << 1234567.891 << 2 << -1 << u"1234567,89"_s;
        QTest::newRow("large and whole") << 100000.0 << 0 << -1 << u"100000"_s;
        QTest::newRow("negative") << -0.5 << 2 << -1 << u"-0,50"_s;
        QTest::newRow("whole without decimals") << 10.0 << 2 << 0 << u"10"_s;
        QTest::newRow("nearly whole keeps them") << 10.004 << 2 << 0 << u"10,00"_s;
        QTest::newRow("a half") << 2.5 << 0 << -1 << u"3"_s;
        QTest::newRow("not a number") << std::nan("") << 2 << -1 << u"NaN"_s;
    }
    void writes()
    {
        QFETCH(double, valore);
        QFETCH(int, decimali);
        QFETCH(int, seIntero);
        QTEST(HelperNumber::rappresenta(valore, decimali, seIntero), "atteso");
    }

    void writesAnExactHalfAwayFromZero()
    {
        Comuni::isArrotondamentoFix = false;
        QCOMPARE(HelperNumber::rappresenta(0.5, 0), u"1"_s);
        QCOMPARE(HelperNumber::rappresenta(-2.5, 0, 1), u"-3"_s);
        QCOMPARE(HelperNumber::rappresenta(0.125, 2), u"0,13"_s);
    }

    void writesAQuantityWithAllItsDecimals_data()
    {
        QTest::addColumn<int>("decimali");
        QTest::addColumn<double>("quantita");
        QTest::addColumn<QString>("atteso");
        QTest::newRow("none") << 0 << 1234.0 << u"1234"_s;
        QTest::newRow("more than are set") << 0 << 2.5 << u"2,5"_s;
        QTest::newRow("as many as are set") << 2 << 2.5 << u"2,50"_s;
        QTest::newRow("dust") << 0 << 0.1 + 0.2 << u"0,3"_s;
        QTest::newRow("a part of a pack") << 2 << -7 / 6.0 << u"-1,167"_s;
        QTest::newRow("of which more are set") << 4 << 7 / 6.0 << u"1,1667"_s;
    }
    void writesAQuantityWithAllItsDecimals()
    {
        QFETCH(int, decimali);
        QFETCH(double, quantita);
        const QScopedValueRollback<int> impostati(Comuni::decimaliQuantita, decimali);
        QTEST(HelperNumber::rappresentaQuantitaEsatta(quantita), "atteso");
    }

    void writesData_data()
    {
        QTest::addColumn<double>("valore");
        QTest::addColumn<QString>("atteso");
        QTest::newRow("whole") << 100000.0 << u"100000"_s;
        QTest::newRow("fraction") << 99.9 << u"99.9"_s;
        QTest::newRow("small") << 0.000001 << u"0.000001"_s;
        QTest::newRow("smaller") << 1.5e-7 << u"1.5e-7"_s;
        QTest::newRow("large") << 1e21 << u"1e+21"_s;
        QTest::newRow("minus zero") << -0.0 << u"0"_s;
    }
    void writesData()
    {
        QFETCH(double, valore);
        QTEST(HelperNumber::getTesto(valore), "atteso");
    }

    void writesWhatWasMeant_data()
    {
        QTest::addColumn<double>("valore");
        QTest::addColumn<QString>("atteso");
        QTest::newRow("a sum") << 0.1 + 0.2 << u"0.3"_s;
        QTest::newRow("a small rest of large amounts") << 1000.1 - 999.9 << u"0.2"_s;
        QTest::newRow("a large sum") << 13722.05 + 1252870.02 - 0.01 << u"1266592.06"_s;
        QTest::newRow("no rest") << 0.3 - 0.1 - 0.2 << u"0"_s;
        QTest::newRow("a third keeps its digits") << -1 / 3.0 << u"-0.3333333333333333"_s;
        QTest::newRow("an order's number") << 2024000171.0 << u"2024000171"_s;
        QTest::newRow("no number") << std::nan("") << u"NaN"_s;
    }
    void writesWhatWasMeant()
    {
        QFETCH(double, valore);
        QTEST(HelperNumber::getTestoCalcolato(valore), "atteso");
    }

    void chainsDiscounts()
    {
        QCOMPARE(HelperNumber::parseSconto(u"20+10+5"_s), 31.6);
        QCOMPARE(HelperNumber::parseSconto(u"10+"_s), 10.0);
        QCOMPARE(HelperNumber::parseSconto(u"12,345"_s), 12.345);
        QCOMPARE(HelperNumber::sommaSconti({10, -5}), 5.5);
        QCOMPARE(HelperNumber::calcolaSconto(100, 85.5), 14.5);
        QCOMPARE(HelperNumber::calcolaMarginePercentuale(150, 0), 0.0);
    }

    void writesDiscountsAsTheCompanyDoes()
    {
        Comuni::scontiPredefiniti = {u""_s, u"10+5"_s, u"20"_s};
        QCOMPARE(HelperNumber::rappresentaSconto(14.5), u"10+5"_s);
        QCOMPARE(HelperNumber::rappresentaSconto(0), u"0"_s);
        Comuni::isSimboloPercentuale = true;
        QCOMPARE(HelperNumber::rappresentaSconto(12.5), u"12,50%"_s);
    }

    void sumsInMaps()
    {
        HelperNumber::Mappa mappa{{u"a"_s, u"12,5"_s}};
        QCOMPARE(HelperNumber::aggiungiNumberMappa(&mappa, u"a"_s, 2), 14.5);
        QCOMPARE(HelperNumber::aggiungiNumberMappa(&mappa, u"b"_s, 1, 10), 11.0);
        QCOMPARE(HelperNumber::getSommaMappa(&mappa), 25.5);
        QCOMPARE(HelperNumber::aggiungiNumberMappa(nullptr, u"a"_s, 2, 7), 7.0);
    }

    void sortsAsText_data()
    {
        QTest::addColumn<double>("valore");
        QTest::addColumn<QString>("atteso");
        QTest::newRow("fraction") << 12.5 << u"000000001250000"_s;
        QTest::newRow("the stored digits") << 7.1 << u"000000000709999"_s;
        QTest::newRow("a tiny fraction") << 0.0000001 << u"000000000000000"_s;
    }
    void sortsAsText()
    {
        QFETCH(double, valore);
        QTEST(HelperNumber::getStringaOrdinamento(valore), "atteso");
    }
};

PROVA(HelperNumberTest);
#include "HelperNumberTest.moc"
