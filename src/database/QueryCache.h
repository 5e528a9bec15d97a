#pragma once

#include <QString>

#include <any>
#include <list>

/// The results of the last queries, most recently used first.
class QueryCache
{
public:
    explicit QueryCache(int maxElementi) : m_maxElementi(maxElementi) { }

    void setQuery(const QString &query, const std::any &risultato);
    /// Nothing when the query is not held, or its result is of another kind.
    template<class T>
    std::optional<T> getRisultato(const QString &query)
    {
        const std::any *risultato = getRisultatoObject(query);
        const T *valore = std::any_cast<T>(risultato);
        return valore ? std::optional<T>(*valore) : std::nullopt;
    }
    const std::any *getRisultatoObject(const QString &query);
    void svuota() { m_elementi.clear(); }

private:
    struct Elemento
    {
        QString query;
        std::any risultato;
    };
    std::list<Elemento> m_elementi;
    int m_maxElementi;
};
