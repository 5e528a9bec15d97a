#pragma once

#include <QList>
#include <QStringList>

/// A choice of a filter.
struct FiltroClienti
{
    QString k; ///< the value to filter by, "" for all
    QString v; ///< the text shown
};

/// The groups and agents by which customers can be chosen.
class FiltriClienti
{
public:
    // With the number of customers of each; the entry for all stands first.
    static QList<FiltroClienti> getFiltri(bool isTutti = true);
    static QList<FiltroClienti> getAgenti(bool isTutti = true);
    /// The groups of customers and branches, for the map.
    static QStringList getGruppi();
};
