#include "invio/ftp/client/FTPClient.h"

#include "Prova.h"
#include "ServerFTPProva.h"
#include "invio/ftp/SmartFTP.h"

#include <QBuffer>

using namespace Qt::StringLiterals;
using namespace std::chrono_literals;

/// What the helpers don't show of the two clients.
class FTPClientTest : public QObject
{
    Q_OBJECT

    static void accedi(FTPClient &client, const ServerFTPProva &server)
    {
        client.connetti(server.host(), server.porta());
        QTRY_VERIFY(client.connected());
        client.sendCommand({Commands::USER, {ServerFTPProva::UTENTE}});
        client.sendCommand({Commands::PASS, {ServerFTPProva::PASSWORD}});
        QTRY_VERIFY(!client.inTransaction());
    }

private Q_SLOTS:
    void repliesAreCutWhereverTheyArrive()
    {
        const QByteArray flusso =
            "noise\r\n220 Hi\r\n230-a 550\r\n 226 b\r\n230-\r\n230 ok\r\n\r\n213 5000000000\n200\r\n213 1";
        const QStringList attese{u"220 Hi"_s, u"230-a 550\r\n 226 b\r\n230-\r\n230 ok"_s, u"213 5000000000"_s,
                                 u"200"_s};
        for (qsizetype passo = 1; passo <= flusso.size(); ++passo) {
            QByteArray ricevuti;
            QStringList lette;
            for (qsizetype inizio = 0; inizio < flusso.size(); inizio += passo) {
                ricevuti += flusso.mid(inizio, passo);
                while (const std::optional<FTPReply> reply = FTPReply::estrai(ricevuti))
                    lette.append(reply->rawBody);
            }
            QCOMPARE(lette, attese);
        }
        QCOMPARE((FTPReply{213, attese.at(2)}.getMisura()), 5'000'000'000);
        QCOMPARE((FTPReply{227, u"227 Passive (10,0,0,5,19,137)."_s}.getPortaPassiva()), 5001);
        QVERIFY_THROWS_EXCEPTION(Errore, (FTPReply{227, u"227 Passive (10,0,0,5,19)"_s}.getPortaPassiva()));
    }

    void aSilentServerIsGivenUp_data()
    {
        QTest::addColumn<QString>("vizio");
        QTest::addColumn<bool>("isTimeout");
        QTest::addColumn<QString>("atteso");
        QTest::newRow("after a command") << u"mute=RETR"_s << true << u"Socket timeout: 250!"_s;
        QTest::newRow("where no command's time runs") << u"mute=RETR"_s << false << u"Socket timeout: 300!"_s;
        QTest::newRow("and one that only talks") << u"babble=RETR"_s << false << u"Socket timeout: 300!"_s;
    }
    void aSilentServerIsGivenUp()
    {
        QFETCH(QString, vizio);
        QFETCH(bool, isTimeout);
        QFETCH(QString, atteso);
        const ServerFTPProva server({vizio});
        server.scrivi(u"a"_s, "x");
        QBuffer arrivati;
        QStringList guasti;
        FTPClient client;
        accedi(client, server);
        connect(&client, &FTPClient::guasto, this,
                [&](FTPCore::Guasto, const Errore &errore) { guasti.append(errore.messaggio()); });
        client.setTimeout(isTimeout ? std::optional(100) : std::nullopt);
        client.setSilenzioMassimo(isTimeout ? 30'000ms : 300ms);
        client.downloadFile(u"a"_s, arrivati);
        QVERIFY_THROWS_EXCEPTION(Errore, client.listDirectory({}));
        QTRY_COMPARE(guasti, QStringList{atteso});
        QVERIFY(!client.connected() && !client.inTransaction());
    }

    void anUploadGoesOnFromWhatTheServerHolds()
    {
        const ServerFTPProva server({u"lose=20000"_s});
        QBuffer ordine;
        ordine.setData(QByteArray(150'000, 'x'));
        ordine.open(QIODevice::ReadOnly);
        QList<qint64> passi;
        FTPClient client;
        accedi(client, server);
        const auto segna = [&passi](qint64, qint64 fatti) { passi.append(fatti); };
        connect(&client, &FTPClient::transferProgress, this, segna);
        connect(&client, &FTPClient::transferComplete, this, segna);
        client.uploadFile(u"a"_s, ordine);
        QTRY_COMPARE(passi, (QList<qint64>{50'000, 80'000, 130'000, 150'000}));
    }

    void theAlternativeClientWorksOffItsQueue()
    {
        const ServerFTPProva server;
        server.scrivi(u"a"_s, "order");
        QString elenco;
        SmartFTP client;
        client.listener = [&elenco](const SmartFTP::Evento &evento) {
            if (evento.type == SmartFTP::DIR_LIST_RECEIVED)
                elenco += evento.msg;
        };
        client.uploadTask(server.percorso(u"a"_s), u"b"_s);
        client.downloadTask(server.percorso(u"c"_s), u"b"_s);
        client.dirListMsgTask(u"/"_s);
        client.closeTask();
        QVERIFY(client.open(server.host(), ServerFTPProva::UTENTE, ServerFTPProva::PASSWORD, server.porta()));
        QVERIFY(!client.upload(server.percorso(u"a"_s), u"d"_s));
        QTRY_VERIFY(client.taskList().isEmpty());
        QCOMPARE(server.leggi(u"c"_s), "order"_ba);
        QCOMPARE(elenco, u"a\r\nb\r\nc\r\n"_s);
        QVERIFY(!client.connected());
        QCOMPARE(client.error(), u"Can't upload with closed or busy connection\n"_s);
        QVERIFY(!client.message().contains(ServerFTPProva::PASSWORD));
    }
};

PROVA(FTPClientTest);
#include "FTPClientTest.moc"
