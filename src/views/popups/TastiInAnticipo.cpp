#include "views/popups/TastiInAnticipo.h"

#include "views/popups/GestorePopup.h"

#include <QQuickItem>
#include <QQuickWindow>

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
    m_tasti.tieni(*static_cast<QKeyEvent *>(evento));
    return false;
}

bool TastiInAnticipo::isInCima() const
{
    const Popup *ultimo = GestorePopup::getInstance().getUltimo();
    return ultimo && ultimo == m_popup && !ultimo->isChiuso();
}

void TastiInAnticipo::consegna()
{
    if (!isInCima())
        m_tasti.svuota();
    else if (!m_tasti.isVuota() && m_isPronto())
        m_tasti.consegna(m_finestra);
}
