#pragma once

#include "control/articoli/ElencoArticoli.h"
#include "control/articoli/TestoSql.h"

/// The columns of a tile, at the open order's prices, and the tables that they come from. A statement gets only those
/// that it names: the company's own conditions and sort orders may name any of them.
class ColonneTessera
{
public:
    /// The values chosen on the category levels: an article with several on a level shows the chosen one.
    explicit ColonneTessera(QStringList scelte = {});

    /// The price lists that give the price, of which the last that has the article wins. None: the article's own price.
    const QStringList &getListini() const { return m_listini; }
    /// Its price, or none, is that of the tile.
    bool isListinoUnico() const { return !m_listini.isEmpty() && !m_isRipiego; }
    /// The columns that hold the categories, from the first level on.
    QStringList getNomiCategorie() const;

    ElencoArticoli::Lettura getLettura() const;
    /// Completes a statement that lists the articles of each tile, by conditions and an ending such as ORDER BY.
    void scriviElenco(TestoSql &sql, const QStringList &condizioni, const QString &coda, bool isPerImmagine) const;
    static ElencoArticoli::Tessere leggiElenco(const TestoSql &sql);

private:
    struct Voce
    {
        QString nome;
        QString espressione;
    };
    QList<Voce> getVoci() const;
    QList<Voce> getVociPrezzo() const;
    QString getNomeListino(qsizetype indice) const;
    QString getUnioni(TestoSql &sql, const QString &resto) const;

    QStringList m_scelte;
    QStringList m_listini;
    bool m_isRipiego = false; ///< several lists stand in for each other
};
