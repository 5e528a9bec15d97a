#pragma once

#include "database/Istruzione.h"

#include <span>

class DBObject;

/// One stored field of a record: its column, and how its value goes out and comes back.
struct Colonna
{
    const char *nome;
    const char *tipo; ///< as CREATE TABLE declares it, with a default when it has one
    void (*lega)(Istruzione &istruzione, int posizione, const DBObject &oggetto);
    void (*leggi)(DBObject &oggetto, const Riga &riga, int colonna);
    bool (*isUguale)(const DBObject &oggetto, const Riga &riga, int colonna) = nullptr; ///< none: can't tell
};

template<class Membro>
struct TipoMembro;
template<class Record, class Campo>
struct TipoMembro<Campo Record::*>
{
    using Classe = Record;
};

/// The column of a member: colonna<&Listino::m_prezzo>("prezzo", "DOUBLE").
template<auto Membro>
constexpr Colonna colonna(const char *nome, const char *tipo)
{
    using Record = typename TipoMembro<decltype(Membro)>::Classe;
    return {nome, tipo,
            [](Istruzione &istruzione, int posizione, const DBObject &oggetto) {
                istruzione.lega(posizione, static_cast<const Record &>(oggetto).*Membro);
            },
            [](DBObject &oggetto, const Riga &riga, int indice) {
                riga.leggi(indice, static_cast<Record &>(oggetto).*Membro);
            },
            [](const DBObject &oggetto, const Riga &riga, int indice) {
                return riga.isUguale(indice, static_cast<const Record &>(oggetto).*Membro);
            }};
}

/// The column of a value with a rule of its own, written and read by two member functions:
/// colonna<&Articolo::getPasso, &Articolo::setPasso>("step", "FLOAT").
template<auto Scrivi, auto Leggi>
constexpr Colonna colonna(const char *nome, const char *tipo)
{
    return {nome, tipo,
            [](Istruzione &istruzione, int posizione, const DBObject &oggetto) {
                using Record = typename TipoMembro<decltype(Leggi)>::Classe;
                istruzione.lega(posizione, (static_cast<const Record &>(oggetto).*Scrivi)());
            },
            [](DBObject &oggetto, const Riga &riga, int indice) {
                using Record = typename TipoMembro<decltype(Leggi)>::Classe;
                []<class Classe, class Valore>(Record &record, void (Classe::*scrivi)(Valore), const Riga &r, int i) {
                    std::decay_t<Valore> valore{};
                    r.leggi(i, valore);
                    (record.*scrivi)(valore);
                }(static_cast<Record &>(oggetto), Leggi, riga, indice);
            },
            [](const DBObject &oggetto, const Riga &riga, int indice) {
                using Record = typename TipoMembro<decltype(Leggi)>::Classe;
                return riga.isUguale(indice, (static_cast<const Record &>(oggetto).*Scrivi)());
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
    /// Whether a save of the record would leave the row as it is, but for its id and time.
    bool isUguale(const DBObject &oggetto, const Riga &riga) const;

private:
    QString m_nome;
    std::span<const Colonna> m_colonne;
    QString m_insert;
    QString m_update;
};
