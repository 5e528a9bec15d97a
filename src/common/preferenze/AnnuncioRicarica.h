#pragma once

#include <functional>

/// The moments of a settings reload, in their order, at which the owners of things that depend on settings act.
enum class FaseRicarica {
    Inizio, ///< the common settings are read: drop what was built from the old ones
    ColonnePDF,
    CategorieVirtuali,
    CategorieSelezionate,
    GestoreSpedizione,
    CodaImmagini,
    GestoreRicarico,
    ImmagineDefault,
    Conclusa, ///< every setting is read
};

/// A settings reload tells its reason here; whoever keeps a cache listens and empties it. The reload knows no listener,
/// and a listener that fails is reported silently and stops nobody else.
class AnnuncioRicarica
{
public:
    using Ascoltatore = std::function<void(unsigned motivo)>;

    /// Returns a number for smetti.
    static int ascolta(FaseRicarica fase, Ascoltatore ascoltatore);
    static void smetti(int numero);
    static void annuncia(FaseRicarica fase, unsigned motivo);
};
