#pragma once

#include <QString>

/// Tells the typed texts that `HelperNumber::parse` would read as another number than the user means.
class NumeroDigitato
{
public:
    /// "1.500" is no 1,50: in a field that has fewer decimals, three digits behind one of these signs mean thousands.
    /// English writes them with a comma.
    static bool isMigliaia(const QString &testo, int decimali, QStringView segni = u".,");
    /// What a scanner has typed: no quantity and no discount has so many digits.
    static bool isCodice(const QString &testo, int cifre = 8);
    /// An amount that is that, or no number at all, which would count as 0: "1.250,00", "50 euro". One of twelve digits
    /// or more is a code.
    static bool isFrainteso(const QString &testo, int decimali);
    /// The same for a field that has its own way of reading, and has read this. It may hold more decimals than it
    /// shows, as in 33,333 %.
    static bool isLettoMale(const QString &testo, int decimali, double letto);
    /// A quantity, or a sum of some. One that may be a code is none. 1,250 is one and a quarter, but nobody writes
    /// 1,000 for one.
    static bool isQuantitaFraintesa(const QString &testo, int decimali);
    /// What the user is told of such a text in the field of this name.
    static QString getRifiuto(const QString &campo);
};
