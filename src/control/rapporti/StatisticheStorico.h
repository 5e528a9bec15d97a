#pragma once

#include <QString>

#include <memory>

class Soggetto;
class Statistica;

/// Reports of what customers bought, from the history that the company sends in the notes of its discount rules.
class StatisticheStorico
{
public:
    enum Gruppo { PerArticolo, PerCategoria };
    enum Misura { Importo, Quantita };

    /// One series for each year of each article or category, of a customer or of all; none without a history.
    static std::shared_ptr<Statistica> getStatisticaStorico(const QString &titolo, const Soggetto *cliente,
                                                            Gruppo gruppo, Misura misura);
};
