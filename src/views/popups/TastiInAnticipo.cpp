#include "views/popups/TastiInAnticipo.h"

#include "views/popups/GestorePopup.h"

#include <QCoreApplication>

TastiInAnticipo::TastiInAnticipo(const Popup *popup, QQuickItem *pannello, QQuickWindow *finestra,
                                 std::function<bool()> isPronto)
    : QObject(pannello), m_popup(popup), m_finestra(finestra), m_isPronto(std::move(isPronto))
{
    finestra->installEventFilter(this);
    connect(pannello, &QQuickItem::enabledChanged, this, &TastiInAnticipo::consegna, Qt::QueuedConnection);
}

bool TastiInAnticipo::eventFilter(QObject *, QEvent *evento)
{
    if (evento->type() != QEvent::KeyPress || !isInCima())
        return false;
    if (m_isPronto()) {
        consegna(); // before this one
        return false;
    }
    const auto *tasto = static_cast<QKeyEvent *>(evento);
    const QString testo = tasto->text();
    const bool isTesto = !testo.isEmpty() && testo[0].isPrint() && (testo != u' ' || !m_tasti.empty());
    if ((isTesto || tasto->key() == Qt::Key_Backspace) && !tasto->isAutoRepeat())
        m_tasti.emplace_back(tasto->clone());
    return false;
}

bool TastiInAnticipo::isInCima() const
{
    const Popup *ultimo = GestorePopup::getInstance().getUltimo();
    return ultimo && ultimo == m_popup && !ultimo->isChiuso();
}

void TastiInAnticipo::consegna()
{
    if (m_tasti.empty() || (isInCima() && !m_isPronto()))
        return;
    for (const std::unique_ptr<QKeyEvent> &tasto : std::exchange(m_tasti, {})) {
        const QQuickItem *campo = m_finestra ? m_finestra->activeFocusItem() : nullptr;
        if (isInCima() && campo && campo->flags().testFlag(QQuickItem::ItemAcceptsInputMethod))
            QCoreApplication::sendEvent(m_finestra, tasto.get());
    }
}
