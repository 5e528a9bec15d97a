#pragma once

#include "common/processi/ProgressListener.h"
#include "control/account/Account.h"

#include <QList>

/// The company logins that live side by side on this device. The suffix of the current one tells which settings,
/// database and folders are in use.
class GestoreAccount
{
public:
    static constexpr int NUMERO_POSTI = 30;

    /// Data that were restored before the first login get an account, too, which that login takes over.
    static QList<Account> getLoginEsistenti(bool isRipristinato = false);
    static int getNumeroAccount() { return int(getLoginEsistenti().size()); }
    /// The company codes of the stored logins.
    static QStringList getAziendeAttive();
    /// "user@company" of the current account, or what it has of that.
    static QString getDescrizioneAccount();
    /// "" for the first account of a device, and while there is none.
    static QString getSuffisso();
    /// The folder, within the private one, where an account keeps the templates of its export files.
    static QString getNomeCartellaModelli(const QString &suffisso);
    /// The one for files that are to be sent or shared. Their names may come from anybody, so it holds nothing else.
    static QString getNomeCartellaUscita(const QString &suffisso);
    /// That of the current account.
    static QString getCartellaUscita();
    /// The one in which the files of a backup or a restore wait.
    static QString getNomeCartellaBackup(const QString &suffisso);
    /// The settings as the last backup took them. They go when their account is left.
    static QString getFilePreferenzeBackup();
    /// An application that was set up before it knew accounts has one without a login name of its own.
    static bool isAccountLegacy();

    /// Logs in with the account of that name, or with a new one, and makes it current. After a failure everything is as
    /// it was before. Ends with completato or errore.
    static void nuovoAccount(const QString &nomeUtente, const QString &password, const ProgressListenerPtr &listener);
    static void cambiaAccount(const Account &account);
    /// Deletes an account with everything it owns; the first one that remains becomes current.
    static void eliminaAccount(const Account &account);
    /// Throws while a login, a download or a sending needs the current account.
    static void controllaLibero();

private:
    struct Accesso;
    static Accesso preparaAccesso(const QString &nomeUtente);
    static void completa(const Accesso &accesso);
    static void annulla(const Accesso &accesso);
};
