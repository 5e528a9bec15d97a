#pragma once

#include "common/eccezioni/Errore.h"

/// A login failed, and the company's data on this device went with it.
class ErroreDistruzione : public EccezioneUtente
{
public:
    using EccezioneUtente::EccezioneUtente;
};

/// What a company does to the device of somebody who may not work any more: it wipes the catalogue, at once or after a
/// grace period of which the user is told.
class Autodistruzione
{
public:
    enum class Motivo {
        Utente, ///< he is not listed any more
        Password, ///< it was changed
    };

    /// Deletes the articles that no order needs and the account's files, and leaves the public mode. Settings,
    /// customers and orders stay. What could not be deleted is reported silently.
    static void esegui(const QString &utente);

    /// Starts the grace period or goes on with it, and answers what the user is to know. Once it is over, wipes.
    static QString avvisa(Motivo motivo, const QString &utente);
};
