#pragma once

#include "common/eccezioni/Errore.h"

#include <variant>

/// An error that nobody caught: its number and what was thrown.
struct EccezioneNonGestita
{
    int numero = 0;
    QString messaggio;
    QString traccia; ///< the stack trace, "" where the platform gives none
};

/// Reports failures to the error service without showing them. No address in a report keeps its query or user part.
class GestoreEccezioni
{
public:
    /// For errors that must not stop the flow. Never throws.
    static void gestisciEccezioneNascosta(const std::exception &errore) noexcept;
    static void gestisciEccezioneNascosta(const QString &messaggio) noexcept;

    /// Sends the report, unless its message holds a fragment that is ignored.
    static void gestisciEccezione(const EccezioneNonGestita &eccezione, const QString &dettagli = {});
};
