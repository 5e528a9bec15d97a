#pragma once

#include "control/descrizioni/ModelloDescrizione.h"

#include <QHash>

/// The tags of one kind of record, each with the function that reads its value.
template<class Record>
class TabellaTag
{
public:
    using Valore = QString (*)(const Record &);
    using ValoreGrezzo = QString (*)(const Record &, const Tag &);

    /// A function that also takes the tag hands out the finished value: whole, or filtered as far as it wants.
    struct Voce
    {
        Voce(QStringView nome, Valore valore) : nome(nome), valore(valore) { }
        Voce(QStringView nome, ValoreGrezzo grezzo) : nome(nome), grezzo(grezzo) { }

        QStringView nome;
        Valore valore = nullptr;
        ValoreGrezzo grezzo = nullptr;
    };

    /// The last function answers for the tags that are not in the table.
    TabellaTag(std::initializer_list<Voce> voci, ValoreGrezzo altri = &lascia) : m_altri(altri)
    {
        for (const Voce &voce : voci)
            m_voci.insert(voce.nome, voce);
    }

    QString rendi(const QString &modello, const Record &record) const
    {
        return ModelloDescrizione::rendi(modello, [&](const Tag &tag) { return getValore(record, tag); });
    }

    bool contiene(const Tag &tag) const { return m_voci.contains(tag.getNome()); }
    /// For tables that hand on what they don't know.
    QString getValore(const Record &record, const Tag &tag) const
    {
        if (tag.isGlobale())
            return tag.getValoreGlobale();
        const auto voce = m_voci.constFind(tag.getNome());
        if (voce == m_voci.cend())
            return m_altri(record, tag);
        return voce->valore ? tag.filtra(voce->valore(record)) : voce->grezzo(record, tag);
    }

    // What an unknown tag can become
    static QString lascia(const Record &, const Tag &tag) { return tag.getNudo(); }
    static QString svuota(const Record &, const Tag &tag) { return tag.filtra(QStringLiteral("")); }

private:
    QHash<QStringView, Voce> m_voci;
    ValoreGrezzo m_altri;
};
