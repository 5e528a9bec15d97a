#pragma once

#include "backup/GestoreBackup.h"
#include "common/preferenze/Chiave.h"

/// Sends the account's database and settings to the backup service, and brings them back by the id that it answers.
class GestoreBackupHTTP : public GestoreBackup
{
public:
    CHIAVE_COME(FILE_PREFERENZE, "backup_pref.txt");
    CHIAVE_COME(FILE_DATABASE_TEMP, "backuphttp.temp");
    /// The restore point of the database that the last restore replaced.
    CHIAVE_COME(ID_OLD, "old");

    void inizializza() override { getListener()->completato(); }
    void eseguiBackup() override;
    void eseguiRestore(const QString &id) override;
    void getListaFileRestore() override;

    /// Stores the settings of the dump that lies in the private folder, if there is one. Throws when it can't be read.
    static void rimpiazzaImpostazioni();
};
