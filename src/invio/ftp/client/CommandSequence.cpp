/*
 * Works through a queue of FTP commands, where the final reply to one sends the next. prosegui
 * takes a command, waits for its reply and calls itself again until the queue is empty or abort
 * was called.
 */
#include "invio/ftp/client/CommandSequence.h"

using namespace Qt::StringLiterals;

void CommandSequence::addCommand(const FTPCommand &command, const FTPCore::Riscontro &riscontro)
{
    m_commands.emplace_back(command, riscontro);
}

void CommandSequence::start()
{
    if (m_commands.empty() || m_isRunning)
        throw Errore(u"No commands or process is running!"_s);
    m_isRunning = true;
    prosegui();
}

void CommandSequence::prosegui()
{
    if (m_doAbort)
        return;
    if (m_commands.empty()) {
        m_isRunning = false;
        Q_EMIT completata();
        return;
    }
    const auto prossimo = m_commands.front();
    m_commands.pop_front();
    m_ftp.sendCommand(prossimo.first, this, [this, riscontro = prossimo.second](const FTPReply &reply) {
        // Preliminary replies are skipped, as the final one is still to come.
        if (m_doAbort || reply.type() == ReplyType::POSITIVE_PRELIMINARY)
            return;
        if (riscontro)
            riscontro(reply);
        // In these words a server declines to tell a size, and still has the file.
        if (!m_doAbort && reply.isNegativa() && !reply.rawBody.startsWith(u"550 SIZE"_s))
            Q_EMIT rifiutata(FTPCore::getRifiuto(reply));
        prosegui();
    });
}
