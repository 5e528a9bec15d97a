// The customer list, opened and searched, beside SQLite alone that finds the same rows and reads what the list shows.
#include "control/clienti/Clienti.h"
#include "common/preferenze/Preferenze.h"
#include "common/preferenze/PreferenzeStatiche.h"
#include "objects/ResolverCatalogo.h"
#include "objects/clienti/Soggetto.h"
#include "objects/clienti/Sospeso.h"

#include <QCoreApplication>
#include <QElapsedTimer>
#include <QTemporaryDir>

#include <sqlite3.h>

using namespace Qt::StringLiterals;

static constexpr int SEDI = 2;
static constexpr int SOSPESI = 3;
static constexpr int RIGHE_IN_VISTA = 20;
static constexpr int VOLTE = 9;

/// The middle one of several runs, in milliseconds.
template<typename Lavoro>
static double misura(Lavoro lavoro)
{
    QList<double> tempi;
    for (int i = 0; i < VOLTE; ++i) {
        QElapsedTimer tempo;
        tempo.start();
        lavoro();
        tempi.append(double(tempo.nsecsElapsed()) / 1e6);
    }
    std::nth_element(tempi.begin(), tempi.begin() + VOLTE / 2, tempi.end());
    return tempi.at(VOLTE / 2);
}

static std::shared_ptr<Soggetto> nuovo(int numero)
{
    static const QStringList nomi{u"Rossi"_s, u"Bianchi"_s, u"Esposito"_s, u"Ferrari"_s, u"Dell'Orto"_s, u"Greco"_s};
    static const QStringList comuni{u"Napoli"_s, u"Roma"_s, u"Milano"_s, u"Torino"_s, u"Bari"_s};
    const QString testo = QString::number(numero * 7919 % 100'003);
    const auto soggetto = std::make_shared<Soggetto>();
    soggetto->setDenominazione(nomi.at(numero % nomi.size()) + u' ' + testo + " S.r.l."_L1);
    soggetto->setIndirizzo("Via Giuseppe Garibaldi "_L1 + testo);
    soggetto->setComune(comuni.at(numero % comuni.size()) + u' ' + testo);
    soggetto->setCap(testo);
    soggetto->setProvincia(u"NA"_s);
    soggetto->setPartitaIva(u"0123456"_s + testo);
    soggetto->setTelefono(u"081 1234567"_s);
    soggetto->setEmail("cliente"_L1 + testo + "@example.it"_L1);
    soggetto->setNote(u"Consegna solo al mattino, dal cortile."_s);
    soggetto->setCodice(u'C' + testo);
    return soggetto;
}

static void salvaClienti(int da, int a)
{
    Transazioni::Punto punto(ResolverGenerico::getInstance().getTransazioni());
    for (int numero = da; numero < a; ++numero) {
        const auto cliente = nuovo(numero);
        ListaDi<Soggetto> sedi;
        for (int i = 0; i < SEDI; ++i)
            sedi.append(nuovo(numero + i));
        ListaDi<Sospeso> sospesi;
        for (int i = 0; i < SOSPESI; ++i) {
            sospesi.append(std::make_shared<Sospeso>());
            sospesi.last()->setImporto(numero % 4 == 0 ? 100 : 0);
        }
        cliente->setSediAggiuntive(sedi);
        cliente->setSospesi(sospesi);
        cliente->salva();
    }
    punto.conferma();
}

/// Runs a query and touches every value of it.
static size_t leggi(sqlite3 *database, const QByteArray &sql)
{
    sqlite3_stmt *istruzione = nullptr;
    sqlite3_prepare_v2(database, sql.constData(), -1, &istruzione, nullptr);
    size_t byte = 0;
    while (sqlite3_step(istruzione) == SQLITE_ROW) {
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
    const char *ordine;
};

static constexpr Caso CASI[] = {
    {"opened", "", "", false, "1", "denominazione"},
    {"a letter typed", "", "r", false, "denominazione LIKE '%r%'", "denominazione"},
    {"a name typed", "", "dell'o", false, "denominazione LIKE '%dell''o%'", "denominazione"},
    {"opened by town", "com", "", false, "1", "comune COLLATE NOCASE, denominazione"},
    {"a town typed", "com", "rom", false, "comune LIKE '%rom%'", "comune COLLATE NOCASE, denominazione"},
    {"open balances only", "", "", true,
     "id IN (SELECT soggetto FROM sospesi GROUP BY soggetto HAVING ABS(SUM(totale) - SUM(saldato)) > 0.01)",
     "denominazione"},
};

static void misuraCasi(sqlite3 *database)
{
    for (const Caso &caso : CASI) {
        Clienti::setOrdinamento(QString::fromLatin1(caso.ordinamento));
        Clienti::setTestoRicerca(QString::fromLatin1(caso.testo));
        Clienti::setSoloSospesi(caso.isSoloSospesi);
        const double nostro = misura([] {
            Clienti::caricaClienti();
            for (qsizetype i = 0; i < qMin(Clienti::getClienti()->size(), qsizetype(RIGHE_IN_VISTA)); ++i)
                Clienti::getClienti()->getCliente(i);
        });
        const QByteArray sql = "SELECT id, denominazione, indirizzo, comune FROM soggetti WHERE "
                               + QByteArray(Soggetto::IN_ELENCO) + " AND " + caso.condizione + " ORDER BY "
                               + caso.ordine + " COLLATE NOCASE";
        const double nudo = misura([&] { leggi(database, sql); });
        printf("  %-18s %6d found %7.1f ms, SQLite alone %7.1f ms, ratio %.2f\n", caso.nome,
               int(Clienti::getClienti()->size()), nostro, nudo, nostro / nudo);
    }
}

int main(int argc, char *argv[])
{
    const QTemporaryDir casa;
    qputenv("HOME", casa.path().toUtf8());
    qputenv("XDG_DATA_HOME", casa.path().toUtf8());
    const QCoreApplication applicazione(argc, argv);
    PreferenzeStatiche::inizializza(PreferenzeStatiche::MOTIVO_CAMBIO_ACCOUNT);
    ResolverCatalogo &resolver = ResolverCatalogo::getInstance();
    resolver.inizializza();

    int salvati = 0;
    for (const int clienti : {10'000, 20'000}) {
        salvaClienti(std::exchange(salvati, clienti), clienti);
        printf("%d customers with %d branches and %d open items each\n", clienti, SEDI, SOSPESI);
        sqlite3 *database = nullptr;
        sqlite3_open_v2(resolver.getFileDatabase().toUtf8().constData(), &database, SQLITE_OPEN_READONLY, nullptr);
        misuraCasi(database);
        sqlite3_close(database);
    }
}
