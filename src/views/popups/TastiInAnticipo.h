#pragma once

#include "views/popups/CodaTasti.h"

#include <QObject>
#include <QPointer>

#include <functional>

class Popup;
class QQuickItem;
class QQuickWindow;

/// Keeps what is typed while a popup fades in, and gives it to what then has the focus in it. A key that would answer
/// it, or press something in it, is not kept.
class TastiInAnticipo : public QObject
{
public:
    /// It lives as long as the popup's panel. The function tells whether keys reach that by now.
    TastiInAnticipo(const Popup *popup, QQuickItem *pannello, QQuickWindow *finestra, std::function<bool()> isPronto);

private:
    bool eventFilter(QObject *finestra, QEvent *evento) override;
    bool isInCima() const;
    void consegna();

    const Popup *m_popup; ///< only to be compared: it may go before its panel
    QPointer<QQuickWindow> m_finestra;
    std::function<bool()> m_isPronto;
    CodaTasti m_tasti;
};
