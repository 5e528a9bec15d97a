#pragma once

#include "common/MappaOrdinata.h"

#include <QString>

/// What one recalculation of an order finds.
struct TotaliOrdine
{
    /// What is taxed at one VAT rate.
    struct Imponibile
    {
        double aliquota = 0;
        double pagato = 0; ///< the lines after their own discounts
        double omaggi = 0; ///< free goods: only their VAT is owed
        double totale = 0; ///< after the order's discounts and costs
    };

    QList<Imponibile> imponibili; ///< in the order in which their rates were first met
    double listino = 0;
    double scontato = 0; ///< the goods after all discounts, without costs
    double imponibile = 0;
    double imponibileOmaggi = 0;
    double iva = 0;
    double ivato = 0;
    double pezzi = 0; ///< free goods included
    double importoOmaggi = 0;
    MappaOrdinata<QString, double> pezziOmaggi; ///< by gift type
    MappaOrdinata<QString, double> costoOmaggi; ///< by gift type, at last cost; -1 where an article has none
    double pallet = 0;
    double rapportoPalletEsatto = 0; ///< lines for each pallet
    double rapportoPalletArrotondato = 0; ///< and for each begun pallet
    double fatturabile = 0;
    double fatturabileIvato = 0;
};
