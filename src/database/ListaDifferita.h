#pragma once

#include "database/DBObject.h"

/// A long list that loads page by page as its reader comes near the end of what is there.
class ListaDifferita
{
public:
    struct Pagine
    {
        int passo; ///< rows of a page
        int totale = 0; ///< 0: counted
        QString queryConteggio; ///< a lighter query with the same rows, for the count
        int passoIniziale = 0; ///< rows of the first page, 0 for an ordinary one
    };

    /// The query carries no LIMIT, OFFSET or final semicolon.
    ListaDifferita(const QString &query, int tipo, const Pagine &pagine);

    const ListaDi<DBObject> &getLista() const { return m_lista; }
    int getTotale() const { return m_totale; }

    /// Told the highest position shown so far; true when more rows came.
    bool ping(int posizione);

private:
    void precarica(int righe);

    QString m_query;
    int m_tipo;
    int m_passo;
    int m_totale;
    ListaDi<DBObject> m_lista;
};
