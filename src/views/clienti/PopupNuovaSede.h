#pragma once

#include "views/popups/Popup.h"

#include <QPointer>

#include <memory>

class SediAggiuntiveView;
class Soggetto;

/// The form of a new branch. What was typed stays for the next time when the user cancels.
class PopupNuovaSede : public Popup
{
    Q_OBJECT
    Q_PROPERTY(QVariantList campi READ getCampi CONSTANT) ///< with etichetta and testo

public:
    PopupNuovaSede(SediAggiuntiveView *vista, std::shared_ptr<Soggetto> sede);

    QVariantList getCampi() const;
    Q_INVOKABLE void scrivi(int campo, const QString &testo);
    /// Closes the form once the branch is saved.
    Q_INVOKABLE void aggiungi();

private:
    QPointer<SediAggiuntiveView> m_vista;
    std::shared_ptr<Soggetto> m_sede;
};
