#include "Atlante.h"

#include <QDir>
#include <QPainter>
#include <QXmlStreamWriter>

using namespace Qt::StringLiterals;

namespace {
/// White and grey pictures take any colour that is asked of them; the others keep their own.
bool isColorata(const QImage &immagine, const QRect &area)
{
    for (int y = area.top(); y <= area.bottom(); ++y)
        for (int x = area.left(); x <= area.right(); ++x) {
            const QRgb pixel = immagine.pixel(x, y);
            if (qRed(pixel) != qGreen(pixel) || qGreen(pixel) != qBlue(pixel))
                return true;
        }
    return false;
}
} // namespace

void Atlante::scrivi(const QString &cartella, int scala) const
{
    constexpr int SPAZIO = 2; // keeps neighbours apart when they are scaled
    const int larghezza = 1024 * scala;

    // The tallest first, in rows.
    QList<const Figura *> ordinate;
    for (const Figura &figura : m_figure)
        ordinate.append(&figura);
    std::stable_sort(ordinate.begin(), ordinate.end(),
                     [](const Figura *a, const Figura *b) { return a->misura.height() > b->misura.height(); });
    QList<QRect> posti;
    QPoint posto;
    int altezzaRiga = 0;
    for (const Figura *figura : std::as_const(ordinate)) {
        const QSize misura = figura->misura * scala;
        if (posto.x() + misura.width() > larghezza)
            posto = {0, posto.y() + std::exchange(altezzaRiga, 0) + SPAZIO};
        posti.append({posto, misura});
        posto.rx() += misura.width() + SPAZIO;
        altezzaRiga = std::max(altezzaRiga, misura.height());
    }

    QImage immagine(larghezza, posto.y() + altezzaRiga, QImage::Format_ARGB32_Premultiplied);
    immagine.fill(Qt::transparent);
    if (!QDir().mkpath(cartella))
        qFatal("Can't make the folder %s", qPrintable(cartella));
    QFile file(cartella + u"/sprites.xml"_s);
    if (!file.open(QFile::WriteOnly))
        qFatal("Can't write %s", qPrintable(file.fileName()));
    QXmlStreamWriter indice(&file);
    indice.setAutoFormatting(true);
    indice.writeStartDocument();
    indice.writeStartElement(u"figure"_s);
    for (qsizetype i = 0; i < ordinate.size(); ++i) {
        const Figura &figura = *ordinate.at(i);
        const QRect &dove = posti.at(i);
        QPainter pennello(&immagine);
        pennello.setRenderHints(QPainter::Antialiasing | QPainter::SmoothPixmapTransform);
        pennello.setClipRect(dove);
        pennello.translate(dove.topLeft());
        pennello.scale(scala, scala);
        figura.disegna(pennello);
        pennello.end();

        indice.writeEmptyElement(u"figura"_s);
        indice.writeAttribute(u"nome"_s, figura.nome);
        const std::pair<QString, int> attributi[] = {
            {u"x"_s, dove.x()},
            {u"y"_s, dove.y()},
            {u"larghezza"_s, dove.width()},
            {u"altezza"_s, dove.height()},
            {u"bordo"_s, figura.bordo},
            {u"alone"_s, figura.alone},
            {u"colorata"_s, isColorata(immagine, dove)},
        };
        for (const auto &[attributo, valore] : attributi)
            indice.writeAttribute(attributo, QString::number(valore));
    }
    indice.writeEndDocument();
    if (!immagine.save(cartella + u"/sprites.png"_s))
        qFatal("Can't write the pictures into %s", qPrintable(cartella));
}
