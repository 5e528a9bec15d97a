#include "views/camera/Fotocamera.h"

#include "views/common/TentaGui.h"

#include <QCamera>
#include <QCoreApplication>
#include <QImageCapture>
#include <QMediaCaptureSession>
#include <QMediaDevices>
#include <QPointer>
#include <QVideoSink>
#if QT_VERSION >= QT_VERSION_CHECK(6, 6, 0)
#include <QPermissions>
#endif

namespace {
class FotocameraDiSistema : public Fotocamera
{
public:
    bool isSupportata() override { return !QMediaDevices::videoInputs().isEmpty(); }
    Permesso getPermesso() override
    {
#if QT_VERSION >= QT_VERSION_CHECK(6, 6, 0)
        const Qt::PermissionStatus stato = qApp->checkPermission(QCameraPermission());
        return stato == Qt::PermissionStatus::Granted  ? Permesso::Autorizzato
               : stato == Qt::PermissionStatus::Denied ? Permesso::Negato
                                                       : Permesso::NonDeterminato;
#else
        // Qt asks the user itself when the camera starts, and reports a refusal as the camera's error.
        return Permesso::Autorizzato;
#endif
    }
    void richiediPermesso(std::function<void(Permesso)> risposta) override
    {
#if QT_VERSION >= QT_VERSION_CHECK(6, 6, 0)
        qApp->requestPermission(QCameraPermission(), this,
                                [=, this] { tentaGui(nullptr, [&] { risposta(getPermesso()); }); });
#else
        risposta(getPermesso());
#endif
    }

    void accendi(QVideoSink *schermo) override
    {
        delete m_ripresa;
        m_ripresa = new Ripresa;
        m_ripresa->setParent(schermo);
        m_ripresa->camera.setCameraDevice(getPosteriore());
        m_ripresa->sessione.setCamera(&m_ripresa->camera);
        m_ripresa->sessione.setImageCapture(&m_ripresa->scatto);
        m_ripresa->sessione.setVideoSink(schermo);
        m_ripresa->scatto.setFileFormat(QImageCapture::JPEG);
        connect(&m_ripresa->camera, &QCamera::errorOccurred, this, &Fotocamera::guasta);
        connect(&m_ripresa->scatto, &QImageCapture::errorOccurred, this, &Fotocamera::guasta);
        connect(&m_ripresa->scatto, &QImageCapture::imageSaved, this,
                [this](int, const QString &file) { Q_EMIT scattata(file); });
        m_ripresa->camera.start();
    }

    void scatta(const QString &file) override
    {
        if (m_ripresa)
            m_ripresa->scatto.captureToFile(file);
        else
            Q_EMIT guasta();
    }

private:
    struct Ripresa : QObject
    {
        QCamera camera;
        QImageCapture scatto;
        QMediaCaptureSession sessione;
    };

    static QCameraDevice getPosteriore()
    {
        const QList<QCameraDevice> tutte = QMediaDevices::videoInputs();
        const auto trovata = std::ranges::find(tutte, QCameraDevice::BackFace, &QCameraDevice::position);
        return trovata == tutte.end() ? QMediaDevices::defaultVideoInput() : *trovata;
    }

    QPointer<Ripresa> m_ripresa;
};

std::unique_ptr<Fotocamera> fotocameraInUso;
} // namespace

Fotocamera &Fotocamera::getInstance()
{
    if (!fotocameraInUso)
        fotocameraInUso = std::make_unique<FotocameraDiSistema>();
    return *fotocameraInUso;
}

void Fotocamera::setInstance(std::unique_ptr<Fotocamera> istanza)
{
    fotocameraInUso = std::move(istanza);
}
