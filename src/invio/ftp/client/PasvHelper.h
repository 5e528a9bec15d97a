#pragma once

#include "invio/ftp/client/CommandSequence.h"
#include "invio/ftp/client/FTPClient.h"
#include "invio/ftp/client/FTPSocket.h"

/// The steps that all transfers of an FTPClient share: binary type, what the transfer asks before, a passive
/// connection.
class PasvHelper : public QObject
{
public:
    /// Sends the first command; everything else comes after the return.
    virtual void start() = 0;
    /// Nothing more is sent or told.
    void abort();

protected:
    explicit PasvHelper(FTPClient &ftp) : QObject(&ftp), m_ftp(ftp) { }

    /// A new sequence that begins with the type, without which some servers tell no size.
    CommandSequence &restartSequence();
    /// Ends the sequence with PASV and starts it. The first function gives the data connection its command, the second
    /// hears that it came to a good end.
    void avviaPassivo(const std::function<void(FTPSocket &)> &comanda, const std::function<void()> &finito);

    /// Frees the client for the next transfer.
    void rilascia() { m_ftp.rilascia(); }
    void completa(qint64 bytesTotal, qint64 bytesTransferred);
    virtual void fallisci(FTPCore::Guasto tipo, const Errore &errore);

    FTPClient &m_ftp;
    bool m_isRifiutoAmmesso = false; ///< of the command in the sequence that was just answered

private:
    QPointer<CommandSequence> m_commandSequence;
    QPointer<FTPSocket> m_socket;
};
