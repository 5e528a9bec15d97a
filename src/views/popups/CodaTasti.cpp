#include "views/popups/CodaTasti.h"

#include <QCoreApplication>
#include <QQuickItem>
#include <QQuickWindow>

void CodaTasti::tieni(const QKeyEvent &tasto)
{
    const QString testo = tasto.text();
    const bool isTesto = !testo.isEmpty() && testo[0].isPrint() && (testo != u' ' || !m_tasti.empty());
    if ((isTesto || tasto.key() == Qt::Key_Backspace) && !tasto.isAutoRepeat())
        m_tasti.emplace_back(tasto.clone());
}

void CodaTasti::tieniLettura(const QKeyEvent &tasto)
{
    const bool isInvio = tasto.key() == Qt::Key_Return || tasto.key() == Qt::Key_Enter;
    if (!isInvio)
        tieni(tasto);
    else if (!m_tasti.empty() && !tasto.isAutoRepeat())
        m_tasti.emplace_back(tasto.clone());
}

void CodaTasti::consegna(QQuickWindow *finestra)
{
    for (const std::unique_ptr<QKeyEvent> &tasto : std::exchange(m_tasti, {})) {
        const QQuickItem *voce = finestra ? finestra->activeFocusItem() : nullptr;
        if (voce && !voce->inherits("QQuickAbstractButton"))
            QCoreApplication::sendEvent(finestra, tasto.get());
    }
}
