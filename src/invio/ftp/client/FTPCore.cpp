#include "invio/ftp/client/FTPCore.h"

using namespace Qt::StringLiterals;
using namespace std::chrono_literals;

FTPCore::FTPCore(QObject *genitore) : QObject(genitore)
{
    m_scadenza.setSingleShot(true);
    m_scadenza.callOnTimeout(this, [this] { scadi(m_scadenza); });
    m_silenzio.setSingleShot(true);
    m_silenzio.setInterval(30s);
    m_silenzio.callOnTimeout(this, [this] { scadi(m_silenzio); });
}

FTPCore::~FTPCore()
{
    FTPCore::close();
}

void FTPCore::connetti(const QString &host, int port)
{
    close();
    if (port < 0 || port > std::numeric_limits<quint16>::max())
        return fallisci(Guasto::Rete, Errore(u"Invalid port"_s));
    m_attesi.emplace_back(); // takes the greeting
    m_presa = new QTcpSocket(this);
    connect(m_presa, &QTcpSocket::connected, this, &FTPCore::connesso);
    connect(m_presa, &QTcpSocket::readyRead, this, &FTPCore::ricevi);
    connect(m_presa, &QTcpSocket::errorOccurred, this, [this](QAbstractSocket::SocketError errore) {
        const bool isChiusa = errore == QAbstractSocket::RemoteHostClosedError;
        fallisci(isChiusa ? Guasto::Chiusura : Guasto::Rete, Errore(m_presa->errorString()));
    });
    m_silenzio.start();
    m_presa->connectToHost(host, quint16(port));
}

void FTPCore::close()
{
    m_scadenza.stop();
    m_silenzio.stop();
    if (QTcpSocket *presa = std::exchange(m_presa, nullptr)) {
        presa->disconnect(this);
        presa->abort();
        presa->deleteLater();
    }
    m_dati = nullptr;
    m_ricevuti.clear();
    m_attesi.clear();
    m_isSalutato = false;
}

void FTPCore::sendCommand(const FTPCommand &command, const QObject *proprietario, const Riscontro &riscontro)
{
    if (!connected())
        throw Errore(u"The control connection is closed"_s);
    m_attesi.push_back({proprietario, riscontro});
    m_presa->write(command.getRiga());
    if (m_timeout)
        m_scadenza.start(*m_timeout);
    m_silenzio.start();
}

void FTPCore::setTimeout(std::optional<int> timeout)
{
    m_timeout = timeout ? std::max(*timeout, MIN_TIMEOUT) : timeout;
}

Errore FTPCore::getRifiuto(const FTPReply &reply)
{
    // Not the reply's text, which may repeat a name that holds a password.
    return Errore(u"Reply code was negative: "_s + QString::number(reply.code), reply.code);
}

void FTPCore::ricevi()
{
    constexpr qsizetype RISPOSTA_MASSIMA = 1 << 20;
    m_scadenza.stop();
    m_ricevuti += m_presa->readAll();
    const QTcpSocket *const presa = m_presa;
    try {
        while (const std::optional<FTPReply> reply = FTPReply::estrai(m_ricevuti)) {
            if (reply->code == ReplyCodes::SERVICE_READY && std::exchange(m_isSalutato, true))
                continue; // more of the greeting, and the answer to no command
            const Atteso atteso = m_attesi.empty() ? Atteso() : m_attesi.front();
            // A command that is refused at once has no preliminary reply, so none takes a place in the queue.
            if (!m_attesi.empty() && reply->type() != ReplyType::POSITIVE_PRELIMINARY) {
                m_attesi.pop_front();
                m_silenzio.start();
            }
            Q_EMIT risposta(*reply);
            if (m_presa == presa && atteso.proprietario)
                atteso.riscontro(*reply);
        }
        if (m_ricevuti.size() > RISPOSTA_MASSIMA)
            throw Errore(u"The reply has no end"_s);
    } catch (const std::exception &errore) {
        fallisci(Guasto::Altro, Errore::da(errore));
    }
}

void FTPCore::fallisci(Guasto tipo, const Errore &errore)
{
    close();
    Q_EMIT guasto(tipo, errore);
}

void FTPCore::scadi(const QTimer &attesa)
{
    if (inTransaction())
        fallisci(Guasto::Scadenza, Errore(u"Socket timeout: %1!"_s.arg(attesa.interval())));
}
