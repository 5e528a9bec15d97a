#pragma once

#include "common/EspressioneRegolare.h"
#include "control/ciclo/FornitoreOggetti.h"

#include <QSet>

/// Decides which of the pictures that the firm's articles name have to be fetched, and queues each of them once.
class ImmaginiRavik
{
public:
    ImmaginiRavik();

    /// The name under which an article knows the picture of a path: "" for one that is excluded. The size is the one
    /// that the firm's file has.
    QString accoda(const QString &percorso, qint64 dimensione, ProgressListener &listener);

    bool isSovrascrivi = false;
    /// What waits for the end of the run, when there is no picture worker.
    QList<ImmagineScaricabile> daScaricare;

private:
    enum class Stato { Assente, Richiesta, Diversa, Uguale };
    Stato getStato(const QString &nome, qint64 dimensione, ProgressListener &listener) const;

    std::optional<EspressioneRegolare> m_escluse;
    double m_tolleranza; ///< bytes
    QSet<QString> m_accodate;
};
