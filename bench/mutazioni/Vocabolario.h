#pragma once

#include <QStringList>

/// The words that the application understands, read from its sources: so a mutation brings in settings, tags and fields
/// that the example company does not use, also those of tomorrow.
struct Vocabolario
{
    static const Vocabolario &get();

    QStringList chiavi; ///< of the settings, without addresses, waits and the company's own pieces of SQL
    QStringList codici; ///< the values that some of them take
    QStringList colonne; ///< of the PDF
    QStringList tag; ///< of the templates
    QStringList radici; ///< the keys that their readers complete
    QStringList interruttori; ///< those that are read as yes or no
    QStringList numeri; ///< and as numbers
    QList<QStringList> campi; ///< the names of XML elements, one list for each file that reads some
};
