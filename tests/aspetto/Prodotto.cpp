// The product screen, the screen that orders an article, and the grid of sizes and colours.
#include "AziendaEsempio.h"
#include "Scene.h"
#include "common/preferenze/Preferenze.h"
#include "control/account/Modalita.h"
#include "control/articoli/Articoli.h"
#include "control/articoli/GestoreCategorie.h"
#include "control/ordini/Ordini.h"
#include "objects/articoli/ImageDescriptor.h"
#include "objects/articoli/Variante.h"
#include "objects/ordini/Ordine.h"
#include "views/StackScreenNavigatorCatalogo.h"
#include "views/prodotto/OrdinaArticoloView.h"
#include "views/prodotto/PopupTaglieColori.h"
#include "views/prodotto/ProductView.h"

#include <QUrlQuery>

using namespace Qt::StringLiterals;

namespace {
/// With an open order, and settings as in "A=1&B=x".
template<class Vista>
Vista *apriArticolo(const QString &codice, const QString &impostazioni = {})
{
    Modalita::setModalita(Modalita::MODALITA_AGENTE);
    AziendaEsempio::carica();
    for (const auto &[chiave, valore] : QUrlQuery(impostazioni).queryItems(QUrl::FullyDecoded))
        Preferenze::setPreferenzaString(chiave, valore);
    PreferenzeStatiche::inizializza();
    Ordini::setOrdine(std::make_shared<Ordine>());
    Ordini::setCliente(*AziendaEsempio::cliente(u"C001"_s));
    Articoli::inizializza();
    Articoli::caricaArticoli();
    const auto articolo = GestoreCategorie::getTessere(u"articoli.codice = ?"_s, {codice}).value(0);
    Articoli::setIndice(Articoli::getArticoli()->indexOf(articolo->getIdArticolo()));

    StackScreenNavigatorCatalogo &navigatore = StackScreenNavigatorCatalogo::getInstance();
    navigatore.getData()->set(NavigatorData::IMAGE_DESCRIPTOR, articolo);
    navigatore.avvia(std::is_same_v<Vista, ProductView> ? u"productView"_s : u"ordinaArticoloView"_s);
    return qobject_cast<Vista *>(navigatore.getActiveView());
}

PopupTaglieColori *apriGrigliaTaglie(const QString &impostazioni = {})
{
    apriArticolo<ProductView>(u"UO001"_s, impostazioni);
    PopupTaglieColori *griglia =
        PopupTaglieColori::apri(GestoreCategorie::getTessere(u"articoli.codice = 'UO001'"_s, {}).value(0));
    for (int colonna = 0; colonna < 4; ++colonna) {
        griglia->toccaCella(0, colonna);
        griglia->digita(colonna % 3 ? u"4"_s : u"2"_s);
    }
    griglia->toccaCella(1, 1);
    griglia->incrementaSelezione(1);
    return griglia;
}
} // namespace

SCENA(prodotto)
{
    apriArticolo<ProductView>(u"UO001"_s);
}

SCENA(prodotto_semplice)
{
    apriArticolo<ProductView>(u"AC009"_s, u"Ordine Veloce=1&CORRELATI_ABILITATI=0"_s)->plus();
}

SCENA(prodotto_zoom)
{
    apriArticolo<ProductView>(u"DO001"_s)->zoom({});
}

SCENA(prodotto_griglia)
{
    apriGrigliaTaglie();
}

SCENA(prodotto_griglia_copia)
{
    apriGrigliaTaglie(u"TAGLIE_COLORI_COPIA_INCOLLA=1"_s)->selezionaRiga(0);
}

SCENA(prodotto_ordina)
{
    RigheUnita *righe = apriArticolo<OrdinaArticoloView>(u"UO001"_s)->getRighe();
    righe->aggiungi(1, 4);
    righe->aggiungi(2, 2);
}

SCENA(prodotto_ordina_semplice)
{
    apriArticolo<OrdinaArticoloView>(u"CA001"_s)->getRighe()->aggiungi(0, 2);
}

SCENA(prodotto_ordina_tutto)
{
    auto *vista = apriArticolo<OrdinaArticoloView>(
        u"AC001"_s, u"OMAGGI_ABILITATI=1&OMAGGI_GESTIONE_NUOVA=1&OMAGGI_TIPI=[]&PREZZO_MANUALE_DINAMICO=1&"
                    "ARTICOLI_INVIA_SCHEDA=1&DISPONIBILITA_PALLINO_VARIANTI=1&Usa immagine in vista ordine=1&"
                    "SCONTO_MANUALE_LISTA=1&DISPONIBILITA_TEMPO_REALE_URL=http://127.0.0.1/"_s);
    vista->getRighe()->aggiungi(0, 6);
    vista->getRighe()->aggiungi(0, 1, true);
}

/// One pack can't be ordered, and only tells how many there are.
SCENA(prodotto_ordina_confezioni)
{
    auto *vista = apriArticolo<OrdinaArticoloView>(
        u"AC010"_s, u"ARTICOLI_STEP_MULTIPLI=1&ARTICOLI_STEP_MULTIPLI_UNITA=1&ARTICOLI_STEP_MULTIPLI_UNITA_BLOCCATA=1&"
                    "OMAGGI_ABILITATI=1"_s);
    vista->getRighe()->aggiungi(1, 3);
    vista->getRighe()->aggiungi(2, 40);
}

SCENA(prodotto_griglia_confezioni)
{
    apriArticolo<ProductView>(u"AC010"_s, u"ARTICOLI_STEP_MULTIPLI=1"_s);
    PopupTaglieColori *griglia =
        PopupTaglieColori::apri(GestoreCategorie::getTessere(u"articoli.codice = 'AC010'"_s, {}).value(0));
    griglia->toccaCella(0, 0);
    griglia->digita(u"3"_s);
    griglia->toccaCella(0, 1);
    griglia->incrementaSelezione(1);
}

SCENA(prodotto_ordina_su_richiesta)
{
    auto *vista = apriArticolo<OrdinaArticoloView>(u"DO001"_s,
                                                   u"VARIANTI_ON_DEMAND=1&ARTICOLO_ORDINABILE_RENDERER_VERTICALE=1"_s);
    Q_EMIT vista->getVarianti()->composta({u"M"_s, u"Rosso"_s});
}

SCENA(prodotto_ordina_sconti)
{
    auto *vista = apriArticolo<OrdinaArticoloView>(u"UO001"_s, u"ARTICOLO_ORDINABILE_SCONTO_PERCENTUALE=1"_s);
    vista->getRighe()->aggiungi(1, 4);
    vista->getRighe()->digitaSconto(1, u"10"_s);
    vista->applicaDigitato();
}

SCENA(prodotto_ordina_variante_ingrandita)
{
    apriArticolo<OrdinaArticoloView>(u"AC001"_s, u"Usa immagine in vista ordine=1"_s);
    Scene::premi(u"immagine0"_s);
}

/// More sizes than a phone has room for, and colours that lack some.
SCENA(prodotto_griglia_larga)
{
    apriArticolo<ProductView>(u"UO002"_s);
    const auto articolo = GestoreCategorie::getTessere(u"articoli.codice = 'UO002'"_s, {}).value(0);
    ResolverGenerico::getInstance().eseguiQueryUpdate(
        u"UPDATE varianti SET variante1 = 36 + rowid % 13, variante2 = IIF(rowid % 13 > 9, 'Verde bottiglia', 'Blu'), "
        "articolo = ? WHERE rowid <= 13"_s,
        {articolo->getIdArticolo()});
    PopupTaglieColori::apri(articolo)->toccaCella(1, 1);
}

/// Six sizes fit on a phone. What is typed for none of them is refused.
SCENA(prodotto_griglia_moda)
{
    apriArticolo<ProductView>(u"UO002"_s);
    const auto articolo = GestoreCategorie::getTessere(u"articoli.codice = 'UO002'"_s, {}).value(0);
    ResolverGenerico &resolver = ResolverGenerico::getInstance();
    resolver.eseguiQueryUpdate(u"DELETE FROM varianti WHERE articolo = ?"_s, {articolo->getIdArticolo()});
    for (const QString &colore : {u"Blu"_s, u"Nero"_s, u"Rosso"_s, u"Verde"_s}) {
        for (const QString &taglia : {u"XS"_s, u"S"_s, u"M"_s, u"L"_s, u"XL"_s, u"XXL"_s}) {
            Variante variante;
            variante.setIdArticolo(articolo->getIdArticolo());
            variante.setVariante1(taglia);
            variante.setVariante2(colore);
            variante.salva();
        }
    }
    PopupTaglieColori *griglia = PopupTaglieColori::apri(articolo);
    griglia->selezionaRiga(0);
    griglia->digita(u"2"_s);
    griglia->toccaCella(0, 2);
    griglia->digita(u"3"_s);
    griglia->toccaCella(1, 2);
    griglia->digita(u"2000000068008"_s);
    griglia->applicaDigitato();
}

SCENA(prodotto_listini)
{
    apriArticolo<OrdinaArticoloView>(u"CA001"_s);
    Scene::premi(u"listini"_s);
}

SCENA(prodotto_legenda)
{
    apriArticolo<OrdinaArticoloView>(u"CA001"_s);
    Scene::premi(u"legenda"_s);
}
