#pragma once

#include <QString>

/// What follows from the age of the last download.
class AvvisoSyncVecchia
{
public:
    AvvisoSyncVecchia() = delete;

    /// The data is old, and the user has not been told lately.
    static bool isNecessarioAvviso();
    static QString getMessaggioAvviso();
    static void mostratoAvviso();

    /// The company allows no new order with prices that old.
    static bool isCatalogoScaduto();
};
