#pragma once

#include "control/articoli/ElencoArticoli.h"
#include "control/articoli/TestoSql.h"

/// An order of the list by a value that another table has of each article. A statement would search that table once an
/// article; for many of them one pass over it is quicker.
class Precedenza
{
public:
    static Precedenza prezzo(const QString &listino, bool isDecrescente);
    static Precedenza categoria(int livello);

    QString getChiave() const;

    /// The articles that a statement finds, by the first value, then by the next. Equal ones stay as they were found,
    /// or go by the statement's second column. As in SQL, an article without a value has the lowest.
    static ElencoArticoli::Tessere leggiElenco(const TestoSql &sql, const QList<Precedenza> &precedenze);

private:
    struct Trovato
    {
        qint64 articolo;
        qint64 posto;
        double valore = 0;
    };

    void ordina(std::vector<Trovato> &trovati) const;
    QHash<qint64, double> leggiValori(const std::vector<Trovato> &trovati) const;

    TestoSql m_righe; ///< an article and its value each; of several the lowest counts
    TestoSql m_testi; ///< the values in their order, where they are texts
    bool m_isDecrescente = false;
};
