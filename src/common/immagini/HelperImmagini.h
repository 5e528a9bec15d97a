#pragma once

#include "common/processi/ProgressListener.h"

#include <QImage>

class QIODevice;

/// Loads pictures without blocking the window; turns, scales and saves them. A loaded picture reaches the listener's
/// setDati as a QImage of 32 bits a pixel, upright and of at most 16 megapixels; a failure reaches its errore.
class HelperImmagini
{
public:
    /// What came of decoding: a picture, or a null one with the number and the text of the failure.
    struct Lettura
    {
        QImage immagine;
        int codice = 0;
        QString errore;
    };

    /// An open stream is read from its position to its end in place of the file.
    static void getLoaderImmagineAsincrono(const QString &file, const ProgressListenerPtr &listener,
                                           QIODevice *stream = nullptr);
    static void loadBitmapData(const QString &file, const ProgressListenerPtr &listener);
    /// Decodes a picture's bytes on another thread and answers on this one.
    static void decodifica(const QByteArray &byte, const std::function<void(const Lettura &)> &risposta);

    static bool isImmagineCaricabile(const QString &file);

    /// Turned clockwise about its centre. Other angles than quarter turns are cut by the frame, on black.
    static QImage rotateBitmapData(const QImage &immagine, int gradi);
    /// Scaled up or down to a longest side, on white.
    static QImage ridimensionaBitmapData(const QImage &immagine, int dimensione);
    static QByteArray getByteJpeg(const QImage &immagine, int qualita = 80);
    static void salvaBitmapDataJpeg(const QImage &immagine, const QString &file, int qualita = 80);
};
