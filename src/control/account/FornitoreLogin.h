#pragma once

#include "common/processi/ProgressListener.h"
#include "database/DBObject.h"

/// Proves who uses the device, and fills the current account's settings from the company's answers.
class FornitoreLogin
{
public:
    /// The number of a failure where the name, the password or the company was refused: it helps to check them.
    static constexpr int RIFIUTATO = 401;

    virtual ~FornitoreLogin() = default;

    /// The account can log in again by itself.
    virtual bool isLoginMemorizzato() = 0;
    virtual bool isLoginPossibile() { return true; }

    /// Who hears of the logins to come; none: nobody.
    virtual void setListener(const ProgressListenerPtr &listener) = 0;
    /// Without a user and a password it logs in again with what the account has stored. Ends with completato or errore.
    virtual void login(const QString &utente, const QString &password) = 0;
    /// Gives up the login under way. Nothing more is reported or stored.
    virtual void annulla() = 0;
    virtual void logout() { }

    /// Records that come with a completed login, to be saved by who asked for it.
    virtual ListaDi<DBObject> getOggettiLogin() { return {}; }
    /// What the form says about user and password.
    virtual QString getDescrizione() = 0;

    /// Applies the company's settings again, as the last login received them.
    virtual void getPreferenzeLogin() { }
    /// Forgets the company's settings.
    virtual void reimpostaPreferenze() { }
};
