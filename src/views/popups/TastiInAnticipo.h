#pragma once

#include <QKeyEvent>
#include <QObject>
#include <QPointer>

#include <functional>
#include <memory>
#include <optional>
#include <vector>

class Popup;
class QQuickItem;
class QQuickWindow;

/// Keeps what is typed while a popup fades in, and gives it to what then has the focus in it. A key that would answer
/// it, or press something in it, is not kept, unless it follows what was typed for a popup that had been announced.
class TastiInAnticipo : public QObject
{
public:
    using Tasti = std::vector<std::unique_ptr<QKeyEvent>>;

    /// It lives as long as the popup's panel. The function tells whether keys reach that by now.
    TastiInAnticipo(const Popup *popup, QQuickItem *pannello, QQuickWindow *finestra, std::function<bool()> isPronto,
                    std::optional<Tasti> annunciati = {});

    /// Whether the key only leads on, to another control, row or cell.
    static bool isMossa(const QKeyEvent &tasto);
    static void tieni(Tasti &tasti, const QKeyEvent &tasto, bool isAnnunciato);

private:
    bool eventFilter(QObject *finestra, QEvent *evento) override;
    bool isInCima() const;
    void consegna();

    const Popup *m_popup; ///< only to be compared: it may go before its panel
    QPointer<QQuickWindow> m_finestra;
    std::function<bool()> m_isPronto;
    bool m_isAnnunciato;
    Tasti m_tasti;
};
