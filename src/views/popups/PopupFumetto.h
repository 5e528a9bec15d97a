#pragma once

#include "views/popups/Popup.h"

#include <QPointer>

/// The base of what opens in a callout, beside the control that asked for it.
class PopupFumetto : public Popup
{
    Q_OBJECT
    QML_ELEMENT
    QML_UNCREATABLE("opened by GestorePopup")
    Q_PROPERTY(QObject *origine READ getOrigine CONSTANT)

public:
    QObject *getOrigine() const { return m_origine; }

protected:
    PopupFumetto(const QString &pagina, QObject *origine) : Popup(pagina), m_origine(origine) { }

private:
    QPointer<QObject> m_origine;
};
