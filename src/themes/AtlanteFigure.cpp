#include "themes/AtlanteFigure.h"

#include <QFile>
#include <QThreadPool>
#include <QXmlStreamReader>

#include <span>

using namespace Qt::StringLiterals;

AtlanteFigure::AtlanteFigure(const QString &cartella, double densita)
    : m_scala(std::clamp(int(std::ceil(densita)), 1, 3))
{
    const QString immagine = u"%1/%2x/sprites.png"_s.arg(cartella).arg(m_scala);
    // On the application's pool, for which it waits at its end: the picture readers must not go while one is at work.
    const auto lettura = std::make_shared<std::packaged_task<QImage()>>([immagine] { return QImage(immagine); });
    m_immagine = lettura->get_future().share();
    QThreadPool::globalInstance()->start([lettura] { (*lettura)(); }, 1);
    QFile file(u"%1/%2x/sprites.xml"_s.arg(cartella).arg(m_scala));
    if (!file.open(QFile::ReadOnly))
        return;
    for (QXmlStreamReader indice(&file); !indice.atEnd(); indice.readNext()) {
        if (!indice.isStartElement() || indice.name() != "figura"_L1)
            continue;
        const QXmlStreamAttributes attributi = indice.attributes();
        const auto intero = [&attributi](QLatin1StringView nome) { return attributi.value(nome).toInt(); };
        m_figure.insert(attributi.value("nome"_L1).toString(),
                        {.area = {intero("x"_L1), intero("y"_L1), intero("larghezza"_L1), intero("altezza"_L1)},
                         .bordo = intero("bordo"_L1),
                         .alone = intero("alone"_L1),
                         .isColorata = intero("colorata"_L1) != 0});
    }
}

QImage AtlanteFigure::getImmagine(const QString &nome) const
{
    const QRect area = getFigura(nome).area;
    return area.isEmpty() ? QImage() : m_immagine.get().copy(area);
}

QImage AtlanteFigure::tingi(QImage immagine, const QColor &colore)
{
    immagine.convertTo(QImage::Format_ARGB32);
    const QRgb tinta = colore.rgba();
    const auto per = [](int a, int b) { return (a * b + 127) / 255; };
    for (int y = 0; y < immagine.height(); ++y)
        for (QRgb &pixel : std::span(reinterpret_cast<QRgb *>(immagine.scanLine(y)), size_t(immagine.width()))) {
            if (pixel == 0xffffffff) // most of an icon
                pixel = tinta;
            else if (qAlpha(pixel))
                pixel = qRgba(per(qRed(pixel), qRed(tinta)), per(qGreen(pixel), qGreen(tinta)),
                              per(qBlue(pixel), qBlue(tinta)), per(qAlpha(pixel), qAlpha(tinta)));
        }
    return immagine;
}
