#pragma once

#include <QString>

class Soggetto;

/// The figures behind the reports.
class HelperRapporti
{
public:
    /// All that a customer's statistics add up to, 0 when they can't be read.
    static double getFatturatoSoggetto(const Soggetto &cliente);
    static double getFatturato(const QString &statistiche);
};
