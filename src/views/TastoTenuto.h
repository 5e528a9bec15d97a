#pragma once

#include <QObject>

class QKeyEvent;
class QQuickWindow;

/// A blank that is held down presses a button once, and one that went down elsewhere not at all: a popup may have come
/// or gone meanwhile, and what has the focus then was never meant. Qt would press it with every repetition. Neither
/// does the Enter of a hand scanner press what has the focus, where no field took the code before it.
class TastoTenuto : public QObject
{
public:
    explicit TastoTenuto(QQuickWindow *finestra);

private:
    bool eventFilter(QObject *finestra, QEvent *evento) override;
    /// Whether a key follows letters that no hand types so quickly.
    bool isLetto(const QKeyEvent &tasto);

    quint64 m_ultimo = 0; ///< when a key went down
    int m_lettere = 0; ///< that came one upon the other, up to that
};
