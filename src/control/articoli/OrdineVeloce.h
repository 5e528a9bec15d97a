#pragma once

#include <QString>

#include <memory>

class ImageDescriptor;

/// Orders from the catalogue without the article's own screen. What is refused is never passed over in silence.
class OrdineVeloce
{
public:
    // Both answer "" when the article is in the order, else what the user has to know.
    /// Adds so many steps, or pieces.
    static QString aggiungi(const std::shared_ptr<ImageDescriptor> &tessera, double quantita, bool isPezzi);
    /// Adds the article that a scanned code found: one step, or the pieces that follow its barcode in the code.
    static QString ordinaScansione(const std::shared_ptr<ImageDescriptor> &tessera, const QString &codice);
};
