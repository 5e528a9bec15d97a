#pragma once

#include "control/immagini/LavoratoreImmagini.h"

#include <QThread>

#include <functional>
#include <memory>

/// A picture worker on a thread of its own, as the interface's thread speaks to it.
class FiloImmagini
{
public:
    using Lavoro = LavoratoreImmagini::Lavoro;

    /// The answers come on the receiver's thread, while it lives.
    FiloImmagini(std::unique_ptr<LavoratoreImmagini> lavoratore, QObject *ricevente,
                 const std::function<void(const QString &)> &suRisposta);
    ~FiloImmagini();
    Q_DISABLE_COPY_MOVE(FiloImmagini)

    /// The thread gets what one turn of the event loop adds at once: waking it takes longer than looking for a file.
    void aggiungi(const Lavoro &lavoro);
    void chiediPercentuale();
    /// Ends the work and answers what is not done.
    QList<Lavoro> chiudi();

private:
    void consegna();

    QList<Lavoro> m_nuovi;
    QThread m_filo;
    LavoratoreImmagini *m_lavoratore; ///< goes with its thread
};
