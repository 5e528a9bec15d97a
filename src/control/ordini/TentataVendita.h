#pragma once

#include "common/processi/ProgressListener.h"

/// The working day of an agent who sells from his van: the company opens it, he prints and closes it.
class TentataVendita
{
public:
    TentataVendita() = delete;

    /// False where days are closed and none is open.
    static bool isOrdinePossibile();
    /// Days are closed here, and one is open.
    static bool isGiornataChiudibile();

    static void stampaDocumentiGiornata(const ProgressListenerPtr &listener);
    static void stampaIncassiGiornata(const ProgressListenerPtr &listener);
    /// Sends what waits, prints, and closes, asking the listener before each step. A no to the last question ends it
    /// without an outcome.
    static void chiudiGiornata(const ProgressListenerPtr &listener);
};
