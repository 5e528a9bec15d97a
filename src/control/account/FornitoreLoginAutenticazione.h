#pragma once

#include "common/file/TipiXML.h"
#include "control/account/FornitoreLoginUtente.h"

class HelperURL;

/// Proves a user against the list that his company's service sends, which also says what he is. A user who may not work
/// any more loses the company's data here.
class FornitoreLoginAutenticazione : public FornitoreLoginUtente
{
public:
    ~FornitoreLoginAutenticazione() override;

    void login(const QString &utente, const QString &password) override;
    void annulla() override;

private:
    void valuta(const DocumentoXML &utenti);
    bool isPasswordGiusta(const ElementoXML &riga) const;
    void accetta(const ElementoXML &riga) const;

    std::shared_ptr<HelperURL> m_richiesta;
};
