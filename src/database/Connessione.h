#pragma once

#include "database/Istruzione.h"

#include <SQLiteCpp/Database.h>

#include <QHash>

#include <functional>

/// An open database file. Statements stay prepared by their text. It serves one thread at a time, and takes no locks.
class Connessione
{
public:
    enum class Modo { Crea, SolaLettura };
    explicit Connessione(const QString &file, Modo modo = Modo::Crea);
    Q_DISABLE_COPY_MOVE(Connessione)

    Istruzione prepara(const QString &sql);
    /// Runs a statement to its end and answers how many rows it changed.
    int esegui(const QString &sql, const Valori &valori = {});
    /// Forgets the prepared statements, as a change of the schema asks.
    void dimenticaIstruzioni() { m_preparate.clear(); }

    /// How many MB of the file stay in memory. The lists of a large catalogue read the same pages again and again; but
    /// what a download has written waits there for its commit, one turn of the event loop.
    enum class Memoria { Letture = 48, Scarico = 8 };
    void setMemoria(Memoria memoria);

    /// Counts the rows written since the file was opened: what was read stays true while this stays the same.
    int getScritture() const { return m_database.getTotalChanges(); }
    bool isInTransazione();
    /// The columns as they stand in the statement, with their parentheses.
    void creaTabella(const QString &nome, const QString &colonne);
    bool isTabellaEsistente(const QString &nome) { return isOggettoEsistente(QStringLiteral("table"), nome); }
    bool isIndiceEsistente(const QString &nome) { return isOggettoEsistente(QStringLiteral("index"), nome); }
    QStringList getColonne(const QString &tabella);

    /// Writes a compact copy of a database as it is at one moment; for any thread. It keeps no writer waiting: when one
    /// comes it gives up, leaves no copy and answers false.
    static bool copia(const QString &database, const QString &destinazione);

    /// Called before every statement that writes.
    void setPrimaDiScrivere(std::function<void()> funzione) { m_primaDiScrivere = std::move(funzione); }

private:
    bool isOggettoEsistente(const QString &tipo, const QString &nome);

    SQLite::Database m_database;
    QHash<QString, std::shared_ptr<Istruzione::Preparata>> m_preparate;
    std::function<void()> m_primaDiScrivere;
};
