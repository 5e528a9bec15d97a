#pragma once

#include "common/eccezioni/Errore.h"
#include "invio/ftp/client/FTPCommand.h"
#include "invio/ftp/client/FTPReply.h"

#include <QPointer>
#include <QTcpSocket>
#include <QTimer>

#include <deque>
#include <functional>

/// The control connection of an FTP client: it sends commands, hands each its reply, and gives up a server that stays
/// silent. Who hears of something may close it, but deletes it only later.
class FTPCore : public QObject
{
    Q_OBJECT

public:
    enum class Guasto {
        Rete, ///< of either connection
        Scadenza,
        Chiusura, ///< by the server
        Rifiuto, ///< the number of the error is the code of the reply
        Altro, ///< a local file, a reply that makes no sense
    };
    /// Hears the replies to one command: perhaps preliminary ones, then the final one.
    using Riscontro = std::function<void(const FTPReply &)>;

    static constexpr int MIN_TIMEOUT = 250;

    explicit FTPCore(QObject *genitore = nullptr);
    ~FTPCore() override;

    /// Ends an earlier connection. Commands may follow as soon as this one stands, before the server's greeting.
    void connetti(const QString &host, int port = 21);
    /// Without a word to the server, or to those who wait for a reply.
    virtual void close();
    /// The function is called only while its owner lives. What it throws is a failure of the connection.
    void sendCommand(const FTPCommand &command, const QObject *proprietario = nullptr, const Riscontro &riscontro = {});

    /// How long the server may take to begin its answer to a command, in milliseconds; none: as long as for all else.
    void setTimeout(std::optional<int> timeout);
    std::optional<int> timeout() const { return m_timeout; }
    /// How long it waits without a final reply or any data. What else a server says does not count: it may never stop.
    void setSilenzioMassimo(std::chrono::milliseconds silenzio) { m_silenzio.setInterval(silenzio); }
    /// The data connection has moved.
    void segnaAttivita() { m_silenzio.start(); }

    bool connected() const { return m_presa && m_presa->state() == QAbstractSocket::ConnectedState; }
    QHostAddress getIndirizzoServer() const { return m_presa ? m_presa->peerAddress() : QHostAddress(); }
    qsizetype pendingCommandsNum() const { return std::ssize(m_attesi); }
    bool inTransaction() const { return !m_attesi.empty() || m_dati; }
    /// The data connection that is open, which counts as awaited; none when it has ended.
    void setConnessioneDati(const QObject *dati) { m_dati = dati; }

    static Errore getRifiuto(const FTPReply &reply);

Q_SIGNALS:
    void connesso();
    /// Every reply, before its command hears of it.
    void risposta(const FTPReply &reply);
    void guasto(FTPCore::Guasto tipo, const Errore &errore);

private:
    struct Atteso
    {
        QPointer<const QObject> proprietario;
        Riscontro riscontro;
    };

    void ricevi();
    void fallisci(Guasto tipo, const Errore &errore);
    void scadi(const QTimer &attesa);

    QTcpSocket *m_presa = nullptr;
    QPointer<const QObject> m_dati;
    QByteArray m_ricevuti; ///< not yet a whole reply
    std::deque<Atteso> m_attesi; ///< the oldest first
    bool m_isSalutato = false;
    std::optional<int> m_timeout = 5000;
    QTimer m_scadenza;
    QTimer m_silenzio;
};
