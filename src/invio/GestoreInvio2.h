#pragma once

#include "common/processi/ProgressListener.h"
#include "database/DBObject.h"

class FornitoreInvio;
class Ordine;
class Visita;

/// Sends all that waits, with the sender's popups and questions and without a percentage: for the older send screen. A
/// run goes on without this object.
class GestoreInvio2
{
public:
    static ListaDi<DBObject> getOggettiDaInviare(const ProgressListenerPtr &listener = {},
                                                 const FornitoreInvio *fornitore = nullptr);

    void setListener(const ProgressListenerPtr &listener) { m_listener = listener; }
    void setVerbose(bool verbose) { m_isVerbose = verbose; }

    // Each throws when its run can't start.
    void inviaTutto() const { inviaSelezionati(getOggettiDaInviare(), m_listener); }
    void inviaSelezionati(const ListaDi<DBObject> &selezione, const ProgressListenerPtr &listener) const;
    void inviaOrdine(const std::shared_ptr<Ordine> &ordine) const;
    void inviaVisita(const std::shared_ptr<Visita> &visita) const;

private:
    ProgressListenerPtr m_listener;
    bool m_isVerbose = false;
};
