#pragma once

#include <QImage>
#include <QQuickItem>

/// Shows a picture that is in memory, whole and in the middle, sharp at any size.
class Quadro : public QQuickItem
{
    Q_OBJECT
    QML_ELEMENT
    Q_PROPERTY(QVariant immagine READ getImmagine WRITE setImmagine NOTIFY immagineChanged) ///< a QImage

public:
    explicit Quadro(QQuickItem *genitore = nullptr);

    QVariant getImmagine() const { return m_immagine; }
    void setImmagine(const QVariant &valore);

Q_SIGNALS:
    void immagineChanged();

protected:
    QSGNode *updatePaintNode(QSGNode *vecchio, UpdatePaintNodeData *) override;

private:
    QImage m_immagine;
    QSize m_ridotta; ///< the size of the texture; none after a new picture
};
