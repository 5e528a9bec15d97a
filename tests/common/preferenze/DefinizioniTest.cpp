/*
 * Checks that the type number of a record leads to its table or to an error, and that a
 * configuration file replaces the built-in addresses. What Installazione::leggi() reads applies to
 * the whole program, so the last step, reading a missing file, also puts the built-in values back
 * for whatever runs next.
 */
#include "Prova.h"

#include "common/eccezioni/Errore.h"
#include "common/file/HelperFile.h"
#include "common/preferenze/Definizioni.h"

#include <QTemporaryDir>

using namespace Qt::StringLiterals;
using D = Definizioni;

class DefinizioniTest : public QObject
{
    Q_OBJECT

private Q_SLOTS:
    void findsTheTableOfARecord_data()
    {
        QTest::addColumn<int>("tipo");
        QTest::addColumn<QString>("tabella");
        QTest::newRow("customer") << 1 << u"soggetti"_s;
        QTest::newRow("customer in a list") << 201 << u"soggetti"_s;
        QTest::newRow("orderable unit") << 203 << u"articoli"_s;
        QTest::newRow("change mark") << 42 << u"modifiche"_s;
        QTest::newRow("order line") << 33 << u"righe"_s;
        QTest::newRow("generic table") << 219 << QString(); // its record names the table itself
        QTest::newRow("agent") << 212 << QString();
        QTest::newRow("none") << -1 << QString();
        QTest::newRow("unknown") << 7 << QString();
    }
    void findsTheTableOfARecord()
    {
        QFETCH(int, tipo);
        QFETCH(QString, tabella);
        // A null name in the table of cases stands for a type that must be refused with an error.
        if (!tabella.isNull()) {
            QCOMPARE(D::getTabella(tipo), tabella);
            return;
        }
        try {
            D::getTabella(tipo);
            QFAIL("a table for a record that has none");
        } catch (const Errore &errore) {
            QCOMPARE(errore.messaggio(), u"Tipo non supportato"_s);
        }
    }

    void anInstallationHasItsOwnAddresses()
    {
        QCOMPARE(QString(D::EMAIL_VELMORA), u"ordini@velmora.example"_s);

        const QTemporaryDir cartella;
        const QString file = cartella.filePath(u"installazione.conf"_s);
        // The first line is a comment and must not set its key. The second has spaces around the
        // sign and a second "=" inside the value: only the first one separates. The third has no
        // "=" and is skipped. The carriage returns must not end up in the values.
        HelperFile::scriviStringaSuFile(file, u"# EMAIL_VELMORA=commento@ditta.example\r\n"
                                              "SITO_CATALOGO = https://ditta.example/?a=b/\r\n"
                                              "senza valore\r\n"_s);
        Installazione::leggi(file);
        // Both addresses are derived from the one configured value, by adding "pattern/" or
        // "size/" to it.
        QCOMPARE(QString(D::URL_PATTERN_XML_DEFAULT), u"https://ditta.example/?a=b/pattern/"_s);
        QCOMPARE(QString(D::DIMENSIONI_URL_DEFAULT), u"https://ditta.example/?a=b/size/"_s);
        QCOMPARE(QString(D::EMAIL_VELMORA), u"ordini@velmora.example"_s);

        // A missing file is no error and leaves nothing of the earlier one.
        Installazione::leggi(cartella.filePath(u"assente"_s));
        QCOMPARE(QString(D::DIMENSIONI_URL_DEFAULT), u"https://catalogo.velmora.example/size/"_s);
    }
};

PROVA(DefinizioniTest);
#include "DefinizioniTest.moc"
