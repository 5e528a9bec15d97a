#pragma once

#include <QString>

#include <memory>

class ElencoArticoli;
class ImageDescriptor;

/// Orders from the catalogue without the article's own screen. What is refused is never passed over in silence.
class OrdineVeloce
{
public:
    /// Adds the article that a scanned code found: one step, or the pieces that follow its barcode in the code. Answers
    /// "" when it is in the order, else what the user has to know.
    static QString ordinaScansione(const std::shared_ptr<ImageDescriptor> &tessera, const QString &codice);
    /// Adds the whole part of a quantity for every tile that needs no choice, and answers what came of it.
    static QString ordinaElenco(const ElencoArticoli &elenco, const QString &quantita);
};
