#pragma once

#include <QString>

class ImageDescriptor;

/// Which template a tile or a list row of the catalogue has, by its layout and by what is ordered.
class DescrizioniCatalogo
{
public:
    /// Chooses the template of the tiles again, after another layout was stored.
    static void cambiaLayout();
    /// The template of the quantity in a tile.
    static QString getStringaQuantita(const ImageDescriptor *riga);

protected:
    /// The configured template that a name stands for. Any other text is a template itself.
    static QString getModello(const QString &nome, const ImageDescriptor *riga);
};
