#pragma once

#include "objects/catalogo/ElementoCoerenza.h"

#include <span>

/// One rule of the consistency check: a column must name a record that exists, or nothing (NULL, '' or '0').
struct ControlloCoerenza
{
    Chiave tabella1;
    Chiave campo1;
    int tipo2; ///< of the records that it names by their id
    ElementoCoerenza::Soluzione soluzione = ElementoCoerenza::SOLUZIONE_ELIMINA;

    /// Its rows are those that break the rule.
    QString getQuery() const;

    /// The rules of the catalogue's database.
    static std::span<const ControlloCoerenza> getControlli();
    /// What breaks any of them, rule by rule.
    static ListaDi<ElementoCoerenza> getOggettiMancanti();

    struct Riparazione
    {
        qsizetype trovati = 0;
        qsizetype risolti = 0;
    };
    /// Deletes those of them whose remedy that is: all, or none and it throws. What this orphans in turn is found by
    /// the next run.
    static Riparazione ripara();
};
