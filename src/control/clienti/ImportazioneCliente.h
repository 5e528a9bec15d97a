#pragma once

#include "common/processi/ProgressListener.h"

class Soggetto;

/// A new customer's data from a web service that knows companies.
class ImportazioneCliente
{
public:
    /// Fills the customer, without saving it, and gives it back through setDati. Without a service nothing happens.
    static void importaWeb(const QString &identificativo, const std::shared_ptr<Soggetto> &cliente,
                           const ProgressListenerPtr &listener);
};
