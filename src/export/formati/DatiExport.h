#pragma once

#include "database/DBObject.h"

class Ordine;
class RigaOrdine;

/// The forms in which several formats take an order's data.
namespace DatiExport {
/// The lines with an article, free goods as lines of their own. Their articles are read in one query.
ListaDi<RigaOrdine> getRighe(const Ordine &ordine);
/// The same, followed by the lines that were typed by hand.
ListaDi<RigaOrdine> getRigheTutte(const Ordine &ordine);

/// 0 for an order without a visit.
double getAcconto(const Ordine &ordine);
/// The commission as a percentage of the line's total; 0 when that is 0.
double getPercentualeProvvigione(const RigaOrdine &riga, double provvigione);

/// The shortest digits, with a point.
QString numero(double valore);
/// Every line break is one blank.
QString suUnaRiga(QString testo);
inline QString oppure(const QString &testo, const QString &seVuoto)
{
    return testo.isEmpty() ? seVuoto : testo;
}
} // namespace DatiExport
