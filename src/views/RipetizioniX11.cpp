#include "views/RipetizioniX11.h"

#include <QGuiApplication>
#include <QKeyEvent>

RipetizioniX11::RipetizioniX11(QObject *padre) : QObject(padre)
{
    qGuiApp->installEventFilter(this);
}

bool RipetizioniX11::eventFilter(QObject *finestra, QEvent *evento)
{
    const bool isScorciatoia = evento->type() == QEvent::ShortcutOverride; // comes before the key itself
    if (!finestra->isWindowType()
        || (!isScorciatoia && evento->type() != QEvent::KeyPress && evento->type() != QEvent::KeyRelease))
        return false;
    const auto *tasto = static_cast<QKeyEvent *>(evento);
    if (evento->type() == QEvent::KeyRelease) {
        m_rilasciato = tasto->key();
        m_rilascio = tasto->timestamp();
        return false;
    }
    // A remote desktop and a scanner let a key go at the moment at which they press it, or little later.
    constexpr quint64 TENUTO = 8; // milliseconds; no keyboard repeats as fast
    const bool isTenuto = m_premuto + TENUTO < m_rilascio;
    if (!isScorciatoia)
        m_premuto = tasto->timestamp();
    const bool isScansionabile = !tasto->text().isEmpty() && tasto->text()[0].isLetterOrNumber();
    if (tasto->isAutoRepeat() || !isTenuto || isScansionabile || tasto->key() != m_rilasciato
        || tasto->timestamp() != m_rilascio)
        return false;
    if (isScorciatoia) {
        evento->accept(); // the shortcut would take it for a new press
        return true;
    }
    QKeyEvent ripetuto(evento->type(), tasto->key(), tasto->modifiers(), tasto->nativeScanCode(),
                       tasto->nativeVirtualKey(), tasto->nativeModifiers(), tasto->text(), true, tasto->count());
    ripetuto.setTimestamp(tasto->timestamp());
    QCoreApplication::sendEvent(finestra, &ripetuto);
    evento->setAccepted(ripetuto.isAccepted());
    return true;
}
