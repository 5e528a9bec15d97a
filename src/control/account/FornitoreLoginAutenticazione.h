#pragma once

#include "common/file/TipiXML.h"
#include "control/account/FornitoreLogin.h"

class HelperURL;

/// Proves a user against the list that his company's service sends, which also says what he is. A user who may not work
/// any more loses the company's data here.
class FornitoreLoginAutenticazione : public FornitoreLogin
{
public:
    ~FornitoreLoginAutenticazione() override;

    bool isLoginMemorizzato() override;
    void setListener(const ProgressListenerPtr &listener) override { m_listener = listener; }
    void login(const QString &utente, const QString &password) override;
    void annulla() override;
    QString getDescrizione() override;

private:
    void valuta(const DocumentoXML &utenti);
    bool isPasswordGiusta(const ElementoXML &riga) const;
    void accetta(const ElementoXML &riga) const;

    ProgressListenerPtr m_listener;
    std::shared_ptr<HelperURL> m_richiesta;
    QString m_utente; ///< in small letters
    QString m_password;
    bool m_isSilenzioso = false; ///< with the stored login
};
