#pragma once

#include "common/eccezioni/Errore.h"

/// What a failed transfer is to the user.
class GuastoRete
{
public:
    /// Puts the user's words before those of the network, when nothing has answered, or nothing that can be trusted.
    /// Any other error stays as it is.
    static Errore spiega(const Errore &errore);
};
