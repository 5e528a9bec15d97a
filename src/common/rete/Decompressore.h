#pragma once

#include <QByteArray>

#include <memory>

struct z_stream_s;

/// Inflates a gzip or zlib stream that arrives in pieces, and knows whether it reached its end.
class Decompressore
{
public:
    Decompressore();
    ~Decompressore();

    /// What the next piece holds. Throws when it is no such stream, or swells beyond all reason.
    QByteArray decomprimi(QByteArrayView compressi);
    bool isFinito() const { return m_isFinito; }

private:
    std::unique_ptr<z_stream_s> m_flusso;
    qint64 m_entrati = 0;
    qint64 m_usciti = 0;
    bool m_isFinito = false;
    bool m_isCoda = false; ///< something that is no stream followed the end
};
