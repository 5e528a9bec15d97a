#pragma once

#include <QByteArray>

#include <zlib.h>

/// What a server sends with "Content-Encoding: gzip".
inline QByteArray gzip(QByteArray chiari)
{
    z_stream flusso{};
    deflateInit2(&flusso, 1, Z_DEFLATED, MAX_WBITS + 16, 8, Z_DEFAULT_STRATEGY);
    QByteArray compressi(qsizetype(deflateBound(&flusso, chiari.size())), 0);
    flusso.next_in = reinterpret_cast<Bytef *>(chiari.data());
    flusso.avail_in = uInt(chiari.size());
    flusso.next_out = reinterpret_cast<Bytef *>(compressi.data());
    flusso.avail_out = uInt(compressi.size());
    deflate(&flusso, Z_FINISH);
    deflateEnd(&flusso);
    return compressi.first(qsizetype(flusso.total_out));
}
