#include "IndirizziProva.h"
#include "InstallazioneProva.h"
#include "OrdineProva.h"
#include "ServizioEsempio.h"
#include "common/file/HelperFile.h"
#include "common/testi/MCatalogo.h"
#include "control/PushProva.h"
#include "control/account/GestoreServer.h"
#include "control/account/TrasferimentoInCorso.h"
#include "export/formati/FornitoreFileXML.h"
#include "objects/CatalogoProva.h"
#include "sync/GestoreSync.h"
#include "views/FinestraProva.h"
#include "views/OperazioniPianificateCatalogoSchermi.h"
#include "views/PopupProva.h"
#include "views/console/TestCatalogo.h"

#include <QDir>
#include <QProcess>

using namespace Qt::StringLiterals;

class ConsoleTest : public QObject
{
    Q_OBJECT

    /// What some commands, parted by ";", say.
    static QString comanda(const QString &comandi)
    {
        QStringList risposte;
        for (const QString &comando : comandi.split(u';')) {
            TestCatalogo::setDati(comando);
            risposte += leggiPopup();
        }
        return risposte.join(u';');
    }
    static QString esterno(const QString &nome) { return HelperFile::getCartellaEsterna() + u'/' + nome; }

private Q_SLOTS:
    void init()
    {
        OperazioniPianificateCatalogoSchermi::getInstance().avvioApplicazione();
        apriCatalogoNuovo();
        OrdineProva::cliente();
    }

    void answers_data()
    {
        QTest::addColumn<QString>("comandi");
        QTest::addColumn<QString>("atteso");
        const auto riga = [](const char *nome, const char *comandi, const char *atteso) {
            QTest::newRow(nome) << QString::fromUtf8(comandi) << QString::fromUtf8(atteso);
        };
        riga("no command", "INFO;boh;sql;pref;cry a b", "");
        riga("a value with blanks and equals signs",
             "pref Tre Colonne=a=b  c;get Tre Colonne;prefg Tre Colonne;pref =x",
             "Preferenza Tre Colonne impostata;a=b  c;;");
        riga("secrets", "get PasswordEmail;pref PasswordEmail=x;get PasswordEmail;pref PasswordEmail",
             ";Preferenza PasswordEmail impostata;***;***");
        riga("a flag", "abb;get PDF_ABBIGLIAMENTO;abb;get PDF_ABBIGLIAMENTO", "1;0");
        riga("articles",
             "creaarticoli 120 2 x;sql SELECT COUNT(*) FROM listini;"
             "sql select categoria || ' ' || COUNT(*) FROM categorie WHERE livello = 2 GROUP BY categoria",
             "0;Cat2_00000 50\r\nCat2_00001 50\r\nCat2_00002 20");
        riga("twenty values", "creaarticoli 30;sql select 1 FROM articoli",
             QByteArray("1\r\n").repeated(20).chopped(2).constData());
        riga("orders",
             "creaarticoli;creaordini 2 4;sql select stato || numeroordine FROM ordini ORDER BY 1;"
             "sql select COUNT(*) BETWEEN 1 AND 8 FROM righe;coerenza;correlati;scambia;stati;sconti;province;work",
             "B10000\r\nB10001;1;Trovati 0 problemi, risolti 0");
        riga("old numbers",
             "creaordini 2 0;sql UPDATE ordini SET numeroordine = 201600042 + (numeroordine - 10000) * 100000;"
             "fix2016;sql select numeroordine FROM ordini ORDER BY 1 + 0, numeroordine + 0",
             "Result: 2;42\r\n201700042");
        riga("switches",
             "aggiuntive;foto;stat;temi;testexcel2007;bloccaimp;get SEDI_ABILITATE;get PDF_IMMAGINI_PRODOTTI;"
             "get STATISTICHE_ATTIVE;get TEMI_ABILITA;get EXCEL_2007;get BLOCCA_IMPOSTAZIONI;sbloccaimp;get "
             "BLOCCA_IMPOSTAZIONI",
             "1;1;1;1;1;1;0");
        riga("the push token",
             "prefg NOTIFICHE_PUSH_TOKEN_G=x;prefg NOTIFICHE_PUSH_TOKEN_G;push;topic a;notificalocale",
             "Preferenza NOTIFICHE_PUSH_TOKEN_G impostata;***");
        riga("an article without a picture", "creaarticoli 1;immagine X;immagine COD000000",
             "Errore: Articolo senza immagine");
        riga("texts", "cry a;sino;anteprime0",
             "Uso: cry <stringa> <chiave>;Ciao;La cartella delle anteprime non esiste");
        riga("no order", "pdf;collaudo", "Nessun ordine;Collaudo terminato");
    }
    void answers()
    {
        QFETCH(const QString, comandi);
        QTEST(comanda(comandi), "atteso");
    }

    void itsSwitchesEndWithTheAccount()
    {
        comanda(u"debug;saltaimmagini;pref PROVA=1"_s);
        QVERIFY(GestoreServer::getUrlBackup().endsWith("=PHPSTORM"_L1) && GestoreSync::isSaltaImmagini);
        comanda(u"sbloccalis"_s);
        QVERIFY(PreferenzeStatiche::isListiniAbilitati);
        comanda(u"account0"_s);
        QVERIFY(!GestoreServer::isDebug && !GestoreSync::isSaltaImmagini && !PreferenzeStatiche::isListiniAbilitati);
    }

    void aBackupSaysNothingAndLeavesItsSettings()
    {
        const ServizioEsempio servizio;
        installa(servizio.getInstallazione());
        comanda(u"pref PROVA=prima;backup"_s);
        QTRY_VERIFY_WITH_TIMEOUT(!TrasferimentoInCorso::isAttivo(), 60'000);
        QCOMPARE(servizio.richieste.last().percorso, u"/backup/backup.php"_s);
        QCOMPARE(comanda(u"pref PROVA=dopo;preffile;get PROVA"_s), u"Preferenza PROVA impostata;prima"_s);
    }

    void itReachesTheDevice()
    {
        IndirizziProva sistema;
        comanda(u"url https://esempio.example/a;printurl;print"_s);
        QCOMPARE(sistema.aperti.join(u' '), u"https://esempio.example/a velmora://print/BASE64APP"_s);
        for (const QString &comando : u"info os runtime timeout display urlencode2"_s.split(u' '))
            QVERIFY2(!comanda(comando).isEmpty(), qPrintable(comando));

        const auto push = PushProva::installa();
        QCOMPARE(comanda(u"push;topic a"_s).section(u';', -2), u"Token ricevuto: ***;Iscrizione topic a completata"_s);
        GestoreNotifichePush::salvaToken(push->token);
        QCOMPARE(comanda(u"push"_s), u"Token già presente: ***"_s);
        GestoreNotifichePush::setInstance(nullptr);
        PreferenzeStatiche::tokenPush.clear();

        QCOMPARE(comanda(u"pattern"_s), M::m(MCatalogo::FORNITOREXML_PATTERNVUOTO));
        comanda(u"pref FORNITORE_XML_PATTERN=modello.xml"_s);
        const QString modello = FornitoreFileXML::getFileModello(u"modello.xml"_s);
        HelperFile::scriviByteSuFile(modello, "<a/>");
        QCOMPARE(comanda(u"pattern;pattern"_s), u"File pattern eliminato;File pattern eliminato"_s);
        QVERIFY(!QFile::exists(modello));

        QCOMPARE(comanda(u"geo"_s), "Errore: "_L1 + M::m(MCatalogo::GEO_NON_SUPPORTATA));
    }

    void aGeneratorThatFailsStoresNothing()
    {
        ResolverGenerico::getInstance().eseguiQueryUpdate(
            u"CREATE TRIGGER no BEFORE INSERT ON articoli WHEN new.codice = 'COD000005' BEGIN SELECT RAISE(FAIL, 'no'); END"_s);
        QVERIFY_THROWS_EXCEPTION(Errore, comanda(u"creaarticoli"_s));
        QVERIFY_THROWS_EXCEPTION(Errore, comanda(u"creaordini"_s));
        QCOMPARE(contaRighe(u"articoli"_s) + contaRighe(u"ordini"_s), 0U);
    }

    void othersCanReadItsFiles()
    {
        IndirizziProva visore;
        comanda(u"creaarticoli;creaordini 1;barcode;testzip;pdf"_s);
        QTRY_VERIFY(!visore.aperti.isEmpty());
        QVERIFY(visore.aperti.first().endsWith("pdf2.pdf"_L1) && QFile::exists(esterno(u"pdf1.pdf"_s)));
        QCOMPARE(leggiPopup(), QStringList{u"0: true"_s});
        QVERIFY(HelperFile::getByteArray(esterno(u"test.zip"_s)).contains("a/vuoto.txt"));
        QProcess lettore;
        lettore.start(u"zbarimg"_s, {u"-q"_s, esterno(u"test.png"_s)});
        QVERIFY(lettore.waitForFinished(-1));
        QCOMPARE(lettore.readAllStandardOutput().trimmed(), "EAN-13:1234567890128");
        QVERIFY(comanda(u"archivio"_s).contains("Interno: "_L1));
    }

    void opensFromTheMakersScreenAndTakesPictures()
    {
        const FinestraProva finestra;
        StackScreenNavigatorCatalogo::getInstance().avvia(u"zelvoInfoView"_s);
        QVERIFY(finestra.toccaAppena(u"btnTest"_s));
        QTRY_VERIFY(finestra.trova(u"ok"_s) && finestra.isInRiposo());
        finestra.scrivi(u"ecc"_s);
        QVERIFY(finestra.toccaAppena(u"ok"_s));
        QCOMPARE(GestorePopup::getInstance().getUltimo()->property("defaultText"), u"ecc"_s); // it stays open
        chiudiPopup();

        const QDir cartella(PreferenzeStaticheCommon::cartellaImmagini);
        const auto scatti = [&cartella] { return QDir(cartella.path()).entryList({u"screen_*.png"_s}); };
        comanda(u"nativewindow2"_s);
        QCOMPARE(finestra.finestra->height(), 900);
        comanda(u"screen"_s);
        finestra.premi(Qt::Key_S, Qt::ControlModifier);
        QCOMPARE(QImage(cartella.filePath(scatti().value(0))).size(), finestra.finestra->size());
        Preferenze::setPreferenzaBoolean(Definizioni::SCREENSHOT, true);
        TestCatalogo::getInstance().screenshot(std::chrono::milliseconds(5));
        QVERIFY(!Preferenze::getPreferenzaBoolean(Definizioni::SCREENSHOT));
        QTRY_COMPARE(scatti().size(), 6);
    }
};

PROVA(ConsoleTest);
#include "ConsoleTest.moc"
