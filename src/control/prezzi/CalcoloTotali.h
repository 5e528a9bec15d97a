#pragma once

#include "control/prezzi/PrezziRiga.h"
#include "control/prezzi/TotaliOrdine.h"
#include "objects/ordini/TipoOmaggio.h"

#include <array>
#include <span>

/// An order line as the totals see it.
struct RigaTotali
{
    /// What is billed, where that is not what is ordered.
    struct Fatturabile
    {
        double rapporto = 0;
        double quantita = 0;
        double importo = 0;
    };

    PrezziRiga prezzi;
    double quantitaOmaggio = 0;
    QString tipoOmaggio; ///< as it is stored
    std::optional<double> costoUltimo;
    std::optional<std::array<double, 2>> numerici; ///< its article's numeric fields; none without an article
    Fatturabile fatturabile; ///< a result
};

/// The settings that the totals follow.
struct RegoleTotali
{
    static RegoleTotali daPreferenze();

    double aliquotaPredefinita = 22;
    double aliquotaSpedizione = -1; ///< -1: the default rate
    bool isScontoImportoSuTotale = true; ///< the order's amount discount also lowers the total of the goods

    // Free goods
    bool isOmaggiGestioneNuova = false; ///< they are a quantity of the line, not only a discount of 100
    QList<TipoOmaggio> tipiOmaggi;
    bool isOmaggiAliquotaPadre = false;
    bool isOmaggiAliquotaZeroSePresente = false;
    bool isOmaggiAliquotaZero = false;
    double omaggiAliquotaForzata = 0;

    uint campoPallet = 0; ///< the numeric field that says how many pieces fill a pallet

    // Billable amounts
    uint campoFatturabile = 0; ///< 1, 2: that numeric field divides the quantity; 101, 102: it is the price
    bool isFatturabileArrotondato = true;
    bool isFatturabileConOmaggi = false;
    bool isFatturabileImponibile = false;
    double aliquotaFatturabile = -1;
};

/// The arithmetic of an order, in two steps: between them the shipping cost can follow from the goods.
class CalcoloTotali
{
public:
    /// Everything about the goods, down to the order's two discounts. Fills in each line's billable values.
    static TotaliOrdine getMerce(std::span<RigaTotali> righe, const RegoleTotali &regole, double scontoPercentuale,
                                 double scontoImporto);
    static void aggiungiSpeseEIva(TotaliOrdine &totali, const RegoleTotali &regole, double speseSpedizione,
                                  double spesePagamento);
    /// Whether free goods go with paid ones, or come back with them.
    static bool isConPagata(double quantita, double omaggi) { return quantita > 0 || (quantita < 0 && omaggi < 0); }
};
