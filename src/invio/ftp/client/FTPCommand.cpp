#include "invio/ftp/client/FTPCommand.h"

#include "common/eccezioni/Errore.h"

using namespace Qt::StringLiterals;

FTPCommand::FTPCommand(Chiave name, const QStringList &args) : m_riga((QStringList(name) + args).join(u' ').toUtf8())
{
    if (m_riga.contains('\r') || m_riga.contains('\n') || m_riga.contains('\0'))
        throw Errore(u"Illegal character in the argument of "_s + name.toString());
    m_riga += "\r\n";
}
