#pragma once

#include "database/DBObject.h"

#include <QStringList>

class Ordine;
class Soggetto;
class SoggettoRapporto;

/// The figures behind the reports.
class HelperRapporti
{
public:
    // What the report screen shows when it opens
    static QString getTitolo();
    static ListaDi<SoggettoRapporto> getSoggettiRapporto();
    static void setSoggettiRapporto(const ListaDi<SoggettoRapporto> &serie);

    /// The net totals by month: one series for each year from the oldest order to the newest. Sets the title.
    static ListaDi<SoggettoRapporto> getValoriOrdiniAnno(const ListaDi<Ordine> &ordini);
    /// The palette from its start, in the order of the series.
    static void assegnaColori(const ListaDi<SoggettoRapporto> &serie);

    /// The reports that there are data for, by their names.
    static QStringList getRapportiCliente(const Soggetto &cliente);
    static bool isRapportiCliente(const Soggetto &cliente); ///< false too when reports are off

    /// All that a customer's statistics add up to, 0 when they can't be read.
    static double getFatturatoSoggetto(const Soggetto &cliente);
    static double getFatturato(const QString &statistiche);
};
