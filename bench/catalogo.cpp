// The catalogue below its screen: lists with the captions and pictures of their first tiles, for an open order whose
// customer has discounts. Beside each stands the same question as one grouped statement that returns every column.
#include "CasaProva.h"
#include "CatalogoMisura.h"
#include "ClientiMisura.h"
#include "common/preferenze/Preferenze.h"
#include "common/preferenze/PreferenzeStatiche.h"
#include "control/articoli/Articoli.h"
#include "control/articoli/GestoreCategorie.h"
#include "control/descrizioni/GestoreDescrizioni.h"
#include "control/immagini/GestoreImmaginiArticoli.h"
#include "control/ordini/Ordini.h"
#include "objects/ResolverCatalogo.h"
#include "objects/articoli/ImageDescriptor.h"

#include <QCoreApplication>

using namespace Qt::StringLiterals;

namespace {
constexpr int TESSERE_IN_VISTA = 24;

void mostra(const ElencoArticoliPtr &elenco, int prima = 0, int quante = TESSERE_IN_VISTA)
{
    for (int indice = prima; indice < std::min(elenco->size(), prima + quante); ++indice) {
        const std::shared_ptr<ImageDescriptor> tessera = elenco->at(indice);
        for (const QString &modello : {u"CATALOGO1"_s, u"[pref]"_s, u"CATALOGO1CODICE"_s, u"CATALOGO2"_s})
            GestoreDescrizioni::interpreta(modello, tessera.get());
        GestoreImmaginiArticoli::getUrlImmaginePrincipale(*tessera, true);
    }
}

void misura(const char *nome, const QString &condizione, const std::function<ElencoArticoliPtr()> &chiedi)
{
    int tessere = 0;
    const double nostro = ClientiMisura::misura([&] {
        const ElencoArticoliPtr elenco = chiedi();
        mostra(elenco);
        tessere = elenco->size();
    });
    const double nudo = ClientiMisura::misura([&] {
        ResolverGenerico::getInstance().perOgniRiga(
            u"SELECT articoli.*, MIN(t.prezzo) FROM articoli LEFT JOIN (SELECT articolo, prezzo FROM listini WHERE "
            "quantita = 0 AND codice = 'L2') AS t ON t.articolo = articoli.id WHERE nascosto = 0 AND (%1) "
            "GROUP BY articoli.id ORDER BY ordinamento, descrizione, codice LIMIT 24"_s.arg(condizione),
            {}, [](const Riga &) {});
    });
    std::printf("%-28s %6d tiles %7.1f ms, one bare statement %7.1f ms: %.2f\n", nome, tessere, nostro, nudo,
                nostro / nudo);
}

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

    misura("opened, caches empty", u"1"_s, [] {
        Articoli::svuotaCache();
        Articoli::inizializza();
        GestoreCategorie::getCategorieDescriptors();
        return cerca({});
    });
    const ElencoArticoliPtr tutti = Articoli::getArticoli();
    for (int prima : {0, 99'000}) {
        const double tempo = ClientiMisura::misura([&] { mostra(tutti, prima += 80, 40); });
        std::printf("40 new tiles near %-6d %.2f ms\n", prima, tempo);
    }
    const QString simile = u"descrizione LIKE '%%1%' OR codice LIKE '%%1%' OR barcode = '%1'"_s;
    for (const QString &testo : {u"cotone"_s, u"8000000054321"_s})
        misura(qPrintable(testo), simile.arg(testo), [&] { return cerca(testo); });
    Articoli::inizializza();
    const QString categoria = u"id IN (SELECT articolo FROM categorie WHERE livello = %1 AND categoria = '%2')"_s;
    misura("category", categoria.arg(u"1", u"Categoria 3"), [] {
        Articoli::setListaSuperata();
        GestoreCategorie::selezionaCategoriaUno(u"Categoria 3"_s, 1);
        return Articoli::getArticoli();
    });
    std::printf("its second selector opened %.1f ms\n",
                ClientiMisura::misura([] { GestoreCategorie::getCategorieTutte(2, {u"Categoria 3"_s}); }));
    misura("related articles", categoria.arg(u"3", u"Categoria 999"),
           [id = Articolo::getArticoloCodice(u"ART054321"_s)->getId()] { return GestoreCategorie::getCorrelati(id); });
    Ordini::setOrdine(nullptr);
}
