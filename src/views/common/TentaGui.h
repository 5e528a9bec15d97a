#pragma once

#include "common/eccezioni/GestoreEccezioni.h"

/// Runs what a user asked for on a screen. A failure is shown there: no exception may reach the pages or the event
/// loop.
template<typename Passo>
void tentaGui(QObject *vista, Passo &&passo) noexcept
{
    try {
        passo();
    } catch (const std::exception &errore) {
        try {
            GestoreEccezioni::gestisciEccezioneGui(errore, vista);
        } catch (const std::exception &altro) {
            GestoreEccezioni::gestisciEccezioneNascosta(altro);
        }
    }
}
