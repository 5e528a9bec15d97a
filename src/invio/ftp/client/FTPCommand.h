#pragma once

#include "common/preferenze/Chiave.h"

#include <QStringList>

/// The commands that the clients send.
struct Commands
{
    CHIAVE(USER);
    CHIAVE(PASS);
    CHIAVE(SIZE);
    CHIAVE(MDTM);
    CHIAVE_COME(TYPE_BINARY, "TYPE I");
    CHIAVE(PASV);
    CHIAVE(RETR);
    CHIAVE(STOR);
    CHIAVE(APPE);
    CHIAVE(LIST);
    CHIAVE(NLST);
    CHIAVE(ABOR);
};

/// One line for an FTP server. It may hold a password: it has no form for people to read.
class FTPCommand
{
public:
    /// Throws when an argument could end the line and begin another command.
    FTPCommand(Chiave name, const QStringList &args = {});

    /// As it is sent, with its line break.
    const QByteArray &getRiga() const { return m_riga; }

private:
    QByteArray m_riga;
};
