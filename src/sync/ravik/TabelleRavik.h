#pragma once

#include "common/processi/ProgressListener.h"

#include <QStringList>

#include <optional>

/// The firm's files that take the place of a whole table. Each is read first and written in one transaction, and ends
/// with completato or errore.
class TabelleRavik
{
public:
    TabelleRavik() = delete;

    /// What has arrived of one agent's commissions.
    struct FileProvvigioni
    {
        QString agente;
        std::optional<QStringList> linee; ///< none: the transfer failed, and he keeps his rows
    };

    /// Every discount rule goes, also those that came another way.
    static void elaboraOfferte(const QStringList &linee, const ProgressListenerPtr &listener);
    static void elaboraProvvigioni(const QList<FileProvvigioni> &file, const ProgressListenerPtr &listener);
};
