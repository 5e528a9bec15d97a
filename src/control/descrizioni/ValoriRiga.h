#pragma once

#include <QList>
#include <QString>

class RigaOrdine;

/// What documents say of a line where two facts only hold together: a quantity and the unit that it counts, discounts
/// and the decimals that lead to the line's total. The PDF, the export files and the tags all ask here.
class ValoriRiga
{
public:
    struct Quantita
    {
        double numero = 0;
        QString unita = {}; ///< "" where nobody named it
    };
    /// In the unit that the line's price is for, also when the line was ordered in packs.
    static Quantita getQuantita(const RigaOrdine &riga);
    /// In the packs that were chosen for the line, or else in the article's.
    static Quantita getConfezioni(const RigaOrdine &riga);
    static double getPezziPerConfezione(const RigaOrdine &riga);

    /// The percentages one by one, with all their decimals and without those of 0.
    static QList<double> getSconti(const RigaOrdine &riga);
    /// The total that a reader finds who takes these percentages off one after the other.
    static double getTotaleDopo(const RigaOrdine &riga, const QList<double> &sconti);
    /// The discount text for such a reader. The line itself was worked out with the rounded sum of its discounts: where
    /// one by one they would lead elsewhere, the sum stands for them.
    static QString getScontiEsatti(const RigaOrdine &riga);
};
