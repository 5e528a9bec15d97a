/*
 * Logs in, uploads and downloads through one FTPClient, and turns its signals into the single
 * outcome that the base class reports. accedi replaces the client and has a CommandSequence send
 * the credentials once it is connected. scarica and carica use that client and keep the local file
 * open until concludiTrasferimento. A failure of the client closes client and files before it is
 * told, after which isConnesso answers false.
 */
#include "invio/ftp/HelperFTPPredefinito.h"

#include "common/file/HelperFile.h"
#include "common/file/ScrittoreFile.h"
#include "common/testi/MCatalogo.h"
#include "invio/ftp/client/CommandSequence.h"
#include "invio/ftp/client/FTPClient.h"

#include <QCoreApplication>
#include <QFile>

HelperFTPPredefinito::HelperFTPPredefinito() : HelperFTPBase(u"FTP standard")
{ }

HelperFTPPredefinito::~HelperFTPPredefinito() = default;

void HelperFTPPredefinito::accedi()
{
    chiudi();
    m_client.reset(new FTPClient(qApp));
    connect(m_client.get(), &FTPClient::transferComplete, this, &HelperFTPPredefinito::concludiTrasferimento);
    connect(m_client.get(), &FTPClient::guasto, this, [this](FTPCore::Guasto tipo, const Errore &errore) {
        // Comes before the report, because fallisci may leave this helper gone.
        chiudi();
        const bool isSenzaRisposta = tipo == FTPCore::Guasto::Rete || tipo == FTPCore::Guasto::Scadenza;
        fallisci(isSenzaRisposta ? MCatalogo::HELPER_FTP_TIMEOUT : MCatalogo::HELPER_FTP_ERRORE_GENERICO, errore);
    });
    preparaLogin();
    m_client->connetti(m_server, m_porta);
}

void HelperFTPPredefinito::preparaLogin()
{
    auto *login = new CommandSequence(*m_client, m_client.get());
    // Who is let in or turned away by his name alone sends no password.
    const auto valuta = [this, login](bool isUltima, const FTPReply &reply) {
        const bool isDentro = reply.code == ReplyCodes::LOGGED_IN;
        // A user name answered with 331 is neither a login nor a refusal, so the sequence goes on
        // to the password. After the password any final reply but LOGGED_IN is a refusal.
        if (!isDentro && !isUltima && !reply.isNegativa())
            return;
        // Without this a login granted on the name alone would still be followed by PASS.
        login->abort();
        if (!isDentro)
            throw FTPCore::getRifiuto(reply);
        riesci();
    };
    login->addCommand({Commands::USER, {m_utente}}, std::bind_front(valuta, false));
    login->addCommand({Commands::PASS, {m_password}}, std::bind_front(valuta, true));
    connect(m_client.get(), &FTPClient::connesso, login, &CommandSequence::start);
}

void HelperFTPPredefinito::scarica(const QString &locale, const QString &remoto)
{
    // The writer becomes a member only once downloadFile has accepted the transfer. If that
    // throws, the local pointer drops it and m_scaricato keeps what it had.
    auto file = std::make_unique<ScrittoreFile>(locale);
    m_client->downloadFile(remoto, *file);
    m_fileDownload = locale;
    m_scaricato = std::move(file);
}

void HelperFTPPredefinito::carica(const QString &locale, const QString &remoto)
{
    auto file = std::make_unique<QFile>(locale);
    if (!file->open(QIODevice::ReadOnly))
        throw Errore(file->errorString());
    m_client->uploadFile(remoto, *file);
    m_caricato = std::move(file);
}

void HelperFTPPredefinito::concludiTrasferimento()
{
    m_caricato.reset();
    try {
        // Moved out of the member first, so that riesci finds no file left over. A download that
        // fails to confirm is dropped here.
        if (const std::unique_ptr<ScrittoreFile> file = std::move(m_scaricato)) {
            file->conferma();
            HelperFile::escludiDaBackup(m_fileDownload);
        }
    } catch (const Errore &errore) {
        return fallisci(errore);
    }
    riesci();
}

bool HelperFTPPredefinito::isConnesso() const
{
    return m_client && m_client->connected();
}

void HelperFTPPredefinito::chiedi(const FTPCommand &comando, const FTPCore::Riscontro &riscontro)
{
    m_client->sendCommand(comando, this, [riscontro](const FTPReply &reply) {
        if (reply.type() != ReplyType::POSITIVE_PRELIMINARY)
            riscontro(reply);
    });
}

void HelperFTPPredefinito::terminaAsincrono()
{
    // Forgets the operation first, so that nothing set off by closing can report an outcome for
    // it.
    abbandona();
    chiudi();
    completa();
}

void HelperFTPPredefinito::chiudi()
{
    // The client goes first, since it works on the devices that the next two lines destroy.
    m_client.reset();
    m_scaricato.reset();
    m_caricato.reset();
}
