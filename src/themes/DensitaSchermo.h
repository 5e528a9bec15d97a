#pragma once

#include <QQuickItem>

/// Tells the theme how many pixels a point has in its window, also when the window moves to another screen or the user
/// changes its scale. It shows nothing.
class DensitaSchermo : public QQuickItem
{
    Q_OBJECT
    QML_ELEMENT

public:
    DensitaSchermo() { setFlag(ItemHasContents); } // only such items are told

private:
    void itemChange(ItemChange cambio, const ItemChangeData &valore) override;
};
