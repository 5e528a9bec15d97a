// One long order: recalculated, opened and saved, beside SQLite alone that reads and writes the same rows.
#include "CasaProva.h"
#include "Misura.h"
#include "OrdineProva.h"
#include "control/ordini/HelperDisponibilita.h"
#include "control/ordini/OrdineCorrente.h"
#include "objects/ResolverCatalogo.h"

#include <QCoreApplication>

#include <sqlite3.h>

using namespace Qt::StringLiterals;

static constexpr int ARTICOLI = 20'000;
// With five lines each, 25,000 lines lie in the table beside those that are measured.
static constexpr int ORDINI = 5'000;

static ListaDi<Articolo> salvaArchivio()
{
    // One transaction around all the saves, confirmed at the end, spares a commit for each of
    // them.
    Transazioni::Punto punto(ResolverGenerico::getInstance().getTransazioni());
    ListaDi<Articolo> articoli;
    for (int i = 0; i < ARTICOLI; ++i) {
        // The second argument runs from 1 to about 140.43: for i = 10 it is 1 + 10 / 7, about
        // 2.43. Campo1 goes from 0 to 7, and the promotions of misuraRicalcolo choose by it: 3 is
        // in both of them, 0 in neither.
        articoli.append(OrdineProva::articolo(u"A%1"_s.arg(i), 1 + i % 977 / 7.0, i % 3 ? 22 : 10,
                                              [i](Articolo &a) { a.setCampo1(QString::number(i % 8)); }));
    }
    const auto cliente = OrdineProva::cliente();
    for (int i = 0; i < ORDINI; ++i) {
        ListaDi<RigaOrdine> righe;
        for (int j = 0; j < 5; ++j)
            righe.append(OrdineProva::riga(articoli[(i * 7 + j) % ARTICOLI], 1 + j));
        const auto ordine = OrdineProva::ordine(righe, cliente);
        ordine->setNumeroOrdine(i + 1);
        // Makes the rows of the orders heavy: 40 million characters over the 5,000.
        ordine->setFirma1(QString(8000, u'x'));
        ordine->salva();
    }
    punto.conferma();
    return articoli;
}

static std::shared_ptr<Ordine> getOrdine(const ListaDi<Articolo> &articoli, int numeroRighe)
{
    ListaDi<RigaOrdine> righe;
    for (int i = 0; i < numeroRighe; ++i)
        righe.append(OrdineProva::riga(articoli[i * 3], 1 + i % 24, u"S10+Q%1+M3"_s.arg(i % 40), i % 10 == 0));
    return OrdineProva::ordine(righe);
}

static void misuraRicalcolo(const ListaDi<Articolo> &articoli)
{
    const std::pair<const char *, QString> casi[] = {
        {"plain", {}},
        {"gifts, shipping, line discount",
         u"OMAGGI_GESTIONE_NUOVA=1 SPEDIZIONE_GESTORE=SPEDIZIONE_GESTORE_PERCENTUALE "
         "GESTORE_SCONTO_RIGA=GESTORE_SCONTO_RIGA_LISTINO GESTORE_SCONTO_RIGA_LISTINO_VALORI=500=20"_s},
        {"with promotions too",
         uR"(GESTORE_SCONTO_RIGA=GESTORE_SCONTO_RIGA_CANVASS CANVASS_CAMPO_ARTICOLO=campo1 CANVASS_TIPO_IMPORTO=1 )"
         R"(CANVASS_DATI=[{"categorie":"1,2,3","sconto":"5"},{"categorie":"3,4","sconto":"2","sconto_aggiungi":"1"}])"_s},
    };
    for (const auto &[nome, preferenze] : casi) {
        OrdineProva::imposta(preferenze);
        // The order is built outside mediana, so only the recalculation is timed, over and over on
        // the same order.
        const auto misura = [&articoli](int righe) {
            const auto ordine = getOrdine(articoli, righe);
            return mediana([&] { ordine->ricalcola(false, true); });
        };
        const double mille = misura(1000);
        Cifra("1,000 lines recalculated, "_ba + nome, mille).entro(2);
        // Four times the lines should take about four times as long; much more means that the cost
        // grows faster than the order.
        Cifra("  4,000 lines", misura(4000)).accanto("1,000 lines", mille);
    }
    // Cleared so that the measures that follow run without them.
    OrdineProva::imposta(u"OMAGGI_GESTIONE_NUOVA= SPEDIZIONE_GESTORE= GESTORE_SCONTO_RIGA="_s);
}

/// What completing an order asks of the stock, while a day's orders come off it.
static void misuraScorta(const ListaDi<Articolo> &articoli)
{
    constexpr int TAGLIE = 10;
    ResolverGenerico &resolver = ResolverGenerico::getInstance();
    // Far more than is asked: 1,000 lines of at most 24 pieces make no more than 24,000, and the
    // 200 orders below add 15 pieces each, 3,000 in all.
    resolver.eseguiQueryUpdate(u"UPDATE articoli SET disponibilita = 100000"_s);
    resolver.eseguiQueryUpdate(u"UPDATE ordini SET stato = 'C' WHERE rowid <= 200"_s);
    OrdineProva::imposta(u"VINCOLA_QUANTITA_DISPONIBILE=1 DISPONIBILITA_STIMATA=1"_s);
    const auto misura = [](const std::shared_ptr<Ordine> &ordine) {
        OrdineCorrente::setOrdine(ordine);
        return mediana([&] {
            // Makes each round work out the estimate again. Otherwise only the first would pay for
            // it and the median would hide the cost.
            HelperDisponibilita::azzeraStimata();
            // A shortage would mean that the data above are wrong and that the time measures
            // something else, so the run stops.
            if (HelperDisponibilita::getEsaurito(*ordine))
                qFatal("There is enough");
        });
    };
    Cifra("1,000 lines asked of the stock", misura(getOrdine(articoli, 1000))).entro(50);

    OrdineProva::imposta(u"VARIANTI_TABELLA=1"_s);
    ListaDi<RigaOrdine> righe;
    Transazioni::Punto punto(resolver.getTransazioni());
    for (int i = 0; i < 1000; ++i) {
        const std::shared_ptr<Articolo> &articolo = articoli[i / TAGLIE];
        Variante taglia;
        taglia.setGenitore(*articolo);
        taglia.setVariante1(QString::number(i % TAGLIE));
        taglia.setDisponibilita(100);
        taglia.salva();
        righe.append(OrdineProva::riga(articolo, 1 + i % 24));
        righe.last()->setVariante1(taglia.getVariante1());
    }
    punto.conferma();
    Cifra("  of sizes", misura(OrdineProva::ordine(righe))).entro(50);
    OrdineCorrente::setOrdine(nullptr);
    OrdineProva::imposta(u"VINCOLA_QUANTITA_DISPONIBILE= DISPONIBILITA_STIMATA= VARIANTI_TABELLA="_s);
}

/// The lines of an order as SQLite's own values.
class RigheNude
{
public:
    RigheNude(const QString &file, const QString &ordine) : m_ordine(ordine.toUtf8())
    {
        sqlite3_open(file.toUtf8().constData(), &m_database);
    }
    ~RigheNude()
    {
        m_righe.clear();
        sqlite3_close(m_database);
    }

    void leggi()
    {
        m_righe.clear();
        // The LEFT JOIN keeps lines whose article is not in the archive. The article only serves
        // the order, as r.* returns the columns of the line alone.
        sqlite3_stmt *lettura =
            prepara("SELECT r.* FROM righe r LEFT JOIN articoli a ON a.id = r.articolo WHERE ordine = " + m_ordine
                    + " ORDER BY a.codice");
        while (sqlite3_step(lettura) == SQLITE_ROW) {
            std::vector<Cella> &riga = m_righe.emplace_back();
            // A column's value is valid only until the next step, so each cell owns a copy, which
            // its deleter frees.
            for (int i = 0; i < sqlite3_column_count(lettura); ++i)
                riga.emplace_back(sqlite3_value_dup(sqlite3_column_value(lettura, i)), &sqlite3_value_free);
        }
        sqlite3_finalize(lettura);
    }

    // Writes back the cells of the last leggi(), which must have run before; with no rows the
    // transaction is empty.
    void scrivi()
    {
        sqlite3_exec(m_database, "BEGIN", nullptr, nullptr, nullptr);
        sqlite3_stmt *scrittura = prepara(RigaOrdine::tabella().getQueryUpdate().toUtf8());
        ++m_momento;
        for (const std::vector<Cella> &riga : m_righe) {
            // The first parameter is a new number in each round, in place of cell 1, so the rows
            // really change. The others shift: with 5 columns, parameters 2, 3 and 4 take the
            // cells of the same index and parameter 5 takes cell 0, since 5 % 5 is 0. This relies
            // on the order of the parameters in getQueryUpdate().
            sqlite3_bind_double(scrittura, 1, m_momento);
            for (size_t i = 2; i <= riga.size(); ++i)
                sqlite3_bind_value(scrittura, int(i), riga[i % riga.size()].get());
            sqlite3_step(scrittura);
            // A statement must be reset before it can be bound and run again.
            sqlite3_reset(scrittura);
        }
        sqlite3_finalize(scrittura);
        sqlite3_exec(m_database, "COMMIT", nullptr, nullptr, nullptr);
    }

private:
    using Cella = std::unique_ptr<sqlite3_value, decltype(&sqlite3_value_free)>;

    // The caller has to finalize the statement.
    sqlite3_stmt *prepara(const QByteArray &sql)
    {
        sqlite3_stmt *istruzione = nullptr;
        sqlite3_prepare_v2(m_database, sql.constData(), -1, &istruzione, nullptr);
        return istruzione;
    }

    QByteArray m_ordine;
    sqlite3 *m_database = nullptr;
    std::vector<std::vector<Cella>> m_righe;
    // Far below 2^53, so a double still holds each step of 1 exactly.
    double m_momento = 1.7e12;
};

int main(int argc, char *argv[])
{
    // Declared first, so it is destroyed last, after the application object.
    const CasaProva casa;
    const QCoreApplication applicazione(argc, argv);
    PreferenzeStatiche::inizializza(PreferenzeStatiche::MOTIVO_CAMBIO_ACCOUNT);
    ResolverCatalogo &resolver = ResolverCatalogo::getInstance();
    resolver.inizializza();
    const ListaDi<Articolo> articoli = salvaArchivio();
    misuraRicalcolo(articoli);
    misuraScorta(articoli);

    const auto ordine = getOrdine(articoli, 1000);
    ordine->salva();
    // Each round of opening leaves a fresh copy here and each round of saving takes one away, so
    // no copy is saved twice. Saving must not have more rounds than opening, since takeLast needs
    // a list that is not empty.
    ListaDi<Ordine> aperti;
    const double apertura = mediana([&] {
        aperti.append(OrdineProva::riletto(*ordine));
        aperti.last()->ricalcola(false, true);
    });
    const double salvataggio = mediana([&] { aperti.takeLast()->salva(); });
    // Opened only now, when the order is in the file. Reading must be measured before writing,
    // which needs the cells it leaves.
    RigheNude nude(resolver.getFileDatabase(), ordine->getId());
    const double lettura = mediana([&] { nude.leggi(); });
    const double scrittura = mediana([&] { nude.scrivi(); });
    Cifra("1,000 lines opened and priced", apertura).accanto("SQLite alone", lettura);
    Cifra("1,000 lines saved", salvataggio).accanto("SQLite alone", scrittura).entroVolte(3);
}
