#pragma once

#include "control/account/FornitoreLogin.h"

class HelperURL;

/// Logs in to a company: fetches its settings by the company's code, applies them and keeps them in a file, enciphered,
/// for every later start.
class FornitoreLoginDemo : public FornitoreLogin
{
public:
    ~FornitoreLoginDemo() override;

    /// The settings file of an account, be it there or not.
    static QString getFile(const QString &suffisso);
    /// What the company's settings, as the last login received them, give a key; "" when they don't name it.
    static QString getImpostazione(QStringView chiave);

    bool isLoginMemorizzato() override { return false; }
    void setListener(const ProgressListenerPtr &listener) override { m_listener = listener; }
    /// The user is the company's code; without one there is nothing to do. The password is not used.
    void login(const QString &azienda, const QString &password) override;
    void annulla() override;
    QString getDescrizione() override;
    void getPreferenzeLogin() override;
    void reimpostaPreferenze() override;

private:
    void ricevi(const QString &risposta);
    void fallisci(const Errore &errore);
    void concludi(const EccezioneUtente &errore);

    ProgressListenerPtr m_listener;
    std::shared_ptr<HelperURL> m_richiesta; ///< none when no login is under way
};
