/*
 * Runs the geocoding, map and position functions against a test catalogue that init opens anew.
 * Customers are written to it, the static functions of Geolocalizzazione are called, and the
 * answers or the rows read back are compared. That class keeps state between calls, such as the
 * customer whose turn it is, the count left by the last search and the position source, so the
 * order of calls inside a test matters. The map tests take the browser's part: they hand titles
 * and places to VistaWeb under a request number and look at what FornitoreMappaWebGUI makes of
 * them.
 */
#include "geo/Geolocalizzazione.h"
#include "MappaProva.h"
#include "PosizioneProva.h"
#include "Prova.h"
#include "common/file/HelperFile.h"
#include "common/processi/Esito.h"
#include "common/testi/M.h"
#include "common/testi/MCatalogo.h"
#include "geo/FornitoreMappaWebGUI.h"
#include "geo/GeoDescrizioni.h"
#include "geo/VistaWeb.h"
#include "objects/CatalogoProva.h"
#include "objects/clienti/Sospeso.h"
#include "objects/clienti/Visita.h"

#include <QDir>
#include <QSignalSpy>

using namespace Qt::StringLiterals;

// Qt Test runs each private slot as a test, except init, which it calls before every test and
// every data row, and the slots that end in _data, which supply the rows for the slot of the same
// name.
class GeolocalizzazioneTest : public QObject, MappaProva
{
    Q_OBJECT

    using Geo = Geolocalizzazione;

    // Writes straight to the tables, so Soggetto objects already in memory know nothing of the
    // change. The tests use this to play a download that arrives in the middle of the work.
    static void esegui(const QString &sql) { ResolverGenerico::getInstance().eseguiQueryUpdate(sql); }

private Q_SLOTS:
    void init()
    {
        qputenv("QTWEBENGINE_DISABLE_SANDBOX", "1"); // none starts: the tests speak for the browser
        apriCatalogoNuovo();
    }

    // Six customers cover the cases: a place, an "x" in place of one, a full address, a town
    // alone, no town, and NULL coordinates.
    void customersAreSortedByWhatIsKnownOfTheirPlace()
    {
        cliente(u"posto"_s, u"45 9"_s);
        cliente(u"saltato"_s, u"x"_s, u"Lodi"_s);
        cliente(u"completo"_s, {}, u"Lodi"_s, u"Via Roma"_s);
        cliente(u"senza via"_s, {}, u"Lodi"_s);
        cliente(u"senza comune"_s, {});
        cliente(u"nullo"_s, {}, u"Lodi"_s);
        // All six share the group d'oro (the doubled quote is SQL's way to write one) and the
        // visit date 5000, so in the searches below only the coordinates can tell them apart.
        esegui(u"UPDATE soggetti SET gruppo = 'd''oro', datavisita = 5000"_s);
        esegui(u"UPDATE soggetti SET coordinate = NULL WHERE denominazione = 'nullo'"_s);

        // One is placed, two are to do and two are passed over. That makes five of six: the
        // customer with NULL coordinates is not among those to do, although he has a town.
        const auto [posti, daFare, ignorati] = Geo::conta();
        QCOMPARE(QList({posti, daFare, ignorati}), QList({1U, 2U, 2U}));
        QCOMPARE(nomi(Geo::getSoggettiDaGeolocalizzare()), u"completo,senza via"_s);
        QCOMPARE(Geo::getSoggettiNonGeolocalizzati().size(), 4);
        // Once the street is required, "senza via" drops out and "completo" alone is left to do.
        OrdineProva::imposta(u"GEO_INDIRIZZO_RICHIESTO=1"_s);
        QCOMPARE(nomi(Geo::getSoggettiDaGeolocalizzare()), u"completo"_s);

        // Pasted into the query, this text would close the literal and add a condition that holds
        // for every row. An empty answer shows that it is compared as a group name.
        QCOMPARE(nomi(Geo::getSoggettiGruppo(u"' OR ''='"_s)), QString());
        // Both ends of the range count: a visit at 5000 lies outside 5001 to 6000, but inside 5000
        // to 5000.
        QCOMPARE(nomi(Geo::getSoggettiAppuntamenti(5001, 6000)), QString());
        QCOMPARE(nomi(Geo::getSoggettiAppuntamenti(5000, 5000)), u"posto"_s);
        QCOMPARE(nomi(Geo::getSoggettiGruppo(u"d'oro"_s)), u"posto"_s);
        // The count belongs to the search just made: six customers are in the group, one has a
        // place, five remain. The next search sets it again, here to 0, so it must be read before
        // another search.
        QCOMPARE(Geo::getSoggettiCorrispondentiNonLocalizzati(), 5U);
        QCOMPARE(nomi(Geo::getSoggettiGeolocalizzati()), u"posto"_s);
        QCOMPARE(Geo::getSoggettiCorrispondentiNonLocalizzati(), 0U);
    }

    void theSearchByDistanceReadsTheCustomersAnew()
    {
        // A degree of longitude is about 111 km at the equator and shrinks with the cosine of the
        // latitude, which gives 78.71 km at 45 degrees. Rounding after the factor 100 compares two
        // decimals.
        QCOMPARE(qRound(Geo::getDistanza(45, 9, 45, 10) * 100), 7871);
        const auto centro = cliente(u"centro"_s, u"45 9"_s);
        // Decimal commas must be understood as well as points.
        cliente(u"nord"_s, u"45,09 9,0"_s); // 10.02 km
        cliente(u"est"_s, u"45 10"_s);
        // None of these is a place: one number, a zero longitude, three numbers, a letter. "45 0"
        // would lie some 700 km away, so the radius of 2000 below would bring it in if zero were
        // accepted.
        for (const QString &inutile : {u"45"_s, u"45 0"_s, u"45 9 1"_s, u"x"_s})
            cliente(u"inutile"_s, inutile);
        // The radius of 10 just misses "nord" and 11 reaches it. The centre itself is left out,
        // though its distance is 0.
        QCOMPARE(nomi(Geo::getSoggettiVicinoSoggetto(10, *centro)), QString());
        QCOMPARE(nomi(Geo::getSoggettiVicinoSoggetto(11, *centro)), u"nord"_s);
        // Added after two searches have run: the next one finds him only if it reads the customers
        // again.
        cliente(u"nuovo"_s, u"44.99 9"_s);
        QCOMPARE(nomi(Geo::getSoggettiVicinoSoggetto(2000, *centro)), u"est,nord,nuovo"_s);
        // A radius of 0 finds nobody, not even the customer who stands exactly on that point.
        QCOMPARE(nomi(Geo::getSoggettiVicinoCoordinate(0, 45, 9)), QString());
    }

    void placingUndoesNothingThatADownloadBrought()
    {
        const auto primo = cliente(u"primo"_s, {}, u"Reggio nell'Emilia"_s, u"Via dell'Orto, 3/A"_s);
        const auto secondo = cliente(u"secondo"_s, {}, u"Lodi"_s);
        const auto terzo = cliente(u"terzo"_s, {}, u"Pavia"_s);
        // The list is made from objects that the three updates below leave out of date. What Geo
        // does next must rest on the rows as they are when each customer's turn comes.
        Geo::inizializzaGeocoding(ListaDi<Soggetto>{primo, secondo, terzo});
        esegui(u"UPDATE soggetti SET telefono = '123', ts = 1"_s);
        esegui(u"UPDATE soggetti SET comune = 'Como' WHERE comune = 'Pavia'"_s);
        esegui(u"UPDATE soggetti SET coordinate = '45.3 9.5' WHERE comune = 'Lodi'"_s);

        // In the street, blanks and the slash become hyphens and the comma goes; in the town the
        // blank stays. Apostrophes are doubled in both, and a comma parts street from town.
        QCOMPARE(Geo::getDescrizioneIndirizzo(), u"Via-dell''Orto-3-A,Reggio nell''Emilia"_s);
        Geo::impostaCoordinate(u"44.7"_s, u"10.6"_s);
        QVERIFY(Geo::next());
        QCOMPARE(Geo::getDescrizioneIndirizzo(), u"Lodi"_s);
        // Lodi got its coordinates from the update, yet still has its turn. Skipping it must leave
        // 45.3 9.5 in place.
        Geo::saltaSoggettoAttuale();
        QVERIFY(Geo::next());
        // The list was made with Pavia; the new town shows that the row was read again.
        QCOMPARE(Geo::getDescrizioneIndirizzo(), u"Como"_s);
        // The street changes after the address was handed out, so the coordinates that follow
        // answer an address the customer no longer has, and they must be dropped.
        esegui(u"UPDATE soggetti SET indirizzo = 'Via Roma' WHERE comune = 'Como'"_s);
        Geo::impostaCoordinate(u"45.8"_s, u"9.1"_s);
        QVERIFY(!Geo::next());

        // Latitude and longitude are stored as one text with a blank between them. The telephone
        // number written meanwhile survives, and ts moves on from 1.
        QCOMPARE(riletto(primo)->getCoordinate(), u"44.7 10.6"_s);
        QCOMPARE(riletto(primo)->getTelefono(), u"123"_s);
        QVERIFY(riletto(primo)->getTs() > 1);
        QCOMPARE(riletto(secondo)->getCoordinate(), u"45.3 9.5"_s);
        QCOMPARE(riletto(terzo)->getCoordinate(), QString()); // that was the place of another address
    }

    void nothingOutlivesTheAccount()
    {
        Soggetto sede;
        sede.setDenominazione(u"Deposito"_s);
        // The branch holds just the id of its main customer, whose name has to be looked up for
        // the description.
        sede.setSedeAggiuntiva(cliente(u"Rossi"_s, {}, u"Lodi"_s)->getId());
        QCOMPARE(Geo::getDescrizioneSoggetto(sede), u"Rossi - Deposito"_s);
        // No list was prepared here: next() finds Rossi by itself, as a customer still to do.
        QVERIFY(Geo::next());
        // The new catalogue has no customer with that id. A name or a current customer kept from
        // the old one would show in the two checks below.
        apriCatalogoNuovo();
        QCOMPARE(Geo::getDescrizioneSoggetto(sede), u" - Deposito"_s);
        QVERIFY(!Geo::getSoggettoGeocodingAttuale());
    }

    void onlyAPlaceFromThisRequestIsStored_data()
    {
        QTest::addColumn<QString>("titolo");
        QTest::addColumn<QString>("salvato");
        // The text is stored as it came: the last zero of 45.4640 is kept, and a minus sign is
        // accepted.
        QTest::newRow("as written") << u"OK 45.4640 -9.19"_s << u"45.4640 -9.19"_s;
        // Refused are a missing or extra number, NaN, letters, a latitude of 91, a longitude of
        // 181, and an ERROR even with two numbers after it. The empty title stands for a page that
        // has not answered.
        for (const char *titolo : {"", "OK 45", "OK 45 9 1", "OK NaN 9", "OK 91 9", "OK 45 181", "OK a b", "ERROR 4 9"})
            QTest::addRow("'%s'", titolo) << QString::fromLatin1(titolo) << QString();
    }
    void onlyAPlaceFromThisRequestIsStored()
    {
        QFETCH(QString, titolo);
        QFETCH(QString, salvato);
        const auto rossi = cliente(u"Rossi"_s, {}, u"San Donà"_s, u"A&B #1+2%"_s);
        VistaWeb web;
        FornitoreMappaWebGUI fornitore;
        fornitore.setDestinazione(&web);
        fornitore.mostraMappaIndirizzo(u"Altrove"_s);
        // The number of the first request is kept, so that answers can still come in its name once
        // a second one has been made.
        const int precedente = web.getRichiesta();
        web.riferisciTitolo(precedente, u"OK 1 1"_s);

        fornitore.mostraMappaSoggettoAttuale();
        // Inside the query &, #, + and % must be encoded, or they would cut the address short or
        // change it. The letter à goes out as its two UTF-8 bytes, C3 A0.
        QCOMPARE(web.getIndirizzo().query(QUrl::FullyEncoded), u"q=A%26B-%231%2B2%25,San%20Don%C3%A0"_s);
        if (!titolo.isEmpty())
            web.riferisciTitolo(web.getRichiesta(), titolo);
        // A late answer to the first request. It must neither replace the place just found nor be
        // stored when there is none.
        web.riferisciTitolo(precedente, u"OK 2 2"_s);
        fornitore.impostaCoordinateAttuali();
        QCOMPARE(riletto(rossi)->getCoordinate(), salvato);
    }

    void theMapsBrowserShowsNoFilesOfTheDevice_data()
    {
        QTest::addColumn<QString>("indirizzo");
        QTest::addColumn<bool>("isMostrato");
        // Of the local files, those under the geo folder inside this one may be shown.
        const QString interna = QUrl::fromLocalFile(HelperFile::getCartellaInterna()).toString();
        for (const QString &pagina : {u"http://mappe.example/?q=a"_s, u"https://mappe.example"_s, u"about:blank"_s,
                                      u"qrc:/geo/geocode.html?q=a"_s, interna + "/geo/geolocation.html"_L1})
            QTest::newRow(qPrintable(pagina)) << pagina << true;
        // The path counts after its dots are resolved, also when they are written %2E. "geography"
        // starts with the same letters as "geo" but is another folder, and a qrc address must stay
        // under /geo too.
        for (const QString &altro :
             {u"file:///etc/passwd"_s, interna + "/geo/../preferenze/ACCOUNTS.json"_L1, interna + "/geography/a"_L1,
              interna + "/geo/%2E%2E/a"_L1, u"qrc:/geo/../qt/qml/a"_s, u"qrc:/altro"_s, u"javascript:alert(1)"_s,
              u"data:text/html,a"_s, u"about:config"_s, u"view-source:http://a.example"_s})
            QTest::newRow(qPrintable(altro)) << altro << false;
    }
    void theMapsBrowserShowsNoFilesOfTheDevice()
    {
        QFETCH(QString, indirizzo);
        QFETCH(bool, isMostrato);
        VistaWeb web;
        // The spy is set up before the call, since a refusal may be signalled while carica is
        // still running.
        const QSignalSpy fallite(&web, &VistaWeb::fallita);
        web.carica(QUrl(indirizzo));
        QCOMPARE(web.getIndirizzo(), isMostrato ? QUrl(indirizzo) : QUrl());
        QCOMPARE(fallite.size(), isMostrato ? 0 : 1);
    }

    void thePageAnswersByTitleOrByPlace_data()
    {
        QTest::addColumn<QString>("titolo");
        QTest::addColumn<QString>("frammento");
        QTest::addColumn<QString>("atteso");
        QTest::newRow("found") << u"OK 1 2"_s << QString() << u"completato"_s;
        QTest::newRow("a status") << u"ERROR ZERO_RESULTS"_s << QString() << u"ZERO_RESULTS"_s;
        QTest::newRow("no status") << u"ERROR"_s << QString() << u"ERROR"_s;
        // A page may answer twice, by its title and by the fragment of its address. When the two
        // disagree the fragment decides, in both directions.
        QTest::newRow("the place wins") << u"ERROR"_s << u"OK"_s << u"completato"_s;
        QTest::newRow("not found") << u"OK"_s << u"ERROR"_s << M::m(MCatalogo::GEO_ERRORE_GEOCODING);
    }
    void thePageAnswersByTitleOrByPlace()
    {
        QFETCH(QString, titolo);
        QFETCH(QString, frammento);
        QFETCH(QString, atteso);
        QString esito;
        VistaWeb web;
        FornitoreMappaWebGUI fornitore;
        fornitore.setDestinazione(&web);
        fornitore.setListener(Esito().completato([&] { esito = u"completato"_s; }).errore([&](const Errore &errore) {
            esito = errore.messaggio();
        }));
        fornitore.mostraMappaIndirizzo(u"Lodi"_s);
        web.riferisciCaricata(web.getRichiesta());
        web.riferisciTitolo(web.getRichiesta(), titolo);
        // Sent after the title, so these rows show that a title does not settle the matter before
        // the place has come.
        if (!frammento.isEmpty())
            web.riferisciLuogo(web.getRichiesta(), QUrl(web.getIndirizzo().toString() + u'#' + frammento));
        // Keeps the event loop running until the text matches, as the outcome need not come within
        // the calls above.
        QTRY_COMPARE(esito, atteso);
    }

    void markersTellOfOrdersOrOfDebts()
    {
        const GeoDescrizioni &descrizioni = GeoDescrizioni::getInstance();
        // An initial outside A to Z, such as É or 3, gives the letter #.
        const ListaDi<Soggetto> clienti{cliente(u"anna"_s, {}), cliente(u"Élite"_s, {}), cliente(u"3B"_s, {})};
        ordina(clienti[0], 6);
        ordina(clienti[1], 8);
        const auto debito = std::make_shared<Sospeso>();
        debito->setImporto(0.01);
        clienti[0]->setSospesi({debito});
        clienti[0]->setIgnoraControlli(true);
        clienti[0]->salva();
        // Works out colour and letter anew at each call, so the same three customers can be
        // compared after each setting.
        const auto markers = [&] {
            QStringList testi;
            for (const std::shared_ptr<Soggetto> &soggetto : clienti)
                testi += descrizioni.getColore(*soggetto) + descrizioni.getLettera(soggetto.get());
            return testi.join(u' ');
        };
        // By orders: 6 is within the default limit and gives green, 8 is beyond it and gives
        // yellow, no order at all gives red. With the limit at 9 the second turns green too.
        QCOMPARE(markers(), u"greenA yellow# red#"_s);
        QCOMPARE(descrizioni.getDescrizioni(*clienti[2]),
                 QStringList({M::m(MCatalogo::ULTIMO_ORDINE_NESSUNO), u"0,00"_s}));
        OrdineProva::imposta(u"GEO_COLORE_ORDINI_GIORNI=9"_s);
        QCOMPARE(markers(), u"greenA green# red#"_s);
        // Now debts decide: one cent is enough for red, and the customer without orders turns
        // green because he owes nothing.
        OrdineProva::imposta(u"GEO_COLORE_SOSPESI=1"_s);
        QCOMPARE(markers(), u"redA green# green#"_s);
        // A collection of 0.01 now counts against the debt of 0.01. Nothing is left of it, and red
        // turns green.
        OrdineProva::imposta(u"INCASSI_SU_ESTRATTO=1"_s);
        Visita incasso;
        incasso.setIdSoggetto(clienti[0]->getId());
        incasso.setAcconto(0.01);
        incasso.salva();
        QCOMPARE(markers(), u"greenA green# green#"_s);
    }

    void aPositionThatFailedIsAskedForAnew_data()
    {
        QTest::addColumn<QGeoPositionInfoSource::Error>("ostacolo");
        QTest::newRow("the permission is refused") << QGeoPositionInfoSource::AccessError;
        QTest::newRow("location is switched off") << QGeoPositionInfoSource::ClosedError;
    }
    void aPositionThatFailedIsAskedForAnew()
    {
        QFETCH(QGeoPositionInfoSource::Error, ostacolo);
        PosizioneProva &dispositivo = PosizioneProva::installa();
        QString esito;
        const auto chiedi = [&] {
            // Emptied first, so that an earlier answer can't pass for the new one.
            esito.clear();
            Geo::getCoordinateAttuali(Esito()
                                          .dati<QString>([&](const QString &coordinate) { esito = coordinate; })
                                          .errore([&](const Errore &errore) { esito = errore.messaggio(); }),
                                      true);
        };
        dispositivo.impedisci(ostacolo);
        chiedi();
        QCOMPARE(esito, M::m(MCatalogo::GEO_NON_SUPPORTATA));

        // The refusal must not be remembered: the same request works once the obstacle is gone.
        dispositivo.impedisci(QGeoPositionInfoSource::NoError);
        chiedi();
        dispositivo.vai(45, 9);
        QCOMPARE(esito, u"45 9"_s);
        // He moves with no request open; the next one is answered from this position without
        // another move.
        dispositivo.vai(44, 11); // he is followed from then on
        chiedi();
        QCOMPARE(esito, u"44 11"_s);

        dispositivo.impedisci(ostacolo); // and not looked for where he was hours ago
        chiedi();
        QCOMPARE(esito, M::m(MCatalogo::GEO_NON_SUPPORTATA));
        // The source outlives the test inside Geo, so it is taken away here.
        Geo::setSorgente(nullptr);
    }

    void anOldPositionWaitsForANewerOne()
    {
        PosizioneProva &dispositivo = PosizioneProva::installa();
        QStringList esiti;
        const auto chiedi = [&] {
            Geo::getCoordinateAttuali(Esito().dati<QString>([&](const QString &coordinate) { esiti += coordinate; }));
        };
        chiedi();
        // An hour old. Two requests have been made by the next check and one has been answered;
        // the other stays open until the device moves.
        Q_EMIT dispositivo.positionUpdated({{45, 9}, QDateTime::currentDateTime().addSecs(-3600)});
        chiedi();
        QCOMPARE(esiti, QStringList{u"45 9"_s});
        dispositivo.vai(44, 11);
        chiedi();
        QCOMPARE(esiti, QStringList({u"45 9"_s, u"44 11"_s, u"44 11"_s}));

        Q_EMIT dispositivo.positionUpdated({{45, 9}, QDateTime::currentDateTime().addSecs(-3600)});
        chiedi();
        // A time-out is no failure when some position is known: the fourth request gets the old 45
        // 9.
        Q_EMIT dispositivo.errorOccurred(QGeoPositionInfoSource::UpdateTimeoutError); // he has not moved
        QCOMPARE(esiti.size(), 4);
        QCOMPARE(esiti.last(), u"45 9"_s);
        Geo::setSorgente(nullptr);
    }

    void aWrittenMapHasItsScriptBesideIt()
    {
        // A name that would end the script element if it were written as it is. The check below
        // wants the rest of it in the file, but no "<" at all.
        const auto centro = cliente(u"</script>"_s, u"45 9"_s);
        const QFileInfo pagina(QUrl(FornitoreMappaWebGUI::creaUrlSoggetti(centro, {}, 99)).toLocalFile());
        QVERIFY(pagina.exists() && pagina.dir().exists(u"leaflet.min.js"_s));
        const QString script = HelperFile::getStringaDaFile(pagina.dir().filePath(u"result.js"_s));
        QVERIFY2(script.contains(u"[45,9],9,") && script.contains(u"/script>") && !script.contains(u'<'),
                 qPrintable(script));
        // Three numbers are no place, so the map falls back on a fixed centre. The same result.js
        // is written over, which is why it is read again.
        FornitoreMappaWebGUI::creaUrlSoggetti(cliente(u"Rossi"_s, u"45 9 1"_s), {}, 99);
        QVERIFY(HelperFile::getStringaDaFile(pagina.dir().filePath(u"result.js"_s)).contains(u"[41.5,12.6],9,"));
    }
};

PROVA(GeolocalizzazioneTest);
#include "GeolocalizzazioneTest.moc"
