#pragma once

#include <QString>

class RigaOrdine;
class Tag;

/// The texts about one line of an order: its rows on screen, the columns of the PDF, the fields of exports.
class DescrizioniRighe
{
public:
    static QString elaboraRigaOrdine(const QString &modello, const RigaOrdine &riga);
    /// The value of one tag, for tables that hand on what they don't know.
    static QString elaboraRigaOrdineInterno(const RigaOrdine &riga, const Tag &tag);
    /// The line's variant values without their names.
    static QString getVariantiTesto(const RigaOrdine *riga);
};
