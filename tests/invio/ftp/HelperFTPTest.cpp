#include "DiscoPieno.h"
#include "Prova.h"
#include "ServerFTPProva.h"
#include "common/processi/Esito.h"
#include "common/processi/ProgressListenerVuoto.h"
#include "common/testi/MCatalogo.h"
#include "invio/ftp/FactoryFTP.h"
#include "invio/ftp/client/FTPCommand.h"
#include "invio/ftp/client/FTPReply.h"

#include <QDir>
#include <QRandomGenerator>
#include <QTcpServer>
#include <QTimeZone>

using namespace Qt::StringLiterals;

/// Both clients against a real server.
class HelperFTPTest : public QObject
{
    Q_OBJECT

    struct Registro : ProgressListenerVuoto
    {
        void completato() override { esiti.append(u"ok"_s); }
        void errore(const Errore &errore) override
        {
            esiti.append(errore.messaggio());
            numero = errore.numero();
        }
        void info(const QString &riga) override { righe.append(riga); }

        QStringList esiti;
        QStringList righe;
        int numero = 0;
    };

    std::unique_ptr<ServerFTPProva> m_server;
    HelperFTPPtr m_helper;
    std::shared_ptr<Registro> m_registro;
    bool m_isSmart = false;
    QTemporaryDir m_cartella;
    QString m_file = m_cartella.filePath(u"locale"_s);

    static QByteArray casuali(qsizetype quanti)
    {
        QByteArray byte(quanti, 0);
        std::generate(byte.begin(), byte.end(), [caso = QRandomGenerator(quanti)]() mutable { return char(caso()); });
        return byte;
    }
    QString esito()
    {
        [this] { QTRY_VERIFY(!m_registro->esiti.isEmpty()); }();
        return std::exchange(m_registro->esiti, {}).join(u'|');
    }
    void prepara(const QStringList &vizi = {})
    {
        m_server = std::make_unique<ServerFTPProva>(vizi);
        m_server->imposta();
        m_helper = FactoryFTP::getHelperFTP();
        m_helper->setListener(m_registro);
    }
    QString accedi()
    {
        m_helper->inizializzaAsincrono();
        return esito();
    }
    QString scarica(const QString &remoto)
    {
        m_helper->downloadAsincrono(m_file, remoto);
        return esito();
    }
    QString carica(const QByteArray &byte, const QString &remoto)
    {
        HelperFile::scriviByteSuFile(m_file, byte);
        m_helper->uploadAsincrono(m_file, remoto);
        return esito();
    }

private Q_SLOTS:
    void initTestCase_data()
    {
        QTest::addColumn<bool>("isSmart");
        QTest::newRow("usual") << false;
        QTest::newRow("alternative") << true;
    }
    void init()
    {
        QFETCH_GLOBAL(bool, isSmart);
        m_isSmart = isSmart;
        Preferenze::setPreferenzaBoolean(Definizioni::FTP_ALTERNATIVO, isSmart);
        m_registro = std::make_shared<Registro>();
        HelperFile::scriviByteSuFile(m_file, "before");
    }
    void cleanup()
    {
        m_helper.reset();
        m_server.reset();
        QCOMPARE(m_registro->esiti, QStringList()); // no second outcome
        QCOMPARE(QDir(m_cartella.path()).entryList(QDir::Files), QStringList{u"locale"_s});
    }

    void fetches()
    {
        prepara({u"host=192.0.2.1"_s}); // the data connection must not go there
        const QByteArray articoli = casuali(3'000'000);
        m_server->scrivi(u"però 550.csv"_s, articoli);
        QCOMPARE(accedi(), u"ok"_s);
        QCOMPARE(scarica(u"però 550.csv"_s), u"ok"_s);
        QVERIFY(HelperFile::getByteArray(m_file) == articoli);
        QStringList attesi{u"USER agente"_s,       u"PASS segreta"_s, u"TYPE I"_s,
                           u"SIZE però 550.csv"_s, u"PASV"_s,         u"RETR però 550.csv"_s};
        if (m_isSmart)
            attesi.append(attesi.takeAt(3));
        QCOMPARE(m_server->comandi(), attesi);
        QCOMPARE(m_registro->righe.sliced(1), (QStringList{M::m(M::FTP_LOGIN_OK), M::m(M::FTP_DOWNLOAD_OK)}));

        m_server->scrivi(u"vuoto"_s, {});
        QCOMPARE(scarica(u"vuoto"_s), u"ok"_s);
        QCOMPARE(HelperFile::getByteArray(m_file), QByteArray());
        m_helper->terminaAsincrono();
        QCOMPARE(esito(), u"ok"_s);
    }

    void asksAboutAFile()
    {
        const auto chiedi = [this](Chiave domanda, const QString &remoto) {
            FTPReply risposta;
            m_helper->cambiaListener(Esito().dati<FTPReply>([&](const FTPReply &reply) { risposta = reply; }));
            m_helper->chiediAsincrono(domanda, remoto);
            [&] { QTRY_VERIFY(risposta.code != 0); }();
            m_helper->cambiaListener(m_registro);
            return risposta;
        };
        const QDateTime scritto(QDate(2026, 3, 5), QTime(12, 30, 7), QTimeZone::utc());
        for (const QStringList &vizi : {QStringList(), QStringList{u"refuse=MDTM"_s}}) {
            prepara(vizi);
            m_server->scrivi(u"a"_s, "123");
            QFile file(m_server->percorso(u"a"_s));
            QVERIFY(file.open(QIODevice::ReadWrite) && file.setFileTime(scritto, QFileDevice::FileModificationTime));
            QCOMPARE(accedi(), u"ok"_s);
            QCOMPARE(chiedi(Commands::MDTM, u"a"_s).getMomento(), vizi.isEmpty() ? scritto : QDateTime());
            QCOMPARE(chiedi(Commands::SIZE, u"a"_s).getMisura(), std::optional<qint64>(3));
            QCOMPARE(chiedi(Commands::SIZE, u"b"_s).code, 550);
            QCOMPARE(scarica(u"a"_s), u"ok"_s);
        }
    }

    void putsAndPutsAgain_data()
    {
        QTest::addColumn<QStringList>("vizi");
        QTest::newRow("a sound server") << QStringList();
        QTest::newRow("one that tells no size") << QStringList{u"refuse=SIZE"_s};
        QTest::newRow("one that lets nobody append") << QStringList{u"refuse=APPE"_s};
        QTest::newRow("one that loses bytes") << QStringList{u"lose=20000"_s};
        QTest::newRow("one that greets twice") << QStringList{u"greet=2"_s};
    }
    void putsAndPutsAgain()
    {
        QFETCH(QStringList, vizi);
        prepara(vizi);
        QCOMPARE(accedi(), u"ok"_s);
        for (const int misura : {220'000, 120'000, 50'000, 0}) {
            QCOMPARE(carica(casuali(misura), u"ordine.xml"_s), u"ok"_s);
            QVERIFY(m_server->leggi(u"ordine.xml"_s) == casuali(misura));
        }
    }

    void aFailedDownloadLeavesTheFile_data()
    {
        QTest::addColumn<QString>("vizio");
        QTest::newRow("cut in its middle") << u"cut=70000"_s;
        QTest::newRow("refused at once") << u"refuse=RETR"_s;
        QTest::newRow("no passive mode") << u"refuse=PASV"_s;
        QTest::newRow("the server hangs up") << u"drop=RETR"_s;
        QTest::newRow("a good reply that confirms no transfer") << u"say=RETR:200"_s;
        QTest::newRow("cut and called whole") << u"lie=70000"_s;
    }
    void aFailedDownloadLeavesTheFile()
    {
        QFETCH(QString, vizio);
        prepara({vizio});
        m_server->scrivi(u"articoli.csv"_s, casuali(200'000));
        QCOMPARE(accedi(), u"ok"_s);
        QVERIFY(scarica(u"articoli.csv"_s) != u"ok"_s);
        QCOMPARE(HelperFile::getByteArray(m_file), "before"_ba);
    }

    void aFailedUploadSaysSo_data()
    {
        QTest::addColumn<QStringList>("vizi");
        QTest::addColumn<QString>("remoto");
        QTest::newRow("cut in its middle") << QStringList{u"cut=1000"_s} << u"ordine.xml"_s;
        QTest::newRow("kept but for its end") << QStringList{u"shorten=1000"_s} << u"ordine.xml"_s;
        QTest::newRow("welcomed again") << QStringList{u"say=STOR:230"_s} << u"ordine.xml"_s;
        QTest::newRow("a goodbye, and it stays") << QStringList{u"say=PASV:221"_s} << u"ordine.xml"_s;
        QTest::newRow("no such folder") << QStringList() << u"manca/ordine.xml"_s;
    }
    void aFailedUploadSaysSo()
    {
        QFETCH(QStringList, vizi);
        QFETCH(QString, remoto);
        prepara(vizi);
        QCOMPARE(accedi(), u"ok"_s);
        QVERIFY(carica(casuali(1'000'000), remoto) != u"ok"_s);
    }

    void aMissingFileIsToldWithoutItsName()
    {
        prepara();
        QCOMPARE(accedi(), u"ok"_s);
        QCOMPARE(scarica(u"articoli_segreta.csv"_s),
                 M::m(MCatalogo::HELPER_FTP_ERRORE_GENERICO) + u" (Reply code was negative: 550)"_s);
        QCOMPARE(m_registro->numero, 550);
    }

    void aFullDiskLeavesTheFile()
    {
        prepara();
        m_server->scrivi(u"a"_s, casuali(2000));
        QCOMPARE(accedi(), u"ok"_s);
        QVERIFY((DiscoPieno(1000), scarica(u"a"_s)) != u"ok"_s);
        QCOMPARE(HelperFile::getByteArray(m_file), "before"_ba);
    }

    void aNameSmugglesNoCommand()
    {
        prepara();
        QCOMPARE(accedi(), u"ok"_s);
        for (const QString &nome : {u"a\r\nDELE b"_s, u"a\nDELE b"_s, u"a\0b"_s}) {
            QVERIFY(scarica(nome).contains(u"Illegal character"_s));
            QVERIFY(carica("x", nome).contains(u"Illegal character"_s));
        }
        QCOMPARE(carica("x", u"a"_s), u"ok"_s);
        QVERIFY(m_server->comandi().filter(u"DELE"_s).isEmpty());
    }

    void aLoginThatFailsSaysWhy()
    {
        prepara();
        Preferenze::setPreferenzaString(Definizioni::FTP_PASSWORD, u""_s);
        QCOMPARE(accedi(), M::m(MCatalogo::LOGIN_ERRORE));
        QCOMPARE(scarica(u"a"_s), M::m(MCatalogo::FTP_NON_CONNESSO));

        Preferenze::setPreferenzaString(Definizioni::FTP_PASSWORD, u"sbagliata"_s);
        QCOMPARE(accedi(), M::m(MCatalogo::HELPER_FTP_LOGIN_FALLITO) + u": agente (Reply code was negative: 530)"_s);
        QCOMPARE(m_registro->numero, 530);
        m_helper->setPorta(0);
        QVERIFY(accedi().startsWith(
            M::m(m_isSmart ? MCatalogo::HELPER_FTP_ERRORE_GENERICO : MCatalogo::HELPER_FTP_TIMEOUT)));
    }

    void aServerThatStaysSilentIsNamedSo()
    {
        if (m_isSmart)
            QSKIP("it waits for half a minute");
        QTcpServer muto;
        QVERIFY(muto.listen(QHostAddress::LocalHost));
        prepara();
        Preferenze::setPreferenzaUInt(Definizioni::FTP_PORTA, muto.serverPort());
        QCOMPARE(accedi(), M::m(MCatalogo::HELPER_FTP_TIMEOUT) + u" (Socket timeout: 5000!)"_s);
    }

    void eachOutcomeMayStartTheNextStepOrDropTheHelper()
    {
        prepara();
        const auto passi = std::make_shared<ProgressListenerVuoto>();
        int fatti = 0;
        passi->setFunctionCompletato([&] {
            if (++fatti == 1)
                m_helper->uploadAsincrono(m_file, u"a"_s);
            else if (fatti == 2)
                m_helper->downloadAsincrono(m_server->percorso(u"b"_s), u"a"_s);
            else
                m_helper.reset();
        });
        m_helper->setListener(passi);
        m_helper->inizializzaAsincrono();
        QTRY_VERIFY(!m_helper);
        QCOMPARE(m_server->leggi(u"b"_s), "before"_ba);
    }
};

PROVA(HelperFTPTest);
#include "HelperFTPTest.moc"
