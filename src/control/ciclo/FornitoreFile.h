#pragma once

#include "common/processi/ProgressListener.h"

#include <QString>

class Ordine;

/// Writes an order as a file in one format. A writer serves one export: ask for the name, then for the file.
class FornitoreFile
{
public:
    virtual ~FornitoreFile() = default;

    /// None: nobody is told.
    virtual void setListener(const ProgressListenerPtr &listener) = 0;
    /// A bare name that every file system takes. Throws with the user's text when the format can't name this order.
    virtual QString getNomeFile(const std::shared_ptr<Ordine> &ordine) = 0;
    /// Creates or replaces the file, whole or not at all; throws when it can't.
    virtual void esporta(const std::shared_ptr<Ordine> &ordine, const QString &file) = 0;
    /// The file is there only at the listener's completato, and failures may reach its errore. Nobody waits for the
    /// listener of the other writers: not all of them call it.
    virtual bool isAsincrono() const { return false; }

    /// Two writers with the same answer write the same file.
    virtual QString getFormato() const = 0;
    /// The file goes by another name than the one that the writer gave it.
    virtual void rinominato(const QString &) { }
};
