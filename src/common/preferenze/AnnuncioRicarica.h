#pragma once

#include <functional>

/// The steps of a settings reload, in their order, at which the owners of things that depend on settings act. From
/// CategorieSelezionate on every setting is read.
enum class FaseRicarica {
    ChiusuraAccount, ///< before the reload of a switch: the old account's database and settings are still there
    Inizio, ///< the common settings are read: drop what was built from the old ones
    CategorieSelezionate,
    GestoreSpedizione, ///< put the shipping rule, if there is one, into the settings
    CodaImmagini, ///< the reason tells whether the queue stays, starts again with what waits, or is dropped
    GestoreRicarico, ///< put the mark-up, if there is one, into the settings; left out where the mode has none
    ImmagineDefault, ///< put the company's picture for articles without one into the settings
    Conclusa,
};

/// A settings reload tells its reason here; whoever has to act on it listens (what only has to be emptied is a
/// DellAccount). The reload knows no listener, and a listener that fails is reported silently and stops nobody else.
class AnnuncioRicarica
{
public:
    using Ascoltatore = std::function<void(unsigned motivo)>;

    /// Returns a number for smetti.
    static int ascolta(FaseRicarica fase, Ascoltatore ascoltatore);
    static void smetti(int numero);
    static void annuncia(FaseRicarica fase, unsigned motivo);
};
