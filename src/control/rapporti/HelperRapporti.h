#pragma once

#include "database/DBObject.h"

#include <QStringList>

class Ordine;
class Soggetto;
class SoggettoRapporto;
class Statistica;

/// The reports that there are to choose from, and the one that is chosen. A choice that fails changes nothing.
class HelperRapporti
{
public:
    // What the report screen shows when it opens: the sample, until something is chosen
    static QString getTitolo();
    static ListaDi<SoggettoRapporto> getSoggettiRapporto();
    static void setSoggettiRapporto(const ListaDi<SoggettoRapporto> &serie);

    /// The company's statistics, then those of this device, which have no series until they are chosen.
    static ListaDi<Statistica> getStatistiche();
    /// Throws the user's text when there is nothing to show.
    static void selezionaStatistica(std::shared_ptr<Statistica> statistica);

    /// The net totals by month: one series for each year from the oldest order to the newest. Sets the title.
    static ListaDi<SoggettoRapporto> getValoriOrdiniAnno(const ListaDi<Ordine> &ordini);
    /// The palette from its start, in the order of the series.
    static void assegnaColori(const ListaDi<SoggettoRapporto> &serie);

    /// The reports that there are data for, by their names.
    static QStringList getRapportiCliente(const Soggetto &cliente);
    static bool isRapportiCliente(const Soggetto &cliente); ///< false too when reports are off
    /// Chooses one of those names; false when it has no data that can be read.
    static bool selezionaStatisticaSoggettoTipo(const Soggetto *cliente, const QString &tipo);
    /// Chooses the statistics that the company sent for him; false when they can't be read.
    static bool selezionaStatisticaSoggetto(const Soggetto &cliente);

    /// All that a customer's statistics add up to, 0 when they can't be read.
    static double getFatturatoSoggetto(const Soggetto &cliente);
    static double getFatturato(const QString &statistiche);
};
