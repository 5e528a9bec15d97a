/*
 * Carries an FTP session over a control connection, one data connection at a time, as a chain of
 * awaited reply codes. open waits for the greeting, then sends the name and the password; a
 * transfer goes through TYPE, PASV, the data connection and its command, then SIZE. rispondi moves
 * the chain on, while m_busy and m_comando tell whether a transfer may start. Each ending is told
 * through annuncia, which also starts queued tasks, so state has to be settled before it is
 * called.
 */
#include "invio/ftp/SmartFTP.h"

#include "common/file/HelperFile.h"
#include "common/file/ScrittoreFile.h"
#include "common/preferenze/Segreti.h"
#include "invio/ftp/client/FTPSocket.h"

using namespace Qt::StringLiterals;
using namespace std::chrono_literals;

SmartFTP::SmartFTP(QObject *genitore) : QObject(genitore)
{
    m_controllo.setTimeout({});
    connect(&m_controllo, &FTPCore::risposta, this, [this](const FTPReply &reply) {
        try {
            // Whatever rispondi throws, such as an unexpected code or a size that doesn't match,
            // ends the session through fallisci instead of leaving the signal handler.
            rispondi(reply);
        } catch (const std::exception &errore) {
            fallisci(FTPCore::Guasto::Altro, Errore::da(errore));
        }
    });
    connect(&m_controllo, &FTPCore::guasto, this, &SmartFTP::fallisci);
    m_watchdog.setInterval(3s);
    m_watchdog.callOnTimeout(this, &SmartFTP::sorveglia);
}

SmartFTP::~SmartFTP()
{
    close();
}

bool SmartFTP::open(const QString &host, const QString &username, const QString &password, int port)
{
    close();
    clearMessage();
    try {
        if (host.isEmpty() || username.isEmpty() || password.isEmpty())
            throw Errore(u"Not enough data to open FTP [host, username, password]"_s);
        m_user = FTPCommand(Commands::USER, {username});
        m_pass = FTPCommand(Commands::PASS, {password});
    } catch (const Errore &errore) {
        annota(m_error, errore.messaggio());
        return false;
    }
    // Busy until LOGGED_IN arrives, so no transfer can start during the login.
    m_busy = true;
    m_codiceAtteso = ReplyCodes::SERVICE_READY;
    m_controllo.connetti(host, port);
    return true;
}

void SmartFTP::ask(const FTPCommand &comando, const FTPCore::Riscontro &riscontro)
{
    m_controllo.sendCommand(comando, this, [this, riscontro](const FTPReply &reply) {
        if (reply.type() == ReplyType::POSITIVE_PRELIMINARY)
            return;
        // Cleared before the function runs, since it may ask again and set the flag anew.
        m_isDomanda = false;
        riscontro(reply);
    });
    m_isDomanda = true;
}

void SmartFTP::close()
{
    m_watchdog.stop();
    closeData(false);
    m_controllo.close();
    m_busyChecker = false;
}

void SmartFTP::closeData(bool isSvuotaCoda)
{
    // The member is emptied before the socket is closed, so anything this sets off finds no data
    // connection.
    if (const QPointer<FTPSocket> dati = std::exchange(m_dati, nullptr))
        dati->chiudi();
    m_sorgente.close();
    m_destinazione.reset();
    m_comando.reset();
    m_conferma.reset();
    m_isDomanda = false;
    m_codiceAtteso = 0;
    // Close tasks survive: a queue of Upload, Close, Download is left with Close alone.
    if (isSvuotaCoda)
        m_taskList.removeIf([](const Compito &compito) { return compito.task != Task::Close; });
    m_busy = false;
}

bool SmartFTP::connectedData() const
{
    return m_dati && m_dati->connected();
}

bool SmartFTP::avvia(const Compito &compito)
{
    try {
        prepara(compito);
    } catch (const Errore &errore) {
        annota(m_error, errore.messaggio());
        return false;
    }
    // Set only after prepara, which refuses to work while the client is busy.
    m_busy = true;
    m_compito = compito;
    // A listing skips the switch to binary and goes straight to PASV.
    if (compito.task == Task::DirList)
        chiedi(Commands::PASV, ReplyCodes::ENTERING_PASV);
    else
        chiedi(Commands::TYPE_BINARY, ReplyCodes::COMMAND_OK);
    return true;
}

/// Makes the command of a transfer and opens its file, or throws.
void SmartFTP::prepara(const Compito &compito)
{
    const bool isUpload = compito.task == Task::Upload;
    const bool isDownload = compito.task == Task::Download;
    if (!connected() || m_busy || m_comando) {
        const QString azione = isUpload ? u"upload"_s : isDownload ? u"download"_s : u"get directory list"_s;
        throw Errore(u"Can't %1 with closed or busy connection"_s.arg(azione));
    }
    // A listing may have an empty path; an upload or a download may not.
    if (((isUpload || isDownload) && compito.ftpPath.isEmpty()) || (isUpload && !QFile::exists(compito.localPath)))
        throw Errore(u"Incorrect URL path"_s);
    const FTPCommand comando(isUpload     ? Commands::STOR
                             : isDownload ? Commands::RETR
                                          : Commands::NLST,
                             {compito.ftpPath});
    if (isDownload)
        m_destinazione = std::make_unique<ScrittoreFile>(compito.localPath);
    if (isUpload) {
        m_sorgente.setFileName(compito.localPath);
        if (!m_sorgente.open(QIODevice::ReadOnly))
            throw Errore(m_sorgente.errorString());
    }
    // Set last, because its presence marks a transfer as under way. A throw above leaves the
    // client free for another attempt.
    m_comando = comando;
}

void SmartFTP::rispondi(const FTPReply &reply)
{
    annota(m_message, u"Received: "_s + reply.rawBody);
    // While a confirmation is held, the next final reply answers SIZE. It is taken before the test
    // for refusals, so that a server that won't tell a size doesn't fail a transfer already made.
    if (m_conferma && reply.type() != ReplyType::POSITIVE_PRELIMINARY && reply.code != ReplyCodes::SERVICE_NOT_AVAIL)
        return confronta(reply.getMisura());
    // The function given to ask hears this reply; handled here as well, a refusal would end the
    // session or empty the queue.
    if (m_isDomanda && reply.code != ReplyCodes::SERVICE_NOT_AVAIL)
        return;
    if (reply.isNegativa())
        return rifiuta(reply);
    if (reply.code == ReplyCodes::CLOSING_CONTROL_CONN) {
        annota(m_message, u"CONTROL CONNECTION CLOSED"_s);
        annuncia(CONNECTION_CLOSED, reply.code, reply.rawBody);
    }
    if (!m_codiceAtteso || reply.type() == ReplyType::POSITIVE_PRELIMINARY)
        return; // a transfer hears its own replies

    // A code out of its turn must not act: a late 230 would pass for the success of whatever is under way.
    const int atteso = std::exchange(m_codiceAtteso, 0);
    // A server may let a user in on the name alone: 230 is accepted where 331 was awaited. With a
    // transfer under way m_comando is set, and the same 230 in place of the reply to PASV throws.
    const bool isGiaDentro = reply.code == ReplyCodes::LOGGED_IN && !m_comando;
    if (reply.code != atteso && !isGiaDentro)
        throw Errore(u"Unexpected reply"_s, reply.code);
    switch (reply.code) {
    case ReplyCodes::SERVICE_READY:
        return chiedi(*m_user, ReplyCodes::USER_OK);
    case ReplyCodes::USER_OK:
        return chiedi(*m_pass, ReplyCodes::LOGGED_IN);
    case ReplyCodes::LOGGED_IN:
        m_busy = false;
        annota(m_message, u"LOGIN SUCCESSFUL - CONNECTION OPEN"_s);
        m_watchdog.start();
        return annuncia(LOGIN_SUCCESS, reply.code, reply.rawBody);
    case ReplyCodes::COMMAND_OK:
        return chiedi(Commands::PASV, ReplyCodes::ENTERING_PASV);
    case ReplyCodes::ENTERING_PASV:
        return apriDati(reply);
    }
}

void SmartFTP::chiedi(const FTPCommand &comando, int codiceAtteso)
{
    // Replaces the 0 that rispondi left when it used up the previous code. Each step of the chain
    // has to name the next one here, or the chain stops.
    m_codiceAtteso = codiceAtteso;
    m_controllo.sendCommand(comando);
}

void SmartFTP::apriDati(const FTPReply &passivo)
{
    m_dati = new FTPSocket(m_controllo, passivo);
    m_busy = true;
    connect(m_dati, &FTPSocket::connesso, this, &SmartFTP::comanda);
    connect(m_dati, &FTPSocket::completato, this, &SmartFTP::concludi);
    connect(m_dati, &FTPSocket::guasto, this, &SmartFTP::fallisci);
}

void SmartFTP::comanda()
{
    // Set again, because sorveglia may have lowered it while the data connection was slow to open.
    m_busy = true;
    annota(m_message, u"Connected to DATA port"_s);
    if (m_compito.task == Task::Upload)
        return m_dati->invia(*m_comando, m_sorgente, m_sorgente.size());
    // A download writes each piece to its file. A listing has no destination, so its pieces go to
    // the log and the listener.
    m_dati->ricevi(*m_comando, [this](const QByteArray &byte) {
        if (m_destinazione)
            return m_destinazione->scrivi(byte);
        const QString nomi = QString::fromUtf8(byte);
        annota(m_message, u"Received: "_s + nomi);
        annuncia(DIR_LIST_RECEIVED, 0, nomi);
    });
}

void SmartFTP::concludi(const FTPReply &reply)
{
    // Kept until completa, because the success event carries this reply and not the one to SIZE. A
    // listing has no size to compare and completes at once.
    m_conferma = reply;
    if (m_compito.task == Task::DirList)
        return completa();
    try {
        m_controllo.sendCommand({Commands::SIZE, {m_compito.ftpPath}});
    } catch (const Errore &errore) {
        fallisci(FTPCore::Guasto::Rete, errore);
    }
}

/// A data connection may end politely half-way. A server that tells no size is believed.
void SmartFTP::confronta(std::optional<qint64> remota)
{
    const qint64 locale = m_destinazione ? m_destinazione->size() : m_sorgente.size();
    // An upload must match exactly, while a download may be longer but not shorter. With 1000
    // bytes on the server, 990 received throws and 1010 passes; an upload of 1010 throws.
    if (remota && (m_destinazione ? locale < *remota : locale != *remota))
        throw Errore(u"The server holds %1 bytes, and this device %2"_s.arg(*remota).arg(locale));
    completa();
}

void SmartFTP::completa()
{
    const FTPReply reply = *std::exchange(m_conferma, {});
    if (m_destinazione) {
        try {
            // Has to succeed before the success is told; if it throws, the listener hears of a
            // failure instead.
            m_destinazione->conferma();
        } catch (const Errore &errore) {
            return fallisci(FTPCore::Guasto::Altro, errore);
        }
        HelperFile::escludiDaBackup(m_compito.localPath);
        annota(m_message, u"DOWNLOAD COMPLETE"_s);
        annuncia(DOWNLOAD_SUCCESS, reply.code, reply.rawBody);
    } else if (m_compito.task == Task::Upload) {
        annota(m_message, u"UPLOAD COMPLETE"_s);
        annuncia(UPLOAD_SUCCESS, reply.code, reply.rawBody);
    }
    // Until here m_comando is still set and holds the queue back. From here on the client is idle,
    // and the next event may start a queued task.
    closeData(false);
    annota(m_message, u"UPLOAD STREAM SUCCESS"_s);
    annuncia(UPLOAD_STREAM_SUCCESS);
    annuncia(STREAM_CLOSED);
}

// Sorts refusals by what they cost. SERVICE_NOT_AVAIL closes the session as a timeout; NOT_LOGGED
// and NOT_FOUND give up the transfer and the queue but leave the control connection alone; any
// other code goes to fallisci, which closes.
void SmartFTP::rifiuta(const FTPReply &reply)
{
    if (reply.code == ReplyCodes::SERVICE_NOT_AVAIL) {
        close();
        annota(m_message, u"TRANSFER TIMEOUT - CONTROL CONNECTION CLOSED"_s);
        return annuncia(CONNECTION_TIMEOUT, reply.code, reply.rawBody);
    }
    const bool isLogin = reply.code == ReplyCodes::NOT_LOGGED;
    if (!isLogin && reply.code != ReplyCodes::NOT_FOUND)
        return fallisci(FTPCore::Guasto::Rifiuto, FTPCore::getRifiuto(reply));
    closeData();
    annota(m_error, isLogin ? u"LOGIN FAILED - CONNECTION CLOSED"_s : u"WRONG DIRECTORY"_s);
    annuncia(isLogin ? LOGIN_FAILD : DIRECTORY_FAILD, reply.code, reply.rawBody);
    annuncia(STREAM_CLOSED, reply.code, reply.rawBody);
}

void SmartFTP::fallisci(FTPCore::Guasto tipo, const Errore &errore)
{
    // Closing comes first, so that a listener which reacts to the events finds no transfer under
    // way.
    close();
    annota(m_message, QString::number(errore.numero()) + u':' + errore.messaggio());
    annuncia(tipo == FTPCore::Guasto::Scadenza ? CONNECTION_TIMEOUT : ERRORE, errore.numero(), errore.messaggio());
    annuncia(STREAM_CLOSED, errore.numero());
}

/// A transfer that is only slow goes on; one that is silent for good is ended by the control connection.
void SmartFTP::sorveglia()
{
    // Drops the flag only when two ticks in a row find the client busy without a data connection.
    // Busy from second 1, it is noted at 3 and dropped at 6. m_comando stays, so a transfer that
    // is merely waiting is not replaced by a queued one.
    if (m_busy && m_busyChecker && !connectedData()) {
        m_busy = false;
        annuncia(BUSY_CHECK_DROP);
    }
    m_busyChecker = m_busy;
}

void SmartFTP::annuncia(Tipo tipo, int code, const QString &msg)
{
    // Built before the queue is looked at, because avvia overwrites m_compito and the event would
    // name the wrong task.
    const Evento evento{tipo, code, m_compito.task, msg};
    // Both are tested, since the watchdog can lower m_busy in the middle of a transfer.
    if (!m_busy && !m_comando && !m_taskList.isEmpty()) {
        // Taken out before it is tried, so a task that can't start is not tried again. Its reason
        // is in the error log.
        if (const Compito prossimo = m_taskList.takeFirst(); prossimo.task != Task::Close) {
            avvia(prossimo);
        } else {
            m_taskList.clear();
            close();
        }
    }
    // Calls a copy, so that the listener may be replaced during its own call.
    if (const auto ascoltatore = listener)
        ascoltatore(evento);
}

void SmartFTP::annota(QStringList &registro, const QString &riga)
{
    registro.prepend(Segreti::maschera(riga) + u'\n');
}
