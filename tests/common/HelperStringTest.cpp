#include "Prova.h"

#include "common/HelperString.h"
#include "common/eccezioni/Errore.h"

#include <QBuffer>

#include <cmath>

using namespace Qt::StringLiterals;

class HelperStringTest : public QObject
{
    Q_OBJECT

private Q_SLOTS:
    void readsItems()
    {
        QCOMPARE(HelperString::getStringStringaSeparata(u"5,,7"_s, 1, u","_s, u"x"_s), u""_s);
        QCOMPARE(HelperString::getStringStringaSeparata(u"5,,7"_s, 3, u","_s, u"x"_s), u"x"_s);
        QCOMPARE(HelperString::getStringStringaSeparata(u"5,,7"_s, 2, u","_s, u"x"_s, 2), u"x"_s);
        QCOMPARE(HelperString::getStringStringaSeparata({}, 0, u","_s, u"x"_s), u"x"_s);
        QCOMPARE(HelperString::getIntStringaSeparata(u"5,,7"_s, 1, u","_s, 9), 0);
        QCOMPARE(HelperString::getIntStringaSeparata(u"5,,7"_s, 2, u","_s, 9), 7);
        QCOMPARE(HelperString::getIntStringaSeparata(u"5,,7"_s, 3, u","_s, 9), 9);
        QCOMPARE(HelperString::getIntStringaSeparata(u"_DEFAULT"_s, 0, u","_s, 9), 9);
    }

    void readsGroups()
    {
        const QStringList primo{u"OR"_s, u"PR"_s};
        QCOMPARE(HelperString::getArrayBidimensionale(u"OR,PR||FI"_s), (QList<QStringList>{primo, {u"FI"_s}}));
        QCOMPARE(HelperString::getArrayBidimensionale(u"OR,PR||FI"_s, u"|"_s, u","_s, 2, 1),
                 QList<QStringList>{{u"OR"_s}});
        QVERIFY(HelperString::getArrayBidimensionale(u""_s).isEmpty());

        const QString lista = u"OR,PR|FI,FP"_s;
        QCOMPARE(HelperString::cercaArrayPrimoElemento(u"FI"_s, lista), QStringList({u"FI"_s, u"FP"_s}));
        QVERIFY(!HelperString::cercaArrayPrimoElemento(u"PR"_s, lista));
        QCOMPARE(HelperString::cercaArrayQualsiasiElemento(u"PR"_s, lista), primo);
        QVERIFY(!HelperString::cercaArrayQualsiasiElemento(u""_s, u"a,,b"_s));

        QCOMPARE(HelperString::cercaElementoListe(u"PR"_s, lista, 0), u"PR"_s);
        QCOMPARE(HelperString::cercaElementoListe(u"PR"_s, lista, 1), u""_s);
        QCOMPARE(HelperString::cercaElementoListe(u"PR"_s, lista, 5), u""_s);
        QCOMPARE(HelperString::cercaElementoListe(u"FI"_s, u"|FI"_s, 1), u"FI"_s);
    }

    void readsPairs()
    {
        QCOMPARE(HelperString::cercaElementoChiaveValore(u"B"_s, u"A=1;B=2"_s), u"2"_s);
        QCOMPARE(HelperString::cercaElementoChiaveValore(u"A"_s, u"A;A=1=9"_s), u"1"_s);
        QVERIFY(!HelperString::cercaElementoChiaveValore(u"C"_s, u"A=1;B=2"_s));
        QCOMPARE(HelperString::cercaElementoListaSeparata(u"B"_s, u"A;B"_s, u";"_s), u"B"_s);
        QVERIFY(!HelperString::cercaElementoListaSeparata(u""_s, u"A;;B"_s, u";"_s));
    }

    void readsQuantities_data()
    {
        QTest::addColumn<QString>("testo");
        QTest::addColumn<double>("quantita");
        QTest::newRow("sum") << u"1,5+2,5"_s << 4.0;
        QTest::newRow("open sum") << u"2+"_s << 2.0;
        QTest::newRow("number") << u"12,5"_s << 12.5;
        QTest::newRow("empty") << u""_s << 0.0;
        QTest::newRow("none") << QString() << std::nan("");
        QTest::newRow("word") << u"abc"_s << std::nan("");
        QTest::newRow("without end") << u"Infinity"_s << std::nan("");
        QTest::newRow("a sum without end") << u"1e308+1e308"_s << std::nan("");
    }
    void readsQuantities()
    {
        QFETCH(QString, testo);
        QTEST(HelperString::getQuantitaValidaSommataNaN(testo), "quantita");
    }

    void rewrites()
    {
        QCOMPARE(HelperString::rimpiazzaPrimo(u"[a] [a]"_s, "[a]"_L1, u"[a]$1"_s), u"[a]$1 [a]"_s);
        QCOMPARE(HelperString::rimpiazzaPrimo(u"b"_s, "[a]"_L1, u"x"_s), u"b"_s);
        QCOMPARE(HelperString::apostrofi(u"l'arte"_s), u"l''arte"_s);
        QCOMPARE(HelperString::rimpiazza(u"a.b"_s, u"\\."_s, u"|"_s), u"a|b"_s);
        QCOMPARE(HelperString::rimuoviReturn(u"a\r\nb"_s), u"a  b"_s);
        QCOMPARE(HelperString::rimuoviTag(u"<b>uno</b> > due <tre"_s), u"uno  due "_s);
        QCOMPARE(HelperString::urlEncode(u"via  Roma/è"_s), u"via%20%20Roma/è"_s);
        QCOMPARE(HelperString::urlEncode2(u"a b+è&"_s), u"a+b%2B%C3%A8%26"_s);
        QCOMPARE(HelperString::allungaInt(42, 5), u"00042"_s);
        QCOMPARE(HelperString::allungaInt(-42, 5), u"00-42"_s);
        QCOMPARE(HelperString::allungaInt(123456, 3), u"123456"_s);
        QCOMPARE(HelperString::limita(u"abcdef"_s, 3), u"abc"_s);
        QCOMPARE(HelperString::limita(u"ab\U0001F600"_s, 3), u"ab"_s);
    }

    void givesTextsForAbsentOnes()
    {
        for (const QString &testo :
             {HelperString::apostrofi({}), HelperString::rimpiazza({}, u"a"_s, u"b"_s), HelperString::urlEncode({}),
              HelperString::limita({}, 3), HelperString::implode({}, u","_s),
              HelperString::virgolettaElementiStringa({}), HelperString::getStringStringaSeparata({}, 0)}) {
            QVERIFY(testo.isEmpty() && !testo.isNull());
        }
    }

    void quotes()
    {
        QCOMPARE(HelperString::virgolettaElementiStringa(u"a,,b'c"_s), u"'a','b''c'"_s);
        QCOMPARE(HelperString::virgolettaElementiArrayOVector({u"a|b"_s}, u","_s, u"\""_s, u"\"\""_s), u"\"a|b\""_s);
    }

    void countsLines_data()
    {
        QTest::addColumn<QString>("testo");
        QTest::addColumn<uint>("righe");
        QTest::newRow("none") << u""_s << 0U;
        QTest::newRow("one") << u"a"_s << 1U;
        QTest::newRow("an empty last one") << u"a\nb\nc\n"_s << 4U;
        QTest::newRow("mixed ends") << u"a\r\nb\nc"_s << 2U;
        QTest::newRow("carriage returns") << u"a\rb"_s << 2U;
    }
    void countsLines()
    {
        QFETCH(QString, testo);
        QTEST(HelperString::getNumeroRighe(testo), "righe");
    }

    void writesToStreams()
    {
        QBuffer stream;
        stream.open(QIODevice::WriteOnly);
        HelperString::scriviStream(u"è€"_s, stream, true);
        HelperString::scriviStream(u" perché €\U0001F600"_s, stream, false);
        QCOMPARE(stream.data(), "è€ perche ??"_ba);
        stream.close();
        QTest::ignoreMessage(QtWarningMsg, "QIODevice::write (QBuffer): device not open");
        QVERIFY_THROWS_EXCEPTION(Errore, HelperString::scriviStream(u"a"_s, stream, true));
    }
};

PROVA(HelperStringTest);
#include "HelperStringTest.moc"
