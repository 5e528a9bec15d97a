#pragma once

#include "database/DBObject.h"

class Ordine;
class RigaOrdine;

/// A discount on an order's lines that depends on the order as a whole. It stands in each line's discount text as terms
/// of a kind of its own. One serves for one recalculation.
class GestoreScontoRiga
{
public:
    /// The answer of a mode that has set the lines by itself.
    CHIAVE_COME(RIGHE_IMPOSTATE, "_DEFAULT");

    /// Of the mode that the settings name; none without one, and by default for an order that can't be changed.
    static std::unique_ptr<GestoreScontoRiga> getInstance(const Ordine *ordine);
    virtual ~GestoreScontoRiga() = default;

    /// Gives the discount to the lines that take it, and takes it from the others. Answers "", or why the order must
    /// not be completed.
    QString applica(const ListaDi<RigaOrdine> &righe, Ordine &ordine) const;

    /// What a line costs without the promotions of its order, whatever the settings say by now.
    struct Proprio
    {
        double prezzo = 0;
        QString sconti = {};
    };
    static Proprio getProprio(const RigaOrdine &riga);

    /// Values as in 10+5; "" for none. Throws the user's text to refuse the order.
    virtual QString getSconti(const ListaDi<RigaOrdine> &righe, Ordine &ordine) const = 0;
    virtual bool isCompatibile(const RigaOrdine &riga) const = 0;
};
