#include "control/prezzi/HelperSconto.h"
#include "Prova.h"
#include "common/preferenze/PreferenzeStatiche.h"
#include "common/testi/M.h"
#include "objects/ordini/RigaOrdine.h"

using namespace Qt::StringLiterals;

class HelperScontoTest : public QObject
{
    Q_OBJECT

private Q_SLOTS:
    void initTestCase() { PreferenzeStatiche::inizializza(); }

    void chainsTheTerms_data()
    {
        QTest::addColumn<QString>("sconti");
        QTest::addColumn<double>("percentuale");
        QTest::newRow("none") << QString() << 0.0;
        QTest::newRow("two") << u"S10+Q5"_s << 14.5;
        QTest::newRow("a half that binary cannot hold") << u"S10+Q5+M3"_s << 17.07;
        QTest::newRow("half twice") << u"S50+S50"_s << 75.0;
        QTest::newRow("surcharge") << u"J-20"_s << -20.0;
        QTest::newRow("one that leads to a price") << u"M11.9648"_s << 11.9648;
        QTest::newRow("beside another") << u"M11.9648+S0"_s << 11.96;
        QTest::newRow("down and up") << u"S10+M-10"_s << 1.0;
        QTest::newRow("blanks") << u"10 + 5"_s << 14.5;
        QTest::newRow("comma") << u"s10,5"_s << 10.5;
        QTest::newRow("percent sign and note") << u"S10% (S)"_s << 10.0;
        QTest::newRow("note alone") << u"S10(S)"_s << 10.0;
        QTest::newRow("letters behind") << u"S10abc"_s << 0.0;
        QTest::newRow("two points") << u"1.2.3"_s << 0.0;
        QTest::newRow("only a letter") << u"S"_s << 0.0;
        QTest::newRow("exponent") << u"1e1"_s << 0.0;
    }
    void chainsTheTerms()
    {
        QFETCH(QString, sconti);
        QTEST(HelperSconto::getSconto(sconti), "percentuale");
    }

    void picksTheTermsOfAKind()
    {
        const QString sconti = u"S10+M5+M2.5+5"_s;
        QCOMPARE(HelperSconto::getScontoSpecifico(sconti, HelperSconto::SCONTO_MANUALE), 7.38);
        QCOMPARE(HelperSconto::getScontoSpecifico(sconti, HelperSconto::SCONTO_QUANTITA), 0.0);
        QCOMPARE(HelperSconto::getScontiSpecifici(sconti, HelperSconto::SCONTO_MANUALE), u"5+2.5"_s);
        QCOMPARE(HelperSconto::getTipiSconti(u"S10+Q5+S2+M0"_s), u"SQ"_s);
        QCOMPARE(HelperSconto::getTipiSconti(u"5+S2"_s), u"MS"_s);
    }

    void normalises_data()
    {
        QTest::addColumn<QString>("sconti");
        QTest::addColumn<bool>("virgola");
        QTest::addColumn<bool>("soloValori");
        QTest::addColumn<QString>("attesi");
        QTest::newRow("two decimals") << u"S10,50+5.126"_s << false << false << u"S10.5 M5.13"_s;
        QTest::newRow("comma") << u"S10.5"_s << true << false << u"S10,5"_s;
        QTest::newRow("zeros that mean nothing go") << u"M0+X0+S0+N0++F0"_s << false << false << u"S0 N0 F0"_s;
        QTest::newRow("values") << u"S10+Q-5"_s << false << true << u"10 -5"_s;
    }
    void normalises()
    {
        QFETCH(QString, sconti);
        QFETCH(bool, virgola);
        QFETCH(bool, soloValori);
        QTEST(HelperSconto::getScontiNormalizzati(sconti, virgola, soloValori).join(u' '), "attesi");
    }

    void replacesAKind_data()
    {
        QTest::addColumn<QString>("sconti");
        QTest::addColumn<QString>("valori");
        QTest::addColumn<QString>("tipo");
        QTest::addColumn<bool>("zero");
        QTest::addColumn<QString>("attesi");
        QTest::newRow("goes to the end") << u"M10%+A25"_s << u"16+4"_s << u"A"_s << false << u"M10%+A16+A4"_s;
        QTest::newRow("no values") << u"S10++Q5"_s << u""_s << u"Q"_s << false << u"S10"_s;
        QTest::newRow("a bare number stays") << u"5+S2"_s << u"3"_s << u"M"_s << false << u"5+S2+M3"_s;
        QTest::newRow("no kind") << QString() << u"3"_s << QString() << false << u"M3"_s;
        QTest::newRow("unreadable") << QString() << u"abc"_s << u"S"_s << false << u"S0"_s;
        QTest::newRow("zero says nothing") << u"M5"_s << u"0"_s << u"M"_s << false << u""_s;
        QTest::newRow("zero kept") << u"M5"_s << u"0"_s << u"M"_s << true << u"M0"_s;
        QTest::newRow("letters of values don't count") << u"S1"_s << u"Q2.456"_s << u"S"_s << false << u"S2.46"_s;
        QTest::newRow("small letters are others") << u"s1"_s << u"2"_s << u"S"_s << false << u"s1+S2"_s;
    }
    void replacesAKind()
    {
        QFETCH(QString, sconti);
        QFETCH(QString, valori);
        QFETCH(QString, tipo);
        QFETCH(bool, zero);
        QTEST(HelperSconto::setSconto(sconti, valori, tipo, zero), "attesi");
    }

    void shows_data()
    {
        using H = HelperSconto;
        QTest::addColumn<QString>("sconti");
        QTest::addColumn<int>("forma");
        QTest::addColumn<bool>("zero");
        QTest::addColumn<QString>("atteso");
        const QString tre = u"S10+Q5+M3"_s;
        QTest::newRow("order") << tre << int(H::TIPO_ORDINE) << false << u"Q5+S10+M3"_s;
        QTest::newRow("pdf") << tre << int(H::TIPO_PDF) << false << u"5+10+3"_s;
        QTest::newRow("export") << tre << int(H::TIPO_EXPORT) << false << u"5+10+3"_s;
        QTest::newRow("one that leads to a price") << u"M11.9648"_s << int(H::TIPO_ORDINE) << false << u"M11,96"_s;
        QTest::newRow("the same, exported") << u"M11.9648"_s << int(H::TIPO_EXPORT) << false << u"11.9648"_s;
        QTest::newRow("comma") << u"S10,5"_s << int(H::TIPO_PDF) << false << u"10,5"_s;
        QTest::newRow("point") << u"S10,5"_s << int(H::TIPO_EXPORT) << false << u"10.5"_s;
        QTest::newRow("nothing") << QString() << int(H::TIPO_ORDINE) << false << u""_s;
        QTest::newRow("nothing, exported") << QString() << int(H::TIPO_EXPORT) << false << u"0"_s;
        QTest::newRow("net price") << u"N0"_s << int(H::TIPO_ORDINE) << false << u"N0"_s;
        QTest::newRow("net price, printed") << u"N0"_s << int(H::TIPO_PDF) << false << u""_s;
        QTest::newRow("zero asked for") << u"S10+Q0"_s << int(H::TIPO_ORDINE) << true << u"S10+Q0"_s;
        QTest::newRow("zero asked for, printed") << u"S10+Q0"_s << int(H::TIPO_PDF) << true << u"10+Q0"_s;
        QTest::newRow("zero not asked for") << u"S10+Q0"_s << int(H::TIPO_PDF) << false << u"10"_s;
        QTest::newRow("kinds without a place come first")
            << u"D1+W2+E3"_s << int(H::TIPO_ORDINE) << false << u"W2+E3+D1"_s;
    }
    void shows()
    {
        QFETCH(QString, sconti);
        QFETCH(int, forma);
        QFETCH(bool, zero);
        QTEST(HelperSconto::rappresenta(sconti, HelperSconto::Forma(forma), zero), "atteso");
    }

    void finds_data()
    {
        QTest::addColumn<int>("livello");
        QTest::addColumn<double>("senzaZeri");
        QTest::addColumn<double>("conZeri");
        QTest::newRow("before the first") << 0 << 0.0 << 0.0;
        QTest::newRow("first") << 1 << 10.0 << 10.0;
        QTest::newRow("second") << 2 << 5.0 << 0.0;
        QTest::newRow("third") << 3 << 0.0 << 5.0;
        QTest::newRow("after the last") << 9 << 0.0 << 0.0;
    }
    void finds()
    {
        QFETCH(int, livello);
        QTEST(HelperSconto::getScontoLivello(u"S10+Q0+M5"_s, livello), "senzaZeri");
        QTEST(HelperSconto::getScontoLivello(u"S10+Q0+M5"_s, livello, true), "conZeri");
    }

    void readsTypedDiscounts()
    {
        QCOMPARE(HelperSconto::parse(u"S10+Q0+5"_s), u"10+5"_s);
        QCOMPARE(HelperSconto::parse(u"0"_s), u""_s);
        QCOMPARE(HelperSconto::parse({}), u"0"_s);
        QCOMPARE(HelperSconto::getVectorScontiValidi(u"10+5;;M3"_s, u";"_s), (QStringList{u"10+5"_s, u"0"_s, u"3"_s}));
        QVERIFY(HelperSconto::getVectorScontiValidi({}, u";"_s).isEmpty());
    }

    void joinsRules()
    {
        const auto regola = [](const QString &sconti, const QString &tipo) {
            auto nuova = std::make_shared<Sconto>();
            nuova->setSconti(sconti);
            nuova->setTipo(tipo);
            return nuova;
        };
        const ListaDi<Sconto> regole{regola(u"M10+5"_s, u"C"_s), regola(u"0"_s, u"D"_s), regola(u"2"_s, u"Q"_s)};
        QCOMPARE(HelperSconto::getScontiDaVector(regole), u"C10+C5+Q2"_s);
        QCOMPARE(HelperSconto::getScontoDaVector(regole), 16.21);
    }

    void appliesToPrices()
    {
        QCOMPARE(HelperSconto::getPrezzoScontato(20, u"S25"_s), 15.0);
        QCOMPARE(HelperSconto::getScontoApplicato(20, 15), 25.0);
        QCOMPARE(HelperSconto::getScontoApplicato(0, 15), 0.0);
        QCOMPARE(HelperSconto::getScontoApplicato(20, 0), 100.0);
        RigaOrdine riga;
        riga.setSconti(u"S10+M5"_s);
        HelperSconto::setScontoRiga(&riga, u"3"_s, HelperSconto::SCONTO_MANUALE);
        QCOMPARE(riga.getSconti(), u"S10+M3"_s);
    }

    void explainsTheKinds()
    {
        QCOMPARE(HelperSconto::getLegenda(u"S10+S5+Q2"_s),
                 (QStringList{M::m(u"SCONTO_LEGENDA_S"), M::m(u"SCONTO_LEGENDA_Q")}));
        QCOMPARE(HelperSconto::getLegenda(u"M0"_s), QStringList{M::m(u"SCONTO_LEGENDA_NESSUNO")});
    }
};

PROVA(HelperScontoTest);
#include "HelperScontoTest.moc"
