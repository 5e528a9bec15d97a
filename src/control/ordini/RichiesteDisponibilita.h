#pragma once

#include "common/processi/ProgressListener.h"

/// The two questions about stock that go to a server.
class RichiesteDisponibilita
{
public:
    /// Asks the company for the stock of the article that is being ordered. Without an address nobody hears anything.
    static void aggiornaDisponibilita(const ProgressListenerPtr &listener);
    /// Asks the service whether all completed orders can be served; the error names what is missing.
    static void controllaDisponibilita(const ProgressListenerPtr &listener);
};
