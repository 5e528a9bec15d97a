#pragma once

#include "common/immagini/HelperImmagini.h"

/// The JPEG of a camera that was held upright: stored lying, with an EXIF block whose one entry says "turned by a
/// quarter".
inline QByteArray fotoGirata(const QImage &foto)
{
    return HelperImmagini::getByteJpeg(foto).insert(
        2, QByteArray::fromHex("ffe1 0022 457869660000 4d4d002a00000008 0001 0112 0003 00000001 00060000 00000000"));
}
