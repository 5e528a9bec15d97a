#pragma once

#include <QHash>
#include <QList>

/// A map that keeps its keys in the order in which they first came.
template<class Chiave, class Valore>
class MappaOrdinata
{
public:
    /// A new key goes to the end, with an empty value.
    Valore &operator[](const Chiave &chiave)
    {
        auto posizione = m_posizioni.constFind(chiave);
        if (posizione == m_posizioni.cend()) {
            posizione = m_posizioni.insert(chiave, m_chiavi.size());
            m_chiavi.append(chiave);
            m_valori.append(Valore());
        }
        return m_valori[*posizione];
    }
    Valore value(const Chiave &chiave, const Valore &predefinito = Valore()) const
    {
        return m_valori.value(m_posizioni.value(chiave, -1), predefinito);
    }
    bool contains(const Chiave &chiave) const { return m_posizioni.contains(chiave); }
    bool isEmpty() const { return m_chiavi.isEmpty(); }
    qsizetype size() const { return m_chiavi.size(); }
    const QList<Chiave> &keys() const { return m_chiavi; }
    const QList<Valore> &values() const { return m_valori; }

private:
    QHash<Chiave, qsizetype> m_posizioni;
    QList<Chiave> m_chiavi;
    QList<Valore> m_valori;
};
