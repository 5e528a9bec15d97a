#pragma once

#include "common/processi/ProgressListener.h"
#include "database/DBObject.h"

/// Mails waiting orders, one message each, whatever sender the account has. It knows nothing of visits or of the
/// server's store. A run goes on without this object.
class EmailOrdine
{
public:
    static void inviaTuttiGliOrdini(const ProgressListenerPtr &listener);

    void setOrdini(const ListaDi<DBObject> &ordini) { m_ordini = ordini; }
    void setListener(const ProgressListenerPtr &listener) { m_listener = listener; }
    void elaboraOrdini() const;

private:
    std::optional<ListaDi<DBObject>> m_ordini;
    ProgressListenerPtr m_listener;
};
