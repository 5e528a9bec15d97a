#pragma once

#include <QColor>
#include <QQuickItem>

/// Stretches a picture of the theme in one colour over its area, without the picture's edges. A shadow reaches beyond.
class FiguraTesa : public QQuickItem
{
    Q_OBJECT
    QML_ELEMENT
    Q_PROPERTY(QString figura MEMBER m_figura NOTIFY cambiata)
    Q_PROPERTY(QColor tinta MEMBER m_tinta NOTIFY cambiata)

public:
    FiguraTesa();

Q_SIGNALS:
    void cambiata();

private:
    QSGNode *updatePaintNode(QSGNode *nodo, UpdatePaintNodeData *dati) override;
    void itemChange(ItemChange cambio, const ItemChangeData &valore) override;

    QString m_figura;
    QColor m_tinta = Qt::white;
    QSize m_pixel; ///< of the picture that the node has
    bool m_isCambiata = false;
};
