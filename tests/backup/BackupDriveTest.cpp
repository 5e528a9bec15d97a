#include "BackupProva.h"
#include "DriveProva.h"
#include "IndirizziProva.h"
#include "Prova.h"
#include "backup/GestoreBackupDrive.h"
#include "backup/GestoreDrive.h"
#include "common/testi/M.h"
#include "common/testi/MCatalogo.h"

#include <QDirIterator>
#include <QTcpSocket>

using namespace Qt::StringLiterals;

class BackupDriveTest : public QObject
{
    Q_OBJECT

    using U = UtenteProva;

    /// Signs in; the browser, if it opens, comes back with this. The text of the error, or nothing.
    QString accedi(const QString &risposta = {})
    {
        m_browser.aperti.clear();
        const auto utente = std::make_shared<U>();
        m_gestore->setListener(utente);
        m_gestore->inizializza();
        std::ignore = QTest::qWaitFor([&] { return !utente->esiti.isEmpty() || !m_browser.aperti.isEmpty(); }, 60'000);
        if (!m_browser.aperti.isEmpty()) {
            m_drive->acconsenti(m_browser.aperti.first(), u"code=4%2Fa%2Bb&state=altro"_s); // somebody else's page
            m_drive->acconsenti(m_browser.aperti.first(), risposta);
        }
        return utente->attendi();
    }

    IndirizziProva m_browser;
    std::optional<DriveProva> m_drive;
    std::shared_ptr<GestoreBackupDrive> m_gestore;

private Q_SLOTS:
    void init()
    {
        CicloScaricoProva::getInstance();
        apriCatalogoNuovo();
        ArchivioLocale::apri(u"DRIVE"_s)->svuota();
        m_drive.emplace();
        m_gestore = GestoreBackupDrive::perAccount();
    }

    void withoutAClientIdItIsNotSetUp()
    {
        installa({});
        m_gestore = GestoreBackupDrive::perAccount();
        QCOMPARE(accedi(), M::m(M::BACKUP_PARAMETRI_NON_IMPOSTATI));
    }

    void theUserConsentsOnlyWhenHeMust()
    {
        QVERIFY(accedi(u"error=access_denied&state=STATO"_s).contains("access_denied"_L1));
        QVERIFY(m_drive->richieste.isEmpty()); // a code that somebody else brought is not redeemed
        QVERIFY(accedi(u"code=altro&state=STATO"_s).contains("400"_L1));
        QCOMPARE(accedi(), u""_s);
        QVERIFY(QUrlQuery(QUrl(m_browser.aperti.first()))
                    .queryItemValue(u"redirect_uri"_s, QUrl::FullyDecoded)
                    .startsWith("http://127.0.0.1:"_L1));
        for (QDirIterator file(QDir::homePath(), QDir::Files | QDir::Hidden, QDirIterator::Subdirectories);
             file.hasNext();)
            QVERIFY2(!HelperFile::getByteArray(file.next()).contains("token-"), qPrintable(file.filePath()));

        m_gestore = GestoreBackupDrive::perAccount();
        QCOMPARE(accedi(), u""_s);
        QVERIFY(m_browser.aperti.isEmpty());
        m_drive->rinnovo = u"token-nuovo"_s;
        QCOMPARE(accedi(), u""_s);
        QCOMPARE(m_browser.aperti.size(), 1);
    }

    /// It opens a connection in advance, and a long request comes in pieces.
    void theBrowserGetsItsPage()
    {
        m_browser.aperti.clear();
        m_gestore->setListener(std::make_shared<U>());
        m_gestore->inizializza();
        QTRY_VERIFY(!m_browser.aperti.isEmpty());
        const QUrl ritorno(
            QUrlQuery(QUrl(m_browser.aperti.first())).queryItemValue(u"redirect_uri"_s, QUrl::FullyDecoded));
        QTcpSocket inAnticipo, browser;
        for (QTcpSocket *uno : {&inAnticipo, &browser}) {
            uno->connectToHost(ritorno.host(), quint16(ritorno.port()));
            QTRY_COMPARE(uno->state(), QTcpSocket::ConnectedState);
        }
        browser.write("GET / HTTP/1.1\r\n");
        QTest::qWait(100);
        QCOMPARE(browser.state(), QTcpSocket::ConnectedState);
        browser.write("Host: 127.0.0.1\r\n\r\n");
        QTRY_COMPARE(browser.state(), QTcpSocket::UnconnectedState);
        QVERIFY(browser.readAll().endsWith(M::m(MCatalogo::GESTOREDRIVE_TORNA_ALL_APP).toHtmlEscaped().toUtf8()));
    }

    void copiesGoToTheirFolderAndComeBack()
    {
        const QString cartella = u"Zelvo dell'agente"_s;
        m_gestore->setCartella(cartella);
        m_drive->file = {{.titolo = cartella, .tipo = GestoreDrive::MIMETYPECARTELLA, .isCestinato = true}, {cartella}};
        QCOMPARE(accedi(), u""_s);
        QVERIFY(U::elenca(*m_gestore).isEmpty());

        for (const QString &cliente : {u"Rossi"_s, u"Bianchi"_s}) {
            OrdineProva::cliente(cliente);
            QCOMPARE(U::backup(*m_gestore)->attendi(), u""_s);
            ++m_drive->generazione;
        }
        QCOMPARE(m_drive->file.size(), 5);
        m_drive->file.append({.titolo = u"Appunti"_s, .cartella = u"2"_s});
        const QList<FileId> punti = U::elenca(*m_gestore);
        QCOMPARE(punti.size(), 2);
        QCOMPARE(punti.first().toString(),
                 u"Backup ZelvoCatalog %1.sqlite"_s.arg(QDate::currentDate().toString(Qt::ISODate)));

        m_drive->file[4].contenuto.chop(3000);
        for (const QString &id : {u"4"_s, u"5"_s}) { // damaged, and a document of the drive's own
            QVERIFY(U::ripristina(*m_gestore, id).startsWith(M::m(M::BACKUP_ERRORE_RIPRISTINO_OK)));
            QCOMPARE(U::clienti(), u"Bianchi Rossi"_s);
        }
        QCOMPARE(U::ripristina(*m_gestore, punti.first().getId()), u""_s);
        QCOMPARE(U::clienti(), u"Rossi"_s);
        QVERIFY(ResolverCatalogo::getInstance().isOldEsistente());
        QCOMPARE(m_gestore->getOperazione(), GestoreBackupDrive::OP_NESSUNA);
    }

    void aRedirectedUploadIsNoBackup()
    {
        QCOMPARE(accedi(), u""_s);
        m_drive->setRisposta(u"/upload/drive/v2/files"_s, {.stato = 303, .intestazioni = {{"Location", "/altrove"}}});
        m_drive->setRisposta(u"/altrove"_s, {.corpo = R"({"id": "1"})"});
        QVERIFY(!U::backup(*m_gestore)->attendi().isEmpty());
    }

    void aFullDriveSaysSo()
    {
        QCOMPARE(accedi(), u""_s);
        const QString ragione = u"The user's storage quota has been exceeded."_s;
        m_drive->setRisposta(
            u"/upload/drive/v2/files"_s,
            {R"({"error":{"code":403,"message":")" + ragione.toUtf8() + R"(","errors":[{"reason":"full"}]}})", 403});
        const QString errore = U::backup(*m_gestore)->attendi();
        QVERIFY2(errore.contains("403"_L1) && errore.endsWith(ragione), qPrintable(errore));
    }

    void everyFailureIsToldAndTheNextTryWorks()
    {
        QCOMPARE(accedi(), u""_s);
        for (const QString &percorso : {u"/drive/v2/files"_s, u"/upload/drive/v2/files"_s}) {
            for (const auto guasto : {ServerProva::Guasto::ErroreServer, ServerProva::Guasto::PaginaWeb}) {
                m_drive->setGuasto(percorso, guasto);
                QVERIFY(!U::backup(*m_gestore)->attendi().isEmpty());
            }
            m_drive->setGuasto(percorso, ServerProva::Guasto::Nessuno);
        }
        const auto utente = std::make_shared<U>();
        m_gestore->setListener(utente);
        std::exchange(m_gestore, nullptr)->eseguiBackup(); // the user has left the screen
        QCOMPARE(utente->attendi(), u""_s);
    }
};

PROVA(BackupDriveTest);
#include "BackupDriveTest.moc"
