#pragma once

#include "database/Valore.h"

#include <SQLiteCpp/Statement.h>

#include <memory>
#include <vector>

class Tabella;

/// The row on which a statement stands. NULL reads as "", 0 or false; a number reads as its shortest text.
class Riga
{
public:
    explicit Riga(SQLite::Statement &istruzione) : m_istruzione(istruzione) { }

    int getNumeroColonne() const { return m_istruzione.getColumnCount(); }
    const char *getNome(int colonna) const { return m_istruzione.getColumnName(colonna); }
    /// -1 when the row has no such column.
    int getIndice(const char *nome) const;

    bool isNullo(int colonna) const;
    QString getTesto(int colonna) const;
    double getNumero(int colonna) const;
    qint64 getIntero(int colonna) const;
    /// Only 1 and "1" are true.
    bool getLogico(int colonna) const;

    QString getTesto(const char *nome) const { return daNome(nome, &Riga::getTesto); }
    double getNumero(const char *nome) const { return daNome(nome, &Riga::getNumero); }
    qint64 getIntero(const char *nome) const { return daNome(nome, &Riga::getIntero); }
    bool getLogico(const char *nome) const { return daNome(nome, &Riga::getLogico); }

    void leggi(int colonna, QString &valore) const { valore = getTesto(colonna); }
    void leggi(int colonna, double &valore) const { valore = getNumero(colonna); }
    void leggi(int colonna, qint64 &valore) const { valore = getIntero(colonna); }
    void leggi(int colonna, int &valore) const { valore = int(getIntero(colonna)); }
    void leggi(int colonna, uint &valore) const { valore = uint(getIntero(colonna)); }
    void leggi(int colonna, bool &valore) const { valore = getLogico(colonna); }
    template<int N>
    void leggi(int colonna, Testo<N> &valore) const
    {
        valore = getTesto(colonna);
    }

    template<class T>
    bool isUguale(int colonna, const T &valore) const
    {
        if constexpr (std::is_convertible_v<T, const QString &>) {
            return isTesto(colonna, valore);
        } else {
            T letto{};
            leggi(colonna, letto);
            return letto == valore;
        }
    }

    /// Where each column of the table stands in this row, -1 for the missing ones. Found once a statement.
    const std::vector<int> &getPosizioni(const Tabella &tabella) const;

private:
    template<class T>
    T daNome(const char *nome, T (Riga::*lettore)(int) const) const
    {
        const int colonna = getIndice(nome);
        return colonna < 0 ? T() : (this->*lettore)(colonna);
    }
    bool isTesto(int colonna, const QString &testo) const;

    SQLite::Statement &m_istruzione;
    mutable const Tabella *m_tabella = nullptr;
    mutable std::vector<int> m_posizioni;
};

/// A prepared statement in use. When the last copy goes it is free for the next caller with the same text.
class Istruzione
{
public:
    struct Preparata
    {
        SQLite::Database &database;
        SQLite::Statement istruzione;
        Riga riga;
        bool isScrittura;
        bool isLibera = false;
        int cambiate = 0;

        Preparata(SQLite::Database &database, const std::string &sql, bool isScrittura)
            : database(database), istruzione(database, sql), riga(istruzione), isScrittura(isScrittura)
        { }
    };

    explicit Istruzione(std::shared_ptr<Preparata> preparata);

    // Positions are counted from 1.
    void lega(int posizione, const QString &valore) { m->istruzione.bind(posizione, valore.toStdString()); }
    void lega(int posizione, double valore) { m->istruzione.bind(posizione, valore); }
    void lega(int posizione, qint64 valore) { m->istruzione.bind(posizione, int64_t(valore)); }
    void lega(int posizione, int valore) { m->istruzione.bind(posizione, valore); }
    void lega(int posizione, uint valore) { lega(posizione, qint64(valore)); }
    void lega(int posizione, bool valore) { m->istruzione.bind(posizione, int(valore)); }
    void lega(int posizione, std::nullptr_t) { m->istruzione.bind(posizione); }
    template<int N>
    void lega(int posizione, const Testo<N> &valore)
    {
        lega(posizione, valore.valore());
    }
    void lega(int posizione, const Valore &valore);
    void lega(const Valori &valori);

    /// Goes to the next row, or runs a statement without rows; false at the end. Throws ErroreDatabase.
    bool avanza();
    const Riga &riga() const { return m->riga; }
    /// Whether the statement answers with rows, even when there are none.
    bool isRighe() const { return m->istruzione.getColumnCount() > 0; }
    /// By the last step; 0 for statements that change the schema.
    int getRigheCambiate() const { return m->cambiate; }
    /// Makes it ready to run again with new values.
    void ricomincia() { m->istruzione.tryReset(); }

private:
    std::shared_ptr<Preparata> m;
};
