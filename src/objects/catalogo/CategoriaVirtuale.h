#pragma once

#include "database/Valore.h"

#include <optional>

/// A filter of the catalogue on one column of the articles, as the company's settings define it. Of its columns one is
/// set and decides what the filter asks.
class CategoriaVirtuale
{
public:
    /// A condition of the article list, and the values of its placeholders.
    struct Condizione
    {
        QString sql;
        Valori valori;
    };

    /// What a picked value asks of the articles. Nothing for the title, and for a field that is no column of theirs.
    std::optional<Condizione> getQuery(const QString &valore) const;
    /// Whether the articles have a column of this name.
    static bool isColonna(const QString &nome);

    QString titolo; ///< shown on the selector; picked, it takes the filter away
    QString campoTestuale;
    QString campoNumerico;
    QString campoZeroNonzero;
    QString campoVuotoNonvuoto;
    QString campoMaggioreZero;
    QString campoTestualeMaggiore; ///< this text or a later one
};
