#pragma once

#include "backup/AccessoDrive.h"
#include "backup/GestoreBackup.h"

class GestoreDrive;

/// Keeps dated copies of the account's database, without its settings, in a folder of the user's cloud drive.
class GestoreBackupDrive : public GestoreBackup, public std::enable_shared_from_this<GestoreBackupDrive>
{
public:
    /// What the provider waits for.
    enum Operazione {
        OP_NESSUNA,
        OP_BACKUP_ATTESA_LISTA,
        OP_CREAZIONE_CARTELLA,
        OP_UPLOAD_FILE,
        OP_RESTORE_RICERCA_CARTELLA,
        OP_RESTORE_RICERCA_FILE,
        OP_DOWNLOAD_IN_CORSO,
        OP_ACCESSO,
    };

    /// A new one with the folder of the current account and the installation's registration with the drive
    /// (DRIVE_CLIENT_ID, DRIVE_CLIENT_SECRET).
    static std::shared_ptr<GestoreBackupDrive> perAccount();
    GestoreBackupDrive();
    ~GestoreBackupDrive() override;

    void setCartella(const QString &cartella) { m_cartella = cartella; }
    /// The start of every copy's title.
    void setPrefisso(const QString &prefisso) { m_prefisso = prefisso; }
    void impostaAPI(const QString &clientId, const QString &clientSecret, const QString &redirectUri,
                    const QString &scopes);
    Operazione getOperazione() const { return m_operazione; }

    void inizializza() override;
    void eseguiBackup() override;
    void eseguiRestore(const QString &id) override;
    void getListaFileRestore() override;

private:
    /// Runs the first step of an operation, unless another one is under way. The step gets the listener of the whole.
    void inizia(Operazione operazione, const std::function<void(const ProgressListenerPtr &)> &passo);
    /// The client, about to serve this step.
    GestoreDrive &drive(Operazione operazione, const ProgressListenerPtr &listener);
    /// What follows gets the id of the folder, which is made when it is missing.
    void trovaCartella(bool isCreabile, const ProgressListenerPtr &listener,
                       const std::function<void(const QString &)> &seguito);

    QString m_cartella;
    QString m_prefisso;
    AccessoDrive::Parametri m_parametri;
    std::unique_ptr<GestoreDrive> m_drive;
    Operazione m_operazione = OP_NESSUNA;
};
