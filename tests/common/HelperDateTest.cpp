#include "Prova.h"

#include "common/HelperDate.h"
#include "common/testi/M.h"

#include <QDateTime>

using namespace Qt::StringLiterals;

class HelperDateTest : public QObject
{
    Q_OBJECT

    static qint64 momento(const QString &testo)
    {
        return QDateTime::fromString(testo, u"yyyy-MM-dd HH:mm:ss.zzz"_s).toMSecsSinceEpoch();
    }

private Q_SLOTS:
    void initTestCase()
    {
        // Central Europe by its rule, so that no zone files are needed.
        qputenv("TZ", "CET-1CEST,M3.5.0,M10.5.0/3");
        tzset();
    }

    void writes()
    {
        const qint64 data = momento(u"2024-03-05 09:07:03.500"_s);
        QCOMPARE(HelperDate::getYMD(data), u"20240305"_s);
        QCOMPARE(HelperDate::getYMDm(data), u"2024-03-05"_s);
        QCOMPARE(HelperDate::getDMYnumerico(data), u"05/03/2024"_s);
        QCOMPARE(HelperDate::getDMYbreve(data), u"050324"_s);
        QCOMPARE(HelperDate::getDMY(data), u"5 "_s + M::m(M::MARZO) + u" 2024"_s);
        QCOMPARE(HelperDate::getDMYHM(data), u"5 "_s + M::m(M::MARZO) + u" 2024 09:07"_s);
        QCOMPARE(HelperDate::getDMYHMnumerico(data), u"05/03/2024 09:07"_s);
        QCOMPARE(HelperDate::getHMSdp(data), u"09:07:03"_s);
        QCOMPARE(HelperDate::getHMS(data), u"090703"_s);
        QCOMPARE(HelperDate::getHM(data, u"."_s), u"09.07"_s);
        QCOMPARE(HelperDate::getYmdhms(momento(u"2024-07-01 00:30:00.000"_s)), u"20240701003000"_s);
        QCOMPARE(HelperDate::getYmdhmsUTC(momento(u"2024-07-01 00:30:00.000"_s)), u"2024-06-30 22:30:00"_s);
    }

    void writesAnAbsentDate()
    {
        QCOMPARE(HelperDate::getDMYnumerico(0), u""_s);
        QCOMPARE(HelperDate::getDMYbreve(0), u""_s);
        QCOMPARE(HelperDate::getDMY(0), u""_s);
        QCOMPARE(HelperDate::getHMdp(0), u""_s);
        QCOMPARE(HelperDate::getHM(0, u"."_s), u""_s);
        QCOMPARE(HelperDate::getDMYHM(0), M::m(M::DATA_NULLA));
        QCOMPARE(HelperDate::getDMYHMnumerico(0), M::m(M::DATA_NULLA));
        QVERIFY(HelperDate::getYmdhmsUTC(0).isNull());

        const QString prima = HelperDate::getYmdhms(QDateTime::currentMSecsSinceEpoch());
        const QString adesso = HelperDate::getYmdhms();
        QVERIFY(prima <= adesso && adesso <= HelperDate::getYmdhms(QDateTime::currentMSecsSinceEpoch()));
    }

    void reads_data()
    {
        QTest::addColumn<qint64>("letto");
        QTest::addColumn<QString>("atteso");
        const auto riga = [](const char *nome, qint64 letto, const QString &atteso) {
            QTest::newRow(nome) << letto << atteso;
        };
        riga("a leap day", HelperDate::getFromYMD(u"20240229"), u"2024-02-29 00:00:00.000"_s);
        riga("slashes", HelperDate::getFromDMYm(u"05/03/2024"), u"2024-03-05 00:00:00.000"_s);
        riga("dashes", HelperDate::getFromDMYm(u"05-03-2024"), u"2024-03-05 00:00:00.000"_s);
        riga("with a time", HelperDate::getFromYMDHMSm(u"2024-12-31T23:59:58"), u"2024-12-31 23:59:58.000"_s);
        riga("an hour that the clock skips", HelperDate::getFromYMDHMSm(u"2024-03-31 02:30:00"),
             u"2024-03-31 03:30:00.000"_s);
        riga("null", HelperDate::getFromYMD({}), {});
        riga("too short", HelperDate::getFromYMD(u"2024022"), {});
        riga("no such day", HelperDate::getFromYMD(u"20230229"), {});
        riga("a sign", HelperDate::getFromYMD(u"2024+1+1"), {});
        riga("no such hour", HelperDate::getFromYMDHMSm(u"2024-12-31 24:00:00"), {});
    }
    void reads()
    {
        QFETCH(qint64, letto);
        QFETCH(QString, atteso);
        QCOMPARE(letto, atteso.isEmpty() ? 0 : momento(atteso));
    }

    void knowsTheBoundsOfADay()
    {
        const qint64 data = momento(u"2024-02-29 15:30:00.000"_s);
        QCOMPARE(HelperDate::getDataMinOrario(data), momento(u"2024-02-29 00:00:00.000"_s));
        QCOMPARE(HelperDate::getDataMaxOrario(data), momento(u"2024-02-29 23:59:59.999"_s));
        QVERIFY(HelperDate::isSameDay(data, HelperDate::getDataMaxOrario(data)));
        QVERIFY(!HelperDate::isSameDay(data, HelperDate::getDataMaxOrario(data) + 1));
    }

    void countsDays()
    {
        const auto differenza = [](const QString &a, const QString &b) {
            return HelperDate::getDifferenzaGiorni(momento(a), momento(b));
        };
        QCOMPARE(differenza(u"2024-03-01 10:00:00.000"_s, u"2024-03-03 09:00:00.000"_s), 2);
        QCOMPARE(differenza(u"2024-04-01 00:10:00.000"_s, u"2024-03-30 23:50:59.000"_s), 2);
        QCOMPARE(HelperDate::getGiorniDa1900(momento(u"1900-03-01 00:00:00.000"_s)), 61);
        QCOMPARE(HelperDate::getGiorniDa1900(momento(u"2024-01-01 00:00:00.000"_s)), 45292);
        QCOMPARE(HelperDate::getGiorniDa1900(momento(u"2024-07-01 00:00:00.000"_s)), 45474);
    }

    void findsTheNextWholeHour_data()
    {
        QTest::addColumn<QString>("adesso");
        QTest::addColumn<QString>("atteso");
        QTest::newRow("within the hour") << u"2024-05-01 10:20:15.123"_s << u"2024-05-01 11:00:00.000"_s;
        QTest::newRow("late") << u"2024-05-01 23:30:00.000"_s << u"2024-05-02 00:00:00.000"_s;
        QTest::newRow("the hour itself") << u"2024-05-01 10:00:40.000"_s << u"2024-05-01 10:00:00.000"_s;
    }
    void findsTheNextWholeHour()
    {
        QFETCH(QString, adesso);
        QFETCH(QString, atteso);
        QCOMPARE(HelperDate::getProssimaOraIntera(momento(adesso)), momento(atteso));
    }

    void knowsTheCalendar()
    {
        QCOMPARE(HelperDate::getNumGiorni(M::m(M::FEBBRAIO), 2100), 28);
        QCOMPARE(HelperDate::getNumGiorni(M::m(M::FEBBRAIO), 2000), 29);
        QCOMPARE(HelperDate::getNumGiorni(M::m(M::GIUGNO), 2000), 30);
        QCOMPARE(HelperDate::getNumGiorni(M::m(M::LUGLIO), 2000), 31);
        QCOMPARE(HelperDate::getMese(11), M::m(M::DICEMBRE));
        QCOMPARE(HelperDate::getMese(12), u""_s);
        QCOMPARE(HelperDate::getGiornoSettimana(0), M::m(M::DOMENICA));
        QCOMPARE(HelperDate::getGiornoSettimana(7), u""_s);
        QCOMPARE(HelperDate::getOffsetGiorni(0), 6);
        QCOMPARE(HelperDate::getOffsetGiorni(1), 0);
    }
};

PROVA(HelperDateTest);
#include "HelperDateTest.moc"
