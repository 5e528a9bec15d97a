#pragma once

/// The prices of one order line, from its list price, quantity, combined discount and VAT rate. A discount above 100
/// counts as none.
struct PrezziRiga
{
    double prezzo = 0;
    double quantita = 0;
    double sconto = 0;
    double aliquota = 0;

    double unitarioScontato() const;
    double unitarioScontatoIvato() const;
    double unitarioIvato() const; ///< not rounded
    double totaleListino() const;
    double totaleScontato() const;
    double totaleIvato() const;

    /// The percentage that leads from another price to this one: with as many decimals as it takes to come back to it,
    /// and to the amount of the line.
    double getScontoDa(double pieno, int decimali) const;
};
