#include "database/QueryCache.h"

void QueryCache::setQuery(const QString &query, const std::any &risultato)
{
    if (!m_elementi.empty() && m_elementi.front().query == query)
        return;
    m_elementi.remove_if([&](const Elemento &elemento) { return elemento.query == query; });
    m_elementi.push_front({query, risultato});
    while (int(m_elementi.size()) > m_maxElementi)
        m_elementi.pop_back();
}

const std::any *QueryCache::getRisultatoObject(const QString &query)
{
    const auto elemento = std::ranges::find(m_elementi, query, &Elemento::query);
    if (elemento == m_elementi.end())
        return nullptr;
    m_elementi.splice(m_elementi.begin(), m_elementi, elemento);
    return &m_elementi.front().risultato;
}
