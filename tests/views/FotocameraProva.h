#pragma once

#include "common/eccezioni/Errore.h"
#include "views/camera/Fotocamera.h"
#include "views/camera/PopupFotocamera.h"
#include "views/popups/GestorePopup.h"

#include <QImage>
#include <QPointer>
#include <QVideoFrame>
#include <QVideoSink>

/// A camera that sees what the test shows it. In a window the shutter is the button "otturatore".
class FotocameraProva : public Fotocamera
{
public:
    /// Makes it the device's, as it is on the first day. Before a page shows the camera.
    static FotocameraProva &installa()
    {
        if (!dynamic_cast<FotocameraProva *>(&getInstance()))
            setInstance(std::make_unique<FotocameraProva>());
        auto &prova = static_cast<FotocameraProva &>(getInstance());
        prova.stato = {};
        QImage grigio(640, 480, QImage::Format_RGB32);
        grigio.fill(Qt::gray);
        prova.mostra(grigio);
        return prova;
    }
    /// Presses the shutter without a window. False when the camera is not open.
    static bool premiOtturatore()
    {
        auto *popup = qobject_cast<PopupFotocamera *>(GestorePopup::getInstance().getUltimo());
        if (popup)
            popup->scatta();
        return popup;
    }

    struct Stato
    {
        bool isPresente = true;
        QString errore; ///< of the search for it
        Permesso permesso = Permesso::Autorizzato;
        Permesso risposta = Permesso::Autorizzato; ///< of the user who is asked
    } stato;

    /// What it sees from now on; while it runs, that is one more frame.
    void mostra(const QImage &immagine)
    {
        m_vista = immagine.convertToFormat(QImage::Format_RGB32);
        if (!m_schermo || m_vista.isNull())
            return;
        QVideoFrame fotogramma(QVideoFrameFormat(m_vista.size(), QVideoFrameFormat::Format_BGRX8888));
        fotogramma.map(QVideoFrame::WriteOnly);
        for (int y = 0; y < m_vista.height(); ++y)
            memcpy(fotogramma.bits(0) + y * fotogramma.bytesPerLine(0), m_vista.constScanLine(y), 4 * m_vista.width());
        fotogramma.unmap();
        m_schermo->setVideoFrame(fotogramma);
    }
    bool isAccesa() const { return m_schermo; }

    bool isSupportata() override { return stato.errore.isEmpty() ? stato.isPresente : throw Errore(stato.errore); }
    Permesso getPermesso() override { return stato.permesso; }
    void richiediPermesso(std::function<void(Permesso)> risposta) override
    {
        risposta(stato.permesso = stato.risposta);
    }
    void accendi(QVideoSink *schermo) override
    {
        m_schermo = schermo;
        mostra(m_vista);
    }
    /// One that sees nothing names a file that it never wrote.
    void scatta(const QString &file) override
    {
        if (!m_vista.isNull())
            m_vista.save(file, "JPEG");
        Q_EMIT scattata(file);
    }

private:
    QImage m_vista;
    QPointer<QVideoSink> m_schermo;
};
