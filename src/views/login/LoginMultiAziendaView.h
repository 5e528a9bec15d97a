#pragma once

#include "control/account/Account.h"
#include "views/common/CatalogoView.h"

#include <QVariant>

/// The companies that this device is logged in to: one tap switches to another. LoginMultiAziendaPage.qml shows them.
class LoginMultiAziendaView : public common::CatalogoView
{
    Q_OBJECT
    QML_ELEMENT
    QML_UNCREATABLE("made by the navigator")
    Q_PROPERTY(QVariantList logins READ getLogins NOTIFY loginsChanged) ///< each with "descrizione" and "logo"
    Q_PROPERTY(int selezionato READ getSelezionato NOTIFY loginsChanged) ///< the current one, or -1

public:
    CHIAVE_COME(GO_HOME_AGENTE, "goHomeAgente");
    CHIAVE_COME(GO_HOME_CLIENTE, "goHomeCliente");

    void inizializza() override { aggiornaLista(); }
    void mostrata() override;
    /// Leads to the home of the current account, in its colours.
    void goBack() override;

    QVariantList getLogins() const;
    int getSelezionato() const;

    /// Makes an account the current one.
    Q_INVOKABLE void seleziona(int riga);
    Q_INVOKABLE void aggiungiLogin();
    /// Asks, then deletes the account with its data.
    Q_INVOKABLE void eliminaLogin(int riga);

Q_SIGNALS:
    void loginsChanged();

private:
    void aggiornaLista();

    QList<Account> m_logins;
};
