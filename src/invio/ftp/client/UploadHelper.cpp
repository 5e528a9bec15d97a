#include "invio/ftp/client/UploadHelper.h"

using namespace Qt::StringLiterals;

/// One cycle.
void UploadHelper::start()
{
    restartSequence().addCommand({Commands::SIZE, {m_file}}, [this](const FTPReply &reply) { allinea(reply); });
    avviaPassivo([this](FTPSocket &dati) { invia(dati); }, [this] { start(); });
}

void UploadHelper::allinea(const FTPReply &misura)
{
    constexpr int CICLI_VANI_MASSIMI = 3;
    m_isRifiutoAmmesso = true;
    if (!m_isIniziato)
        return; // what is there now will be replaced

    const std::optional<qint64> presenti = misura.getMisura();
    if (presenti.value_or(m_position) == m_bytesTotal && m_position == m_bytesTotal)
        return completa(m_bytesTotal, m_bytesTotal);
    if (!presenti) {
        // Or somebody has taken the beginning away: the rest alone must not pass for the file.
        m_position = 0;
        m_chunkSize = m_bytesTotal;
        return;
    }
    m_cicliVani = *presenti > m_confermati ? 0 : m_cicliVani + 1;
    if (*presenti > m_position || m_cicliVani == CICLI_VANI_MASSIMI)
        throw Errore(u"The server holds %1 bytes of the %2 sent"_s.arg(*presenti).arg(m_position));
    m_position = *presenti;
    m_confermati = std::max(m_confermati, m_position);
    Q_EMIT m_ftp.transferProgress(m_bytesTotal, m_position);
}

void UploadHelper::invia(FTPSocket &dati)
{
    if (!m_stream.seek(m_position))
        throw Errore(m_stream.errorString());
    const qint64 quanti = std::min(m_chunkSize, m_bytesTotal - m_position);
    dati.invia({m_position == 0 ? Commands::STOR : Commands::APPE, {m_file}}, m_stream, quanti);
    m_position += quanti;
    m_isIniziato = true;
}

void UploadHelper::fallisci(FTPCore::Guasto tipo, const Errore &errore)
{
    const bool isAggiunta = m_confermati > 0 && m_chunkSize != m_bytesTotal;
    if (tipo != FTPCore::Guasto::Rifiuto || !isAggiunta)
        return PasvHelper::fallisci(tipo, errore);
    m_chunkSize = m_bytesTotal;
    m_position = 0;
    m_isIniziato = false;
    start();
}
