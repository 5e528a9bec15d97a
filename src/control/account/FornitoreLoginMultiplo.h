#pragma once

#include "common/processi/Pazienza.h"
#include "control/account/FornitoreLogin.h"

/// The login of a company's user with one name, "user@company": first the company's settings, then the user himself.
/// Each login has one outcome, and one that fails leaves the account's settings as they were.
class FornitoreLoginMultiplo : public FornitoreLogin
{
public:
    FornitoreLoginMultiplo();
    ~FornitoreLoginMultiplo() override;

    bool isLoginMemorizzato() override;
    void setListener(const ProgressListenerPtr &listener) override;
    /// Ends a login that is under way with an error.
    void login(const QString &utente, const QString &password) override;
    void annulla() override;
    /// Forgets the stored login.
    void logout() override;
    QString getDescrizione() override { return m_azienda->getDescrizione(); }
    void getPreferenzeLogin() override;
    void reimpostaPreferenze() override { m_azienda->reimpostaPreferenze(); }

private:
    struct Accesso;

    void dopoAzienda();
    void provaUtente();
    void erroreUtente(const Errore &errore);
    void riesci();
    void fallisci(const Errore &errore);
    void rifiuta();
    std::unique_ptr<Accesso> chiudi();
    ProgressListenerPtr ascolta(void (FornitoreLoginMultiplo::*completato)(),
                                void (FornitoreLoginMultiplo::*errore)(const Errore &));

    ProgressListenerPtr m_listener;
    std::shared_ptr<FornitoreLogin> m_azienda;
    std::shared_ptr<FornitoreLogin> m_utente; ///< of the last login that came so far
    std::unique_ptr<Accesso> m_accesso; ///< the login under way, or none
    Pazienza m_scadenza;
};
