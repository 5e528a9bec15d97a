#pragma once

#include <QHash>
#include <QSet>
#include <QStringList>

#include <optional>

/// Pairs the rows of a file that share a code with the stored records of that code, in their order. So a download
/// that is repeated adds no record, and the orders that name one don't find the other in its place.
class Omonimi
{
public:
    /// Spares a large file the moves of a growing table, each of which takes longer than a frame.
    void prevedi(qsizetype righe) { m_visti.reserve(righe); }
    /// For every row, before the first is taken.
    void conta(const QString &codice)
    {
        if (m_visti.contains(codice))
            ++m_ripetuti[codice].righe;
        else if (!codice.isEmpty())
            m_visti.insert(codice);
    }
    bool isNelFile(const QString &codice) const { return m_visti.contains(codice); }
    bool isRipetuto(const QString &codice) const { return m_ripetuti.contains(codice); }

    /// The id for the next row of a code, or "". The function names its stored records, the oldest first, and is asked
    /// at the first row. Of more records than rows the later ones count.
    template<class Funzione>
    QString prendi(const QString &codice, Funzione getSalvati)
    {
        Codice unico;
        const auto ripetuto = m_ripetuti.find(codice);
        Codice &suo = ripetuto == m_ripetuti.end() ? unico : *ripetuto;
        if (!suo.liberi) {
            const QStringList salvati = getSalvati();
            suo.liberi = salvati.last(std::min(salvati.size(), suo.righe));
        }
        return suo.liberi->isEmpty() ? QString() : suo.liberi->takeFirst();
    }

private:
    struct Codice
    {
        qsizetype righe = 1;
        std::optional<QStringList> liberi;
    };
    QSet<QString> m_visti;
    QHash<QString, Codice> m_ripetuti;
};
