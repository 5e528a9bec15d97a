#pragma once

#include <QStringList>

class Soggetto;

/// The figures behind the reports.
class HelperRapporti
{
public:
    /// The reports that there are data for, by their names.
    static QStringList getRapportiCliente(const Soggetto &cliente);
    static bool isRapportiCliente(const Soggetto &cliente); ///< false too when reports are off

    /// All that a customer's statistics add up to, 0 when they can't be read.
    static double getFatturatoSoggetto(const Soggetto &cliente);
    static double getFatturato(const QString &statistiche);
};
