#pragma once

#include <QStringList>

/// The orders in which the user can have the catalogue, by their captions. A choice lasts until the settings are read
/// again.
class ArticoliOrdinamento
{
public:
    static QStringList getOrdinamentiPossibili();
    static QString getOrdinamentoAttuale();
    /// Holds from the next load on. An unknown caption changes nothing.
    static void setOrdinamento(const QString &testo);
};
