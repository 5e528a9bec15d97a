#pragma once

class Ordine;

/// The copy of an order that a customer makes who orders for himself. He has agreed nothing with anybody: what he chose
/// stays, and it costs what it costs today.
class CopiaDelCliente
{
public:
    /// Leaves out what the catalogue no longer has, free goods, and every price, discount and cost.
    static void spoglia(Ordine &copia);
    /// Prices it, the open order by now, at his terms.
    static void prezza(Ordine &copia);
};
