#include "invio/ftp/client/FTPSocket.h"

using namespace Qt::StringLiterals;

namespace {
constexpr qint64 BLOCCO_DATI = 64 << 10;
} // namespace

FTPSocket::FTPSocket(FTPCore &ftp, const FTPReply &passivo) : QObject(&ftp), m_ftp(ftp)
{
    const quint16 porta = passivo.getPortaPassiva();
    m_ftp.setConnessioneDati(this);
    m_presa.setReadBufferSize(16 * BLOCCO_DATI);
    connect(&m_presa, &QTcpSocket::connected, this, [this] {
        // What waits in the system's buffer moves unseen, and on a slow line would pass for silence.
        m_presa.setSocketOption(QAbstractSocket::SendBufferSizeSocketOption, int(BLOCCO_DATI));
        Q_EMIT connesso();
        muovi();
    });
    connect(&m_presa, &QTcpSocket::readyRead, &m_ftp, &FTPCore::segnaAttivita);
    connect(&m_presa, &QTcpSocket::bytesWritten, &m_ftp, &FTPCore::segnaAttivita);
    connect(&m_presa, &QTcpSocket::readyRead, this, &FTPSocket::muovi);
    connect(&m_presa, &QTcpSocket::bytesWritten, this, &FTPSocket::muovi);
    connect(&m_presa, &QTcpSocket::disconnected, this, [this] {
        m_isDisconnesso = true;
        muovi();
    });
    connect(&m_presa, &QTcpSocket::errorOccurred, this, [this](QAbstractSocket::SocketError errore) {
        if (errore != QAbstractSocket::RemoteHostClosedError)
            fallisci(FTPCore::Guasto::Rete, Errore(m_presa.errorString()));
    });
    // In the next turn, when the maker listens.
    const auto apri = [this, porta, server = ftp.getIndirizzoServer()] {
        if (!m_isFinito)
            m_presa.connectToHost(server, porta);
    };
    QMetaObject::invokeMethod(this, apri, Qt::QueuedConnection);
}

void FTPSocket::ricevi(const FTPCommand &command, const Ricevitore &ricevitore)
{
    m_ricevitore = ricevitore;
    m_ftp.sendCommand(command, this, [this](const FTPReply &reply) { ascolta(reply); });
}

void FTPSocket::invia(const FTPCommand &command, QIODevice &sorgente, qint64 quanti)
{
    m_sorgente = &sorgente;
    m_daInviare = quanti;
    ricevi(command, [](const QByteArray &) {});
}

void FTPSocket::chiudi()
{
    if (std::exchange(m_isFinito, true))
        return;
    m_ftp.setConnessioneDati(nullptr);
    m_presa.disconnect(this);
    m_presa.abort();
    deleteLater();
}

void FTPSocket::ascolta(const FTPReply &reply)
{
    if (reply.type() == ReplyType::POSITIVE_PRELIMINARY)
        m_isAccettato = true;
    else if (reply.code == ReplyCodes::DATA_CONN_CLOSE || reply.code == ReplyCodes::FILE_ACTION_OK)
        m_conferma = reply;
    else
        return fallisci(FTPCore::Guasto::Rifiuto, FTPCore::getRifiuto(reply));
    muovi();
}

/// Does what can be done now.
void FTPSocket::muovi()
{
    if (m_isFinito || !m_ricevitore)
        return;
    try {
        leggi();
        scrivi();
    } catch (const std::exception &errore) {
        return fallisci(FTPCore::Guasto::Altro, Errore::da(errore));
    }
    concludi();
}

void FTPSocket::leggi()
{
    if (m_presa.bytesAvailable() > 0)
        m_ricevitore(m_presa.readAll());
}

void FTPSocket::scrivi()
{
    if (!m_sorgente || !m_isAccettato || m_isInviato || !connected() || m_presa.bytesToWrite() > 0)
        return;
    if (m_daInviare == 0) {
        m_isInviato = true;
        m_presa.disconnectFromHost(); // tells the server that this was all
        return;
    }
    const QByteArray blocco = m_sorgente->read(std::min(m_daInviare, BLOCCO_DATI));
    if (blocco.isEmpty())
        throw Errore(u"The file to send can't be read to its end"_s);
    m_daInviare -= blocco.size();
    m_presa.write(blocco);
}

void FTPSocket::concludi()
{
    if (m_isFinito || !m_conferma)
        return;
    if (m_sorgente && !m_isInviato)
        return fallisci(FTPCore::Guasto::Rete, Errore(u"The server ended the transfer early"_s));
    if (!m_isDisconnesso)
        return;
    chiudi();
    Q_EMIT completato(*m_conferma);
}

void FTPSocket::fallisci(FTPCore::Guasto tipo, const Errore &errore)
{
    if (m_isFinito)
        return;
    chiudi();
    Q_EMIT guasto(tipo, errore);
}
