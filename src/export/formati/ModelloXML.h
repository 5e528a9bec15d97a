#pragma once

#include "common/preferenze/Chiave.h"
#include "database/DBObject.h"

class Ordine;
class Visita;

/// A company's template for an export file: lines with tags, parted into sections by markers such as <!-- xri -->. It
/// is plain text to us, and never read as XML.
class ModelloXML
{
public:
    /// What a template is filled with. The lists are those of an export of many.
    struct Dati
    {
        const Ordine &ordine;
        ListaDi<Ordine> ordini = {};
        ListaDi<Visita> visite = {};
    };

    /// The number chooses the settings.
    ModelloXML(const QString &testo, int indice);

    /// The lines of the file. The settings that the template changes are back afterwards, also after a failure.
    QStringList riempi(const Dati &dati) const;

    /// The key of a template's own setting: that of the first has no number.
    static QString getChiave(Chiave chiave, int indice) { return indice == 1 ? QString(chiave) : chiave + indice; }

private:
    enum class Sezione { Nessuna, Ordine, Ordini, Cliente, ClienteNuovo, Visita, Visite, Imponibili, Sede, Righe };
    /// Lines that are written together for each item of their section.
    struct Blocco
    {
        Sezione sezione;
        QStringList righe;
    };
    class Riempimento;

    static Sezione getCambio(const QString &riga, Sezione corrente, bool isPrima);

    int m_indice;
    QList<Blocco> m_blocchi;
};
