#pragma once

#include "common/eccezioni/Errore.h"

class QObject;

/// An error that nobody caught: its number and what was thrown.
struct EccezioneNonGestita
{
    int numero = 0;
    QString messaggio;
    QString traccia; ///< the stack trace, "" where the platform gives none
};

/// Reports failures to the error service without showing them. No address in a report keeps its query or user part. A
/// report that fails is lost, and so are those of a fault that repeats without end.
class GestoreEccezioni
{
public:
    /// For errors that must not stop the flow. Never throws.
    static void gestisciEccezioneNascosta(const std::exception &errore) noexcept;
    static void gestisciEccezioneNascosta(const QString &messaggio) noexcept;

    /// Sends the report, unless its message holds a fragment that is ignored. Never throws.
    static void gestisciEccezione(const EccezioneNonGestita &eccezione, const QString &dettagli = {}) noexcept;

    /// Shows an error over a screen, where the application knows how.
    static void gestisciEccezioneGui(const std::exception &errore, QObject *schermata);
};
