#include "Prova.h"

#include "common/Ganci.h"
#include "common/HelperRuntime.h"
#include "common/eccezioni/Errore.h"

using namespace Qt::StringLiterals;

class HelperRuntimeTest : public QObject
{
    Q_OBJECT

private Q_SLOTS:
    void padsVersions()
    {
        QCOMPARE(HelperRuntime::correggiVersione(u"1.2.10"_s), u"01.02.10"_s);
        QCOMPARE(HelperRuntime::correggiVersione(u"3..100"_s), u"03..100"_s);
        QCOMPARE(HelperRuntime::correggiVersione(u""_s), u""_s);
    }

    void keepsTheLatestLines()
    {
        QStringList righe;
        for (const QString &riga : {u"1"_s, u"2"_s, u"3"_s, u"4"_s, u"<a>5"_s})
            HelperRuntime::infoMultipla(righe, riga, 2);
        QCOMPARE(righe, QStringList({u"<a>5"_s, u"4"_s, u"3"_s}));
    }

    void updatesTaggedLinesInPlace()
    {
        QStringList righe;
        QStringList tag;
        QString testo;
        for (const QString &riga : {u"<elim>1"_s, u"altro"_s, u"<elim>2"_s, u"<a>"_s, u"<>ab"_s, u"<elim>3"_s})
            testo = HelperRuntime::infoMultipla(righe, riga, 25, &tag);
        QCOMPARE(testo, u"<>ab\n<a>\naltro\n3"_s);
        QCOMPARE(tag, QStringList({u""_s, u""_s, u""_s, u"elim"_s}));

        HelperRuntime::infoMultipla(righe, u"fine"_s, 2, &tag);
        HelperRuntime::infoMultipla(righe, u"<elim>4"_s, 25, &tag);
        QCOMPARE(righe, QStringList({u"4"_s, u"fine"_s, u"<>ab"_s, u"<a>"_s, u"altro"_s}));
    }

    void refusesWeakPasswords_data()
    {
        QTest::addColumn<QString>("password");
        QTest::addColumn<QString>("motivo");
        QTest::newRow("short") << u"aB3"_s << u"La password deve essere di almeno 8 caratteri"_s;
        QTest::newRow("no small letter") << u"ABCDEFG1è"_s
                                         << u"La password deve contenere almeno un carattere minuscolo"_s;
        QTest::newRow("no capital") << u"abcdefg1"_s << u"La password deve contenere almeno un carattere maiuscolo"_s;
        QTest::newRow("no digit") << u"abcdEFG!?"_s << u"La password deve contenere almeno un numero"_s;
        QTest::newRow("refused by the database") << u"Vietata1"_s << u"La password non è valida (errore validazione)"_s;
        QTest::newRow("strong") << u"Ammessa1"_s << u""_s;
    }
    void refusesWeakPasswords()
    {
        Ganci::get().isPasswordValida = [](const QString &password) { return password != u"Vietata1"_s; };
        QFETCH(QString, password);
        QString motivo = u""_s;
        try {
            HelperRuntime::controllaPasswordComplessa(password);
        } catch (const EccezioneUtente &errore) {
            motivo = errore.messaggio();
        }
        QTEST(motivo, "motivo");
    }
};

PROVA(HelperRuntimeTest);
#include "HelperRuntimeTest.moc"
