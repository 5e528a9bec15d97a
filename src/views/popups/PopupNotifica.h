#pragma once

#include "views/popups/Popup.h"

/// Shows a notification that the user opened while the application was in front.
class PopupNotifica : public Popup
{
    Q_OBJECT
    QML_ELEMENT
    QML_UNCREATABLE("opened by apriPopup")
    Q_PROPERTY(QString text MEMBER m_text CONSTANT)

public:
    static void apriPopup(const QString &text);

    explicit PopupNotifica(const QString &text);

private:
    QString m_text;
};
