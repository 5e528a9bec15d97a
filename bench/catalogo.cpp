// The catalogue below its screen: lists with the captions and pictures of their first tiles, for an open order whose
// customer has discounts. Beside each stands the same question as one grouped statement that returns every column.
#include "CasaProva.h"
#include "CatalogoMisura.h"
#include "ClientiMisura.h"
#include "Misura.h"
#include "common/preferenze/Preferenze.h"
#include "common/preferenze/PreferenzeStatiche.h"
#include "common/testi/M.h"
#include "common/testi/MCatalogo.h"
#include "control/articoli/Articoli.h"
#include "control/articoli/ArticoliOrdinamento.h"
#include "control/articoli/GestoreCategorie.h"
#include "control/descrizioni/GestoreDescrizioni.h"
#include "control/immagini/GestoreImmaginiArticoli.h"
#include "control/ordini/Ordini.h"
#include "objects/ResolverCatalogo.h"
#include "objects/articoli/ImageDescriptor.h"

#include <QCoreApplication>

using namespace Qt::StringLiterals;

namespace {
// Has to agree with the LIMIT 24 of the bare statement, or the two times would cover different
// numbers of tiles.
constexpr int TESSERE_IN_VISTA = 24;

// Works out captions and picture addresses and drops them, as only the time counts. The range is
// cut at the end of the list, so a short or empty result is fine.
void mostra(const ElencoArticoliPtr &elenco, int prima = 0, int quante = TESSERE_IN_VISTA)
{
    for (int indice = prima; indice < std::min(elenco->size(), prima + quante); ++indice) {
        const std::shared_ptr<ImageDescriptor> tessera = elenco->at(indice);
        for (const QString &modello : {u"CATALOGO1"_s, u"[pref]"_s, u"CATALOGO1CODICE"_s, u"CATALOGO2"_s})
            GestoreDescrizioni::interpreta(modello, tessera.get());
        GestoreImmaginiArticoli::getUrlImmaginePrincipale(*tessera, true);
    }
}

void misura(const char *nome, double massimo, const QString &condizione,
            const std::function<ElencoArticoliPtr()> &chiedi,
            const QString &ordine = u"ordinamento, descrizione, codice"_s)
{
    // Our time covers the question and its first tiles together.
    const double nostro = mediana([&] { mostra(chiedi()); });
    const double nudo = mediana([&] {
        // Condition and order go into one arg call, which fills both in a single pass. Chained
        // calls would also search the inserted condition for markers, and '%8000000054321%' begins
        // like one.
        ResolverGenerico::getInstance().perOgniRiga(
            u"SELECT articoli.*, MIN(t.prezzo) FROM articoli LEFT JOIN (SELECT articolo, prezzo FROM listini WHERE "
            "quantita = 0 AND codice = 'L2') AS t ON t.articolo = articoli.id WHERE nascosto = 0 AND (%1) "
            "GROUP BY articoli.id ORDER BY %2 LIMIT 24"_s.arg(condizione, ordine),
            {}, [](const Riga &) {});
    });
    Cifra(nome, nostro).accanto("one bare statement", nudo).entro(massimo);
}

// Marks the list outdated before loading, because the median asks for the same text several times
// and each run has to load.
ElencoArticoliPtr cerca(const QString &testo)
{
    Articoli::setTestoSenzaAggiornareArticoli(testo);
    Articoli::setListaSuperata();
    Articoli::caricaArticoli();
    return Articoli::getArticoli();
}
} // namespace

int main(int argc, char **argv)
{
    const CasaProva casa;
    const QCoreApplication applicazione(argc, argv);
    catalogoMisura::apri();

    // The caches are emptied inside the measured function, so every run pays for filling them.
    misura("100,000 articles listed, caches empty", 100, u"1"_s, [] {
        Articoli::svuotaCache();
        Articoli::inizializza();
        GestoreCategorie::getCategorieDescriptors();
        return cerca({});
    });
    const ElencoArticoliPtr tutti = Articoli::getArticoli();
    // Moves on by 80 before each run and shows 40, so no run meets tiles of the one before: 80 to
    // 119, then 160 to 199. From 99,000, twelve full runs fit into 100,000 articles, the last
    // starting at 99,960.
    const auto misuraPagina = [&tutti](int prima) { return mediana([&] { mostra(tutti, prima += 80, 40); }); };
    const double inizio = misuraPagina(0);
    Cifra("  40 tiles at the end", misuraPagina(99'000)).accanto("at the start", inizio);
    // In '%%1%' only the middle %1 is a marker; the outer signs stay as wildcards, giving
    // '%cotone%'.
    const QString simile = u"descrizione LIKE '%%1%' OR codice LIKE '%%1%' OR barcode = '%1'"_s;
    misura("  a text", 100, simile.arg(u"cotone"), [] { return cerca(u"cotone"_s); });
    misura("  a barcode", 50, simile.arg(u"8000000054321"), [] { return cerca(u"8000000054321"_s); });
    // The statement for a category has no condition on the text, so the barcode just searched must
    // not carry over.
    Articoli::inizializza();
    const QString categoria = u"id IN (SELECT articolo FROM categorie WHERE livello = %1 AND categoria = '%2')"_s;
    misura("  a category", 100, categoria.arg(u"1", u"Categoria 3"), [] {
        Articoli::setListaSuperata();
        GestoreCategorie::selezionaCategoriaUno(u"Categoria 3"_s, 1);
        return Articoli::getArticoli();
    });
    Cifra("  its second selector", mediana([] { GestoreCategorie::getCategorieTutte(2, {u"Categoria 3"_s}); }));
    // The id is looked up once, when the lambda is made, and stays out of the measured time.
    misura("  related articles", 50, categoria.arg(u"3", u"Categoria 999"),
           [id = Articolo::getArticoloCodice(u"ART054321"_s)->getId()] { return GestoreCategorie::getCorrelati(id); });

    // The orders that a user can choose, over the whole list and within a category.
    const auto misuraOrdinati = [&](const char *nome, Chiave scelta, const QString &ordine) {
        ArticoliOrdinamento::setOrdinamento(M::m(scelta));
        Articoli::inizializza();
        misura(
            nome, 100, u"1"_s, [] { return cerca({}); }, ordine);
        // Counts levels from 0, while selezionaCategoriaUno above and the column livello count
        // from 1: this is the same first level.
        Articoli::setCategoriaSenzaAggiornareArticoliZero(u"Categoria 3"_s, 0);
        misura(
            "    a category", 100, categoria.arg(u"1", u"Categoria 3"), [] { return cerca({}); }, ordine);
    };
    misuraOrdinati("  sorted by description", MCatalogo::ARTICOLI_ORDINAMENTO_DESCRIZIONE, u"descrizione, codice"_s);
    misuraOrdinati("  sorted by price", MCatalogo::ARTICOLI_ORDINAMENTO_PREZZO_ASC, u"MIN(t.prezzo)"_s);
    // An article may stand in several categories; MIN reduces them to one value to sort by.
    misuraOrdinati(
        "  sorted by category", MCatalogo::ARTICOLI_ORDINAMENTO_C1_DESCRIZIONE,
        u"(SELECT MIN(categoria) FROM categorie WHERE articolo = articoli.id AND livello = 1), descrizione"_s);
    // Lets the order go while the application and casa still exist.
    Ordini::setOrdine(nullptr);
}
