#pragma once

#include "common/preferenze/Preferenze.h"
#include "common/testi/MCatalogo.h"
#include "control/account/FornitoreLogin.h"

/// The base of those who prove a company's user by his name and his password.
class FornitoreLoginUtente : public FornitoreLogin
{
public:
    bool isLoginMemorizzato() override
    {
        return !getNomeMemorizzato().isEmpty() && !getPasswordMemorizzata().isEmpty();
    }
    void setListener(const ProgressListenerPtr &listener) override { m_listener = listener; }
    QString getDescrizione() override { return M::m(MCatalogo::LOGIN_DESCRIZIONE_AUTENTICAZIONE); }

protected:
    /// Takes what was typed. A silent login takes what the account has stored. False when one of the two is missing.
    bool prendi(const QString &utente, const QString &password, bool isSilenzioso)
    {
        m_isSilenzioso = isSilenzioso;
        m_utente = utente.isEmpty() ? getNomeMemorizzato() : utente;
        m_password = isSilenzioso ? getPasswordMemorizzata() : password;
        return !m_utente.isEmpty() && !m_password.isEmpty();
    }
    static EccezioneUtente getRifiuto() { return EccezioneUtente(M::m(MCatalogo::LOGIN_ERRORE), RIFIUTATO); }

    ProgressListenerPtr m_listener;
    QString m_utente;
    QString m_password;
    bool m_isSilenzioso = false; ///< with the stored login

private:
    static QString getNomeMemorizzato() { return Preferenze::getPreferenzaString(Definizioni::LOGIN_NOME_UTENTE); }
    static QString getPasswordMemorizzata() { return Preferenze::getPreferenzaString(Definizioni::LOGIN_PASSWORD); }
};
