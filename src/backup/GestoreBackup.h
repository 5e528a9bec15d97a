#pragma once

#include "common/processi/Esito.h"

/// Where the backups of the current account go, and how they come back. Always held by a shared pointer.
///
/// Each operation reports to the listener that was set when it began, with exactly one outcome: completato, errore, or
/// for the list setDati. A backup or a restore under way needs nobody to hold its provider.
class GestoreBackup
{
public:
    virtual ~GestoreBackup() = default;

    /// None: nobody is told.
    void setListener(const ProgressListenerPtr &listener) { m_listener = listener; }

    /// Comes before everything else; it may have the user sign in.
    virtual void inizializza() = 0;
    virtual void eseguiBackup() = 0;
    /// A question that begins with "?" wants a QString, any other a bool. One that the user cancels is answered with
    /// nothing.
    virtual void eseguiRestore(const QString &id) = 0;
    /// setDati gets the restore points as a QList<FileId>.
    virtual void getListaFileRestore() = 0;

protected:
    ProgressListenerPtr getListener() const { return m_listener ? m_listener : ProgressListenerPtr(Esito()); }

private:
    ProgressListenerPtr m_listener;
};
