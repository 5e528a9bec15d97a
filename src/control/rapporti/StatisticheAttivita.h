#pragma once

#include "database/DBObject.h"

class Ordine;
class Statistica;

/// Reports of the agent's own work, month by month, for this year and the last one. An order counts once it is
/// completed or sent; a visit, when it brought neither an order nor a payment. A year without data has no series.
class StatisticheAttivita
{
public:
    /// The mean net total of an order.
    static std::shared_ptr<Statistica> getStatisticaMediaImponibile();
    /// How many orders, visits, both together, and visits of each short note, which agents use as a code.
    static std::shared_ptr<Statistica> getStatisticaVisiteOrdini();
    /// The orders as a percentage of orders and visits.
    static std::shared_ptr<Statistica> getStatisticaVisiteSuOrdini();

    static ListaDi<Ordine> getOrdiniPertinentiAnno(int anno);
};
