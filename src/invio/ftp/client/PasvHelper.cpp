#include "invio/ftp/client/PasvHelper.h"

void PasvHelper::abort()
{
    if (m_commandSequence) {
        m_commandSequence->abort();
        m_commandSequence->deleteLater();
    }
    if (m_socket)
        m_socket->chiudi();
}

CommandSequence &PasvHelper::restartSequence()
{
    abort();
    m_commandSequence = new CommandSequence(m_ftp, this);
    connect(m_commandSequence, &CommandSequence::rifiutata, this, [this](const Errore &errore) {
        if (!m_isRifiutoAmmesso)
            fallisci(FTPCore::Guasto::Rifiuto, errore);
    });
    m_commandSequence->addCommand(Commands::TYPE_BINARY, [this](const FTPReply &) { m_isRifiutoAmmesso = false; });
    return *m_commandSequence;
}

void PasvHelper::avviaPassivo(const std::function<void(FTPSocket &)> &comanda, const std::function<void()> &finito)
{
    m_commandSequence->addCommand(Commands::PASV, [this, comanda, finito](const FTPReply &reply) {
        if (reply.isNegativa())
            return fallisci(FTPCore::Guasto::Rifiuto, FTPCore::getRifiuto(reply));
        m_socket = new FTPSocket(m_ftp, reply);
        connect(m_socket, &FTPSocket::guasto, this, &PasvHelper::fallisci);
        connect(m_socket, &FTPSocket::completato, this, finito);
        comanda(*m_socket);
    });
    m_commandSequence->start();
}

void PasvHelper::completa(qint64 bytesTotal, qint64 bytesTransferred)
{
    rilascia();
    Q_EMIT m_ftp.transferComplete(bytesTotal, bytesTransferred);
}

void PasvHelper::fallisci(FTPCore::Guasto tipo, const Errore &errore)
{
    rilascia();
    Q_EMIT m_ftp.guasto(tipo, errore);
}
