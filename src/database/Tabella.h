#pragma once

#include "common/file/HelperXML.h"
#include "database/Istruzione.h"

#include <span>

class DBObject;

/// One field of a record: its column, how its value goes out and comes back, and the element that brings it.
struct Colonna
{
    const char *nome;
    const char *tipo; ///< as CREATE TABLE declares it, with a default when it has one
    void (*lega)(Istruzione &istruzione, int posizione, const DBObject &oggetto);
    void (*leggi)(DBObject &oggetto, const Riga &riga, int colonna);
    bool (*isUguale)(const DBObject &oggetto, const Riga &riga, int colonna) = nullptr; ///< none: can't tell
    const char *tag = nullptr; ///< of the child element that brings it; none: getFromXML has its rule, if any does
    void (*leggiXML)(DBObject &oggetto, const ElementoXML &xml, const char *tag) = nullptr;
};

template<class Membro>
struct TipoMembro;
template<class Record, class Campo>
struct TipoMembro<Campo Record::*>
{
    using Classe = Record;
};
template<class Record, class Valore>
struct TipoMembro<void (Record::*)(Valore)>
{
    using Classe = Record;
    using Argomento = std::decay_t<Valore>;
};

/// What a child element says of a field, by the field's type. A qint64 is a date.
template<class Campo>
void leggiFiglio(const ElementoXML &xml, const char *tag, Campo &campo)
{
    if constexpr (std::is_same_v<Campo, bool>)
        campo = HelperXML::getBoolean(xml, tag);
    else if constexpr (std::is_same_v<Campo, int>)
        campo = HelperXML::getInt(xml, tag);
    else if constexpr (std::is_same_v<Campo, qint64>)
        campo = HelperXML::getDate(xml, tag);
    else if constexpr (std::is_same_v<Campo, double>)
        campo = HelperXML::getNumber(xml, tag);
    else
        campo = HelperXML::getString(xml, tag);
}

/// The column of a member, and the tag of the element that brings it:
/// colonna<&Listino::m_prezzo>("prezzo", "FLOAT", "pre").
template<auto Membro>
constexpr Colonna colonna(const char *nome, const char *tipo, const char *tag = nullptr)
{
    using Record = typename TipoMembro<decltype(Membro)>::Classe;
    return {nome,
            tipo,
            [](Istruzione &istruzione, int posizione, const DBObject &oggetto) {
                istruzione.lega(posizione, static_cast<const Record &>(oggetto).*Membro);
            },
            [](DBObject &oggetto, const Riga &riga, int indice) {
                riga.leggi(indice, static_cast<Record &>(oggetto).*Membro);
            },
            [](const DBObject &oggetto, const Riga &riga, int indice) {
                return riga.isUguale(indice, static_cast<const Record &>(oggetto).*Membro);
            },
            tag,
            [](DBObject &oggetto, const ElementoXML &xml, const char *figlio) {
                leggiFiglio(xml, figlio, static_cast<Record &>(oggetto).*Membro);
            }};
}

/// The column of a value with a rule of its own, written and read by two member functions:
/// colonna<&Articolo::getPasso, &Articolo::setPasso>("step", "FLOAT", "ste").
template<auto Scrivi, auto Leggi>
constexpr Colonna colonna(const char *nome, const char *tipo, const char *tag = nullptr)
{
    using Record = typename TipoMembro<decltype(Leggi)>::Classe;
    using Valore = typename TipoMembro<decltype(Leggi)>::Argomento;
    return {nome,
            tipo,
            [](Istruzione &istruzione, int posizione, const DBObject &oggetto) {
                istruzione.lega(posizione, (static_cast<const Record &>(oggetto).*Scrivi)());
            },
            [](DBObject &oggetto, const Riga &riga, int indice) {
                Valore valore{};
                riga.leggi(indice, valore);
                (static_cast<Record &>(oggetto).*Leggi)(valore);
            },
            [](const DBObject &oggetto, const Riga &riga, int indice) {
                return riga.isUguale(indice, (static_cast<const Record &>(oggetto).*Scrivi)());
            },
            tag,
            [](DBObject &oggetto, const ElementoXML &xml, const char *figlio) {
                Valore valore{};
                leggiFiglio(xml, figlio, valore);
                (static_cast<Record &>(oggetto).*Leggi)(valore);
            }};
}

/// A column that only older databases have filled: written as 0. Who still needs its old value reads it from the row.
constexpr Colonna colonnaDisusata(const char *nome, const char *tipo)
{
    return {nome, tipo, [](Istruzione &istruzione, int posizione, const DBObject &) { istruzione.lega(posizione, 0); },
            [](DBObject &, const Riga &, int) {}};
}

/// A column that no save touches. Who writes it does so by a statement of his own.
template<auto Membro>
constexpr Colonna colonnaSoloLetta(const char *nome, const char *tipo)
{
    Colonna letta = colonna<Membro>(nome, tipo);
    letta.lega = nullptr;
    return letta;
}

/// The same for a column that no record reads either.
constexpr Colonna colonnaIntatta(const char *nome, const char *tipo)
{
    return {nome, tipo, nullptr, nullptr};
}

/// The stored form of a record class: from its one list of columns come CREATE, INSERT, UPDATE, binding and reading.
/// Every table begins with id and ts, which the list leaves out.
class Tabella
{
public:
    Tabella(const char *nome, std::span<const Colonna> colonne);

    const QString &nome() const { return m_nome; }
    std::span<const Colonna> colonne() const { return m_colonne; }

    /// The parenthesised column list of CREATE TABLE.
    QString getQueryTabella() const;
    const QString &getQueryInsert() const { return m_insert; }
    const QString &getQueryUpdate() const { return m_update; }

    /// Binds the fields from a position on; answers the position after the last one.
    int lega(Istruzione &istruzione, int posizione, const DBObject &oggetto) const;
    /// Fills the fields whose columns the row has.
    void leggi(DBObject &oggetto, const Riga &riga) const;
    /// Fills the fields that have a tag; a missing element empties its field.
    void leggi(DBObject &oggetto, const ElementoXML &xml) const;
    /// Whether a save of the record would leave the row as it is, but for its id and time.
    bool isUguale(const DBObject &oggetto, const Riga &riga) const;

private:
    QString m_nome;
    std::span<const Colonna> m_colonne;
    QString m_insert;
    QString m_update;
};
