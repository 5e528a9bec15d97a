#pragma once

#include "database/DBObject.h"

class Ordine;

/// The WHERE clause of a search among the stored orders, put together piece by piece with its values bound.
class CondizioniOrdini
{
public:
    /// What the next Send takes: completed orders, and sent ones that go again. The index ordini_in_attesa serves each
    /// half of it, as long as both name their values.
    static constexpr const char *DA_INVIARE = "(stato = 'C' OR (stato = 'I' AND reinvia = 1))";
    /// The state that the company has told of an order.
    static constexpr QLatin1StringView STATO_REMOTO{"IIF(json_valid(stato3), json_extract(stato3, '$.s'), '')"};

    CondizioniOrdini &e(const QString &condizione, const Valori &valori = {});
    /// Of one of these document types. Orders that were stored without a type are of the type "OR".
    CondizioniOrdini &diTipo(QStringList tipi);
    CondizioniOrdini &nellAnnoDi(qint64 data);
    CondizioniOrdini &daInviare() { return e(QString::fromLatin1(DA_INVIARE)); }
    /// The other orders that have this one's number.
    CondizioniOrdini &colNumeroDi(const Ordine &ordine);

    /// The newest first.
    QStringList getId() const;
    /// The same orders, without their signatures, which they read when asked.
    ListaDi<Ordine> getOrdini() const;
    std::shared_ptr<Ordine> getUltimo() const; ///< the newest, or none
    bool isNessuno() const { return getValore(QLatin1StringView("COUNT(*)")) == u"0"; }
    /// What an aggregate such as MAX(data) answers; "" for NULL.
    QString getValore(QLatin1StringView espressione) const;

private:
    QString getSelect() const;

    QString m_sql;
    Valori m_valori;
};
