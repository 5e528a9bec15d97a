#include "views/ordini/Quadro.h"

#include <QQuickWindow>
#include <QSGImageNode>

Quadro::Quadro(QQuickItem *genitore) : QQuickItem(genitore)
{
    setFlag(ItemHasContents);
    connect(this, &QQuickItem::widthChanged, this, &QQuickItem::update);
    connect(this, &QQuickItem::heightChanged, this, &QQuickItem::update);
}

void Quadro::setImmagine(const QVariant &valore)
{
    const auto immagine = valore.value<QImage>();
    if (immagine.cacheKey() == m_immagine.cacheKey())
        return;
    m_immagine = immagine;
    m_ridotta = {};
    update();
    Q_EMIT immagineChanged();
}

QSGNode *Quadro::updatePaintNode(QSGNode *vecchio, UpdatePaintNodeData *)
{
    std::unique_ptr<QSGImageNode> nodo(static_cast<QSGImageNode *>(vecchio));
    if (m_immagine.isNull() || width() < 1 || height() < 1)
        return nullptr;
    QRectF posto({}, QSizeF(m_immagine.size()).scaled(size(), Qt::KeepAspectRatio));
    posto.moveCenter(boundingRect().center());

    // A texture that is drawn much smaller than it is loses thin strokes. In steps, so that a zoom makes few of them.
    constexpr double PASSO = 1.4;
    QSizeF ridotta = m_immagine.size();
    while (ridotta.width() / PASSO >= posto.width() * window()->effectiveDevicePixelRatio())
        ridotta /= PASSO;
    const QSize misura = ridotta.toSize().expandedTo({1, 1});
    if (!nodo || misura != m_ridotta) {
        m_ridotta = misura;
        nodo.reset(window()->createImageNode());
        nodo->setTexture(window()->createTextureFromImage(
            m_immagine.scaled(misura, Qt::IgnoreAspectRatio, Qt::SmoothTransformation)));
        nodo->setOwnsTexture(true);
        nodo->setSourceRect(QRectF({}, nodo->texture()->textureSize()));
        nodo->setFiltering(QSGTexture::Linear);
    }
    nodo->setRect(posto);
    return nodo.release();
}
