#include "DiscoPieno.h"
#include "InstallazioneProva.h"
#include "MappaProva.h"
#include "PosizioneProva.h"
#include "Prova.h"
#include "ServizioEsempio.h"
#include "common/testi/M.h"
#include "common/testi/MCatalogo.h"
#include "geo/Geolocalizzazione.h"
#include "objects/CatalogoProva.h"
#include "views/BrowserProva.h"
#include "views/FinestraProva.h"
#include "views/console/TestCatalogo.h"
#include "views/mappa/MappaPosizionaClienti.h"
#include "views/mappa/MappaSelezionaDistanza.h"
#include "views/mappa/MappaSelezionaGruppo.h"
#include "views/mappa/MappaSelezioneDate.h"
#include "views/mappa/MappaWebView.h"
#include "views/mappa/OpzioniRicercaMappa.h"
#include "views/mappa/PopupMappaProva.h"
#include "views/popups/PopupInput.h"

#include <QNmeaPositionInfoSource>
#include <QRegularExpression>
#include <QScopeGuard>
#include <QSignalSpy>
#include <QTemporaryFile>

using namespace Qt::StringLiterals;

/// The maps, by touch and in the real browser.
class MappaPageTest : public QObject, MappaProva
{
    Q_OBJECT

    BrowserProva m_browser;
    std::unique_ptr<FinestraProva> f;
    StackScreenNavigatorCatalogo &m_navigatore = StackScreenNavigatorCatalogo::getInstance();

    template<class T = QObject>
    T *vista() const
    {
        return qobject_cast<T *>(m_navigatore.getActiveView());
    }
    bool tocca(const QString &nomi) const
    {
        return std::ranges::all_of(nomi.split(u' '), [this](const QString &nome) { return f->toccaAppena(nome); });
    }
    VistaWeb &web() const { return BrowserProva::attendi(vista()); }
    QString valuta(const QString &espressione) const { return BrowserProva::valuta(web(), espressione); }
    /// Taps a marker with the mouse, and answers the two texts of the window that opens.
    QString leggiMarker(qsizetype numero) const
    {
        const QString punto =
            valuta(u"new Promise(fatto => requestAnimationFrame(() => requestAnimationFrame(() => fatto("
                   "Object.values(map.latLngToContainerPoint(markers.get(%1).getLatLng()))))))"_s.arg(numero));
        const QPointF testa(punto.section(u',', 0, 0).toDouble(), punto.section(u',', 1).toDouble() - 24);
        QString testi;
        const bool isAperta = BrowserProva::attendiChe(
            [&] { // a browser that has not drawn yet takes no tap
                QTest::mouseClick(f->finestra, Qt::LeftButton, {}, f->trova(u"mappa"_s)->mapToScene(testa).toPoint());
                BrowserProva::lasciaFare(600);
                testi = valuta(
                    u"[...document.querySelectorAll('#content%1 *')].map(e => e.textContent).join('|')"_s.arg(numero));
                return !testi.isEmpty();
            },
            30'000);
        return isAperta ? testi : u"no window"_s;
    }
    QString getRisposta() const
    {
        BrowserProva::attendiChe([this] { return web().getTitolo().startsWith(u"OK"); });
        return web().getTitolo();
    }
    static QString getMessaggio()
    {
        const Popup *popup = GestorePopup::getInstance().getUltimo();
        return popup ? popup->property("text").toString() : QString();
    }
    static PopupInput *getDomanda() { return qobject_cast<PopupInput *>(GestorePopup::getInstance().getUltimo()); }

private Q_SLOTS:
    void initTestCase()
    {
        f = std::make_unique<FinestraProva>();
        QVERIFY(QTest::qWaitForWindowExposed(f->finestra));
        PagineProva::accelera(10);
    }
    void init()
    {
        apriCatalogoNuovo();
        installa({});
        m_navigatore.avvia(u"mappaSelezionaView"_s);
    }
    void cleanup()
    {
        while (Popup *popup = GestorePopup::getInstance().getUltimo()) {
            popup->close();
            QTest::qWait(50);
        }
    }
    void cleanupTestCase() { f.reset(); }

    void allCustomersShowInTheirColoursWithoutANetwork()
    {
        caricaEsempio();
        QVERIFY(tocca(u"btnCerca btnCerca"_s));
        QCOMPARE(vista()->property("titolo").toString(), M::m(MCatalogo::MAPPA_CLIENTI_TROVATI) + u" 37"_s);
        QCOMPARE(valuta(u"['GREEN', 'YELLOW', 'RED'].map(colore => [...markers.values()].filter(marker =>"
                        "marker.options.figura.icona === 'MARKER_' + colore"
                        "&& map.getBounds().contains(marker.getLatLng())).length)"_s),
                 u"1,1,35"_s);
        QCOMPARE(valuta(u"map.getZoom() > 6"_s), u"true"_s);
        const auto &trovati = OpzioniRicercaMappa::soggetti;
        const auto siena = std::ranges::find(trovati, u"Siena"_s,
                                             [](const SoggettoMappa &trovato) { return trovato.leggi()->getComune(); });
        const QString testi = leggiMarker(siena - trovati.begin());
        QVERIFY2(testi.startsWith(u"Pelletteria Senese|") && testi.contains(u"Siena"), qPrintable(testi));

        f->premi(Qt::Key_Escape); // the browser has the focus
        QVERIFY(BrowserProva::attendiChe([this] { return m_navigatore.getActiveScreenID() == u"mappaClientiView"; },
                                         10'000));
        QVERIFY(tocca(u"radioDistanza btnCerca radioCliente riga0 btnCerca"_s));
        QCOMPARE(valuta(u"[cerchio.getRadius(), map.getBounds().contains(cerchio.getBounds()), markers.size]"_s),
                 u"10000,true,1"_s);
    }

    void aNameIsOnlyText_data()
    {
        QTest::addColumn<QString>("fornitore");
        QTest::newRow("the usual map") << u"GEO_FORNITORE_NATIVO"_s;
        QTest::newRow("the written map") << u"WEB"_s;
    }
    void aNameIsOnlyText()
    {
        QFETCH(QString, fornitore);
        OrdineProva::imposta(u"GEO_FORNITORE="_s + fornitore);
        ServerProva tessere;
        installa({{u"MAPPA_TESSERE"_s, tessere.url(u"/{z}/{x}/{y}.png"_s)}});
        const QString nome = u"</script>'\\\n<img src=x>"_s;
        cliente(nome, u"41.6 12.7"_s);
        QVERIFY(tocca(u"btnCerca btnCerca"_s));
        QCOMPARE(valuta(u"markers.size"_s), u"1"_s);
        QCOMPARE(leggiMarker(0).section(u'|', 0, 0), nome);
        QVERIFY(BrowserProva::attendiChe([&] { return !tessere.richieste.isEmpty(); }));
    }

    void searchesSayWhomTheyLeaveOut()
    {
        for (const QString &coordinate : {u"45 9"_s, u"x"_s, u""_s})
            cliente(u"Rossi"_s, coordinate);
        ResolverGenerico::getInstance().eseguiQueryUpdate(
            u"UPDATE soggetti SET gruppo = IIF(coordinate = '', 'B', 'A'), datavisita = ?"_s,
            {HelperDate::getFromYMD(u"20200305") + 5000});
        QVERIFY(tocca(u"btnCerca radioGruppo btnCerca"_s));
        vista<MappaSelezionaGruppo>()->scegli(u"B"_s);
        QCOMPARE(getMessaggio(), M::m(MCatalogo::MAPPA_NESSUN_SOGGETTO_VALIDO).replace("[num]"_L1, "1"_L1));

        QVERIFY(tocca(u"ok indietro radioGiorno btnCerca"_s));
        vista<MappaSelezioneDate>()->setFine(HelperDate::getFromYMD(u"20200305"));
        QCOMPARE(vista<MappaSelezioneDate>()->getDataInizio(), vista<MappaSelezioneDate>()->getDataFine());
        QVERIFY(tocca(u"btnCerca"_s));
        QVERIFY(vista()->property("titolo").toString().contains(QRegularExpression(u" 1 \\(.*2\\)$"_s)));
    }

    void eachCustomerGetsHisOwnAnswer_data()
    {
        QTest::addColumn<bool>("isRemota");
        QTest::newRow("the service's page") << true;
        QTest::newRow("our own page") << false;
    }
    void eachCustomerGetsHisOwnAnswer()
    {
        QFETCH(bool, isRemota);
        Preferenze::setPreferenzaBoolean(Definizioni::GEO_GEOCODING_REMOTO, isRemota);
        const QString pagina = isRemota ? u"/geo/geocode.html"_s : u"/geo/cerca"_s;
        ServizioEsempio servizio;
        installa(servizio.getInstallazione());
        for (int i = 0; i < 4; ++i)
            cliente(u"Rossi"_s, {}, {}, u"Via A&B #3"_s);
        const auto clienti = Geolocalizzazione::getSoggettiNonGeolocalizzati();
        for (int i = 0; const QString &comune : {u"Forlì"_s, u"Parma"_s, u"Modena"_s, u"Atlantide"_s}) {
            clienti[i]->setComune(comune);
            clienti[i]->setIgnoraControlli(true);
            clienti[i++]->salva();
        }
        vista<common::CatalogoView>()->mostrata();
        QVERIFY(tocca(u"btnPosiziona"_s));
        QCOMPARE(getRisposta(), u"OK 44.2203 12.0447"_s);

        servizio.setGuasto(pagina, ServerProva::Guasto::Stallo);
        QVERIFY(tocca(u"btnOk"_s));
        vista<MappaPosizionaClienti>()->salta(); // the second half of a double tap
        QVERIFY(tocca(u"btnOk"_s));
        servizio.setGuasto(pagina, ServerProva::Guasto::Nessuno);
        QVERIFY(tocca(u"btnSalta"_s));
        QVERIFY(BrowserProva::attendiChe(&getDomanda));
        getDomanda()->ok(u"Siena"_s);
        QCOMPARE(getRisposta(), u"OK 43.3203 11.3311"_s);
        QVERIFY(tocca(u"btnOk"_s));

        QCOMPARE(m_navigatore.getActiveScreenID(), u"mappaSelezionaView"_s);
        QCOMPARE(getMessaggio(), M::m(MCatalogo::GEO_GEOCODING_COMPLETATO));
        QVERIFY(vista()->property("testoCerca").toString().endsWith(u": 2"));
        QStringList coordinate;
        for (const std::shared_ptr<Soggetto> &soggetto : clienti)
            coordinate += riletto(soggetto)->getCoordinate();
        QCOMPARE(coordinate.join(u'|'), u"44.2203 12.0447||x|43.3203 11.3311"_s);
    }

    void aFailedSaveIsToldAndTheRunGoesOn()
    {
        ServizioEsempio servizio;
        installa(servizio.getInstallazione());
        cliente(u"Rossi"_s, {}, u"Siena"_s);
        cliente(u"Bianchi"_s, {}, u"Siena"_s);
        const auto clienti = Geolocalizzazione::getSoggettiNonGeolocalizzati();
        vista<common::CatalogoView>()->mostrata();
        QVERIFY(tocca(u"btnPosiziona"_s));
        QCOMPARE(getRisposta(), u"OK 43.3203 11.3311"_s);
        {
            const DiscoPieno pieno;
            vista<MappaPosizionaClienti>()->conferma();
        }
        QVERIFY(!getMessaggio().isEmpty());
        QVERIFY(BrowserProva::attendiChe([this] { return vista()->property("avanzamento") == u"2 / 2"_s; }));
        QVERIFY(!web().isVisibile()); // it would lie over the message
        QVERIFY(tocca(u"ok"_s));
        QVERIFY(web().isVisibile());
        QCOMPARE(getRisposta(), u"OK 43.3203 11.3311"_s);
        QVERIFY(tocca(u"btnOk"_s));
        QCOMPARE(riletto(clienti[0])->getCoordinate(), QString());
        QCOMPARE(riletto(clienti[1])->getCoordinate(), u"43.3203 11.3311"_s);
    }

    void aMarkerTellsOfItsCustomerAsHeIsNow()
    {
        cliente(u"Rossi"_s, u"41.6 12.7"_s);
        QVERIFY(tocca(u"btnCerca btnCerca"_s));
        QCOMPARE(valuta(u"markers.size"_s), u"1"_s);
        ResolverGenerico::getInstance().eseguiQueryUpdate(u"UPDATE soggetti SET denominazione = 'Rossi e figli'"_s);
        QCOMPARE(leggiMarker(0).section(u'|', 0, 0), u"Rossi e figli"_s);
    }

    void myPositionMakesOneSearch()
    {
        cliente(u"vicino"_s, u"44.47 11.41"_s);
        cliente(u"lontano"_s, u"44.64 10.92"_s);
        Geolocalizzazione::setSorgente(nullptr);
        QVERIFY(tocca(u"btnCerca radioDistanza btnCerca btnCerca"_s));
        QCOMPARE(getMessaggio(), M::m(MCatalogo::MAPPA_NO_POSIZIONE));

        QTemporaryFile traccia;
        QVERIFY(traccia.open());
        traccia.write("$GPRMC,101500,A,4430.000,N,01121.000,E,0.0,0.0,050324,,*18\r\n");
        traccia.seek(0);
        auto nmea = std::make_unique<QNmeaPositionInfoSource>(QNmeaPositionInfoSource::SimulationMode);
        nmea->setDevice(&traccia);
        QGeoPositionInfoSource *sorgente = nmea.get();
        Geolocalizzazione::setSorgente(std::move(nmea));
        const auto spegni = qScopeGuard([] { Geolocalizzazione::setSorgente(nullptr); });
        QVERIFY(tocca(u"ok btnCerca"_s));
        QTRY_COMPARE(m_navigatore.getActiveScreenID(), u"mappaView"_s);
        QCOMPARE(nomi(OpzioniRicercaMappa::soggetti), u"vicino"_s);
        QCOMPARE(OpzioniRicercaMappa::centro->getLongitudine(), 11.35);
        QCOMPARE(leggiMarker(1), u"Posizione Attuale|"_s);

        QVERIFY(tocca(u"indietro"_s));
        Q_EMIT sorgente->positionUpdated({{44.6, 10.9}, QDateTime::currentDateTime()});
        QCOMPARE(m_navigatore.getActiveScreenID(), u"mappaSelezionaDistanza"_s);
        vista<MappaSelezionaDistanza>()->cerca(); // known by now
        QCOMPARE(nomi(OpzioniRicercaMappa::soggetti), u"lontano"_s);
    }

    void aRefusedPositionCanBeAllowedAfterAll()
    {
        PosizioneProva &dispositivo = PosizioneProva::installa();
        const auto spegni = qScopeGuard([] { Geolocalizzazione::setSorgente(nullptr); });
        dispositivo.impedisci(QGeoPositionInfoSource::AccessError);
        QVERIFY(tocca(u"btnCerca radioDistanza btnCerca btnCerca"_s));
        QCOMPARE(getMessaggio(), M::m(MCatalogo::MAPPA_NO_POSIZIONE));
        dispositivo.impedisci(QGeoPositionInfoSource::NoError);
        QVERIFY(tocca(u"ok btnCerca"_s));
        dispositivo.vai(44.5, 11.35);
        QTRY_COMPARE(m_navigatore.getActiveScreenID(), u"mappaView"_s);
    }

    void theTestScreenHoldsLinksBack()
    {
        ServerProva server;
        server.setRisposta(u"/prima"_s, {.corpo = "<!DOCTYPE html><title>Prima</title><a href='/seconda'>avanti</a>"});
        m_navigatore.avvia(u"zelvoInfoView"_s);
        TestCatalogo::setDati(u"mappaweb"_s);
        QVERIFY(tocca(u"btnUrl"_s));
        getDomanda()->ok(server.url(u"/prima"_s));
        QSignalSpy trattenute(vista<MappaWebView>(), &MappaWebView::trattenuta);
        web().esegui(u"document.links[0].click()"_s);
        QVERIFY(BrowserProva::attendiChe([&] { return trattenute.size() == 1; }));
        QCOMPARE(vista()->property("titoloPagina").toString(), u"Prima"_s);
        web().esegui(u"location.href = '/seconda'"_s);
        QVERIFY(BrowserProva::attendiChe([&] { return trattenute.size() == 2; }));
        QCOMPARE(valuta(u"location.pathname"_s), u"/prima"_s);
    }

    void theConsoleHasAMapOfItsOwn()
    {
        cliente(u"Roma"_s, u"41.9 12.5"_s);
        cliente(u"Milano"_s, u"45.5 9.2"_s);
        PopupMappaProva::apri();
        VistaWeb &mappa = BrowserProva::attendi(GestorePopup::getInstance().getUltimo());
        QCOMPARE(BrowserProva::valuta(mappa, u"markers.size"_s), u"2"_s);
        QVERIFY(tocca(u"ok"_s));
    }
};

PROVA(MappaPageTest);
#include "MappaPageTest.moc"
