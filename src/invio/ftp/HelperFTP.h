#pragma once

#include "common/preferenze/Chiave.h"
#include "common/processi/ProgressListener.h"

#include <QString>

/// Moves single files to and from an FTP server: log in, transfer, close. Each operation ends with one completato or
/// one errore, at the listener of that moment, perhaps before the call returns. Dropping the helper, which its own
/// reports may do, ends the conversation without another word. FactoryFTP makes it.
class HelperFTP
{
public:
    virtual ~HelperFTP() = default;

    /// The listener at once gets a line that names the client.
    virtual void setListener(const ProgressListenerPtr &listener) = 0;
    /// The same without that line, for the later operations of a session.
    virtual void cambiaListener(const ProgressListenerPtr &listener) = 0;
    /// Connects and logs in. While no server was set, all four values come from the settings.
    virtual void inizializzaAsincrono() = 0;
    virtual void setServer(const QString &server) = 0;
    virtual void setPorta(int porta) = 0;
    virtual void setUtente(const QString &utente) = 0;
    virtual void setPassword(const QString &password) = 0;
    virtual void terminaAsincrono() = 0;
    /// The local file is replaced only by a whole one. A file that the server lacks fails with the number 550.
    virtual void downloadAsincrono(const QString &percorsoFile, const QString &percorsoRelativoFTP) = 0;
    /// Replaces a remote file of that name.
    virtual void uploadAsincrono(const QString &percorsoFile, const QString &percorsoRelativoFTP) = 0;
    /// Asks about a remote file, with SIZE or MDTM of Commands. The outcome is setDati with the FTPReply, also when the
    /// server doesn't know the file or the question.
    virtual void chiediAsincrono(Chiave domanda, const QString &percorsoRelativoFTP) = 0;
};

using HelperFTPPtr = std::shared_ptr<HelperFTP>;
