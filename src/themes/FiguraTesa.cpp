#include "themes/FiguraTesa.h"

#include "themes/ZelvoTheme.h"

#include <QCache>
#include <QQuickWindow>
#include <QSGNinePatchNode>

using namespace Qt::StringLiterals;

namespace {
/// A picture of the theme in this colour, as large as is asked for. Pages show the same few again and again.
QImage getImmagine(const QString &nome, const QColor &tinta, const QSize &pixel)
{
    static QCache<QString, QImage> immagini(8192); // KB; one thread at a time draws, and the pages wait for it
    const QString chiave = u"%1/%2/%3x%4"_s.arg(nome).arg(tinta.rgba()).arg(pixel.width()).arg(pixel.height());
    if (const QImage *nota = immagini.object(chiave))
        return *nota;
    const AtlanteFigure &atlante = ZelvoTheme::getInstance().getAtlante();
    QImage immagine = atlante.getImmagine(nome);
    if (immagine.size() != pixel)
        immagine = immagine.scaled(pixel, Qt::IgnoreAspectRatio, Qt::SmoothTransformation);
    if (!atlante.getFigura(nome).isColorata)
        immagine = AtlanteFigure::tingi(immagine, tinta);
    immagine.convertTo(QImage::Format_ARGB32_Premultiplied);
    immagini.insert(chiave, new QImage(immagine), 1 + immagine.sizeInBytes() / 1024);
    return immagine;
}
} // namespace

FiguraTesa::FiguraTesa()
{
    setFlag(ItemHasContents);
    connect(this, &FiguraTesa::cambiata, this, [this] {
        m_isCambiata = true;
        update();
    });
}

void FiguraTesa::itemChange(ItemChange cambio, const ItemChangeData &valore)
{
    if (cambio == ItemDevicePixelRatioHasChanged)
        update();
    QQuickItem::itemChange(cambio, valore);
}

QSGNode *FiguraTesa::updatePaintNode(QSGNode *nodo, UpdatePaintNodeData *)
{
    const AtlanteFigure &atlante = ZelvoTheme::getInstance().getAtlante();
    const AtlanteFigure::Figura figura = atlante.getFigura(m_figura);
    // All in pixels of the screen: Qt smooths no such picture, and in memory it takes the edges for pixels.
    const double densita = window()->effectiveDevicePixelRatio();
    const double alone = figura.alone * densita;
    const QRect area = QRectF(-alone, -alone, width() * densita + 2 * alone, height() * densita + 2 * alone).toRect();
    if (figura.area.isEmpty() || area.isEmpty() || m_tinta.alpha() == 0) {
        delete nodo;
        return nullptr;
    }
    auto *scala = static_cast<QSGTransformNode *>(nodo);
    const bool isNuovo = !scala;
    if (isNuovo) {
        scala = new QSGTransformNode;
        scala->appendChildNode(window()->createNinePatchNode());
    }
    auto *pezze = static_cast<QSGNinePatchNode *>(scala->firstChild());
    const QSize pixel = figura.bordo ? figura.area.size() * (densita / atlante.getScala()) : area.size();
    m_isCambiata |= std::exchange(m_pixel, pixel) != pixel;
    if (std::exchange(m_isCambiata, false) || isNuovo)
        pezze->setTexture(
            window()->createTextureFromImage(getImmagine(m_figura, m_tinta, pixel), QQuickWindow::TextureCanUseAtlas));
    const int bordo = qRound(figura.bordo * densita);
    pezze->setPadding(std::min(bordo, (area.width() + 1) / 2), std::min(bordo, (area.height() + 1) / 2),
                      std::min(bordo, area.width() / 2), std::min(bordo, area.height() / 2));
    pezze->setDevicePixelRatio(1);
    // Where a control lies at half a pixel, a graphics card would take some rows twice. A hair beside it, it doesn't.
    constexpr double CAPELLO = 1.0 / 16;
    pezze->setBounds(QRectF(area).translated(CAPELLO, CAPELLO));
    pezze->update();
    QMatrix4x4 matrice;
    matrice.scale(float(1 / densita));
    scala->setMatrix(matrice);
    return scala;
}
