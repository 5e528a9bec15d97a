#pragma once

#include "invio/ftp/client/PasvHelper.h"

/// Fetches a remote file into a device, piece by piece as it arrives.
class DownloadHelper : public PasvHelper
{
public:
    DownloadHelper(FTPClient &ftp, const QString &file, QIODevice &stream)
        : PasvHelper(ftp), m_file(file), m_stream(stream)
    { }

    void start() override;

private:
    void scrivi(const QByteArray &byte);
    void concludi();

    QString m_file;
    QIODevice &m_stream;
    qint64 m_progress = 0;
    qint64 m_bytesTotal = 0;
};
