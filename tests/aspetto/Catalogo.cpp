// The catalogue of the example company, as its agent shows it to a customer.
#include "AziendaEsempio.h"
#include "ImmissioneProva.h"
#include "Scene.h"
#include "common/Colors.h"
#include "common/preferenze/Preferenze.h"
#include "control/account/Modalita.h"
#include "control/articoli/Articoli.h"
#include "control/ordini/Ordini.h"
#include "objects/articoli/ImageDescriptor.h"
#include "views/FinestraProva.h"
#include "views/FotocameraProva.h"
#include "views/articoli/CatalogoView.h"
#include "views/articoli/PopupOrdineElenco.h"
#include "views/articoli/scanner/PopupScanner.h"

using namespace Qt::StringLiterals;

namespace catalogo {
namespace {
using D = Definizioni;
using Impostazioni = std::initializer_list<std::pair<Chiave, QString>>;

void prepara(Impostazioni impostazioni)
{
    Modalita::setModalita(Modalita::MODALITA_AGENTE);
    AziendaEsempio::carica();
    Preferenze::setPreferenzaString(D::SUGGERIMENTI_LONGPRESS, u"1,2,3,4,5"_s);
    Preferenze::setPreferenzaBoolean(D::ARTICOLI_TASTIERA_QUANTITA, true);
    for (const auto &[chiave, valore] : impostazioni)
        Preferenze::setPreferenzaString(chiave, valore);
    PreferenzeStatiche::inizializza();
    Articoli::inizializza();
}

/// With an order that holds some of the first articles.
views::articoli::CatalogoView *apri(Impostazioni impostazioni = {}, bool conOrdine = true)
{
    prepara(impostazioni);
    if (conOrdine) {
        Ordini::nuovoOrdine({});
        Ordini::setCliente(*AziendaEsempio::cliente(u"C002"_s));
    }
    auto &navigatore = StackScreenNavigatorCatalogo::getInstance();
    navigatore.avvia(u"articoliView"_s);
    auto *vista = qobject_cast<views::articoli::CatalogoView *>(navigatore.getActiveView());
    for (int riga = 1; conOrdine && riga < 3; ++riga)
        ImmissioneProva::ordina(vista->getArticoli()->at(riga), QString::number(6 * riga));
    vista->mostrata();
    return vista;
}

void apriLayout(Chiave layout, bool isNuova = true)
{
    apri({{D::ITEM_RENDERER_ARTICOLI, layout}, {D::ARTICOLI_VIEW_NUOVA, isNuova ? u"1"_s : u"0"_s}});
}

void apriCategorie(bool isOrizzontale)
{
    prepara({{D::ARTICOLI_CATEGORIE_GRAFICHE_ORIZZONTALE, isOrizzontale ? u"1"_s : u"0"_s}});
    StackScreenNavigatorCatalogo::getInstance().avvia(u"categorieGraficheView"_s);
}
} // namespace

SCENA(catalogo_senza_ordine)
{
    apri({}, false);
}
SCENA(catalogo_una_colonna)
{
    apriLayout(D::LAYOUT_IMMAGINE1);
}
SCENA(catalogo_due_colonne)
{
    apri({{D::DISPONIBILITA_PALLINO, u"1"_s}});
}
SCENA(catalogo_tre_colonne)
{
    apriLayout(D::LAYOUT_IMMAGINE3);
}
SCENA(catalogo_scheda)
{
    apriLayout(D::LAYOUT_SCHEDA);
}
SCENA(catalogo_riga)
{
    apriLayout(D::LAYOUT_RIGA);
}
SCENA(catalogo_testo)
{
    apriLayout(D::LAYOUT_TESTO);
}
SCENA(catalogo_testo_grande)
{
    apri({{D::DIMENSIONE_TESTO, u"18"_s}});
}
SCENA(catalogo_vecchio_immagine)
{
    apriLayout(D::LAYOUT_IMMAGINE2, false);
}
SCENA(catalogo_vecchio_scheda)
{
    apriLayout(D::LAYOUT_SCHEDA, false);
}
SCENA(catalogo_vecchio_riga)
{
    Preferenze::setPreferenzaUInt(D::COLORE_TESTO_ITEM_RENDERER, Colors::DARK_RED);
    Preferenze::setPreferenzaUInt(D::COLORE_TESTO_ITEM_RENDERER_ORDINATI, Colors::DARK_GREEN);
    apriLayout(D::LAYOUT_RIGA, false);
}
SCENA(catalogo_vecchio_testo)
{
    apriLayout(D::LAYOUT_TESTO, false);
}
SCENA(catalogo_categorie)
{
    apriCategorie(false);
}
SCENA(catalogo_categorie_in_riga)
{
    apriCategorie(true);
}
SCENA(catalogo_suggerimento)
{
    apri({{D::SUGGERIMENTI_LONGPRESS, u""_s}});
}

SCENA(catalogo_filtro)
{
    apri();
    Scene::premi(u"categoria0"_s);
}

SCENA(catalogo_vista)
{
    apri();
    Scene::premi(u"renderers"_s);
}

SCENA(catalogo_tastiera)
{
    views::articoli::CatalogoView *vista = apri();
    int riga = 0;
    while (!vista->getArticoli()->at(riga)->isOrdinabileDirettamente())
        ++riga;
    vista->piuLungo(riga);
}

SCENA(catalogo_ordina_tutto)
{
    apri();
    auto popup = std::make_unique<PopupOrdineElenco>();
    bool isFinito = false;
    QObject::connect(popup.get(), &PopupOrdineElenco::finito, [&isFinito] { isFinito = true; });
    popup->avvia(u"4"_s);
    GestorePopup::getInstance().apri(std::move(popup));
    std::ignore = QTest::qWaitFor([&] { return isFinito; }, 60'000);
}

SCENA(catalogo_letture)
{
    SearchInput *ricerca = apri({{D::RICERCA_BARCODE_CONTINUO, u"1"_s}})->getRicerca();
    for (const QString &codice : {u"99999999"_s, u"DO001"_s, u"UO001"_s}) {
        ricerca->setText(codice);
        ricerca->cercaManuale();
    }
}

SCENA(catalogo_scanner)
{
    FotocameraProva::installa();
    PopupScanner::installa();
    apri();
    Scene::premi(u"leggiBarcode"_s);
}
} // namespace catalogo
