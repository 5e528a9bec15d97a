// The list of 5,000 signed orders, beside SQLite alone that reads the same columns.
#include "CasaProva.h"
#include "Misura.h"
#include "OrdineProva.h"
#include "control/descrizioni/GestoreDescrizioni.h"
#include "control/ordini/Ordini.h"
#include "objects/CatalogoProva.h"
#include "objects/ordini/StatoDescriptor.h"

#include <QCoreApplication>

#include <sqlite3.h>

using namespace Qt::StringLiterals;

static constexpr int ORDINI = 5'000;
static constexpr int RIGHE_IN_VISTA = 20;

static void riempi()
{
    Transazioni::Punto punto(ResolverGenerico::getInstance().getTransazioni());
    const auto articolo = OrdineProva::articolo(u"A"_s, 10);
    const auto cliente = OrdineProva::cliente();
    for (int i = 0; i < ORDINI; ++i) {
        const auto ordine = OrdineProva::ordine({OrdineProva::riga(articolo, 1 + i % 9)}, cliente);
        ordine->setNumeroOrdine(i + 1);
        ordine->setData(ordine->getData() - i * 7'919 % ORDINI * 3'600'000LL);
        ordine->setStato(i % 50 == 0 ? u"C"_s : u"I"_s);
        ordine->setStato3(i % 3 == 0 ? uR"({"s":"E","t":"%1"})"_s.arg(i) : u""_s);
        ordine->setNota(u"Consegna al mattino"_s);
        ordine->setFirma1(QString(15'000, u'f'));
        ordine->setFirma2(QString(15'000, u'g'));
        ordine->salva();
    }
    punto.conferma();
}

static double misuraNudo(const QString &colonne)
{
    sqlite3 *database = nullptr;
    sqlite3_open(qPrintable(ResolverGenerico::getInstance().getFileDatabase()), &database);
    const QByteArray sql = "SELECT " + colonne.toUtf8() + " FROM ordini ORDER BY data DESC";
    const double tempo = mediana([&] {
        sqlite3_stmt *istruzione = nullptr;
        sqlite3_prepare_v2(database, sql.constData(), -1, &istruzione, nullptr);
        while (sqlite3_step(istruzione) == SQLITE_ROW) {
            for (int i = 0; i < sqlite3_column_count(istruzione); ++i)
                sqlite3_column_text(istruzione, i);
        }
        sqlite3_finalize(istruzione);
    });
    sqlite3_close(database);
    return tempo;
}

int main(int argc, char **argv)
{
    const CasaProva casa;
    const QCoreApplication applicazione(argc, argv);
    apriCatalogoNuovo();
    riempi();

    const double elenco = mediana([] {
        for (const QString &id : Ordini::getIdOrdini().first(RIGHE_IN_VISTA))
            GestoreDescrizioni::interpretaOrdine(*Ordini::getFromId(id));
    });
    const double nudo = misuraNudo(Ordine::getColonneSenzaFirme());
    Cifra("5,000 signed orders listed", elenco);
    Cifra("  all of them read", mediana([] { Ordini::getOrdini(); })).accanto("SQLite alone", nudo).entro(30);
    Cifra("  their totals", mediana([] { Ordini::getDescrizioneTotale(true); }));
    Cifra("  their states with counts", mediana([] { Ordini::getStatiPossibili(); }));
    Cifra("  those that wait to be sent", mediana([] { Ordini::getOrdiniDaInviare(); }));
}
