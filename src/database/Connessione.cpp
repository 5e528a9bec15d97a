#include "database/Connessione.h"

#include "common/HelperNumber.h"
#include "common/testi/M.h"
#include "database/ErroreDatabase.h"
#include "database/Tabella.h"

#include <QCoreApplication>
#include <QFile>
#include <QThread>

#include <sqlite3.h>

#include <algorithm>
#include <atomic>
#include <cstring>

using namespace Qt::StringLiterals;

namespace {
// Statements with values written into their text would fill the memory otherwise.
constexpr int PREPARATE_MASSIME = 400;
constexpr int ATTESA_MASSIMA = 5000; // milliseconds, for a locked file

template<class Funzione>
auto conErrori(Funzione &&funzione)
{
    try {
        return funzione();
    } catch (const SQLite::Exception &eccezione) {
        throw ErroreDatabase(eccezione);
    }
}

/// How often a connection that may write has found its file locked.
std::atomic<unsigned> s_atteseScrittori;

int attendiFile(void *, int volte)
{
    constexpr int PAUSA = 5;
    ++s_atteseScrittori;
    sqlite3_sleep(PAUSA);
    return volte * PAUSA < ATTESA_MASSIMA;
}

/// What the user reads: where he can do something about it, that comes first.
QString getTesto(const SQLite::Exception &eccezione)
{
    constexpr int SENZA_SPAZIO[] = {SQLITE_FULL, SQLITE_IOERR_WRITE, SQLITE_IOERR_FSYNC, SQLITE_IOERR_TRUNCATE,
                                    SQLITE_IOERR_SHMSIZE};
    const int codice = eccezione.getExtendedErrorCode();
    const QString causa = QString::fromUtf8(eccezione.what());
    if (!qApp || QThread::currentThread() != qApp->thread()) // who alone may ask for texts
        return causa;
    if (ErroreDatabase::isDanneggiato(codice))
        return M::m(M::DATABASE_DANNEGGIATO);
    const bool isSenzaSpazio = std::ranges::find(SENZA_SPAZIO, codice) != std::end(SENZA_SPAZIO);
    return isSenzaSpazio ? M::m(M::DATABASE_SENZA_SPAZIO) + u' ' + causa : causa;
}

bool isLettura(const QString &sql)
{
    const QStringView inizio = QStringView(sql).trimmed();
    return inizio.startsWith("SELECT"_L1, Qt::CaseInsensitive) || inizio.startsWith("PRAGMA"_L1, Qt::CaseInsensitive)
           || inizio.startsWith("EXPLAIN"_L1, Qt::CaseInsensitive);
}
} // namespace

ErroreDatabase::ErroreDatabase(const SQLite::Exception &eccezione)
    : Errore(getTesto(eccezione), eccezione.getExtendedErrorCode())
{ }

bool ErroreDatabase::isDanneggiato(int numero)
{
    const int codice = numero & 0xFF; // without what the extended ones add
    return codice == SQLITE_CORRUPT || codice == SQLITE_NOTADB;
}

bool ErroreDatabase::isIdOccupato() const
{
    return numero() == SQLITE_CONSTRAINT_PRIMARYKEY || numero() == SQLITE_CONSTRAINT_ROWID;
}

int Riga::getIndice(const char *nome) const
{
    for (int colonna = 0; colonna < getNumeroColonne(); ++colonna) {
        if (qstricmp(getNome(colonna), nome) == 0)
            return colonna;
    }
    return -1;
}

bool Riga::isNullo(int colonna) const
{
    return m_istruzione.isColumnNull(colonna);
}

QString Riga::getTesto(int colonna) const
{
    const SQLite::Column valore = m_istruzione.getColumn(colonna);
    if (valore.isFloat())
        return HelperNumber::getTesto(valore.getDouble());
    const int lunghezza = valore.getBytes(); // most texts are empty, and so is NULL
    return lunghezza == 0 ? u""_s : QString::fromUtf8(valore.getText(), lunghezza);
}

bool Riga::isTesto(int colonna, const QString &testo) const
{
    const SQLite::Column valore = m_istruzione.getColumn(colonna);
    if (valore.isFloat() || valore.isNull())
        return getTesto(colonna) == testo;
    const char *inizio = valore.getText();
    return QAnyStringView::equal(QUtf8StringView(inizio, valore.getBytes()), testo);
}

double Riga::getNumero(int colonna) const
{
    return m_istruzione.getColumn(colonna).getDouble();
}

qint64 Riga::getIntero(int colonna) const
{
    return m_istruzione.getColumn(colonna).getInt64();
}

bool Riga::getLogico(int colonna) const
{
    const SQLite::Column valore = m_istruzione.getColumn(colonna);
    return valore.isText() ? std::strcmp(valore.getText(), "1") == 0 : valore.getDouble() == 1;
}

const std::vector<int> &Riga::getPosizioni(const Tabella &tabella) const
{
    if (m_tabella != &tabella || int(m_posizioni.size()) != int(tabella.colonne().size())) {
        m_posizioni.clear();
        for (const Colonna &colonna : tabella.colonne())
            m_posizioni.push_back(getIndice(colonna.nome));
        m_tabella = &tabella;
    }
    return m_posizioni;
}

Istruzione::Istruzione(std::shared_ptr<Preparata> preparata)
    : m(preparata.get(), [preparata](Preparata *p) {
          p->istruzione.tryReset();
          p->isLibera = true;
      })
{
    m->isLibera = false;
}

void Istruzione::lega(int posizione, const Valore &valore)
{
    std::visit(
        [&](const auto &contenuto) {
            if constexpr (std::is_same_v<std::decay_t<decltype(contenuto)>, std::monostate>)
                lega(posizione, nullptr);
            else
                lega(posizione, contenuto);
        },
        valore.contenuto());
}

void Istruzione::lega(const Valori &valori)
{
    conErrori([&] {
        for (int posizione = 0; posizione < valori.size(); ++posizione)
            lega(posizione + 1, valori[posizione]);
    });
}

bool Istruzione::avanza()
{
    return conErrori([&] {
        if (!m->isScrittura)
            return m->istruzione.executeStep();
        // The engine's own count is that of the last statement that changed rows, whichever it was.
        const int prima = m->database.getTotalChanges();
        const bool isRiga = m->istruzione.executeStep();
        m->cambiate = m->database.getTotalChanges() == prima ? 0 : m->database.getChanges();
        return isRiga;
    });
}

Connessione::Connessione(const QString &file, Modo modo)
    : m_database(conErrori([&] {
          // Else each piece of memory is counted under a lock, and nobody asks for the count.
          [[maybe_unused]] static const int senzaConto = sqlite3_config(SQLITE_CONFIG_MEMSTATUS, 0);
          const int accesso = modo == Modo::Crea ? SQLite::OPEN_READWRITE | SQLite::OPEN_CREATE : SQLite::OPEN_READONLY;
          return SQLite::Database(file.toStdString(), accesso | SQLite::OPEN_NOMUTEX, ATTESA_MASSIMA);
      }))
{
    if (modo == Modo::Crea)
        sqlite3_busy_handler(m_database.getHandle(), &attendiFile, nullptr);
}

bool Connessione::copia(const QString &database, const QString &destinazione)
{
    Connessione lettore(database, Modo::SolaLettura);
    lettore.esegui(u"PRAGMA synchronous = OFF"_s); // the lock would be held until the disk has the copy
    unsigned attese = s_atteseScrittori;
    const auto isAtteso = [](void *prima) -> int { return *static_cast<unsigned *>(prima) != s_atteseScrittori; };
    sqlite3_progress_handler(lettore.m_database.getHandle(), 1000, isAtteso, &attese);
    try {
        lettore.esegui(u"VACUUM INTO ?"_s, {destinazione});
        return true;
    } catch (const ErroreDatabase &errore) {
        QFile::remove(destinazione);
        if (errore.numero() == SQLITE_INTERRUPT)
            return false;
        throw;
    }
}

Istruzione Connessione::prepara(const QString &sql)
{
    const std::shared_ptr<Istruzione::Preparata> preparata = m_preparate.value(sql);
    const bool isScrittura = preparata ? preparata->isScrittura : !isLettura(sql);
    if (isScrittura && m_primaDiScrivere)
        m_primaDiScrivere(); // may prepare statements of its own
    if (preparata && preparata->isLibera)
        return Istruzione(preparata);
    // Either new, or in use by a caller further up: that one keeps its own.
    const auto nuova =
        conErrori([&] { return std::make_shared<Istruzione::Preparata>(m_database, sql.toStdString(), isScrittura); });
    if (!preparata) {
        if (m_preparate.size() >= PREPARATE_MASSIME)
            m_preparate.clear();
        m_preparate.insert(sql, nuova);
    }
    return Istruzione(nuova);
}

int Connessione::esegui(const QString &sql, const Valori &valori)
{
    Istruzione istruzione = prepara(sql);
    istruzione.lega(valori);
    while (istruzione.avanza()) { }
    return istruzione.getRigheCambiate();
}

void Connessione::setMemoria(Memoria memoria)
{
    esegui(u"PRAGMA cache_size = -%1"_s.arg(int(memoria) * 1024));
}

void Connessione::creaTabella(const QString &nome, const QString &colonne)
{
    esegui("CREATE TABLE "_L1 + nome + u' ' + colonne);
}

bool Connessione::isInTransazione()
{
    return sqlite3_get_autocommit(m_database.getHandle()) == 0;
}

bool Connessione::isOggettoEsistente(const QString &tipo, const QString &nome)
{
    Istruzione ricerca = prepara(u"SELECT 1 FROM sqlite_master WHERE type = ? AND name = ? COLLATE NOCASE"_s);
    ricerca.lega({tipo, nome});
    return ricerca.avanza();
}

QStringList Connessione::getColonne(const QString &tabella)
{
    Istruzione elenco = prepara(u"SELECT name FROM pragma_table_info(?)"_s);
    elenco.lega({tabella});
    QStringList nomi;
    while (elenco.avanza())
        nomi.append(elenco.riga().getTesto(0));
    return nomi;
}
