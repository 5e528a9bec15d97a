/*
 * Asks for the size of a remote file, then writes what arrives to the device and counts it. The
 * two figures are compared at the end.
 */
#include "invio/ftp/client/DownloadHelper.h"

using namespace Qt::StringLiterals;

void DownloadHelper::start()
{
    // An unknown size counts as 0, which lets any length pass in concludi.
    restartSequence().addCommand({Commands::SIZE, {m_file}},
                                 [this](const FTPReply &reply) { m_bytesTotal = reply.getMisura().value_or(0); });
    const auto comanda = [this](FTPSocket &dati) {
        dati.ricevi({Commands::RETR, {m_file}}, [this](const QByteArray &byte) { scrivi(byte); });
    };
    avviaPassivo(comanda, [this] { concludi(); });
}

void DownloadHelper::scrivi(const QByteArray &byte)
{
    if (m_stream.write(byte) != byte.size())
        throw Errore(m_stream.errorString());
    m_progress += byte.size();
    Q_EMIT m_ftp.transferProgress(m_bytesTotal, m_progress);
}

void DownloadHelper::concludi()
{
    // A server says 226 when its last byte has left, not when it has arrived.
    if (m_progress < m_bytesTotal)
        fallisci(FTPCore::Guasto::Rete, Errore(u"Only %1 of %2 bytes arrived"_s.arg(m_progress).arg(m_bytesTotal)));
    else
        completa(m_bytesTotal, m_progress);
}
