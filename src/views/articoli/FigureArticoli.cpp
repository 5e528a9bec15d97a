#include "views/articoli/FigureArticoli.h"

#include "control/immagini/GestoreImmaginiArticoli.h"

#include <QDateTime>
#include <QFileInfo>
#include <QImageReader>
#include <QQuickAsyncImageProvider>
#include <QThreadPool>

using namespace Qt::StringLiterals;

namespace {
constexpr auto BASE64 = QByteArray::Base64UrlEncoding | QByteArray::OmitTrailingEquals;

/// Null for a file that is broken, or too large to be decoded within the reader's limit.
QImage leggiFigura(const QString &file, QSize posto, bool isRiempi)
{
    QImageReader lettore(file);
    lettore.setDecideFormatFromContent(true); // companies name their files as they like
    lettore.setAutoTransform(true);
    if (lettore.transformation().testFlag(QImageIOHandler::TransformationRotate90))
        posto.transpose();
    const QSize misura = lettore.size();
    if (misura.isValid()) {
        const QSize chiesta = misura.scaled(posto, isRiempi ? Qt::KeepAspectRatioByExpanding : Qt::KeepAspectRatio);
        if (chiesta.width() < misura.width())
            lettore.setScaledSize(chiesta.expandedTo({1, 1}));
    }
    return lettore.read();
}

class LetturaFigura : public QQuickImageResponse, public QRunnable
{
public:
    /// The id is "<version>/<file>/<fit>".
    LetturaFigura(const QString &id, const QSize &posto)
        : m_file(QString::fromUtf8(QByteArray::fromBase64(id.section(u'/', 1, 1).toLatin1(), BASE64))), m_posto(posto),
          m_isRiempi(id.endsWith("/piena"_L1))
    {
        setAutoDelete(false);
    }

    void run() override
    {
        if (!m_isAnnullata)
            m_figura = leggiFigura(m_file, m_posto, m_isRiempi);
        // A bad file is no fault of the page: one pixel tells it to show its placeholder.
        if (m_figura.isNull()) {
            m_figura = QImage(1, 1, QImage::Format_ARGB32_Premultiplied);
            m_figura.fill(Qt::transparent);
        }
        // From the thread that will delete this, once run() needs it no more.
        QMetaObject::invokeMethod(this, &QQuickImageResponse::finished, Qt::QueuedConnection);
    }
    /// A flick leaves many tiles behind whose pictures nobody will see.
    void cancel() override { m_isAnnullata = true; }
    QQuickTextureFactory *textureFactory() const override
    {
        return QQuickTextureFactory::textureFactoryForImage(m_figura);
    }

private:
    const QString m_file;
    const QSize m_posto;
    const bool m_isRiempi;
    std::atomic_bool m_isAnnullata = false;
    QImage m_figura;
};

class FornitoreFigureArticoli : public QQuickAsyncImageProvider
{
public:
    FornitoreFigureArticoli() { m_fili.setMaxThreadCount(std::clamp(QThread::idealThreadCount() - 1, 1, 3)); }

    QQuickImageResponse *requestImageResponse(const QString &id, const QSize &posto) override
    {
        constexpr QSize MASSIMA(4096, 4096);
        auto *lettura = new LetturaFigura(id, posto.isEmpty() ? MASSIMA : posto.boundedTo(MASSIMA));
        m_fili.start(lettura);
        return lettura;
    }

private:
    QThreadPool m_fili;
};
} // namespace

FigureArticoli::FigureArticoli()
{
    m_raccolta.setSingleShot(true);
    m_raccolta.setInterval(200);
    connect(&m_raccolta, &QTimer::timeout, this, [this] {
        ++m_arrivi;
        Q_EMIT arrivate();
    });
    connect(&GestoreImmaginiArticoli::getAvvisi(), &GestoreImmaginiArticoli::immagineArrivata, this, [this] {
        if (!m_raccolta.isActive())
            m_raccolta.start();
    });
}

FigureArticoli &FigureArticoli::getInstance()
{
    static FigureArticoli istanza;
    return istanza;
}

FigureArticoli *FigureArticoli::create(QQmlEngine *, QJSEngine *)
{
    QQmlEngine::setObjectOwnership(&getInstance(), QQmlEngine::CppOwnership);
    return &getInstance();
}

void FigureArticoli::installa(QQmlEngine &motore)
{
    motore.addImageProvider(u"articoli"_s, new FornitoreFigureArticoli);
}

QUrl FigureArticoli::getSorgente(const QString &indirizzo, bool isRiempi) const
{
    const QUrl url(indirizzo);
    if (!url.isLocalFile())
        return url;
    const QFileInfo file(url.toLocalFile());
    return QUrl(u"image://articoli/%1/%2/%3"_s.arg(QString::number(file.lastModified().toMSecsSinceEpoch()),
                                                   QString::fromLatin1(file.filePath().toUtf8().toBase64(BASE64)),
                                                   isRiempi ? u"piena"_s : u"intera"_s));
}
