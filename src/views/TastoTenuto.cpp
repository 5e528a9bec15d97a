#include "views/TastoTenuto.h"

#include "views/RipetizioniX11.h"

#include <QGuiApplication>
#include <QKeyEvent>
#include <QQuickItem>
#include <QQuickWindow>

namespace {
bool isInvio(const QKeyEvent &tasto)
{
    return tasto.key() == Qt::Key_Return || tasto.key() == Qt::Key_Enter;
}

/// What has the focus writes what is typed, and has its own use for an Enter: no button, nor a field that opens a list.
bool isScrivibile(const QQuickItem &voce)
{
    return voce.flags().testFlag(QQuickItem::ItemAcceptsInputMethod) || voce.property("isScrivibile").toBool();
}
} // namespace

TastoTenuto::TastoTenuto(QQuickWindow *finestra) : QObject(finestra)
{
    if (QGuiApplication::platformName() == QLatin1StringView("xcb"))
        new RipetizioniX11(this);
    finestra->installEventFilter(this);
}

bool TastoTenuto::eventFilter(QObject *finestra, QEvent *evento)
{
    const bool isRilascio = evento->type() == QEvent::KeyRelease;
    if (!isRilascio && evento->type() != QEvent::KeyPress)
        return false;
    const auto *tasto = static_cast<QKeyEvent *>(evento);
    const QQuickItem *voce = static_cast<QQuickWindow *>(finestra)->activeFocusItem();
    const bool isSpazio = tasto->key() == Qt::Key_Space;
    if (!isRilascio && isLetto(*tasto) && (isSpazio || isInvio(*tasto)) && voce && !isScrivibile(*voce))
        return true;
    if (!isSpazio || !voce || !voce->inherits("QQuickAbstractButton") || voce->property("autoRepeat").toBool())
        return false;
    return tasto->isAutoRepeat() || (isRilascio && !voce->property("pressed").toBool());
}

bool TastoTenuto::isLetto(const QKeyEvent &tasto)
{
    constexpr quint64 PAUSA = 50; // milliseconds; a hand needs more from letter to letter
    constexpr int LETTERE = 4; // a remote desktop may bring two or three keys of a hand at once
    const bool isModificatore = tasto.key() >= Qt::Key_Shift && tasto.key() <= Qt::Key_ScrollLock;
    if (isModificatore || tasto.key() == Qt::Key_AltGr) // capitals and signs of a code have them
        return false;
    const QString testo = tasto.text();
    const bool isSpazioTenuto = tasto.key() == Qt::Key_Space && tasto.isAutoRepeat();
    const int prima = tasto.timestamp() - m_ultimo <= PAUSA ? m_lettere : 0;
    if (!testo.isEmpty() && testo[0].isPrint() && !isSpazioTenuto)
        m_lettere = prima + 1;
    else
        m_lettere = isInvio(tasto) ? prima : 0; // a code may end with two
    m_ultimo = tasto.timestamp();
    return prima >= LETTERE;
}
