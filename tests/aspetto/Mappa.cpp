// The maps of the example company, in the real browser.
#include "InstallazioneProva.h"
#include "MappaProva.h"
#include "Scene.h"
#include "ServizioEsempio.h"
#include "geo/Geolocalizzazione.h"
#include "views/BrowserProva.h"
#include "views/StackScreenNavigatorCatalogo.h"
#include "views/mappa/MappaSelezionaDistanza.h"
#include "views/mappa/OpzioniRicercaMappa.h"
#include "views/mappa/PopupMappaProva.h"
#include "views/popups/GestorePopup.h"

using namespace Qt::StringLiterals;

namespace {
QObject *apriSchermataMappa(const QString &id)
{
    StackScreenNavigatorCatalogo::getInstance().avvia(id);
    return StackScreenNavigatorCatalogo::getInstance().getActiveView();
}

void apriNelBrowser(const QString &id, const QString &tocco = {})
{
    const BrowserProva browser;
    VistaWeb &web = BrowserProva::attendi(apriSchermataMappa(id));
    if (!tocco.isEmpty()) {
        web.esegui(tocco);
        // By its title the page says what was tapped, and only then it is told what to show there.
        BrowserProva::attendiChe([&web] { return web.getTitolo().contains("\"tocchi\":1"_L1); });
    }
    BrowserProva::riposa(web);
}
} // namespace

SCENA(mappa_tutti)
{
    MappaProva::caricaEsempio();
    OpzioniRicercaMappa::imposta(OpzioniRicercaMappa::MOSTRA_TUTTI, Geolocalizzazione::getSoggettiGeolocalizzati());
    apriNelBrowser(u"mappaView"_s);
}

SCENA(mappa_vicini)
{
    AziendaEsempio::carica();
    OpzioniRicercaMappa::cercaAttorno(OpzioniRicercaMappa::DISTANZA_CLIENTE, AziendaEsempio::cliente(u"C001"_s), 45);
    apriNelBrowser(u"mappaView"_s, u"markers.get(markers.size - 1).fire('click')"_s);
}

SCENA(mappa_gruppi)
{
    AziendaEsempio::carica();
    apriSchermataMappa(u"mappaSelezionaGruppo"_s);
}

SCENA(mappa_distanza)
{
    AziendaEsempio::carica();
    auto *vista = qobject_cast<MappaSelezionaDistanza *>(apriSchermataMappa(u"mappaSelezionaDistanza"_s));
    vista->setProperty("isDaCliente", true);
    vista->setCliente(AziendaEsempio::cliente(u"C001"_s));
}

SCENA(mappa_posiziona)
{
    const ServizioEsempio servizio;
    installa(servizio.getInstallazione());
    MappaProva::cliente(u"Merceria del Corso"_s, {}, u"Forlì"_s, u"Corso della Repubblica, 41"_s);
    apriNelBrowser(u"mappaPosizionaClienti"_s);
}

SCENA(mappa_prova)
{
    Scene::mostraHome();
    const BrowserProva browser;
    PopupMappaProva::apri();
    BrowserProva::riposa(BrowserProva::attendi(GestorePopup::getInstance().getUltimo()));
}
