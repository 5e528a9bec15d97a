#pragma once

#include "common/processi/ProgressListener.h"
#include "database/DBObject.h"

class FornitoreInvio;
class Ordine;
class Visita;

/// Sends what the user has chosen, with a percentage and without questions: for the send screen of today. One after the
/// other, each marked as it arrives. A run goes on without this object, ends at its first error, and tells its listener
/// one outcome. Nothing is thrown.
class GestoreInvio3
{
public:
    /// The waiting orders, the newest first, then the visits. A listener reads what was found, and with a mail sender
    /// which server it uses.
    static ListaDi<DBObject> getOggettiDaInviare(const ProgressListenerPtr &listener = {},
                                                 const FornitoreInvio *fornitore = nullptr);

    void setVerbose(bool verbose) { m_isVerbose = verbose; }

    /// With the screen kept on and prices shown. Older orders that the server's store lacks follow.
    void inviaSelezionati(const ListaDi<DBObject> &selezione, const ProgressListenerPtr &listener) const;
    void inviaOrdine(const std::shared_ptr<Ordine> &ordine, const ProgressListenerPtr &listener) const;
    void inviaVisita(const std::shared_ptr<Visita> &visita, const ProgressListenerPtr &listener) const;

private:
    bool m_isVerbose = false;
};
