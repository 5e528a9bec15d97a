#pragma once

#include <QObject>

/// X11 repeats a held key by letting it go and pressing it at one moment, and Qt takes half of these for new presses.
/// Here they become repeats, before anything in a window hears of them.
class RipetizioniX11 : public QObject
{
public:
    explicit RipetizioniX11(QObject *padre);

private:
    bool eventFilter(QObject *finestra, QEvent *evento) override;

    quint64 m_premuto = 0; ///< when a key went down last
    int m_rilasciato = 0; ///< the one that was let go last
    quint64 m_rilascio = 0; ///< when
};
