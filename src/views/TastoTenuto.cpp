#include "views/TastoTenuto.h"

#include <QKeyEvent>
#include <QQuickItem>
#include <QQuickWindow>

TastoTenuto::TastoTenuto(QQuickWindow *finestra) : QObject(finestra)
{
    finestra->installEventFilter(this);
}

bool TastoTenuto::eventFilter(QObject *finestra, QEvent *evento)
{
    const bool isRilascio = evento->type() == QEvent::KeyRelease;
    if (!isRilascio && evento->type() != QEvent::KeyPress)
        return false;
    const auto *tasto = static_cast<QKeyEvent *>(evento);
    const QQuickItem *voce = static_cast<QQuickWindow *>(finestra)->activeFocusItem();
    if (!isRilascio && isFineLettura(*tasto, voce))
        return true;
    if (tasto->key() != Qt::Key_Space || !voce || !voce->inherits("QQuickAbstractButton")
        || voce->property("autoRepeat").toBool())
        return false;
    return tasto->isAutoRepeat() || (isRilascio && !voce->property("pressed").toBool());
}

bool TastoTenuto::isFineLettura(const QKeyEvent &tasto, const QQuickItem *voce)
{
    constexpr int PAUSA = 50; // milliseconds; a hand needs more from letter to letter
    constexpr int LETTERE = 4; // a remote desktop may bring two or three keys of a hand at once
    const bool isDiSeguito = m_lettere && tasto.timestamp() - m_ultimaLettera < PAUSA;
    if (tasto.text() > u" " && tasto.text()[0].isPrint()) {
        m_lettere = isDiSeguito ? m_lettere + 1 : 1;
        m_ultimaLettera = tasto.timestamp();
        return false;
    }
    if (tasto.key() != Qt::Key_Return && tasto.key() != Qt::Key_Enter && tasto.key() != Qt::Key_Space) {
        if (tasto.key() != Qt::Key_Shift) // capitals of a code have it
            m_lettere = 0;
        return false;
    }
    return isDiSeguito && m_lettere >= LETTERE && voce
           && (voce->inherits("QQuickAbstractButton") || voce->property("readOnly").toBool());
}
