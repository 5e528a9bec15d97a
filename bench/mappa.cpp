// Counting and searching 20,000 customers by place beside bare queries, and 5,000 of them as markers beside bare
// Leaflet.
#include "CasaProva.h"
#include "ClientiMisura.h"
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
const QString DISEGNATA =
    u"new Promise(fatto => requestAnimationFrame(() => requestAnimationFrame(() => fatto(%1))))"_s;

void salvaClienti()
{
    ClientiMisura::salva(0, CLIENTI / (1 + ClientiMisura::SEDI) + 1);
    // Evenly over some 650 x 550 km.
    ResolverGenerico::getInstance().eseguiQueryUpdate(
        u"UPDATE soggetti SET coordinate = printf('%.6f %.6f', 40 + abs(random() % 6000000) / 1e6,"
        " 8 + abs(random() % 7000000) / 1e6)"_s);
}

double misuraQuery(const QString &sql)
{
    return ClientiMisura::misura([&] { ResolverGenerico::getInstance().perOgniRiga(sql, {}, [](const Riga &) {}); });
}

void misuraMarkers()
{
    const BrowserProva browser;
    const FinestraProva finestra;
    const ListaDi<Soggetto> tutti = Geolocalizzazione::getSoggettiGeolocalizzati();
    OpzioniRicercaMappa::imposta(OpzioniRicercaMappa::MOSTRA_TUTTI, tutti.first(MARKERS));
    StackScreenNavigatorCatalogo &navigatore = StackScreenNavigatorCatalogo::getInstance();
    navigatore.avvia(u"mappaView"_s);

    QElapsedTimer tempo;
    auto *web = qobject_cast<VistaWeb *>(navigatore.getActiveView()->property("web").value<QObject *>());
    QObject::connect(web, &VistaWeb::statoChanged, web, [&] { tempo.start(); }); // last when the page is ready
    BrowserProva::attendi(navigatore.getActiveView());
    const QString numero = BrowserProva::valuta(*web, DISEGNATA.arg(u"markers.size"_s));
    const qint64 nostri = tempo.elapsed();

    BrowserProva::valuta(*web, u"void markers.forEach(marker => marker.remove())"_s);
    tempo.start();
    BrowserProva::valuta(*web, u"(markers.forEach(marker => L.circleMarker(marker.getLatLng()).addTo(map)), %1)"_s.arg(
                                   DISEGNATA.arg(0)));
    printf("%s markers drawn %lld ms after the page is ready; bare circles, made in the page, %lld ms\n",
           qPrintable(numero), nostri, tempo.elapsed());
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
    const double conteggio = ClientiMisura::misura(&Geolocalizzazione::conta);
    printf("bare scan of the coordinates %.1f ms; the entry screen's counts %.1f ms (%.1f x)\n", nuda, conteggio,
           conteggio / nuda);
    for (const uint km : {10, 50, 100, 200}) {
        qsizetype trovati = 0;
        const double ricerca = ClientiMisura::misura(
            [&] { trovati = Geolocalizzazione::getSoggettiVicinoCoordinate(km, 43, 11.5).size(); });
        printf("within %3u km: %4d found in %.1f ms (%.1f x)\n", km, int(trovati), ricerca, ricerca / nuda);
    }
    misuraMarkers();
    return 0;
}
