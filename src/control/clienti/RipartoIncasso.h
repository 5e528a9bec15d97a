#pragma once

#include "database/DBObject.h"

class Sospeso;

/// How a collected amount is shared among the open items that it pays.
class RipartoIncasso
{
public:
    /// What is open on all of them, each as the statement shows it.
    static double getSaldo(const ListaDi<Sospeso> &sospesi);
    /// Each item in its turn takes what it has open, while the amount lasts.
    static QList<double> getQuote(double importo, const ListaDi<Sospeso> &sospesi);
    /// The same as the fields of a visit; "" without items.
    static QString getCampi(double importo, const ListaDi<Sospeso> &sospesi);
};
