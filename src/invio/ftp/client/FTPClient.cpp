/*
 * Runs one transfer at a time on the control connection, each in a helper of its own. avvia starts
 * the helper and takes it over; rilascia lets it go at the end, on cancelling or on closing.
 */
#include "invio/ftp/client/FTPClient.h"

#include "invio/ftp/client/DownloadHelper.h"
#include "invio/ftp/client/UploadHelper.h"

using namespace Qt::StringLiterals;

namespace {
// Requests a listing and discards its content, then releases itself through the client.
class ListHelper : public PasvHelper
{
public:
    ListHelper(FTPClient &ftp, const QString &directory) : PasvHelper(ftp), m_comando(Commands::LIST, {directory}) { }

    void start() override
    {
        restartSequence();
        avviaPassivo([this](FTPSocket &dati) { dati.ricevi(m_comando, [](const QByteArray &) {}); },
                     [this] { rilascia(); });
    }

private:
    FTPCommand m_comando;
};
} // namespace

FTPClient::~FTPClient()
{
    rilascia();
}

void FTPClient::downloadFile(const QString &file, QIODevice &output)
{
    avvia(std::make_unique<DownloadHelper>(*this, file, output));
    Q_EMIT transferInit();
}

void FTPClient::uploadFile(const QString &file, QIODevice &input)
{
    avvia(std::make_unique<UploadHelper>(*this, file, input));
    Q_EMIT transferInit();
}

void FTPClient::listDirectory(const QString &directory)
{
    avvia(std::make_unique<ListHelper>(*this, directory));
}

void FTPClient::avvia(std::unique_ptr<PasvHelper> helper)
{
    if (inTransaction())
        throw Errore(u"Data connection allready open!"_s);
    // Started while still owned here: if start throws, the helper is destroyed and the client
    // holds none.
    helper->start();
    m_transferHelper = helper.release();
}

void FTPClient::cancelTransfer()
{
    if (!m_transferHelper)
        return;
    rilascia();
    sendCommand(Commands::ABOR);
}

void FTPClient::close()
{
    rilascia();
    FTPCore::close();
}

void FTPClient::rilascia()
{
    // The pointer is cleared first, so a nested call does nothing.
    if (PasvHelper *helper = std::exchange(m_transferHelper, nullptr)) {
        helper->abort();
        // Deleted later, because the helper may be the caller, as at the end of a listing.
        helper->deleteLater();
    }
}
