#include "Prova.h"

#include "common/file/HelperFile.h"
#include "common/preferenze/Preferenze.h"
#include "common/preferenze/PreferenzeManager.h"
#include "common/preferenze/Segreti.h"

#include <QDirIterator>

using namespace Qt::StringLiterals;

class SegretiTest : public QObject
{
    Q_OBJECT

    static std::shared_ptr<ArchivioLocale> archivio() { return ArchivioLocale::apri(u"FXAppCache"_s); }

private Q_SLOTS:
    void secretsAreNotReadableOnDisk_data()
    {
        QTest::addColumn<QString>("chiave");
        for (const char *chiave : {"AUTH_PASSWORD", "PasswordEmail", "PasswordEmail2", "FTP_PASSWORD",
                                   "SuffissoFileAgente", "CLIENTI_IMPORTA_WEB_BEARER", "FTP_PASSWORD_WIN"})
            QTest::newRow(chiave) << QString::fromLatin1(chiave);
    }
    void secretsAreNotReadableOnDisk()
    {
        QFETCH(QString, chiave);
        Preferenze::setPreferenzaString(chiave, u"segretissima"_s);
        QCOMPARE(Preferenze::getPreferenzaString(chiave), u"segretissima"_s);
        int letti = 0;
        for (QDirIterator file(HelperFile::getCartellaInterna(), QDir::Files, QDirIterator::Subdirectories);
             file.hasNext(); ++letti)
            QVERIFY(!HelperFile::getByteArray(file.next()).contains("segretissima"));
        QVERIFY(letti >= 2); // the settings and the key
    }

    void readsOldPlainValuesAndEnciphersThemWhenWritten()
    {
        archivio()->scrivi(u"AUTH_PASSWORD", u"antica"_s);
        QCOMPARE(Preferenze::getPreferenzaString(u"AUTH_PASSWORD"), u"antica"_s);
        Preferenze::setPreferenzaString(u"AUTH_PASSWORD", u"antica"_s);
        const QString cifrata = *archivio()->leggi(u"AUTH_PASSWORD");
        QVERIFY(!cifrata.contains(u"antica"));
        Preferenze::setPreferenzaString(u"AUTH_PASSWORD", u"antica"_s); // no change: nothing to write
        QCOMPARE(*archivio()->leggi(u"AUTH_PASSWORD"), cifrata);
    }

    void aSecretMovedToAnotherKeyStaysClosed()
    {
        Preferenze::setPreferenzaString(u"AUTH_PASSWORD", u"segreta"_s);
        archivio()->scrivi(u"FTP_PASSWORD", *archivio()->leggi(u"AUTH_PASSWORD"));
        QCOMPARE(Preferenze::getPreferenzaString(u"FTP_PASSWORD", u"predefinita"_s), u""_s);
        Preferenze::setPreferenzaString(u"FTP_PASSWORD", u""_s);
        QCOMPARE(*archivio()->leggi(u"FTP_PASSWORD"), u""_s);
    }

    void otherSettingsStayAsTheyAre()
    {
        for (const QString &chiave : {u"FTP_PASSWORD_CRIPTATA"_s, u"FTP_PASSWORD_CRIPTATA_and"_s}) {
            Preferenze::setPreferenzaString(chiave, u"0"_s);
            QCOMPARE(*archivio()->leggi(chiave), u"0"_s);
        }
        Preferenze::setPreferenzaString(u"NOTA", u"cifrato:file:AAAA"_s);
        QCOMPARE(Preferenze::getPreferenzaString(u"NOTA"), u"cifrato:file:AAAA"_s);
    }

    void ofAnAddressOnlyTheLoginIsASecret_data()
    {
        QTest::addColumn<QString>("indirizzo");
        QTest::addColumn<QString>("senzaAccesso");
        QTest::newRow("a folder") << u"http://io:p%40ss@ditta.example/dati/"_s << u"http://ditta.example/dati/"_s;
        QTest::newRow("a key alone") << u"https://chiave@ditta.example/"_s << u"https://ditta.example/"_s;
        QTest::newRow("a server") << u"https://io:p@ss:2@ditta.example"_s << u"https://ditta.example"_s;
        for (const char *altro :
             {"https://ditta.example/a:b@c", "http://d.example\nscrivi a: x@d.example", "io:pass@d"})
            QTest::newRow(altro) << QString::fromLatin1(altro) << QString::fromLatin1(altro);
    }
    void ofAnAddressOnlyTheLoginIsASecret()
    {
        QFETCH(QString, indirizzo);
        QFETCH(QString, senzaAccesso);
        const Chiave chiave = Definizioni::URLBASE;
        Preferenze::setPreferenzaString(chiave, indirizzo);
        QCOMPARE(Preferenze::getPreferenzaString(chiave), indirizzo);
        QCOMPARE(Preferenze::getTuttePreferenze().value(chiave), senzaAccesso);
        const QString salvato = *archivio()->leggi(chiave);
        QCOMPARE(salvato == indirizzo, senzaAccesso == indirizzo);
        QVERIFY(senzaAccesso == indirizzo || !(salvato.contains("io:"_L1) || salvato.contains("chiave@"_L1)));
        Preferenze::setPreferenzaString(chiave, indirizzo); // no change: nothing to write
        QCOMPARE(*archivio()->leggi(chiave), salvato);

        // Without its key it is still an address.
        archivio()->scrivi(chiave, QString(salvato).replace("cifrato:file:"_L1, "cifrato:file:AAAA"_L1));
        QCOMPARE(Preferenze::getPreferenzaString(chiave), senzaAccesso);
    }

    void theAgentsSuffixIsMasked_data()
    {
        QTest::addColumn<QString>("suffisso");
        QTest::addColumn<QString>("testo");
        QTest::addColumn<QString>("atteso");
        QTest::newRow("none") << u""_s << u"at http://io:pw@a.it/x.xml?p=1"_s << u"at http://a.it/x.xml"_s;
        QTest::newRow("anywhere") << u"segreta"_s << u"catalogosegreta_3: segreta"_s << u"catalogo***_3: ***"_s;
        QTest::newRow("encoded") << u"p@ss è?"_s << u"(http://a.it/cp%40ss%20%C3%A8%3F.xml)"_s
                                 << u"(http://a.it/c***.xml)"_s;
        QTest::newRow("a letter") << u"a"_s << u"a file: http://a.com/fa_1.xml."_s
                                  << u"a file: http://a.com/f***_1.xml."_s;
        QTest::newRow("a number") << u"2032"_s << u"Error #2032: c2032.xml"_s << u"Error #2032: c***.xml"_s;
    }
    void theAgentsSuffixIsMasked()
    {
        QFETCH(QString, suffisso);
        QFETCH(QString, testo);
        Preferenze::setPreferenzaString(Definizioni::SUFFISSOFILEAGENTE, suffisso);
        QTEST(Segreti::maschera(testo), "atteso");
    }
};

PROVA(SegretiTest);
#include "SegretiTest.moc"
