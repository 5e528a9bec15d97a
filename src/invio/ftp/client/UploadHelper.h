#pragma once

#include "invio/ftp/client/PasvHelper.h"

/// Sends a file in chunks, each over a connection of its own. Between them the server says how much it holds, and the
/// next begins there. A server that doesn't say, or lets nobody append, gets the file in one piece.
class UploadHelper : public PasvHelper
{
public:
    static constexpr qint64 CHUNK_SIZE = 50'000;

    UploadHelper(FTPClient &ftp, const QString &file, QIODevice &stream)
        : PasvHelper(ftp), m_file(file), m_stream(stream), m_bytesTotal(stream.size())
    { }

    void start() override;

protected:
    void fallisci(FTPCore::Guasto tipo, const Errore &errore) override;

private:
    void allinea(const FTPReply &misura);
    void invia(FTPSocket &dati);

    QString m_file;
    QIODevice &m_stream;
    const qint64 m_bytesTotal;
    qint64 m_chunkSize = CHUNK_SIZE;
    qint64 m_position = 0; ///< what the server is taken to hold
    qint64 m_confermati = 0; ///< the most that it has said so far
    bool m_isIniziato = false; ///< the remote file is ours
    int m_cicliVani = 0;
};
