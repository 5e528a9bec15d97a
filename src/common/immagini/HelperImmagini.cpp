/*
 * Decodes pictures on another thread and turns, scales and encodes them on the caller's. Loading
 * runs leggi through Sfondo::esegui, and a Lettura carries the picture or the failure back to a
 * callback, which hands it to the listener. The turning and scaling methods answer directly, draw
 * on an opaque canvas from nuova and throw Errore when it can't be made.
 */
#include "common/immagini/HelperImmagini.h"

#include "common/file/HelperFile.h"
#include "common/processi/Sfondo.h"
#include "common/testi/M.h"

#include <QBuffer>
#include <QFile>
#include <QImageReader>
#include <QImageWriter>
#include <QPainter>

using namespace Qt::StringLiterals;
using Lettura = HelperImmagini::Lettura;

namespace {
/// Cameras make more than a phone's memory holds. Halves cost a JPEG least: it is decoded at that size.
void limita(QImageReader &lettore)
{
    constexpr qint64 PIXEL_MASSIMI = 4096 * 4096;
    // A format that can't tell its size gives -1 x -1: the product is 1, so the picture is decoded
    // unscaled.
    const QSize intera = lettore.size();
    QSize ridotta = intera;
    // 8000 x 6000 is 48 million pixels, so one round makes it 4000 x 3000. Rounding up keeps a
    // side of 1 from becoming 0, and qint64 keeps the product of large sides from overflowing.
    while (qint64(ridotta.width()) * ridotta.height() > PIXEL_MASSIMI)
        ridotta = QSize((ridotta.width() + 1) / 2, (ridotta.height() + 1) / 2);
    if (ridotta != intera)
        lettore.setScaledSize(ridotta);
}

// Failures come back as a value with a null picture, so that they can cross threads like a result.
// Turning and limiting must be set before read, which applies both.
Lettura leggi(QIODevice &dispositivo)
{
    if (!dispositivo.open(QIODevice::ReadOnly))
        return {{}, QImageReader::DeviceError, dispositivo.errorString()};
    QImageReader lettore(&dispositivo);
    lettore.setAutoTransform(true);
    limita(lettore);
    QImage immagine = lettore.read();
    if (immagine.isNull())
        return {{}, lettore.error(), lettore.errorString()};
    // A grey picture of 8 bits or a PNG of 16 bits a channel is converted; one that has 32 bits
    // already keeps its format.
    if (immagine.depth() != 32)
        immagine.convertTo(QImage::Format_ARGB32);
    immagine.setDevicePixelRatio(1); // a file name with "@2x" would change it
    return {immagine, 0, {}};
}

Lettura leggiFile(const QString &percorso)
{
    QFile file(percorso);
    return leggi(file);
}

// QImage answers an impossible size, 0 included, with a null picture, on which painting would
// silently do nothing; hence the check. The format has no alpha, so the background shows through
// transparent parts.
QImage nuova(int larghezza, int altezza, Qt::GlobalColor sfondo)
{
    QImage immagine(larghezza, altezza, QImage::Format_RGB32);
    if (immagine.isNull())
        throw Errore(u"A picture of %1 x %2 pixels can't be made"_s.arg(larghezza).arg(altezza));
    immagine.fill(sfondo);
    return immagine;
}
} // namespace

void HelperImmagini::decodifica(const QByteArray &byte, const std::function<void(const Lettura &)> &risposta)
{
    // The copy shares the bytes and keeps them alive after the caller has returned.
    const auto lavoro = [byte] {
        QBuffer buffer;
        buffer.setData(byte);
        return leggi(buffer);
    };
    Sfondo::esegui(lavoro, risposta);
}

void HelperImmagini::getLoaderImmagineAsincrono(const QString &file, const ProgressListenerPtr &listener,
                                                QIODevice *stream)
{
    // The file must exist even when a stream supplies the bytes. This failure is reported before
    // the method returns, the others later.
    if (!QFile::exists(file))
        return listener->errore(Errore(M::m(M::FILE_NON_ESISTENTE)));
    const auto risposta = [listener](const Lettura &lettura) {
        if (lettura.immagine.isNull())
            listener->errore(Errore(u"getLoaderImmagineAsincrono: "_s + lettura.errore, lettura.codice));
        else
            listener->setDati(lettura.immagine);
    };
    // The stream is read to its end here, on the caller's thread, so the work in the background
    // never touches it.
    if (stream)
        decodifica(stream->readAll(), risposta);
    else
        Sfondo::esegui([file] { return leggiFile(file); }, risposta);
}

void HelperImmagini::loadBitmapData(const QString &file, const ProgressListenerPtr &listener)
{
    const auto risposta = [file, listener](const Lettura &lettura) {
        if (!lettura.immagine.isNull())
            listener->setDati(lettura.immagine);
        else if (lettura.codice == QImageReader::UnsupportedFormatError)
            listener->errore(Errore(u"No bitmapdata: "_s + file, lettura.codice));
        else
            listener->errore(Errore(u"IO Error: "_s + lettura.errore, lettura.codice));
    };
    Sfondo::esegui([file] { return leggiFile(file); }, risposta);
}

bool HelperImmagini::isImmagineCaricabile(const QString &file)
{
    return QStringList{u"jpg"_s, u"jpeg"_s, u"png"_s}.contains(HelperFile::getEstensione(file).toLower());
}

QImage HelperImmagini::rotateBitmapData(const QImage &immagine, int gradi)
{
    // 800 x 600 turned by 90 or -90 needs a frame of 600 x 800; turned by 180 it keeps its own.
    const QSize dimensioni = gradi % 180 == 0 ? immagine.size() : immagine.size().transposed();
    QImage girata = nuova(dimensioni.width(), dimensioni.height(), Qt::black);
    QPainter pittore(&girata);
    // The origin moves to the frame's centre before the turn, and the picture is drawn with its
    // own centre there. In another order it would swing out of the frame.
    pittore.translate(dimensioni.width() / 2.0, dimensioni.height() / 2.0);
    pittore.rotate(gradi % 360);
    pittore.drawImage(QPointF(-immagine.width() / 2.0, -immagine.height() / 2.0), immagine);
    return girata;
}

QImage HelperImmagini::ridimensionaBitmapData(const QImage &immagine, int dimensione)
{
    // For a longest side of 600, 3000 x 2000 becomes 600 x 400. The 1 keeps a null picture from
    // dividing by zero: its size comes out as 0 x 0 and nuova throws.
    const qint64 lato = qMax(1, qMax(immagine.width(), immagine.height()));
    const QSize dimensioni(int(dimensione * qint64(immagine.width()) / lato),
                           int(dimensione * qint64(immagine.height()) / lato));
    QImage scalata = nuova(dimensioni.width(), dimensioni.height(), Qt::white);
    // Into the frame: a picture from a file named "@2x" would fill half of it.
    QPainter(&scalata).drawImage(scalata.rect(),
                                 immagine.scaled(dimensioni, Qt::IgnoreAspectRatio, Qt::SmoothTransformation));
    return scalata;
}

QByteArray HelperImmagini::getByteJpeg(const QImage &immagine, int qualita)
{
    QBuffer byte;
    QImageWriter scrittore(&byte, "jpeg");
    scrittore.setQuality(qualita);
    if (!scrittore.write(immagine))
        throw Errore(scrittore.errorString());
    return byte.data();
}

void HelperImmagini::salvaBitmapDataJpeg(const QImage &immagine, const QString &file, int qualita)
{
    // The encoding is complete before the file is touched, so a picture that can't be encoded
    // leaves the old file as it was.
    HelperFile::scriviByteSuFile(file, getByteJpeg(immagine, qualita));
}
