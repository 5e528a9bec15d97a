/*
 * Drives a SmartFTP client and translates its events into the outcomes of the base class. What
 * can't start throws at once with the client's newest error; what has started ends later, in
 * ascolta. A transfer counts as done only at STREAM_CLOSED, when the client can take another.
 */
#include "invio/ftp/HelperFTPSmart.h"

#include "common/testi/MCatalogo.h"

#include <QCoreApplication>

using namespace Qt::StringLiterals;
using namespace std::chrono_literals;

void HelperFTPSmart::accedi()
{
    if (m_server.isEmpty() || m_utente.isEmpty() || m_password.isEmpty())
        throw EccezioneUtente(M::m(MCatalogo::LOGIN_ERRORE));
    m_client.reset(new SmartFTP(qApp));
    // The client is deleted later and can outlive both this helper and its place in m_client. The
    // two checks drop events that come from a replaced client or reach a helper already gone.
    m_client->listener = [questo = QPointer(this), client = m_client.get()](const SmartFTP::Evento &evento) {
        if (questo && questo->m_client.get() == client)
            questo->ascolta(evento);
    };
    if (!m_client->open(m_server, m_utente, m_password, m_porta))
        throw getRifiuto();
}

void HelperFTPSmart::scarica(const QString &locale, const QString &remoto)
{
    if (!m_client->download(locale, remoto))
        throw getRifiuto();
}

void HelperFTPSmart::carica(const QString &locale, const QString &remoto)
{
    if (!m_client->upload(locale, remoto))
        throw getRifiuto();
}

Errore HelperFTPSmart::getRifiuto() const
{
    // The log has its newest line first, so index 0 is the latest reason, and an empty log gives
    // an empty text.
    return Errore(M::m(MCatalogo::HELPER_FTP_ERRORE_GENERICO) + u" ("_s + m_client->errorVec().value(0).trimmed()
                  + u')');
}

void HelperFTPSmart::terminaAsincrono()
{
    abbandona();
    m_client.reset();
    // A timer of its own: the shared wait holds one function at a time, and would lose this one to the next.
    QTimer::singleShot(1s, this, [this] { completa(); });
}

void HelperFTPSmart::ascolta(const SmartFTP::Evento &evento)
{
    switch (evento.type) {
    case SmartFTP::LOGIN_SUCCESS:
        return riesci();
    case SmartFTP::DOWNLOAD_SUCCESS:
    case SmartFTP::UPLOAD_SUCCESS:
        m_isTrasferito = true;
        return;
    case SmartFTP::STREAM_CLOSED:
        // STREAM_CLOSED follows failures too, and only the flag tells them apart. It is cleared
        // before riesci, which may begin the next transfer.
        if (std::exchange(m_isTrasferito, false))
            riesci();
        return;
    case SmartFTP::CONNECTION_CLOSED:
        return informa(M::m(M::FTP_CONNESSIONE_CHIUSA));
    case SmartFTP::CONNECTION_TIMEOUT:
        return fallisci(Errore(M::m(MCatalogo::HELPER_FTP_TIMEOUT), evento.code));
    case SmartFTP::LOGIN_FAILD:
    case SmartFTP::DIRECTORY_FAILD:
        return fallisci(MCatalogo::HELPER_FTP_ERRORE_GENERICO, FTPCore::getRifiuto({evento.code, {}}));
    case SmartFTP::ERRORE:
        return fallisci(MCatalogo::HELPER_FTP_ERRORE_GENERICO, Errore(evento.msg, evento.code));
    default:
        return;
    }
}
