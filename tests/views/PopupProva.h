#pragma once

#include "views/popups/GestorePopup.h"

#include <QVariant>

/// What the open popups say, the last one first. They go.
inline QStringList leggiPopup()
{
    QStringList testi;
    while (Popup *popup = GestorePopup::getInstance().getUltimo()) {
        testi.append(popup->property("text").toString());
        delete popup;
    }
    return testi;
}
