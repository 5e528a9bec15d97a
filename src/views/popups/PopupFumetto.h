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
    /// Whoever types means the page below, as a scanner does: it goes at the first letter.
    bool isCedevole() const { return m_isCedevole; }

protected:
    PopupFumetto(const QString &pagina, QObject *origine, bool isCedevole = false)
        : Popup(pagina), m_origine(origine), m_isCedevole(isCedevole)
    { }

private:
    QPointer<QObject> m_origine;
    bool m_isCedevole;
};
