#pragma once

#include "common/eccezioni/GestoreEccezioni.h"
#include "common/processi/ProgressListener.h"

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

/// Runs a step of an operation whose listener has to hear of every failure. Tells whether the step went well.
template<typename Passo>
bool tenta(const ProgressListenerPtr &listener, Passo &&passo)
{
    try {
        passo();
        return true;
    } catch (const Errore &errore) {
        listener->errore(errore); // as it is: some are told by their type
    } catch (const std::exception &errore) {
        listener->errore(Errore::da(errore));
    }
    return false;
}
