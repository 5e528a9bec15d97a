#pragma once

#include "views/popups/Popup.h"

class SchermataInvio;

/// The log of a send screen, which goes on growing while it is read.
class PopupRegistroInvio : public Popup
{
    Q_OBJECT
    QML_ELEMENT
    QML_UNCREATABLE("opened by its screen")
    Q_PROPERTY(QStringList messaggi MEMBER m_messaggi NOTIFY messaggiChanged)

public:
    explicit PopupRegistroInvio(const SchermataInvio *vista);

Q_SIGNALS:
    void messaggiChanged();

private:
    QStringList m_messaggi;
};
