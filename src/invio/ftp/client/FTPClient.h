#pragma once

#include "invio/ftp/client/FTPCore.h"

class PasvHelper;

/// A control connection that runs one passive transfer at a time. A transfer ends with transferComplete or guasto, and
/// its device must live until then. Each start throws while a reply is awaited or another transfer runs.
class FTPClient : public FTPCore
{
    Q_OBJECT

public:
    using FTPCore::FTPCore;
    ~FTPClient() override;

    void downloadFile(const QString &file, QIODevice &output);
    /// Replaces a remote file of that name with all that the device holds. It must be able to seek.
    void uploadFile(const QString &file, QIODevice &input);
    /// Has the server list a folder. The list is not read, and only a failure is told.
    void listDirectory(const QString &directory);
    /// Tells the server, and nobody else.
    void cancelTransfer();
    void close() override;

    bool inTransaction() const { return FTPCore::inTransaction() || m_transferHelper; }

Q_SIGNALS:
    void transferInit();
    /// The total is 0 while it is unknown.
    void transferProgress(qint64 bytesTotal, qint64 bytesTransferred);
    void transferComplete(qint64 bytesTotal, qint64 bytesTransferred);

private:
    friend class PasvHelper;
    void avvia(std::unique_ptr<PasvHelper> helper);
    void rilascia();

    PasvHelper *m_transferHelper = nullptr;
};
