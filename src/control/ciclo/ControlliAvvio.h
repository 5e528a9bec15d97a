#pragma once

#include "common/preferenze/Chiave.h"

#include <optional>

/// What is checked and proposed once a run, when the first home screen is shown. No popup waits for another: each opens
/// at once, over those before it.
class ControlliAvvio
{
public:
    ControlliAvvio() = delete;

    /// Before anything is shown over the screen.
    static void fissaFinestra();
    static void esegui();
    /// Decides where the account's files lie; the user may be asked.
    static void controllaCartellaAccount();

private:
    /// The text that proposes a download, when one is due.
    static std::optional<Chiave> getMotivoSync();
    static void proponiSyncAutomatica(Chiave motivo);
    static void controllaAggiornamento();
    /// True when the user is asked: then a download that is due waits for his answer.
    static bool chiediPermessoMemoria(std::optional<Chiave> motivoSync);
    static void controllaCartellaImmagini();
    /// True when the user is asked.
    static bool proponiRecuperoOrdine();
    static void ricordaOrdiniDaInviare();
    static void ricordaVisite();
};
