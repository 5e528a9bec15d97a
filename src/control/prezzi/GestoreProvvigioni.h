#pragma once

#include <QStringList>

class ArticoloOrdinabile;
class RigaOrdine;

/// What the agent earns, by the method that the settings name.
class GestoreProvvigioni
{
public:
    /// An amount, not rounded: for one piece of a unit at a list price and a discount, or for a whole order line.
    /// Either may be none. A line has its own price: beside it, the discount is only what the settings take off for it.
    static double getProvvigione(const ArticoloOrdinabile *unita, double prezzo, double sconto,
                                 const RigaOrdine *riga = nullptr);
    /// The agents whose commissions this device shows.
    static QStringList getCodiciSubagenti();
    static void svuotaCache();
};
