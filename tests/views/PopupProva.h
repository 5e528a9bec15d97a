#pragma once

#include "views/Toast.h"
#include "views/popups/GestorePopup.h"

#include <QTest>
#include <QVariant>

/// The toasts that appear while it lives.
class ToastProva
{
public:
    ToastProva()
        : m_ascolto(QObject::connect(&Toast::getInstance(), &Toast::aperto, [this](const QString &testo, int secondi) {
              detti.append(testo);
              durata = secondi;
          }))
    { }
    ~ToastProva() { QObject::disconnect(m_ascolto); }
    Q_DISABLE_COPY_MOVE(ToastProva)

    QStringList detti;
    int durata = 0; ///< of the last

private:
    QMetaObject::Connection m_ascolto;
};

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
