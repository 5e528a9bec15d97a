#include "FusoProva.h"
#include "Prova.h"
#include "VetrinaProva.h"
#include "common/dispositivo/ReaderNativo.h"
#include "common/testi/MCatalogo.h"
#include "views/articoli/PopupQuantita.h"
#include "views/articoli/PopupRenderersOrdinamento.h"
#include "views/popups/PopupInput.h"
#include "views/popups/PopupListaGenerico.h"
#include "views/prodotto/PopupTaglieColori.h"

#include <QSignalSpy>

using namespace Qt::StringLiterals;

/// The rules of the catalogue's screen, without a window.
class CatalogoViewTest : public QObject, VetrinaProva
{
    Q_OBJECT

    template<class T>
    static T *popup()
    {
        return qobject_cast<T *>(GestorePopup::getInstance().getUltimo());
    }
    static void cambia(const char *colonne)
    {
        NegozioProva::esegui(
            QByteArray("UPDATE articoli SET ").append(colonne).append(" WHERE codice = 'S2'").constData());
        Articoli::svuotaCache();
    }

private Q_SLOTS:
    void leavesByTheOrderOfTheVisit_data()
    {
        QTest::addColumn<QString>("impostazioni");
        QTest::addColumn<bool>("isOrdinato");
        QTest::addColumn<QString>("arrivo");
        const QString sempre = u"%1=1"_s.arg(Definizioni::ORDINE_APRI_SEMPRE);
        const QString categorie = u"ARTICOLI_CATEGORIE_GRAFICHE_ABILITATE=1;ARTICOLI_CATEGORIE_GRAFICHE_BACK=1"_s;
        QTest::newRow("no order") << QString() << false << u"homeView"_s;
        QTest::newRow("an order of this visit that got nothing is dropped") << sempre << false << u"homeView"_s;
        QTest::newRow("one with pieces leads to its form") << sempre << true << u"ordineView"_s;
        QTest::newRow("back to the picture categories") << categorie << false << u"categorieGraficheView"_s;
        QTest::newRow("the older list alike") << sempre + u";ARTICOLI_VIEW_NUOVA=0"_s << true << u"ordineView"_s;
    }
    void leavesByTheOrderOfTheVisit()
    {
        QFETCH(QString, impostazioni);
        QFETCH(bool, isOrdinato);
        QFETCH(QString, arrivo);
        prepara(impostazioni);
        vai("goArticoli");
        if (isOrdinato)
            vista()->piu(0);
        vista()->apri(1); // a detour changes nothing
        navigatore().goBack();
        navigatore().goBack();
        QCOMPARE(schermata(), arrivo);
        QCOMPARE(bool(Ordini::getOrdine()), isOrdinato);
        navigatore().goBack();
        QCOMPARE(schermata(), u"homeView"_s);
    }

    void pictureCategoriesLeadIntoNoTrap()
    {
        prepara(u"ARTICOLI_CATEGORIE_GRAFICHE_ABILITATE=1;ARTICOLI_CATEGORIE_GRAFICHE_BACK=1"_s);
        NegozioProva::esegui("DELETE FROM categorie");
        Articoli::svuotaCache();
        vai("goCategorieGrafiche");
        QCOMPARE(codici(), u"S2 B1 C1 S1"_s);
        navigatore().goBack();
        QCOMPARE(schermata(), u"homeView"_s);
    }

    void onlyEnterOrAScanOrdersTheSingleHit_data()
    {
        QTest::addColumn<QString>("modo");
        QTest::newRow("at once") << u"CATALOGO_ASINCRONO=0"_s;
        QTest::newRow("a moment later") << u"CATALOGO_ASINCRONO=1"_s;
    }
    void onlyEnterOrAScanOrdersTheSingleHit()
    {
        QFETCH(QString, modo);
        prepara(modo + u";ARTICOLI_AGGIUNGI_DIRETTAMENTE=1"_s);
        SearchInput *ricerca = entra()->getRicerca();
        navigatore().transizioneCompletata();
        QTRY_COMPARE(codici(), u"S2 B1 C1 S1"_s);
        ricerca->setText(u"21234567"_s);
        QTRY_COMPARE(codici(), u"S1"_s);
        ricerca->lascia();
        vista()->apriRenderers();
        popup<PopupRenderersOrdinamento>()->scegliOrdinamento();
        popup<PopupListaGenerico>()->scegli(0);
        QTRY_VERIFY(!vista()->property("isInCorso").toBool());
        QCOMPARE(ordinati("S1"), 0);

        const QString prima = vista()->property("testoOrdine").toString();
        ricerca->cercaManuale();
        QCOMPARE(ordinati("S1"), 1);
        QTRY_VERIFY(vista()->property("testoOrdine") != prima);

        const QScopedValueRollback scanner(ScannerPiattaforma::get());
        ScannerPiattaforma::get().isSupportato = [] { return true; };
        ScannerPiattaforma::get().apri = [](auto, auto, const auto &letto) { letto(u"21234567"_s); };
        ricerca->mostra({});
        ricerca->leggiBarcode();
        QCOMPARE(ricerca->getText(), u"21234567"_s);
        QTest::qWait(2 * SearchInput::PAUSA);
        QCOMPARE(ordinati("S1"), 2);
    }

    void whatWasTypedBeforeADetourIsSearchedAfterIt()
    {
        prepara();
        entra()->getRicerca()->setText(u"ner"_s);
        vista()->apri(2);
        QCOMPARE(Articoli::getArticoli()->size(), 4); // through these the user steps there
        navigatore().goBack();
        QCOMPARE(vista()->getRicerca()->getText(), u"ner"_s);
        QCOMPARE(codici(), u"S2 B1"_s);
    }

    void aCategoryIsTheOneThatWasRead()
    {
        prepara();
        vai("goArticoli");
        vista()->getCategorie()->apri(0, nullptr);
        auto *callout = popup<ListaFumetto>();
        QCOMPARE(callout->getRighe()->index(2, 0).data().toString(), u"Donna"_s);
        NegozioProva::esegui("INSERT INTO categorie (rowid, articolo, livello, categoria) "
                             "SELECT -1, id, 1, 'Bimbo' FROM articoli WHERE codice = 'C1'");
        Articoli::svuotaCache();
        QTRY_COMPARE(codici(), u"S2 B1 C1 S1"_s);
        Q_EMIT callout->scelta(2);
        QCOMPARE(codici(), u"B1 C1"_s);
    }

    void plusSaysOrDoes_data()
    {
        QTest::addColumn<QString>("impostazioni");
        QTest::addColumn<QByteArray>("colonne");
        QTest::addColumn<double>("quantita");
        QTest::addColumn<QString>("arrivo");
        QTest::addColumn<QString>("messaggio");
        const QString qui = u"articoliView"_s;
        const QString dettaglio = u"ordinaArticoloView"_s;
        const QString senza = u"ORDINE_VELOCE_FALLITO_DETTAGLIO=0;"_s;
        const QString multipli = u"ARTICOLI_STEP_MULTIPLI=1"_s;
        const QString niente;
        QTest::newRow("one step") << QString() << "step = 1"_ba << 1. << qui << niente;
        QTest::newRow("no quick order") << u"Ordine Veloce=0"_s << "step = 1"_ba << 0. << dettaglio << niente;
        QTest::newRow("a warning stops it")
            << u"ARTICOLI_AVVISO_CAMPO=1"_s << "campo1 = 'Fragile'"_ba << 0. << qui << u"Fragile"_s;
        QTest::newRow("several packs") << multipli << "step = 1, steps = '6;12'"_ba << 0. << dettaglio << niente;
        QTest::newRow("several packs, and no screen for them")
            << senza + multipli << "step = 1, steps = '6;12'"_ba << 0. << qui << M::m(MCatalogo::ORDINE_VELOCE_FALLITO);
    }
    void plusSaysOrDoes()
    {
        QFETCH(QString, impostazioni);
        QFETCH(QByteArray, colonne);
        prepara(impostazioni);
        cambia(colonne.constData());
        entra()->piu(0);
        QTEST(ordinati("S2"), "quantita");
        QTEST(schermata(), "arrivo");
        QFETCH(QString, messaggio);
        const QString detto = leggiPopup().join(u'\n');
        QVERIFY2(messaggio.isEmpty() ? detto.isEmpty() : detto.contains(messaggio), qPrintable(detto));
    }

    void sizesAndColoursOpenTheirGrid()
    {
        prepara(u"TAGLIE_COLORI_POPUP=1"_s);
        const auto articolo = Articolo::getArticoloCodice(u"S2"_s);
        articolo->setVariante1(u"40,41"_s);
        articolo->setVariante2(u"Nero"_s);
        articolo->salva();
        Articoli::svuotaCache();
        entra()->piu(0);
        const QString prima = vista()->property("testoOrdine").toString();
        auto *griglia = popup<PopupTaglieColori>();
        QVERIFY(griglia);
        griglia->selezionaRiga(0);
        griglia->incrementaSelezione(1);
        griglia->ok();
        QCOMPARE(ordinati("S2"), 2);
        QVERIFY(vista()->property("testoOrdine") != prima);
    }

    void theKeypadSetsTheTotal_data()
    {
        QTest::addColumn<int>("decimali");
        QTest::addColumn<int>("prima");
        QTest::addColumn<QString>("tasti");
        QTest::addColumn<double>("dopo");
        QTest::newRow("from nothing") << 0 << 0 << u"5"_s << 5.;
        QTest::newRow("goes on after what is ordered") << 0 << 2 << u"5"_s << 25.;
        QTest::newRow("deleted first") << 0 << 2 << u"<5"_s << 5.;
        QTest::newRow("to nothing") << 0 << 2 << u"<"_s << 0.;
        QTest::newRow("thousands, whose point shows as a comma") << 2 << 3 << u"<1,000"_s << 3.;
        QTest::newRow("a second comma moves") << 0 << 0 << u"12,5,"_s << 125.;
        QTest::newRow("a scanned code is none") << 0 << 2 << u"20000680"_s << 2.;
        QTest::newRow("a fraction is none") << 0 << 3 << u"<1,5"_s << 3.;
        QTest::newRow("unless quantities have decimals") << 2 << 0 << u"1,5"_s << 1.5;
        QTest::newRow("as many as they have") << 1 << 3 << u"<1,25"_s << 3.;
    }
    void theKeypadSetsTheTotal()
    {
        QFETCH(int, decimali);
        QFETCH(int, prima);
        QFETCH(QString, tasti);
        prepara(u"ARTICOLI_TASTIERA_QUANTITA=1;%1=%2"_s.arg(Definizioni::DECIMALI_QUANTITA).arg(decimali));
        entra();
        while (prima-- > 0)
            vista()->piu(0);
        vista()->piuLungo(0);
        auto *tastiera = popup<PopupQuantita>();
        for (const QChar tasto : tasti)
            tasto == u'<' ? tastiera->cancella() : tastiera->aggiungiTesto(tasto);
        tastiera->ok();
        tastiera->ok();
        QTEST(ordinati("S2"), "dopo");
    }

    void anArticleThatIsSoldByTheHalfIsTypedSo()
    {
        prepara(u"ARTICOLI_TASTIERA_QUANTITA=1;ORDINA_CONFEZIONI_VINCOLA=1"_s);
        cambia("step = 0.5");
        entra()->piuLungo(0);
        auto *tastiera = popup<PopupQuantita>();
        for (const QChar tasto : u"2,5"_s)
            tastiera->aggiungiTesto(tasto);
        tastiera->ok();
        QCOMPARE(ordinati("S2"), 2.5);

        vista()->piuLungo(0);
        popup<PopupQuantita>()->ok(); // whatever it shows of them
        QCOMPARE(ordinati("S2"), 2.5);

        vista()->piuLungo(0);
        popup<PopupQuantita>()->aggiungiTesto(u"3"_s);
        popup<PopupQuantita>()->ok();
        QVERIFY(leggiPopup().contains(M::m(MCatalogo::ORDINA_ARTICOLO_QUANTITA_MULTIPLA) + u" (0,5)"_s));
        QCOMPARE(ordinati("S2"), 2.5);
    }

    void freeGoodsFillNoPack()
    {
        prepara(u"ARTICOLI_TASTIERA_QUANTITA=1;ORDINA_CONFEZIONI_VINCOLA=1"_s);
        cambia("step = 6");
        entra()->piu(0);
        const std::shared_ptr<RigaOrdine> riga = Ordini::getRigheAttuali().first();
        riga->setQuantitaOmaggio(1);
        Ordini::getOrdine()->aggiornaCacheArticolo(*riga, true);
        for (const auto &[totale, pagati] : {std::pair(u"12"_s, 6), std::pair(u"13"_s, 12)}) {
            vista()->piuLungo(0);
            popup<PopupQuantita>()->cancella();
            popup<PopupQuantita>()->aggiungiTesto(totale);
            popup<PopupQuantita>()->ok();
            leggiPopup();
            QCOMPARE(Ordini::getRigheAttuali().first()->getQuantita(), pagati);
        }
    }

    void theWholeListIsOrderedOnRequest()
    {
        prepara(u"Ordina intera categoria 2=1"_s);
        entra()->getRicerca()->setText(u"ner"_s);
        vista()->getRicerca()->lascia();
        vista()->aggiungiTutto();
        popup<PopupInput>()->ok(u"3"_s);
        QTRY_VERIFY(!popup<Popup>()->property("isInCorso").toBool());
        QCOMPARE(QList({ordinati("S2"), ordinati("B1"), ordinati("C1")}), QList<double>({3, 3, 0}));
        QVERIFY(leggiPopup().first().startsWith(M::m(MCatalogo::INTERA_ARTICOLI_AGGIUNTI) + u": 2"_s));
        QCOMPARE(codici(), u"S2 B1"_s);
    }

    void aTileIsMarked_data()
    {
        QTest::addColumn<QString>("impostazioni");
        QTest::addColumn<QByteArray>("colonne");
        QTest::addColumn<QString>("segni");
        const QString carrello = u"ARTICOLI_TRIANGOLO_CARRELLO=1;"_s;
        const QString offerta = u"ARTICOLI_TRIANGOLO_OFFERTA=1;"_s;
        const QString pallino = u"DISPONIBILITA_PALLINO=1;"_s;
        QTest::newRow("in the order") << carrello << "offerta = 1"_ba << u"plus.png"_s;
        QTest::newRow("an offer") << carrello + offerta << "offerta = 3"_ba << u"sconto.png"_s;
        QTest::newRow("new") << offerta << "offerta = 2"_ba << u"new.png"_s;
        QTest::newRow("the corner belongs to offers") << carrello + offerta << "offerta = 4"_ba << u""_s;
        QTest::newRow("sold out") << pallino << "disponibilita = 0"_ba << u"red.png"_s;
        QTest::newRow("a hidden colour") << pallino + u"DISPONIBILITA_PALLINO_NASCOSTI=red,yellow"_s
                                         << "disponibilita = 0"_ba << u""_s;
    }
    void aTileIsMarked()
    {
        QFETCH(QString, impostazioni);
        QFETCH(QByteArray, colonne);
        prepara(impostazioni);
        cambia(colonne.constData());
        entra()->piu(0);
        const QVariantMap tessera = vista()->getArticoli()->getTessera(0);
        QTEST(tessera[u"iconaTriangolo"_s].toString() + tessera[u"pallino"_s].toString(), "segni");
    }

    void theShownOffersEndAtMidnight_data()
    {
        QTest::addColumn<bool>("isOrdine");
        QTest::addColumn<int>("pezzi");
        QTest::addColumn<QString>("prezzi");
        QTest::newRow("without an order") << false << 0 << u"15,00* 20,00"_s;
        QTest::newRow("an order without goods") << true << 0 << u"15,00* 20,00"_s;
        QTest::newRow("one with goods keeps them") << true << 1 << u"15,00* 15,00*"_s;
    }
    void theShownOffersEndAtMidnight()
    {
        QFETCH(bool, isOrdine);
        QFETCH(int, pezzi);
        FusoProva orologio;
        orologio.vaiDaMezzanotte(-30);
        prepara(u"SCONTI_ABILITATI=1;DESCRIZIONE_CATALOGO1PREZZO=[pref];ORDINE_APRI_SEMPRE=%1"_s.arg(isOrdine));
        ResolverGenerico::getInstance().eseguiQueryUpdate(
            u"INSERT INTO sconti (articolo, prezzo, datafine) VALUES ('S2', 15, ?)"_s,
            {QDateTime::currentMSecsSinceEpoch() - 3'600'000});
        Articoli::svuotaCache();
        vai("goArticoli");
        const auto getPrezzo = [] { return vista()->getArticoli()->getTessera(0)[u"prezzo"_s].toString(); };
        const QString offerta = getPrezzo();
        if (pezzi > 0)
            vista()->piu(0);
        QSignalSpy ridisegnate(vista()->getArticoli(), &RigheArticoli::cambiate);
        orologio.vaiDaMezzanotte(30);
        Q_EMIT qGuiApp->applicationStateChanged(Qt::ApplicationActive); // the device was asleep
        QCOMPARE(ridisegnate.isEmpty(), pezzi > 0);
        QTRY_COMPARE(codici(), u"S2 B1 C1 S1"_s);
        QTEST(offerta + u' ' + getPrezzo(), "prezzi");
    }

    void theListNeverStaysEmptyWithoutAReason()
    {
        prepara(u"CATEGORIA_PRESELEZIONATA1=Sparita"_s);
        vai("goArticoli");
        QCOMPARE(codici(), u"S2 B1 C1 S1"_s);
        QCOMPARE(vista()->getCategorie()->getScelte(), QList({false, false}));

        Articoli::svuotaCache(); // as the end of a download does
        QTRY_COMPARE(codici(), u"S2 B1 C1 S1"_s);

        NegozioProva::esegui("DELETE FROM articoli");
        Articoli::svuotaCache();
        QTRY_COMPARE(vista()->property("motivoVuoto").toString(), M::m(MCatalogo::ARTICOLI_VAI_A_SYNC));
        QVERIFY(vista()->property("isDaScaricare").toBool());
        SchermataProva::sostituisci("SyncView");
        vista()->vaiAggiorna();
        QCOMPARE(schermata(), u"syncView"_s);
    }

    void aHintIsGrantedFiveTimesWithPauses()
    {
        prepara();
        const auto chiedi = [](const QString &momenti) {
            Preferenze::setPreferenzaString(u"PROVA", momenti);
            return OperazioniPianificateCatalogo::isSuggerimento(u"PROVA", 5, 3'600'000);
        };
        QVERIFY(chiedi({}));
        QVERIFY(!chiedi(Preferenze::getPreferenzaString(u"PROVA")));
        QVERIFY(chiedi(u"1,2,3,4"_s));
        QVERIFY(!chiedi(u"1,2,3,4,5"_s));
    }
};

PROVA(CatalogoViewTest);
#include "CatalogoViewTest.moc"
