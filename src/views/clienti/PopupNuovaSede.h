#pragma once

#include "views/modulo/Modulo.h"
#include "views/popups/Popup.h"

#include <QPointer>

class SediAggiuntiveView;

/// The form of a new branch. What was typed stays for the next time when the user cancels.
class PopupNuovaSede : public Popup
{
    Q_OBJECT
    QML_ELEMENT
    QML_UNCREATABLE("opened by its screen")
    Q_PROPERTY(Modulo *modulo READ getModulo CONSTANT)

public:
    /// The draft holds the texts of the fields, in their order.
    PopupNuovaSede(SediAggiuntiveView *vista, const QStringList &bozza);

    Modulo *getModulo() { return &m_modulo; }
    /// Closes the form once the branch is saved.
    Q_INVOKABLE void aggiungi();

private:
    QPointer<SediAggiuntiveView> m_vista;
    Modulo m_modulo;
};
