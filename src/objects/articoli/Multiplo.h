#pragma once

#include <QList>
#include <QString>

class Articolo;

/// A pack in which an article is counted and ordered: the single piece, a box of 6, a carton of 36.
struct Multiplo
{
    QString descrizione = QStringLiteral("");
    double moltiplicatore = 0; ///< pieces in one pack
    double taglio = 0; ///< quantity in pieces from which the next pack takes over, 0 for none
    bool solaLettura = false;

    /// The packs of an article's steps text, as in PZ=1;CF=6;CT=36, from the smallest on.
    static QList<Multiplo> getMultipli(const Articolo &articolo);
    /// The whole packs that one row shows of a quantity in pieces which the rows of all packs share.
    static double getConfezioni(double quantita, double taglio, double moltiplicatore);
};
