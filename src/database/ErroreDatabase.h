#pragma once

#include "common/eccezioni/Errore.h"

#include <SQLiteCpp/Exception.h>

/// What the database engine refused, with its own text and extended code. Where the device has no room left, words for
/// the user come first.
class ErroreDatabase : public Errore
{
public:
    explicit ErroreDatabase(const SQLite::Exception &eccezione);
    /// The id of a new row is taken.
    bool isIdOccupato() const;
};
