#pragma once

#include "common/preferenze/Chiave.h"

#include <span>

class Articolo;
class RigaOrdine;

/// Every field that a row of the order's PDF can print: its column, its caption and its text.
struct CampoRigaPDF
{
    /// A line, with what has been worked out for it.
    struct Dati
    {
        const RigaOrdine &riga;
        const Articolo *articolo; ///< may be none
        double step; ///< pieces in a pack
        double provvigione; ///< NaN when it could not be found
    };

    /// In the order in which they are written. The description is not among them: it alone is wrapped.
    static std::span<const CampoRigaPDF> getTutti();
    static QString getVarianti(const RigaOrdine &riga);
    QString getTitolo() const;

    Chiave colonna;
    Chiave titolo; ///< the key of a text, or of the setting that names a variant
    QString (*valore)(const Dati &);
};
