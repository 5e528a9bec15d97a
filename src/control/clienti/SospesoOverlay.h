#pragma once

#include "database/DBObject.h"

class Soggetto;
class Sospeso;
class Visita;

/// A customer's account statement as a screen shows it: the open items with what the agent has collected since the
/// company last told them, and the totals. Nothing of it is stored.
class SospesoOverlay
{
public:
    /// Builds the statement from the stored data, every time anew.
    void inizializza(const std::shared_ptr<Soggetto> &cliente);

    const ListaDi<Sospeso> &getSospesi() const { return m_sospesi; }
    double getTotaleDare() const { return m_totaleDare; }
    double getTotaleAvere() const { return m_totaleAvere; }
    double getTotaleSaldo() const { return m_totaleDare - m_totaleAvere; }

private:
    void inizializzaInterno();
    void aggiungiIncassi();
    /// The item that a collection means, or none.
    std::shared_ptr<Sospeso> trova(const QString &id, const QString &codice, double importo) const;
    /// Settles the items that a collection names; answers what is left of its amount. Less than nothing is a credit
    /// that it spent and that is none of the company's items.
    double applica(const Visita &incasso) const;

    std::shared_ptr<Soggetto> m_cliente;
    ListaDi<Sospeso> m_sospesi;
    double m_totaleDare = 0;
    double m_totaleAvere = 0;
};
