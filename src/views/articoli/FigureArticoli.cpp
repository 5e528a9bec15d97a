#include "views/articoli/FigureArticoli.h"

#include "common/rete/ClienteRete.h"
#include "control/immagini/GestoreImmaginiArticoli.h"

#include <QBuffer>
#include <QFileInfo>
#include <QImageReader>
#include <QNetworkReply>
#include <QQuickAsyncImageProvider>
#include <QThreadPool>
#include <QThreadStorage>

using namespace Qt::StringLiterals;

namespace {
constexpr auto BASE64 = QByteArray::Base64UrlEncoding | QByteArray::OmitTrailingEquals;
constexpr int SILENZIO_FIGURA = 30'000; // ms
constexpr int RIPOSO_SERVER = 10'000; // ms, before a picture in sight is asked for again; then longer
constexpr qint64 BYTE_FIGURA_REMOTA = 32 << 20;

class LetturaFigura : public QQuickImageResponse, public QRunnable
{
public:
    /// The id is "<version>/<file or address>/<fit>".
    LetturaFigura(const QString &id, const QSize &posto, QThreadPool &grandi)
        : m_origine(QString::fromUtf8(QByteArray::fromBase64(id.section(u'/', 1, 1).toLatin1(), BASE64))),
          m_posto(posto), m_isRiempi(id.endsWith("/piena"_L1)), m_grandi(grandi)
    {
        setAutoDelete(false);
    }

    void avvia(QThreadPool &fili)
    {
        if (!GestoreImmaginiArticoli::isIndirizzoWeb(m_origine))
            return fili.start(this);
        static QThreadStorage<QNetworkAccessManager *> clienti; // gone with the thread that asks for pictures
        if (!clienti.hasLocalData())
            clienti.setLocalData(new ClienteRete);
        QNetworkRequest richiesta{QUrl(m_origine)};
        richiesta.setTransferTimeout(SILENZIO_FIGURA);
        QNetworkReply *risposta = clienti.localData()->get(richiesta);
        risposta->setParent(this);
        setParent(clienti.localData()); // nobody else deletes one that still waits when the pages go
        connect(risposta, &QNetworkReply::readyRead, this, [this, risposta] {
            if (risposta->bytesAvailable() > BYTE_FIGURA_REMOTA)
                cancel();
        });
        connect(
            risposta, &QNetworkReply::finished, this,
            [this, risposta, &fili] {
                if (risposta->error() != QNetworkReply::NoError
                    || ClienteRete::isTroncata(*risposta, risposta->bytesAvailable())) {
                    const int stato = risposta->attribute(QNetworkRequest::HttpStatusCodeAttribute).toInt();
                    const bool isAssente = stato / 100 == 4 && stato != 429; // too many requests
                    return consegna(!isAssente);
                }
                m_byte = risposta->readAll();
                setParent(nullptr);
                fili.start(this);
            },
            Qt::SingleShotConnection);
    }
    void run() override
    {
        if (m_isAnnullata
            || (GestoreImmaginiArticoli::isIndirizzoWeb(m_origine) ? leggi(QBuffer(&m_byte)) : leggi(QFile(m_origine))))
            consegna();
        else
            m_grandi.start(this);
    }
    /// A flick leaves many tiles behind whose pictures nobody will see.
    void cancel() override
    {
        m_isAnnullata = true;
        if (auto *risposta = findChild<QNetworkReply *>())
            risposta->abort();
    }
    QQuickTextureFactory *textureFactory() const override
    {
        return QQuickTextureFactory::textureFactoryForImage(m_figura);
    }

private:
    /// Leaves no figure of a picture that is broken, or too large to be decoded within the reader's limit. False for a
    /// large one that has yet to wait for its turn.
    bool leggi(QIODevice &&origine)
    {
        QImageReader lettore(&origine);
        lettore.setDecideFormatFromContent(true); // companies name their files as they like
        lettore.setAutoTransform(true);
        const bool isGirata = lettore.transformation().testFlag(QImageIOHandler::TransformationRotate90);
        const QSize misura = lettore.size();
        // A progressive JPEG is in memory whole before it shrinks, at three to six bytes a pixel: one such at a time.
        constexpr qint64 PIXEL_INSIEME = 24'000'000;
        if (qint64(misura.width()) * misura.height() > PIXEL_INSIEME && !std::exchange(m_isInFila, true))
            return false;
        const QSize chiesta = misura.scaled(isGirata ? m_posto.transposed() : m_posto,
                                            m_isRiempi ? Qt::KeepAspectRatioByExpanding : Qt::KeepAspectRatio);
        if (chiesta.width() < misura.width())
            lettore.setScaledSize(chiesta.expandedTo({1, 1}));
        m_figura = lettore.read();
        return true;
    }
    void consegna(bool isDaRichiedere = false)
    {
        // A bad file or a missing network is no fault of the page: one pixel tells it to show its placeholder.
        if (m_figura.isNull()) {
            m_figura = QImage(1, 1, QImage::Format_ARGB32_Premultiplied);
            m_figura.fill(Qt::transparent);
            if (GestoreImmaginiArticoli::isIndirizzoWeb(m_origine) && !m_isAnnullata)
                FigureArticoli::getInstance().segnaMancata(m_origine, isDaRichiedere);
        }
        // From the thread that will delete this, once run() needs it no more.
        QMetaObject::invokeMethod(this, &QQuickImageResponse::finished, Qt::QueuedConnection);
    }

    const QString m_origine;
    const QSize m_posto;
    const bool m_isRiempi;
    QThreadPool &m_grandi;
    bool m_isInFila = false;
    std::atomic_bool m_isAnnullata = false;
    QByteArray m_byte; ///< of a remote one
    QImage m_figura;
};

class FornitoreFigureArticoli : public QQuickAsyncImageProvider
{
public:
    FornitoreFigureArticoli()
    {
        m_grandi.setMaxThreadCount(1);
        m_fili.setMaxThreadCount(std::clamp(QThread::idealThreadCount() - 1, 1, 3));
    }

    QQuickImageResponse *requestImageResponse(const QString &id, const QSize &posto) override
    {
        constexpr QSize MASSIMA(4096, 4096);
        auto *lettura = new LetturaFigura(id, posto.isEmpty() ? MASSIMA : posto.boundedTo(MASSIMA), m_grandi);
        lettura->avvia(m_fili);
        return lettura;
    }

private:
    QThreadPool m_grandi; ///< ends last: the others hand it what is large
    QThreadPool m_fili;
};
} // namespace

FigureArticoli::FigureArticoli()
{
    m_raccolta.setSingleShot(true);
    connect(&m_raccolta, &QTimer::timeout, this, [this] {
        ++m_arrivi;
        Q_EMIT arrivate();
    });
    connect(&GestoreImmaginiArticoli::getAvvisi(), &GestoreImmaginiArticoli::immagineArrivata, this,
            [this] { annunciaEntro(200); });
}

void FigureArticoli::annunciaEntro(int attesa)
{
    QMetaObject::invokeMethod(this, [=, this] {
        if (!m_raccolta.isActive() || m_raccolta.interval() > attesa)
            m_raccolta.start(attesa);
    });
}

void FigureArticoli::segnaMancata(const QString &indirizzo, bool isDaRichiedere)
{
    QMetaObject::invokeMethod(this, [=, this] {
        const int volte = m_mancate[indirizzo]++;
        if (isDaRichiedere)
            annunciaEntro(RIPOSO_SERVER << std::min(volte, 3));
    });
}

FigureArticoli &FigureArticoli::getInstance()
{
    static FigureArticoli istanza;
    return istanza;
}

void FigureArticoli::installa(QQmlEngine &motore)
{
    motore.addImageProvider(u"articoli"_s, new FornitoreFigureArticoli);
}

QUrl FigureArticoli::getSorgente(const QString &indirizzo, bool isRiempi) const
{
    const QUrl url(indirizzo);
    const bool isRemota = GestoreImmaginiArticoli::isIndirizzoWeb(indirizzo);
    if (!isRemota && !url.isLocalFile())
        return url;
    const QString origine = isRemota ? indirizzo : url.toLocalFile();
    const qint64 versione = isRemota ? m_mancate.value(origine) : QFileInfo(origine).lastModified().toMSecsSinceEpoch();
    return QUrl(u"image://articoli/%1/%2/%3"_s.arg(QString::number(versione),
                                                   QString::fromLatin1(origine.toUtf8().toBase64(BASE64)),
                                                   isRiempi ? u"piena"_s : u"intera"_s));
}
