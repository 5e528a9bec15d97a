#include "export/pdf/StampaVirtualeBD.h"

#include "control/ordini/OrdineCorrente.h"

#include <QFontMetricsF>
#include <QPainter>

StampaVirtualeBD::StampaVirtualeBD() : StampaVirtuale(15)
{ }

QList<PaginaAnteprima> StampaVirtualeBD::getBitmapGenerate() const
{
    QList<PaginaAnteprima> pagine;
    for (const Pagina &pagina : getPagine())
        pagine.emplace_back([pagina] { return disegna(pagina); });
    return pagine;
}

void StampaVirtualeBD::save(const QString &)
{
    OrdineCorrente::anteprima() = getBitmapGenerate();
}

QImage StampaVirtualeBD::disegna(const Pagina &pagina)
{
    constexpr double PIXEL_AL_MM = 5.9055118;
    constexpr double PIXEL_AL_PUNTO = 2;
    QImage immagine(PaginaAnteprima::DIMENSIONI, QImage::Format_RGB32);
    if (immagine.isNull())
        return immagine;
    immagine.fill(Qt::white);
    QPainter pittore(&immagine);
    pittore.setRenderHints(QPainter::Antialiasing | QPainter::SmoothPixmapTransform);
    for (const Segno &segno : pagina) {
        const QRectF area(segno.area.topLeft() * PIXEL_AL_MM, segno.area.size() * PIXEL_AL_MM);
        if (segno.tipo == Segno::Immagine) {
            // The painter alone would skip pixels of a picture that is much larger than its place.
            pittore.drawImage(area, segno.immagine.scaled(area.size().toSize().boundedTo(segno.immagine.size()),
                                                          Qt::IgnoreAspectRatio, Qt::SmoothTransformation));
        } else if (segno.tipo == Segno::Barre) {
            for (const QRectF &barra : segno.getBarre(area))
                pittore.fillRect(barra, Qt::black);
        } else if (!segno.testo.isEmpty()) {
            QFont carattere = getCarattere(segno.isGrassetto);
            carattere.setPixelSize(int(std::clamp(segno.misura * PIXEL_AL_PUNTO, 1.0, 1000.0)));
            pittore.setFont(carattere);
            // Here no cell covers what runs into it: a text that has a width of its own is narrowed to it, too.
            const bool isContenuto = segno.tipo == Segno::Testo || segno.stile.isContenuta;
            const double larghezza = pittore.fontMetrics().size(0, segno.testo).width();
            const double fattore = isContenuto && larghezza > 0 ? std::clamp(area.width() / larghezza, 0.1, 1.0) : 1;
            pittore.setTransform({fattore, 0, 0, 1, std::floor(area.x()), std::floor(area.y())});
            // The capitals start at the point: the room above them would push a large text into the next line.
            const QFontMetricsF misure(carattere);
            pittore.drawText(QRectF(0, misure.capHeight() - misure.ascent(), 0, 0), Qt::TextDontClip, segno.testo);
            pittore.resetTransform();
        }
    }
    return immagine;
}
