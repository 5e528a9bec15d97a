#pragma once

#include <QList>

#include <algorithm>
#include <cmath>

/// Arithmetic on colours of the form 0xRRGGBB.
class HelperColor
{
public:
    static QList<int> toRGB(quint32 colore) { return {canale(colore, 16), canale(colore, 8), canale(colore, 0)}; }

    /// Lightens, channel by channel.
    static constexpr quint32 sum(quint32 a, quint32 b)
    {
        return unisci(a, b, [](int x, int y) { return std::min(x + y, 255); });
    }
    /// Darkens every channel of a by what the same channel of b lacks of 256.
    static constexpr quint32 subtract(quint32 a, quint32 b)
    {
        return unisci(a, b, [](int x, int y) { return std::max(x + y - 256, 0); });
    }
    static constexpr quint32 getARGB(quint32 colore, quint32 alfa) { return (alfa << 24) + colore; }

    /// How well two colours stand apart: from 1, not at all, to 21 for black and white.
    static double getContrasto(quint32 a, quint32 b)
    {
        const auto [scuro, chiaro] = std::minmax({getLuminanza(a), getLuminanza(b)});
        return (chiaro + 0.05) / (scuro + 0.05);
    }

private:
    static double getLuminanza(quint32 colore)
    {
        const auto lineare = [colore](int posizione) {
            const double valore = canale(colore, posizione) / 255.0;
            return valore <= 0.04045 ? valore / 12.92 : std::pow((valore + 0.055) / 1.055, 2.4);
        };
        return 0.2126 * lineare(16) + 0.7152 * lineare(8) + 0.0722 * lineare(0);
    }
    static constexpr int canale(quint32 colore, int posizione) { return int(colore >> posizione & 0xFF); }

    template<class Regola>
    static constexpr quint32 unisci(quint32 a, quint32 b, Regola regola)
    {
        quint32 colore = 0;
        for (int posizione : {16, 8, 0})
            colore |= quint32(regola(canale(a, posizione), canale(b, posizione))) << posizione;
        return colore;
    }
};
