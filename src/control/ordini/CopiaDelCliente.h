#pragma once

#include <QStringList>

class Ordine;

/// The copy of an order that a customer makes who orders for himself. He has agreed nothing with anybody: what he chose
/// stays, and it costs what it costs today.
class CopiaDelCliente
{
public:
    /// Leaves out what the catalogue no longer has, free goods, and every price, discount and cost. Answers the names
    /// of the goods that he paid for and that are left out.
    static QStringList spoglia(Ordine &copia);
    /// Prices it, the open order by now, at his terms.
    static void prezza(Ordine &copia);
};
