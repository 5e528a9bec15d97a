#pragma once

#include "common/processi/ProgressListener.h"

class Soggetto;

/// A customer's data by e-mail: its sheet to the company, its account statement to the customer. The listener gets
/// completato or errore.
class InvioCliente
{
public:
    /// With an address the sheet goes there too. In public mode it is the request to register.
    static void inviaScheda(const Soggetto *cliente, const QString &altroDestinatario,
                            const ProgressListenerPtr &listener);
    static void inviaEstrattoConto(const Soggetto *cliente, const ProgressListenerPtr &listener);
};
