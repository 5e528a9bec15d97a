#pragma once

#include "common/preferenze/Chiave.h"
#include "control/account/FornitoreLogin.h"

class CollegamentoRavik;

/// Proves a user against the customer firm's file of agents, which also says what he is and whose customers he sees. A
/// user whom the firm has marked loses its data here.
class FornitoreLoginRavik : public FornitoreLogin
{
public:
    CHIAVE(PERCORSO_AGENTI); ///< the setting that names the FTP folder
    CHIAVE_COME(FILE_AGENTI, "agenti.csv");

    bool isLoginMemorizzato() override;
    void setListener(const ProgressListenerPtr &listener) override { m_listener = listener; }
    void login(const QString &utente, const QString &password) override;
    void annulla() override { m_collegamento.reset(); }
    QString getDescrizione() override;

private:
    struct Elenco;

    /// Returns when the user may work.
    void valuta(const QStringList &linee);
    void accetta(const Elenco &elenco) const;
    [[noreturn]] static void distruggi();

    ProgressListenerPtr m_listener;
    std::shared_ptr<CollegamentoRavik> m_collegamento; ///< owns the login under way
    QString m_utente;
    QString m_password;
    bool m_isSilenzioso = false; ///< with the stored login
};
