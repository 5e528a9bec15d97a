#include "views/popups/TastiInAnticipo.h"

#include "views/popups/GestorePopup.h"

#include <QCoreApplication>

namespace {
bool isInvio(const QKeyEvent &tasto)
{
    return tasto.key() == Qt::Key_Return || tasto.key() == Qt::Key_Enter;
}

bool isCifra(const QKeyEvent &tasto)
{
    return !tasto.text().isEmpty() && tasto.text()[0].isDigit();
}

/// What leads on chooses the cell that the next digits are for, or the answer that the next Enter gives. Enter only
/// ends a quantity: anywhere else it would answer what nobody has seen, as a blank would.
bool isPer(const QKeyEvent &tasto, const QQuickItem &campo)
{
    const bool isPulsante = campo.inherits("QQuickAbstractButton"), isCella = campo.property("isScrivibile").toBool();
    return isInvio(tasto) ? isCella : TastiInAnticipo::isMossa(tasto) ? isPulsante || isCella : !isPulsante;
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

bool TastiInAnticipo::isMossa(const QKeyEvent &tasto)
{
    return tasto.key() == Qt::Key_Tab || tasto.key() == Qt::Key_Backtab
           || (tasto.key() >= Qt::Key_Left && tasto.key() <= Qt::Key_Down);
}

void TastiInAnticipo::tieni(Tasti &tasti, const QKeyEvent &tasto, bool isAnnunciato)
{
    constexpr int SCELTA[] = {Qt::Key_Down, Qt::Key_Up, Qt::Key_Return, Qt::Key_Enter};
    const QString testo = tasto.text();
    const bool isInTesto = !tasti.empty() && !isMossa(*tasti.back()); // a blank by itself would press something
    const bool isTesto = !testo.isEmpty() && testo[0].isPrint() && (testo != u' ' || isInTesto);
    const bool isScelta = isAnnunciato && !tasti.empty() && std::ranges::find(SCELTA, tasto.key()) != std::end(SCELTA);
    // X11 takes a digit that a scanner types twice within a millisecond for a key that is held down.
    const bool isTenuto = tasto.isAutoRepeat() && !(isTesto && !tasti.empty() && tasti.back()->key() == tasto.key());
    const bool isSeguito =
        !isAnnunciato && (isMossa(tasto) || (isInvio(tasto) && !tasti.empty() && isCifra(*tasti.back())));
    if ((isTesto || isScelta || isSeguito || tasto.key() == Qt::Key_Backspace) && !isTenuto)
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
    const bool isAperto = isInCima();
    for (const std::unique_ptr<QKeyEvent> &tasto : std::exchange(m_tasti, {})) {
        const QQuickItem *campo = m_finestra ? m_finestra->activeFocusItem() : nullptr;
        // What follows the Enter that closes it is for what lies below.
        const bool isDopo = isAperto && !isInCima() && GestorePopup::getInstance().getUltimo() == m_popup;
        if (campo && (isDopo || (isInCima() && (m_isAnnunciato || isPer(*tasto, *campo)))))
            QCoreApplication::sendEvent(m_finestra, tasto.get());
    }
}
