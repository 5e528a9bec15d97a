#pragma once

#include "views/popups/PopupFumetto.h"

/// Tells, beside a plus button, that it can also be held.
class GroupLongPress : public PopupFumetto
{
    Q_OBJECT
    QML_ELEMENT
    QML_UNCREATABLE("opened by the catalogue")

public:
    explicit GroupLongPress(QObject *piu) : PopupFumetto(QStringLiteral("GroupLongPressPage"), piu, true) { }
};
