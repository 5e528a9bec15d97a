#pragma once

#include "common/processi/ProgressListener.h"

class Visita;

/// Sends a visit, or a collection, to the visit service.
class FornitoreInvioVisita
{
public:
    /// What goes is the stored visit, if it still waits. Once the service has it, it is marked as sent, unless it was
    /// changed meanwhile. The listener hears one outcome.
    static void inviaVisita(const std::shared_ptr<Visita> &visita, const ProgressListenerPtr &listener);
};
