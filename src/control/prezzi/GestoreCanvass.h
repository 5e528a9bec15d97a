#pragma once

#include "control/prezzi/GestoreScontoRiga.h"

#include <QJsonValue>

/// The company's promotions: a list of rules, each with conditions on the order, its customer and his earlier orders.
/// One that applies discounts categories of articles, and may fix the shipping cost or the numbering series, or refuse
/// the order.
class GestoreCanvass : public GestoreScontoRiga
{
public:
    /// None while the settings name no category field, or their rules can't be read.
    static std::unique_ptr<GestoreCanvass> getInstancePreferenza();
    explicit GestoreCanvass(const QJsonValue &regole) : m_regole(regole) { }

    // A line that a promotion has given a net price keeps the price before it, from which every pass starts again.
    /// That price; of any other line, the one it has.
    static double getPrezzoOriginario(const RigaOrdine &riga);
    /// For a line that is priced anew.
    static void dimenticaPrezzoOriginario(RigaOrdine &riga);

    QString getSconti(const ListaDi<RigaOrdine> &righe, Ordine &ordine) const override;
    bool isCompatibile(const RigaOrdine &) const override { return false; }

private:
    class Giro;

    QJsonValue m_regole;
};
