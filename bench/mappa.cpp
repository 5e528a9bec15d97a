// Counting and searching 20,000 customers by place beside bare queries, and 5,000 of them as markers beside bare
// Leaflet.
#include "CasaProva.h"
#include "ClientiMisura.h"
#include "Misura.h"
#include "common/preferenze/PreferenzeStatiche.h"
#include "geo/Geolocalizzazione.h"
#include "objects/ResolverCatalogo.h"
#include "views/BrowserProva.h"
#include "views/FinestraProva.h"
#include "views/mappa/OpzioniRicercaMappa.h"

#include <QGuiApplication>

using namespace Qt::StringLiterals;

namespace {
constexpr int CLIENTI = 20'000;
constexpr int MARKERS = 5'000;
// The promise is fulfilled two animation frames later: the first callback still comes before a
// paint, the second only after it. The JavaScript put for %1 is evaluated at that moment, so
// "markers.size" gives the count as drawn.
const QString DISEGNATA =
    u"new Promise(fatto => requestAnimationFrame(() => requestAnimationFrame(() => fatto(%1))))"_s;

void salvaClienti()
{
    // Dividing by 1 + SEDI leaves room for the places that go with a customer, and the 1 makes up
    // for the integer division: if SEDI were 3, 5,001 times 4 would give 20,004, not below
    // CLIENTI.
    ClientiMisura::salva(0, CLIENTI / (1 + ClientiMisura::SEDI) + 1);
    // Evenly over some 650 x 550 km.
    ResolverGenerico::getInstance().eseguiQueryUpdate(
        u"UPDATE soggetti SET coordinate = printf('%.6f %.6f', 40 + abs(random() % 6000000) / 1e6,"
        " 8 + abs(random() % 7000000) / 1e6)"_s);
}

double misuraQuery(const QString &sql)
{
    // The callback drops the rows, so the time is that of the query and of reading its result.
    return mediana([&] { ResolverGenerico::getInstance().perOgniRiga(sql, {}, [](const Riga &) {}); });
}

void misuraMarkers()
{
    const BrowserProva browser;
    const FinestraProva finestra;
    const auto tutti = Geolocalizzazione::getSoggettiGeolocalizzati();
    // QList::first(n) needs a list of at least n entries, so 5,000 customers must have coordinates
    // by now.
    OpzioniRicercaMappa::imposta(OpzioniRicercaMappa::MOSTRA_TUTTI, tutti.first(MARKERS));
    StackScreenNavigatorCatalogo &navigatore = StackScreenNavigatorCatalogo::getInstance();
    QElapsedTimer tempo;
    for (const QString &volta : {u"the first time"_s, u"again"_s}) {
        tempo.start();
        navigatore.avvia(u"mappaView"_s);
        VistaWeb &pagina = BrowserProva::attendi(navigatore.getActiveView());
        // The clock is read before the two frames are awaited, so the drawing stays out of this
        // figure and, once awaited, out of the next round.
        Cifra("the map's screen opens and its page is ready, "_L1 + volta, getMillisecondi(tempo));
        BrowserProva::valuta(pagina, DISEGNATA.arg(0));
    }

    navigatore.avvia(u"mappaView"_s);
    auto *web = qobject_cast<VistaWeb *>(navigatore.getActiveView()->property("web").value<QObject *>());
    // Connected before the wait, or the change that starts the clock could go by unnoticed.
    QObject::connect(web, &VistaWeb::statoChanged, web, [&] { tempo.start(); }); // last when the page is ready
    BrowserProva::attendi(navigatore.getActiveView());
    const QString numero = BrowserProva::valuta(*web, DISEGNATA.arg(u"markers.size"_s));
    const double nostri = getMillisecondi(tempo);

    // This takes the markers off the map but leaves them in the collection, from which the next
    // script reads the positions.
    BrowserProva::valuta(*web, u"void markers.forEach(marker => marker.remove())"_s);
    tempo.start();
    // The comma expression adds the circles first and then yields the promise, so the call returns
    // once they are painted.
    BrowserProva::valuta(*web, u"(markers.forEach(marker => L.circleMarker(marker.getLatLng()).addTo(map)), %1)"_s.arg(
                                   DISEGNATA.arg(0)));
    Cifra(numero + " markers drawn, once the page is ready"_L1, nostri)
        .accanto("bare circles", getMillisecondi(tempo))
        .entro(1000);
}
} // namespace

int main(int argc, char **argv)
{
    const CasaProva casa;
    disegnaInMemoria();
    const QGuiApplication applicazione(argc, argv);
    PreferenzeStatiche::inizializza(PreferenzeStatiche::MOTIVO_CAMBIO_ACCOUNT);
    ResolverCatalogo::getInstance().inizializza();
    salvaClienti();

    const double nuda = misuraQuery(u"SELECT id, coordinate FROM soggetti"_s);
    const double conteggio = mediana(&Geolocalizzazione::conta);
    Cifra("20,000 customers counted by place", conteggio).accanto("a bare scan", nuda);
    // The centre 43, 11.5 is the middle of the area filled by salvaClienti, 40 to 46 by 8 to 15,
    // so even the circle of 200 km stays inside it.
    for (const uint km : {10, 50, 100, 200}) {
        const double ricerca = mediana([km] { Geolocalizzazione::getSoggettiVicinoCoordinate(km, 43, 11.5); });
        Cifra(u"  searched within %1 km"_s.arg(km), ricerca).accanto("a bare scan", nuda).entro(30);
    }
    misuraMarkers();
    return 0;
}
