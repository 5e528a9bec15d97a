#pragma once

#include "common/preferenze/Chiave.h"
#include "views/login/ModuloLogin.h"
#include "views/popups/Popup.h"

/// A login over the current screen: the one that a home forces, or that of a further account.
class LoginGroup : public Popup
{
    Q_OBJECT
    QML_ELEMENT
    QML_UNCREATABLE("opened by apriPopup")
    Q_PROPERTY(ModuloLogin *modulo READ getModulo CONSTANT)
    Q_PROPERTY(bool isAnnullabile MEMBER m_isAnnullabile CONSTANT)
    Q_PROPERTY(QString nota READ getNota CONSTANT) ///< what the provider says about the fields

public:
    CHIAVE_COME(ANNULLA, "ANNULLA"); ///< why it closed: the user gave up
    /// Learns why the popup closed: "" after a login.
    using CloseHandler = std::function<void(const QString &motivo)>;

    /// Without isForzaChiusura the popup stays open after a login with the application's own provider.
    static void apriPopup(CloseHandler closeHandler = {}, bool isForzaChiusura = false, bool isAnnullabile = true);

    LoginGroup(CloseHandler closeHandler, bool isForzaChiusura, bool isAnnullabile);

    ModuloLogin *getModulo() { return &m_modulo; }
    QString getNota() const;
    Q_INVOKABLE void login();
    /// Closes the popup, unless a login is under way or is required.
    Q_INVOKABLE void annulla();

Q_SIGNALS:
    void complete();

protected:
    void backButton() override { annulla(); }

private:
    void chiudi(const QString &motivo);

    ModuloLogin m_modulo;
    CloseHandler m_closeHandler;
    bool m_isForzaChiusura;
    bool m_isAnnullabile;
};
