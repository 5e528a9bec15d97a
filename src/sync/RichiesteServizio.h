#pragma once

#include "common/processi/ProgressListener.h"

/// What a download asks of the service rather than of the company's folder. Each request tells its listener some lines
/// for the log, and ends with completato or errore.
class RichiesteServizio
{
public:
    /// Stores the settings that the company sends, once the whole reply is found valid, and reloads them.
    static void getPreferenze(const ProgressListenerPtr &listener);
    /// Replaces the lookup lists, whole or not at all.
    static void getTabelleGeneriche(const ProgressListenerPtr &listener);
    /// What the company says of the orders that it has received. It always completes: a problem is a line.
    static void getStatoOrdini(const ProgressListenerPtr &listener);
};
