#pragma once

/// What follows from the age of the last download.
class AvvisoSyncVecchia
{
public:
    AvvisoSyncVecchia() = delete;

    /// The company allows no new order with prices that old.
    static bool isCatalogoScaduto();
};
