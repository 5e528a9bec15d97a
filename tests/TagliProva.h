#pragma once

#include "Gzip.h"
#include "ServerProva.h"

#include <QNetworkAccessManager>
#include <QRandomGenerator>
#include <QTcpServer>
#include <QTcpSocket>
#include <QTest>
#include <QTimer>

/// Replies that end too soon, at any byte, in every way of telling where a reply ends.
class TagliProva
{
public:
    /// A row for each way, with a reply of that kind in the column "modo".
    static void aggiungiModi()
    {
        QTest::addColumn<ServerProva::Risposta>("modo");
        for (const char *codifica : {"", "gzip"}) {
            const ServerProva::Risposta modo{.intestazioni = {{"Content-Encoding", codifica}}};
            ServerProva::Risposta aPezzi = modo, senzaMisura = modo;
            aPezzi.isAPezzi = senzaMisura.isSenzaMisura = true;
            QTest::addRow("with a length%s%s", *codifica ? ", " : "", codifica) << modo;
            QTest::addRow("in chunks%s%s", *codifica ? ", " : "", codifica) << aPezzi;
            QTest::addRow("until the connection ends%s%s", *codifica ? ", " : "", codifica) << senzaMisura;
        }
    }
    /// How many cuts a test tries. More of them are for whoever changes the transfers.
    static int quanti(int solito) { return std::max(qEnvironmentVariableIntValue("TAGLI"), solito); }

    explicit TagliProva(const ServerProva::Risposta &modo) : m_modo(modo) { }

    ServerProva::Risposta taglia(const QByteArray &corpo)
    {
        ServerProva::Risposta risposta = m_modo;
        risposta.corpo = m_modo.intestazioni[0].second.isEmpty() ? corpo : gzip(corpo);
        risposta.pezzi = m_caso.bounded(1, 4);
        risposta.tagliaDopo = m_caso.bounded(1, int(risposta.corpo.size()));
        return risposta;
    }

private:
    const ServerProva::Risposta m_modo;
    QRandomGenerator m_caso{11};
};

/// Answers before it is asked, with half of what it announces. Then the client misses the cut.
class ServerFrettoloso : private QTcpServer
{
public:
    ServerFrettoloso()
    {
        connect(this, &QTcpServer::newConnection, this, [this] {
            QTcpSocket *presa = nextPendingConnection();
            presa->write("HTTP/1.1 200 OK\r\nContent-Length: 8\r\n\r\n\xFF\xD8\xFF\xE0");
            connect(presa, &QTcpSocket::readyRead, this,
                    [presa] { QTimer::singleShot(50, presa, &QTcpSocket::disconnectFromHost); });
        });
        listen(QHostAddress::LocalHost);
    }
    /// The address to ask for, whose answer is there already.
    QString rispondi(QNetworkAccessManager &cliente)
    {
        cliente.connectToHost(serverAddress().toString(), serverPort());
        QTest::qWait(100);
        return QStringLiteral("http://127.0.0.1:%1/a.jpg").arg(serverPort());
    }
};
