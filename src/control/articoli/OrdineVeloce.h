#pragma once

#include <QString>

#include <memory>

class ImageDescriptor;

/// Orders from the catalogue without the article's own screen. What is refused is never passed over in silence.
class OrdineVeloce
{
public:
    struct Esito
    {
        QString avviso; ///< the article's notice, which keeps it out of no order here, and what its companions met
        QString rifiuto; ///< "" when the article is in the order
    };
    /// Adds so many steps, or pieces.
    static Esito aggiungi(const std::shared_ptr<ImageDescriptor> &tessera, double quantita, bool isPezzi);
    /// Adds the article that a scanned code found: one step, or the pieces that follow its barcode in the code.
    static Esito ordinaScansione(const std::shared_ptr<ImageDescriptor> &tessera, const QString &codice);
};
