#include "common/rete/Decompressore.h"

#include "common/eccezioni/Errore.h"

#define ZLIB_CONST
#include <zlib.h>

using namespace Qt::StringLiterals;

Decompressore::Decompressore() : m_flusso(std::make_unique<z_stream>())
{
    constexpr int RICONOSCI_TESTATA = 32;
    if (inflateInit2(m_flusso.get(), MAX_WBITS + RICONOSCI_TESTATA) != Z_OK)
        throw std::bad_alloc();
}

Decompressore::~Decompressore()
{
    inflateEnd(m_flusso.get());
}

QByteArray Decompressore::decomprimi(QByteArrayView compressi)
{
    constexpr uInt BLOCCO = 1 << 16;
    constexpr Bytef INIZIO_GZIP = 0x1F;
    // Catalogues shrink to a fiftieth, so the ratio counts only far beyond their size.
    constexpr qint64 MISURA_SOSPETTA = qint64(1) << 30;
    constexpr int RAPPORTO_SOSPETTO = 40;

    z_stream &flusso = *m_flusso;
    flusso.next_in = reinterpret_cast<const Bytef *>(compressi.data());
    flusso.avail_in = uInt(compressi.size());
    QByteArray chiari;
    bool isPieno = false;
    while (!m_isCoda && (flusso.avail_in > 0 || (isPieno && !m_isFinito))) {
        // Several gzip streams may follow each other; a script's stray line break may follow the last.
        if (m_isFinito) {
            m_isCoda = *flusso.next_in != INIZIO_GZIP;
            if (m_isCoda)
                break;
            inflateReset(&flusso);
        }
        const qsizetype prima = chiari.size();
        chiari.resize(prima + BLOCCO);
        flusso.next_out = reinterpret_cast<Bytef *>(chiari.data() + prima);
        flusso.avail_out = BLOCCO;
        const int esito = inflate(&flusso, Z_NO_FLUSH);
        if (esito != Z_OK && esito != Z_STREAM_END && esito != Z_BUF_ERROR)
            throw Errore(u"damaged reply"_s);
        chiari.chop(flusso.avail_out);
        isPieno = flusso.avail_out == 0;
        m_isFinito = esito == Z_STREAM_END;
    }
    m_entrati += compressi.size();
    m_usciti += chiari.size();
    if (m_usciti > MISURA_SOSPETTA && m_usciti / m_entrati > RAPPORTO_SOSPETTO)
        throw Errore(u"reply too large"_s);
    return chiari;
}
