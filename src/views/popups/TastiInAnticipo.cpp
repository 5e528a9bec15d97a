#include "views/popups/TastiInAnticipo.h"

#include "views/popups/GestorePopup.h"

#include <QCoreApplication>

namespace {
bool isFreccia(const QKeyEvent &tasto)
{
    return tasto.key() >= Qt::Key_Left && tasto.key() <= Qt::Key_Down;
}

/// An arrow chooses the cell that the next digits are for. Anywhere else it would choose what nobody has seen.
bool isPer(const QKeyEvent &tasto, const QQuickItem &campo)
{
    return isFreccia(tasto) ? campo.property("isScrivibile").toBool() : !campo.inherits("QQuickAbstractButton");
}
} // namespace

TastiInAnticipo::TastiInAnticipo(const Popup *popup, QQuickItem *pannello, QQuickWindow *finestra,
                                 std::function<bool()> isPronto, std::optional<Tasti> annunciati)
    : QObject(pannello), m_popup(popup), m_finestra(finestra), m_isPronto(std::move(isPronto)),
      m_isAnnunciato(annunciati.has_value()), m_tasti(std::move(annunciati).value_or(Tasti()))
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
    tieni(m_tasti, *static_cast<QKeyEvent *>(evento), m_isAnnunciato);
    return false;
}

void TastiInAnticipo::tieni(Tasti &tasti, const QKeyEvent &tasto, bool isAnnunciato)
{
    constexpr int SCELTA[] = {Qt::Key_Down, Qt::Key_Up, Qt::Key_Return, Qt::Key_Enter};
    const QString testo = tasto.text();
    const bool isTesto = !testo.isEmpty() && testo[0].isPrint() && (testo != u' ' || !tasti.empty());
    const bool isScelta = isAnnunciato && !tasti.empty() && std::ranges::find(SCELTA, tasto.key()) != std::end(SCELTA);
    // X11 takes a digit that a scanner types twice within a millisecond for a key that is held down.
    const bool isTenuto = tasto.isAutoRepeat() && !(isTesto && !tasti.empty() && tasti.back()->key() == tasto.key());
    const bool isMossa = !isAnnunciato && isFreccia(tasto);
    if ((isTesto || isScelta || isMossa || tasto.key() == Qt::Key_Backspace) && !isTenuto)
        tasti.emplace_back(tasto.clone());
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
        if (isInCima() && campo && (m_isAnnunciato || isPer(*tasto, *campo)))
            QCoreApplication::sendEvent(m_finestra, tasto.get());
    }
}
