#pragma once

#include <QString>

#include <memory>

class ArticoloOrdinabile;
class Ordine;

/// The terms that hold for all lines of the open order: their proposed discounts, one discount for all, the VAT rate.
class AggiuntaCondizioni
{
public:
    /// The line discounts to propose for an order; without one, for the order that the entry holds.
    static QString getScontiPredefinitiRighe(const std::shared_ptr<Ordine> &ordine = {});
    /// Gives every paid line this discount, as far as it may have it. Answers the message to show.
    static QString sostituisciSconti(const QString &testo);

    // Around an exchange of the order's customer or price list, by whose rules its lines are then priced
    static void ricordaAccordi();
    static void riprezzaRighe(bool isAltroCliente = false);

    /// The customer's own rate, where he has one that counts.
    static double getAliquotaOppure(double usuale);
    /// What a price is multiplied by to stand as it is typed: with VAT, where the settings say so.
    static double getFattoreIva(double aliquota);
    static double getAliquotaIva(const ArticoloOrdinabile &unita);
    static double getAliquotaFuoriMagazzino(); ///< of goods that are not in the catalogue
    /// NaN or below 0: the customer has none of his own.
    static void setAliquotaCliente(double aliquota);
};
