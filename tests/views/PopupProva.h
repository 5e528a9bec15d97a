#pragma once

#include "views/popups/GestorePopup.h"

#include <QTest>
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

/// The same in a window, where they have to fade out.
inline QStringList chiudiPopup()
{
    QStringList testi;
    while (const QPointer<Popup> popup = GestorePopup::getInstance().getUltimo()) {
        if (!popup->isChiuso())
            testi.append(popup->property("text").toString());
        popup->close();
        while (popup)
            QTest::qWait(10);
    }
    return testi;
}
