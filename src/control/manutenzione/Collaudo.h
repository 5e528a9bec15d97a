#pragma once

#include "common/processi/ProgressListener.h"

/// The acceptance test of order totals: it takes scripted orders on the account's real data, as the screens would, and
/// compares their totals with those worked out by hand.
class Collaudo
{
public:
    /// Runs the scenario of the current company, if it has one, and ends with popupOk or errore. Its orders stay, and
    /// the next run deletes them; it refuses to run, and deletes nothing, beside any other order.
    static void collaudo(const ProgressListenerPtr &listener);
};
