#pragma once

#include "views/common/CatalogoView.h"
#include "views/login/ModuloLogin.h"

/// The login screen of a device with one account. LoginPage.qml shows it. The user lands on the home of what the login
/// made of him.
class LoginView : public common::CatalogoView
{
    Q_OBJECT
    QML_ELEMENT
    QML_UNCREATABLE("made by the navigator")
    Q_PROPERTY(ModuloLogin *modulo READ getModulo CONSTANT)
    Q_PROPERTY(bool isLoginPossibile MEMBER m_isLoginPossibile CONSTANT)
    Q_PROPERTY(bool isLogoutPossibile MEMBER m_isLogoutPossibile CONSTANT)
    Q_PROPERTY(bool isRegistrazionePossibile MEMBER m_isRegistrazionePossibile CONSTANT)
    Q_PROPERTY(QString nota MEMBER m_nota CONSTANT) ///< what the provider says about the fields
    Q_PROPERTY(QString testo MEMBER m_testo NOTIFY testoChanged) ///< how far the login is, or whose login is stored

public:
    CHIAVE_COME(GO_HOME_AGENTE, "goHomeAgente");
    CHIAVE_COME(GO_HOME_CLIENTE, "goHomeCliente");
    CHIAVE_COME(GO_CLIENTE, "goCliente");

    void inizializza() override;
    /// Whoever leaves gives up the login that is under way.
    void goBack() override;

    ModuloLogin *getModulo() { return &m_modulo; }
    Q_INVOKABLE void login();
    Q_INVOKABLE void logout();
    Q_INVOKABLE void registra();

Q_SIGNALS:
    void testoChanged();

private:
    void completato();
    void mostraInfo(const QString &riga);

    ModuloLogin m_modulo;
    std::shared_ptr<FornitoreLogin> m_fornitore;
    bool m_isAgente = false; ///< was one when the screen opened
    bool m_isLoginPossibile = false;
    bool m_isLogoutPossibile = false;
    bool m_isRegistrazionePossibile = false;
    QString m_nota;
    QString m_testo;
};
