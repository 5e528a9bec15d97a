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
    if (tasto->key() != Qt::Key_Space || !voce || !voce->inherits("QQuickAbstractButton")
        || voce->property("autoRepeat").toBool())
        return false;
    return tasto->isAutoRepeat() || (isRilascio && !voce->property("pressed").toBool());
}
