#pragma once

#include <QString>

class Soggetto;

/// The visit round: when a customer is due next, and what the last visit left in writing.
class GiroVisite
{
public:
    /// Moves past visit dates forward by whole intervals, when the round is on.
    static void ricalcolaGiroVisite();
    /// How many customers are due soon, for the reminder at the start.
    static uint getNumeroClientiVisitare();
    /// Records a visit made now.
    static void setVisitato(const Soggetto &cliente, const QString &nota);
    /// The note of the latest visit, "" without one.
    static QString getNotaVisita(const Soggetto &cliente);
};
