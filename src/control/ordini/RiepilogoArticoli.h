#pragma once

#include "common/processi/ProgressListener.h"
#include "database/DBObject.h"

class Ordine;

/// Mails the company how much of each article and variant a list of orders holds, as a CSV file.
class RiepilogoArticoli
{
public:
    RiepilogoArticoli();

    /// It hears exactly one outcome. None: nobody does.
    void setListener(const ProgressListenerPtr &listener) { m_listener = listener; }
    /// The dates, 0 for none, only serve the mail's texts. The work goes on without this object.
    void inviaRiepilogo(const ListaDi<Ordine> &ordini, qint64 dataInizio, qint64 dataFine) const;

private:
    QString m_nomeFile;
    ProgressListenerPtr m_listener;
};
