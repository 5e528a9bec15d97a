#pragma once

#include <QString>

#include <memory>

class ImageDescriptor;

/// What plus, minus and a typed quantity do to an article in the open order. Warnings and refusals are shown here;
/// the screen is told what is left for it to do.
class OrdineRapido
{
public:
    enum class Seguito {
        Niente,
        Cambiato, ///< the order has changed
        OrdinaArticolo, ///< open the order-article screen
        TaglieColori, ///< open the size and colour grid
    };
    using Tessera = std::shared_ptr<ImageDescriptor>;

    /// Whether plus orders this article without asking anything.
    static bool isDiretto(const ImageDescriptor &tessera);
    /// Whether plus opens the size and colour grid for it.
    static bool isGriglia(const ImageDescriptor &tessera);

    /// Changes the quantity by so many steps, or pieces. An article with several units needs its own screen.
    static Seguito aggiungi(const Tessera &tessera, double variazione, bool isPezzi = false);

    // The catalogue's tile
    static Seguito piu(const Tessera &tessera);
    static Seguito meno(const Tessera &tessera);
    /// Brings the ordered pieces to what was typed.
    static Seguito imposta(const Tessera &tessera, const QString &totale);
};
