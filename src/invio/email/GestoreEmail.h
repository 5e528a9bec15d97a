#pragma once

#include "common/processi/ProgressListener.h"
#include "common/rete/SoggettoEmail.h"
#include "invio/email/ClientSMTP.h"

#include <QStringList>

/// Sends messages through an SMTP server, each over a connection of its own and off this thread. A message under way
/// needs neither this object nor its files' names; its listener hears one outcome.
class GestoreEmail
{
public:
    GestoreEmail();

    /// Why a connection failed is then told as a line.
    void setVerbose(bool verbose) { m_isVerbose = verbose; }
    void setListener(const ProgressListenerPtr &listener) { m_listener = listener; }
    void setServer(const QString &server) { m_server.host = server; }
    void setPorta(uint porta) { m_server.porta = porta; } ///< 0: the standard one
    /// TLS from the first byte. There is one kind of it, which always checks the server's certificate.
    void setSSL(bool ssl) { m_server.isTLS = ssl; }
    void setUtente(const QString &utente) { m_server.utente = utente; } ///< empty: no login
    void setPassword(const QString &password) { m_server.password = password; }
    /// Throws when the address is refused.
    void setMittente(const QString &nome, const QString &indirizzo) { m_mittente = {nome, indirizzo}; }

    /// What is no file is not attached. Throws when a file can't be opened, or an address is refused.
    void inviaEmail(const QList<SoggettoEmail> &destinatari, const QString &oggetto, const QString &testo,
                    const QStringList &allegati = {}, const QList<SoggettoEmail> &nascosti = {}) const;

private:
    ClientSMTP::Server m_server;
    SoggettoEmail m_mittente;
    ProgressListenerPtr m_listener;
    bool m_isVerbose = false;
};
