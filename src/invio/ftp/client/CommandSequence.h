#pragma once

#include "invio/ftp/client/FTPCore.h"

/// Sends commands one after the other, each when the one before has its final reply. A refusal is told, and stops
/// nothing unless who hears of it aborts.
class CommandSequence : public QObject
{
    Q_OBJECT

public:
    explicit CommandSequence(FTPCore &ftp, QObject *genitore) : QObject(genitore), m_ftp(ftp) { }

    /// The function hears the command's final reply before the sequence does.
    void addCommand(const FTPCommand &command, const FTPCore::Riscontro &riscontro = {});
    /// Throws when there is no command, or it runs already.
    void start();
    /// From now on it sends and tells nothing.
    void abort() { m_doAbort = true; }
    bool isRunning() const { return m_isRunning; }

Q_SIGNALS:
    void rifiutata(const Errore &errore);
    void completata();

private:
    void prosegui();

    FTPCore &m_ftp;
    std::deque<std::pair<FTPCommand, FTPCore::Riscontro>> m_commands;
    bool m_isRunning = false;
    bool m_doAbort = false;
};
