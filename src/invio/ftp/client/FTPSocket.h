#pragma once

#include "invio/ftp/client/FTPCore.h"

/// One passive data connection with the command that uses it. The transfer is complete only when the connection has
/// closed and the server has confirmed it, in whichever order: a cut looks like any end. It tells one outcome and is
/// gone.
class FTPSocket : public QObject
{
    Q_OBJECT

public:
    using Ricevitore = std::function<void(const QByteArray &)>;

    /// Connects to the server of the control connection, whatever host the answer to PASV names: that may be a private
    /// address, or somebody else's. Throws when the answer names no port.
    FTPSocket(FTPCore &ftp, const FTPReply &passivo);

    /// Sends a command after which data come. What the function throws fails the transfer.
    void ricevi(const FTPCommand &command, const Ricevitore &ricevitore);
    /// Sends a command, and once it is accepted so many bytes from where the device stands.
    void invia(const FTPCommand &command, QIODevice &sorgente, qint64 quanti);
    /// Ends it without an outcome.
    void chiudi();
    bool connected() const { return m_presa.state() == QAbstractSocket::ConnectedState; }

Q_SIGNALS:
    void connesso();
    void completato(const FTPReply &reply);
    void guasto(FTPCore::Guasto tipo, const Errore &errore);

private:
    void ascolta(const FTPReply &reply);
    void muovi();
    void leggi();
    void scrivi();
    void concludi();
    void fallisci(FTPCore::Guasto tipo, const Errore &errore);

    FTPCore &m_ftp;
    Ricevitore m_ricevitore;
    QIODevice *m_sorgente = nullptr;
    qint64 m_daInviare = 0;
    bool m_isAccettato = false; ///< the command has its preliminary reply
    bool m_isInviato = false;
    bool m_isDisconnesso = false;
    bool m_isFinito = false;
    std::optional<FTPReply> m_conferma;
    QTcpSocket m_presa;
};
