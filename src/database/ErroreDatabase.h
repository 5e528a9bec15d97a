#pragma once

#include "common/eccezioni/Errore.h"

#include <SQLiteCpp/Exception.h>

/// What the database engine refused, with its own text and extended code.
class ErroreDatabase : public Errore
{
public:
    explicit ErroreDatabase(const SQLite::Exception &eccezione)
        : Errore(QString::fromUtf8(eccezione.what()), eccezione.getExtendedErrorCode())
    { }
    /// The id of a new row is taken.
    bool isIdOccupato() const;
};
