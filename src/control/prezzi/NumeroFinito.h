#pragma once

#include <cmath>

/// Keeps NaN and infinity out of prices and totals: one of them would spoil every sum that it enters.
inline double numeroFinito(double valore, double altrimenti = 0)
{
    return std::isfinite(valore) ? valore : altrimenti;
}
