#pragma once

#include "common/eccezioni/Errore.h"

#include <SQLiteCpp/Exception.h>

/// What the database engine refused, with its own text and extended code. Where the device has no room left, words for
/// the user come first; where the file is damaged, they are all that he reads.
class ErroreDatabase : public Errore
{
public:
    explicit ErroreDatabase(const SQLite::Exception &eccezione);
    /// The id of a new row is taken.
    bool isIdOccupato() const;
    /// Whether that code says that the file is damaged, or no database at all.
    static bool isDanneggiato(int numero);
};
