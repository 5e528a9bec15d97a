// The customer list, opened and searched, beside SQLite alone that finds the same rows and reads what the list shows.
#include "control/clienti/Clienti.h"
#include "CasaProva.h"
#include "ClientiMisura.h"
#include "Misura.h"
#include "common/preferenze/Preferenze.h"
#include "common/preferenze/PreferenzeStatiche.h"
#include "objects/ResolverCatalogo.h"

#include <QCoreApplication>

#include <sqlite3.h>

using namespace Qt::StringLiterals;

// Limits only our side; the bare query reads all the rows it finds.
static constexpr int RIGHE_IN_VISTA = 20;

/// Runs a query and touches every value of it.
static size_t leggi(sqlite3 *database, const QByteArray &sql)
{
    sqlite3_stmt *istruzione = nullptr;
    sqlite3_prepare_v2(database, sql.constData(), -1, &istruzione, nullptr);
    size_t byte = 0;
    while (sqlite3_step(istruzione) == SQLITE_ROW) {
        // Every value is converted to text and walked to its end. The columns must not hold NULL,
        // for which SQLite returns a null pointer that strlen cannot take.
        for (int i = 0; i < sqlite3_column_count(istruzione); ++i)
            byte += strlen(reinterpret_cast<const char *>(sqlite3_column_text(istruzione, i)));
    }
    sqlite3_finalize(istruzione);
    return byte;
}

struct Caso
{
    const char *nome;
    const char *ordinamento;
    const char *testo;
    bool isSoloSospesi;
    const char *condizione; ///< the same in SQL
    // The query appends COLLATE NOCASE, which applies to the last column alone; a column before it
    // has to bring its own, as comune does.
    const char *ordine;
};

// Text and condition have to find the same rows. The quote in "dell'o" is therefore doubled in the
// SQL, but not in what is typed.
static constexpr Caso CASI[] = {
    {"20,000 customers listed", "", "", false, "1", "denominazione"},
    {"  a letter typed", "", "r", false, "denominazione LIKE '%r%'", "denominazione"},
    {"  a name typed", "", "dell'o", false, "denominazione LIKE '%dell''o%'", "denominazione"},
    {"  by town", "com", "", false, "1", "comune COLLATE NOCASE, denominazione"},
    {"  a town typed", "com", "rom", false, "comune LIKE '%rom%'", "comune COLLATE NOCASE, denominazione"},
    {"  open balances only", "", "", true,
     "id IN (SELECT soggetto FROM sospesi GROUP BY soggetto HAVING ABS(SUM(totale) - SUM(saldato)) > 0.01)",
     "denominazione"},
};

static void misuraCasi(sqlite3 *database)
{
    // Each case sets all three choices, so nothing remains from the case before, and does so
    // outside the measured time.
    for (const Caso &caso : CASI) {
        Clienti::setOrdinamento(QString::fromLatin1(caso.ordinamento));
        Clienti::setTestoRicerca(QString::fromLatin1(caso.testo));
        Clienti::setSoloSospesi(caso.isSoloSospesi);
        const double nostro = mediana([] {
            Clienti::caricaClienti();
            // Fewer rows than fit in view, or none, are read up to their end.
            for (qsizetype i = 0; i < qMin(Clienti::getClienti()->size(), qsizetype(RIGHE_IN_VISTA)); ++i)
                Clienti::getClienti()->getCliente(i);
        });
        // IN_ELENCO is the application's own condition, so both sides leave out the same
        // customers. The case's condition follows an AND without parentheses: one with an OR would
        // need its own.
        const QByteArray sql = "SELECT id, denominazione, indirizzo, comune FROM soggetti WHERE "
                               + QByteArray(Soggetto::IN_ELENCO) + " AND " + caso.condizione + " ORDER BY "
                               + caso.ordine + " COLLATE NOCASE";
        const double nudo = mediana([&] { leggi(database, sql); });
        Cifra(caso.nome, nostro).accanto("SQLite alone", nudo).entro(50);
    }
}

int main(int argc, char *argv[])
{
    const CasaProva casa;
    const QCoreApplication applicazione(argc, argv);
    PreferenzeStatiche::inizializza(PreferenzeStatiche::MOTIVO_CAMBIO_ACCOUNT);
    ResolverCatalogo &resolver = ResolverCatalogo::getInstance();
    resolver.inizializza();

    // Saved before the second connection opens, which can only read.
    ClientiMisura::salva(0, 20'000);
    sqlite3 *database = nullptr;
    sqlite3_open_v2(resolver.getFileDatabase().toUtf8().constData(), &database, SQLITE_OPEN_READONLY, nullptr);
    misuraCasi(database);
    sqlite3_close(database);
}
