#include "database/ListaDifferita.h"

#include "database/ResolverGenerico.h"

using namespace Qt::StringLiterals;

ListaDifferita::ListaDifferita(const QString &query, int tipo, const Pagine &pagine)
    : m_query(query), m_tipo(tipo), m_passo(std::max(pagine.passo, 1)), m_totale(pagine.totale)
{
    if (m_totale == 0) {
        const QString &contata = pagine.queryConteggio.isEmpty() ? query : pagine.queryConteggio;
        m_totale = int(
            ResolverGenerico::getInstance().eseguiQueryUpdate("SELECT COUNT(*) AS numero FROM ("_L1 + contata + u')'));
    }
    precarica(pagine.passoIniziale > 0 ? pagine.passoIniziale : m_passo);
}

bool ListaDifferita::ping(int posizione)
{
    const qsizetype caricati = m_lista.size();
    if (caricati >= m_totale || 2 * (caricati - posizione) >= m_passo)
        return false;
    precarica(m_passo);
    return m_lista.size() > caricati;
}

void ListaDifferita::precarica(int righe)
{
    m_lista += ResolverGenerico::getInstance().getListaQuerySync(m_query + " LIMIT ? OFFSET ?"_L1, m_tipo,
                                                                 {righe, qint64(m_lista.size())});
}
