#pragma once

#include "common/eccezioni/GestoreEccezioni.h"

/// Runs a step whose failure must not stop what follows: it is reported silently. Tells whether the step went well.
template<typename Passo>
bool tenta(Passo &&passo) noexcept
{
    try {
        passo();
        return true;
    } catch (const std::exception &errore) {
        GestoreEccezioni::gestisciEccezioneNascosta(errore);
        return false;
    }
}
