#pragma once

#include "database/DBObject.h"

class QJsonValue;
class Soggetto;
class Sospeso;
class Visita;

/// A customer's account statement, on screen and in the mail: the open items with what the agent has collected since
/// the company wrote them, and the totals. Nothing of it is stored.
class SospesoOverlay
{
public:
    /// Builds the statement from the stored data, every time anew. The down payments of orders come last, when asked
    /// for.
    void inizializza(const Soggetto *cliente, bool isAcconti = false);

    const ListaDi<Sospeso> &getSospesi() const { return m_sospesi; }
    double getTotaleDare() const { return m_totaleDare; }
    double getTotaleAvere() const { return m_totaleAvere; }
    double getTotaleSaldo() const { return m_totaleDare - m_totaleAvere; }
    /// What a customer has left unpaid of the items due before a moment.
    static double getScaduto(const QString &idCliente, qint64 momento);

private:
    void aggiungiIncassi(const Soggetto &cliente);
    /// Settles the items that a collection names; answers what is left of its amount. Less than nothing is a credit
    /// that it spent and that the company does not know any more.
    double applica(const Visita &incasso) const;
    /// The item that a share of a collection means, or none that it can settle.
    std::shared_ptr<Sospeso> trova(const QJsonValue &pagamento, double importo) const;

    ListaDi<Sospeso> m_sospesi;
    double m_totaleDare = 0;
    double m_totaleAvere = 0;
};
