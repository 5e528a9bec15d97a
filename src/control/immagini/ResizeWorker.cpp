#include "control/immagini/ResizeWorker.h"

#include "common/immagini/HelperImmagini.h"
#include "control/immagini/SpazioImmagini.h"

#include <QDateTime>
#include <QFileInfo>
#include <QImageReader>
#include <QUrl>

using namespace Qt::StringLiterals;

namespace {
// A JPEG shrinks while it is read; any other picture is first in memory whole, at four bytes a pixel.
constexpr qint64 PIXEL_MASSIMI_JPEG = 110'000'000;
constexpr qint64 PIXEL_MASSIMI = 32'000'000;
constexpr int LATO_MASSIMO = 4096;
} // namespace

bool ResizeWorker::isAttuale(const QFileInfo &anteprima, const QFileInfo &immagine)
{
    return anteprima.exists() && anteprima.lastModified() >= immagine.lastModified();
}

bool ResizeWorker::isFatto(const Lavoro &lavoro) const
{
    return isAttuale(QFileInfo(lavoro.destinazione), QFileInfo(lavoro.sorgente));
}

QString ResizeWorker::getDettaglio(const Lavoro &lavoro) const
{
    return QUrl::fromLocalFile(lavoro.destinazione).toString(QUrl::FullyEncoded);
}

bool ResizeWorker::imposta(const QString &testo)
{
    const int numero = testo.mid(1).toInt();
    if (testo.contains(u'r'))
        m_lato = numero > 0 ? std::min(numero, LATO_MASSIMO) : m_lato;
    else if (testo.contains(u'q'))
        m_qualita = numero > 0 ? std::min(numero, 100) : m_qualita;
    else
        return false;
    return true;
}

QImage ResizeWorker::leggi(const QString &file) const
{
    QImageReader lettore(file);
    lettore.setDecideFormatFromContent(true);
    lettore.setAutoTransform(true); // the thumbnail keeps no note of how the camera was held
    const QSize intera = lettore.size();
    if (intera.isEmpty()
        || qint64(intera.width()) * intera.height() > (lettore.format() == "jpeg" ? PIXEL_MASSIMI_JPEG : PIXEL_MASSIMI))
        throw Errore(u"No picture, or too large a one"_s);
    lettore.setScaledSize(intera.scaled(m_lato, m_lato, Qt::KeepAspectRatio).expandedTo({1, 1}));
    return HelperImmagini::ridimensionaBitmapData(lettore.read(), m_lato); // on white; it throws for none
}

void ResizeWorker::esegui(const Lavoro &lavoro)
{
    const QFileInfo sorgente(lavoro.sorgente);
    if (!sorgente.isFile())
        return concludi(404, lavoro.sorgente);
    if (!SpazioImmagini::isLibero(lavoro.destinazione))
        return concludi(403, lavoro.destinazione);
    const QDateTime versione = sorgente.lastModified();
    try {
        HelperImmagini::salvaBitmapDataJpeg(leggi(lavoro.sorgente), lavoro.destinazione, m_qualita);
    } catch (const std::exception &) {
        return concludi(500, QUrl::fromLocalFile(lavoro.sorgente).toString(QUrl::FullyEncoded));
    }
    // With the time of what was read, it is too old for a picture that was replaced meanwhile.
    if (QFile anteprima(lavoro.destinazione); anteprima.open(QIODevice::ReadWrite | QIODevice::ExistingOnly))
        anteprima.setFileTime(versione, QFileDevice::FileModificationTime);
    riuscito();
}
