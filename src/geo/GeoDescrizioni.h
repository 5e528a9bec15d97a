#pragma once

#include "common/preferenze/Chiave.h"

#include <QStringList>

#include <optional>

class Soggetto;

/// What a customer's marker says of him: its colour, its letter, its lines.
class GeoDescrizioni
{
public:
    CHIAVE_COME(GREEN, "green");
    CHIAVE_COME(RED, "red");
    CHIAVE_COME(YELLOW, "yellow");

    static const GeoDescrizioni &getInstance();

    /// A to Z, "#" for any other beginning, "" without a name.
    QString getLettera(const Soggetto *soggetto) const;
    /// By what he owes, or by the age of his last order.
    QString getColore(const Soggetto &soggetto) const;
    QString getColore(const QString &id) const;
    QStringList getDescrizioni(const Soggetto &soggetto) const;

private:
    /// The milliseconds after which an order is an old one.
    qint64 getDifferenzaOrdini() const;

    mutable std::optional<qint64> m_differenzaOrdini;
};
