#pragma once

#include <QObject>

class QQuickWindow;

/// A blank that is held down presses a button once, and one that went down elsewhere not at all: a popup may have come
/// or gone meanwhile, and what has the focus then was never meant. Qt would press it with every repetition.
class TastoTenuto : public QObject
{
public:
    explicit TastoTenuto(QQuickWindow *finestra);

private:
    bool eventFilter(QObject *finestra, QEvent *evento) override;
};
