#pragma once

#include "common/eccezioni/GestoreEccezioni.h"

#include <QStringList>

#include <algorithm>
#include <iterator>

/// A shared pointer to a stored record, which has an id ("0" while not stored), knows its equals and can delete itself.
template<class Puntatore>
concept PuntatoreRecord = requires(Puntatore record)
{
    {
        record->getId()
        } -> std::convertible_to<QString>;
    {
        record->equals(record.get())
        } -> std::convertible_to<bool>;
    record->elimina();
};

/// What two ordered lists have in common or not, and the deletion of what is left over.
class HelperListe
{
public:
    /// Leaves in both lists, sorted, what the other doesn't hold. One new text cancels one equal old text.
    static void getEsclusiStringSort(QStringList &vecchi, QStringList &nuovi)
    {
        std::ranges::sort(vecchi);
        std::ranges::sort(nuovi);
        const auto differenza = [](const QStringList &a, const QStringList &b) {
            QStringList resto;
            std::set_difference(a.cbegin(), a.cend(), b.cbegin(), b.cend(), std::back_inserter(resto));
            return resto;
        };
        const QStringList esclusi = differenza(vecchi, nuovi);
        nuovi = differenza(nuovi, vecchi);
        vecchi = esclusi;
    }

    /// The old records that no new one equals. A new record cancels all its equals.
    template<PuntatoreRecord Record>
    static QList<Record> getEsclusi(QList<Record> vecchi, const QList<Record> &nuovi)
    {
        for (const Record &nuovo : nuovi)
            vecchi.removeIf([&nuovo](const Record &vecchio) { return vecchio->equals(nuovo.get()); });
        return vecchi;
    }

    /// Deletes every record. An error stops at its record when it isn't ignored.
    template<PuntatoreRecord Record>
    static void eliminaDBObject(const QList<Record> &lista, bool ignoraErrori = true)
    {
        for (const Record &record : lista) {
            try {
                record->elimina();
            } catch (const std::exception &) {
                if (!ignoraErrori)
                    throw;
            }
        }
    }

    /// Deletes the old records that no new one equals; none when they can't be compared.
    template<PuntatoreRecord Record>
    static void eliminaEsclusi(const QList<Record> &vecchi, const QList<Record> &nuovi, bool ignoraErrori = true)
    {
        QList<Record> esclusi;
        try {
            esclusi = getEsclusi(vecchi, nuovi);
        } catch (const std::exception &errore) {
            GestoreEccezioni::gestisciEccezioneNascosta(errore);
        }
        eliminaDBObject(esclusi, ignoraErrori);
    }

    /// Removes the first element that is the record or has its id, and tells whether there was one.
    template<PuntatoreRecord Record>
    static bool rimuoviDBObject(QList<Record> &lista, const Record &record)
    {
        if (!record)
            return false;
        const QString id = record->getId();
        const auto trovato = std::find_if(lista.cbegin(), lista.cend(), [&](const Record &elemento) {
            return elemento == record || (id != QLatin1String("0") && elemento->getId() == id);
        });
        if (trovato == lista.cend())
            return false;
        lista.erase(trovato);
        return true;
    }

    /// Merges two lists that the comparison has ordered. Where it gives a number below 1, the first list goes first.
    template<class Record, class Confronto>
    static QList<Record> unisciVectorOrdinati(const QList<Record> &prima, const QList<Record> &seconda,
                                              const Confronto &confronto)
    {
        QList<Record> unita;
        unita.reserve(prima.size() + seconda.size());
        std::merge(prima.cbegin(), prima.cend(), seconda.cbegin(), seconda.cend(), std::back_inserter(unita),
                   [&](const Record &della2, const Record &della1) { return confronto(della1, della2) >= 1; });
        return unita;
    }
};
