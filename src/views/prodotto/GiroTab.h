#pragma once

#include <QQuickItem>

/// The Tab key follows the order of an item's children, and a list has its rows in the order in which it made them.
class GiroTab : public QObject
{
    Q_OBJECT
    QML_ELEMENT
    QML_SINGLETON

public:
    /// From now on Tab goes through these children from the top down.
    Q_INVOKABLE void ordina(QQuickItem *contenuto) const
    {
        QList<QQuickItem *> voci = contenuto ? contenuto->childItems() : QList<QQuickItem *>();
        std::ranges::stable_sort(voci, {}, &QQuickItem::y);
        for (qsizetype i = 1; i < voci.size(); ++i)
            voci[i]->stackAfter(voci[i - 1]);
    }
};
