#pragma once

#include "database/DBObject.h"

#include <QStringList>

#include <set>

class ArticoloOrdinabile;

/// One colour of the grid of sizes and colours. An article's first variant value is its size, the second its colour.
class RigaColore
{
public:
    /// The rows of these units, in the order in which their colours first come.
    static QList<RigaColore> separaRigheColore(const ListaDi<ArticoloOrdinabile> &varianti);
    /// The first row of a cell's colour, or -1.
    static qsizetype getIndiceRiga(const ArticoloOrdinabile &cella, const QList<RigaColore> &righe);

    const QString &getDescrizione() const { return m_descrizione; }
    /// The units themselves, and read-only placeholders for the sizes that the colour lacks.
    const ListaDi<ArticoloOrdinabile> &getTaglie() const { return m_taglie; }
    /// The sizes of the grid's first row.
    const QStringList &getIntestazioni() const { return m_intestazioni; }

    // The selected cells, by column
    /// A column that the row lacks stays out.
    void aggiungiSelezione(int colonna);
    void rimuoviSelezione(int colonna) { m_taglieSelezionate.erase(colonna); }
    void resetSelezione() { m_taglieSelezionate.clear(); }
    /// The size that heads a column.
    void selezionaTaglia(int colonna);
    void selezionaTutto();
    bool isSelezionato(int colonna) const { return m_taglieSelezionate.contains(colonna); }
    const std::set<int> &getSelezione() const { return m_taglieSelezionate; }

private:
    /// Free goods stay out: nobody means them with a size or a colour.
    void selezionaInBlocco(int colonna);

    QString m_descrizione;
    ListaDi<ArticoloOrdinabile> m_taglie;
    QStringList m_intestazioni;
    std::set<int> m_taglieSelezionate;
};
