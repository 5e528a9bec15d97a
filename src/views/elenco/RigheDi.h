#pragma once

#include "database/DBObject.h"
#include "views/elenco/ModelloElenco.h"

/// The rows of objects that are in memory. A table names each value that the page gets of them, and where it comes
/// from:
///
///     RigheDi<Soggetto> m_sedi{{"titolo", &Soggetto::getDenominazione}, {"sottotitolo", &Soggetto::getComune}};
template<class T>
class RigheDi : public ModelloElenco
{
public:
    struct Valore
    {
        QByteArray nome;
        std::function<QVariant(const T &oggetto)> leggi;
    };

    RigheDi(std::initializer_list<Valore> valori) : m_valori(valori) { }

    const ListaDi<T> &getRighe() const { return m_righe; }
    std::shared_ptr<T> getRiga(int riga) const { return m_righe.value(riga); }
    void setRighe(const ListaDi<T> &righe)
    {
        beginResetModel();
        m_righe = righe;
        endResetModel();
    }
    /// The values of so many rows, from this one on, are others now.
    void rinfresca(int riga, int quante = 1) { Q_EMIT dataChanged(index(riga), index(riga + quante - 1)); }

    QHash<int, QByteArray> roleNames() const override
    {
        QHash<int, QByteArray> nomi;
        for (const Valore &valore : m_valori)
            nomi.insert(Qt::UserRole + int(nomi.size()), valore.nome);
        return nomi;
    }

private:
    int getNumeroRighe() const noexcept override { return int(m_righe.size()); }
    QVariant getDato(int riga, int ruolo) const override
    {
        return m_valori.at(ruolo - Qt::UserRole).leggi(*m_righe.at(riga));
    }

    QList<Valore> m_valori;
    ListaDi<T> m_righe;
};
