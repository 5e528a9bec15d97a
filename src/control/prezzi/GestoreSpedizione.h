#pragma once

#include <QList>

#include <memory>

class Ordine;

/// A rule by which an order's shipping cost follows from the order.
class GestoreSpedizione
{
public:
    /// The rule that the settings name, or none.
    static std::shared_ptr<GestoreSpedizione> getInstancePreferenza();
    virtual ~GestoreSpedizione() = default;

    /// Whether the costs are none of this user's business: he orders for himself, and a rule or the shipping methods
    /// set them.
    static bool isVincolante();
    /// What the order's shipping method costs, where methods set the costs; else 0.
    static double getCostoMetodo(const Ordine &ordine);

    /// 0 without an order. Throws when the rule has no amount for this one.
    double ricalcolaSpeseSpedizione(const Ordine *ordine) const;
    /// Whether documents of this type have shipping costs at all.
    virtual bool isPerTipo(const QString &) const { return true; }

protected:
    /// For an order that has pieces; the total is that of its goods after all discounts.
    virtual double getCosto(const Ordine &ordine, double totale) const = 0;
};

/// The cost of the highest threshold that the total reaches, in a common table or in the customer's own.
class GestoreSpedizioneImporto : public GestoreSpedizione
{
public:
    GestoreSpedizioneImporto();
    bool isPerTipo(const QString &tipoDocumento) const override;

private:
    double getCosto(const Ordine &ordine, double totale) const override;

    QList<QString> m_voci;
};

/// A percentage of the total.
class GestoreSpedizionePercentuale : public GestoreSpedizione
{
    double getCosto(const Ordine &ordine, double totale) const override;
};

/// What a free field of the customer says.
class GestoreSpedizioneCampo : public GestoreSpedizione
{
    double getCosto(const Ordine &ordine, double totale) const override;
};

/// Ascending thresholds, one table for each company.
class GestoreSpedizioneMultiazienda : public GestoreSpedizione
{
    double getCosto(const Ordine &ordine, double totale) const override;
};
