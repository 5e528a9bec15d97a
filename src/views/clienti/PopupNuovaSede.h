#pragma once

#include "views/modulo/Modulo.h"
#include "views/popups/Popup.h"

#include <QPointer>

#include <memory>

class SediAggiuntiveView;
class Soggetto;

/// The form of a new branch. What was typed stays for the next time when the user cancels.
class PopupNuovaSede : public Popup
{
    Q_OBJECT
    QML_ELEMENT
    QML_UNCREATABLE("opened by its screen")
    Q_PROPERTY(Modulo *modulo READ getModulo CONSTANT)

public:
    PopupNuovaSede(SediAggiuntiveView *vista, std::shared_ptr<Soggetto> sede);

    Modulo *getModulo() { return &m_modulo; }
    /// Closes the form once the branch is saved.
    Q_INVOKABLE void aggiungi();

private:
    QPointer<SediAggiuntiveView> m_vista;
    std::shared_ptr<Soggetto> m_sede;
    Modulo m_modulo;
};
