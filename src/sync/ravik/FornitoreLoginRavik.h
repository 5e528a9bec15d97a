#pragma once

#include "common/preferenze/Chiave.h"
#include "control/account/FornitoreLoginUtente.h"

class CollegamentoRavik;

/// Proves a user against the customer firm's file of agents, which also says what he is and whose customers he sees. A
/// user whom the firm has marked loses its data here.
class FornitoreLoginRavik : public FornitoreLoginUtente
{
public:
    CHIAVE(PERCORSO_AGENTI); ///< the setting that names the FTP folder
    CHIAVE_COME(FILE_AGENTI, "agenti.csv");

    void login(const QString &utente, const QString &password) override;
    void annulla() override { m_collegamento.reset(); }

private:
    struct Elenco;

    /// Returns when the user may work.
    void valuta(const QStringList &linee);
    void accetta(const Elenco &elenco) const;
    [[noreturn]] static void distruggi();

    std::shared_ptr<CollegamentoRavik> m_collegamento; ///< owns the login under way
};
