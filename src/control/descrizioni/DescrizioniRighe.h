#pragma once

#include <QString>

#include <optional>

class RigaOrdine;
class Tag;

/// The texts about one line of an order: its rows on screen, the columns of the PDF, the fields of exports.
class DescrizioniRighe
{
public:
    /// An export, whose list may hold more lines than the order, says itself whether this one ends it.
    static QString elaboraRigaOrdine(const QString &modello, const RigaOrdine &riga,
                                     std::optional<bool> isUltima = std::nullopt);
    /// The value of one tag, for tables that hand on what they don't know.
    static QString elaboraRigaOrdineInterno(const RigaOrdine &riga, const Tag &tag);
    /// The line's variant values without their names.
    static QString getVariantiTesto(const RigaOrdine *riga);
};
