#pragma once

#include "database/DBObject.h"

#include <QStringList>

#include <optional>

class Ordine;
class RigaOrdine;

/// What may be done with an order. A check answers "" when it may, else the text that says why not.
class RegoleOrdine
{
public:
    static QString isOrdinePossibile(); ///< a new one
    static void controllaOrdinePossibile(); ///< throws the refusal
    /// To the open one. Suspended settings oblige to nothing, as in ControlliOrdine.
    static QString isAggiungiArticoliPossibile(const QStringList &obblighiSospesi = {});
    /// Customers who order for themselves name no price for the company's goods: the first of these non-stock items'
    /// codes that is an article's, "" for none.
    static QString getCodiceDiArticolo(const ListaDi<RigaOrdine> &righe);
    /// Whether its delivery date still holds.
    static QString controllaInviabile(const Ordine &ordine);
    /// The delivery dates to choose from; none when any will do. Without an order: for the open one.
    static std::optional<QList<qint64>> getDateSelezionabili(const Ordine *ordine = nullptr);

    /// Against the articles' last costs; the percentage is of the cost. Throws the user's text when a cost is unknown.
    static double calcolaMargine(const Ordine &ordine, bool isPercentuale = false);
    static bool isMargineValido(const Ordine *ordine);
    /// Fills PreferenzeStatiche::cacheCostoUltimo.
    static void caricaCostoUltimo();

    // What the form shows of the open order
    static QString getNotaFirma();
    static double getSospeso(); ///< the customer's open balance
    static QString getDescrizioneSospeso(); ///< with his credit limit
};
