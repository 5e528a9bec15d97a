#pragma once

#include <QStringList>

#include <functional>

/// The company's rules for delivery dates: a JSON array whose entries have a date ("data"), perhaps a last day on which
/// it can be chosen ("limite"), and perhaps the categories of articles that it is for ("categorie").
class DateConsegna
{
public:
    DateConsegna() = delete;

    /// The dates for everybody, then those that all of the order's categories share, as far as a rule names them.
    /// The categories are asked for only when a rule needs them. What can't be read is left out.
    static QList<qint64> calcola(const QString &criteri, qint64 adesso,
                                 const std::function<QStringList()> &getCategorie);
};
