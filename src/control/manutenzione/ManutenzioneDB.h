#pragma once

/// Takes out of the database what nobody needs.
class ManutenzioneDB
{
public:
    /// Deletes every article that no order line names. All of them go, or none and it throws.
    static void eliminaArticoliNonOrdinati();
};
