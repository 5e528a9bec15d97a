#include "AltroProcesso.h"
#include "Prova.h"
#include "ServerProva.h"
#include "VetrinaProva.h"
#include "common/file/HelperFile.h"
#include "control/immagini/GestoreImmaginiArticoli.h"
#include "control/immagini/GestoreImmaginiAsincrone.h"
#include "objects/catalogo/CategoriaDescriptor.h"
#include "views/FinestraProva.h"
#include "views/articoli/FigureArticoli.h"
#include "views/articoli/GroupLongPress.h"
#include "views/articoli/PopupOrdineElenco.h"
#include "views/articoli/renderers/RendererDescriptor.h"
#include "views/popups/PopupInput.h"

#include <QBuffer>
#include <QTemporaryDir>

#include <csignal>

using namespace Qt::StringLiterals;

/// The catalogue in the window, touched as a person does.
class CatalogoPageTest : public QObject, VetrinaProva
{
    Q_OBJECT

    std::unique_ptr<FinestraProva> finestra;

    QQuickItem *parte(int tessera, const char *nome) const
    {
        QQuickItem *voce = finestra->trova(u"tessera%1"_s.arg(tessera));
        return voce ? PagineProva::cerca(voce, QString::fromLatin1(nome)) : nullptr;
    }
    static QPoint centro(const QQuickItem *voce) { return voce->mapToScene(voce->boundingRect().center()).toPoint(); }
    void riposa() const
    {
        QTRY_VERIFY_WITH_TIMEOUT(finestra->isInRiposo(), 60'000);
        finestra->finestra->grabWindow();
    }
    void clicca(int tessera, const char *nome) const
    {
        riposa();
        QTRY_VERIFY(parte(tessera, nome) && parte(tessera, nome)->isEnabled());
        QTest::mouseClick(finestra->finestra, Qt::LeftButton, {}, centro(parte(tessera, nome)));
    }
    /// What a key goes on sending while it is held down.
    void tieni(Qt::Key tasto, Qt::KeyboardModifiers modificatori = {}) const
    {
        for (int volta = 0; volta < 3; ++volta) {
            QKeyEvent evento(QEvent::KeyPress, tasto, modificatori, u"\r"_s, true);
            QCoreApplication::sendEvent(finestra->finestra, &evento);
        }
    }
    /// Opens a selector and takes an entry. Answers what it offered.
    QStringList scegli(int selettore, const QString &voce) const
    {
        const QStringList voci = GestoreCategorie::getSelettore(selettore + 1).getLista();
        const bool isScelta = finestra->toccaAppena(u"categoria%1"_s.arg(selettore))
                              && finestra->toccaAppena(u"riga%1"_s.arg(voci.indexOf(voce)));
        return isScelta ? voci : QStringList();
    }
    static void aggiungiArticoli(int quanti)
    {
        for (int i = 0; i < quanti; ++i)
            OrdineProva::articolo(u"Z%1"_s.arg(100 + i), 10, 22,
                                  [](Articolo &nuovo) { nuovo.setDescrizione(u"Zaino"_s); });
        Articoli::svuotaCache();
    }
    double posizione() const { return vista()->property("posizione").toDouble(); }
    static QByteArray getFiguraRossa()
    {
        QImage figura(1000, 500, QImage::Format_RGB32);
        figura.fill(Qt::red);
        QBuffer byte;
        figura.save(&byte, "jpeg");
        return byte.data();
    }
    bool isRossa(int tessera) const
    {
        const QColor colore = finestra->finestra->grabWindow().pixelColor(centro(parte(tessera, "immagine")));
        return colore.red() > 240 && colore.green() < 20;
    }
    /// The first tile's picture is foto/2024/a.jpg on this server, and will be kept in that folder.
    static void preparaFigura(const ServerProva &server, const QString &cartella)
    {
        prepara();
        PreferenzeStatiche::isImmaginiRemote = false;
        PreferenzeStatiche::urlBase = PreferenzeStatiche::urlImmagini = server.url(u"/"_s);
        PreferenzeStaticheCommon::cartellaImmagini = cartella;
        NegozioProva::esegui("UPDATE articoli SET immagine = IIF(codice = 'S2', 'foto/2024/a.jpg', '')");
    }

private Q_SLOTS:
    void initTestCase()
    {
        CicloProva::getInstance();
        finestra = std::make_unique<FinestraProva>();
        QVERIFY(QTest::qWaitForWindowExposed(finestra->finestra));
    }
    void init()
    {
        PagineProva::accelera(10);
        finestra->finestra->resize(500, 800);
    }
    void cleanup()
    {
        while (GestorePopup::getInstance().indietro())
            QTest::qWait(50);
    }
    void cleanupTestCase() { finestra.reset(); }

    void theSecondSelectorFollowsTheFirst()
    {
        prepara();
        vai("goArticoli");
        const QString tutte = GestoreCategorie::getDescrizioneCategoria1(2);
        scegli(0, u"Uomo"_s);
        QCOMPARE(scegli(1, u"Scarpe"_s), QStringList({tutte, u"Scarpe"_s}));
        QCOMPARE(finestra->trova(u"categoria1"_s)->property("text"), u"Scarpe"_s);
        scegli(0, u"Donna"_s);
        QCOMPARE(finestra->trova(u"categoria1"_s)->property("text"), tutte.mid(1).chopped(1)); // without its brackets
        QCOMPARE(codici(), u"B1 C1"_s);
    }

    void aCategoryKeepsItsWholeName()
    {
        prepara();
        vai("goArticoli");
        riposa();
        const auto testi = finestra->trova(u"categoria1"_s)->findChildren<QQuickItem *>();
        finestra->trova(u"categoria1"_s)->setProperty("text", u"Tutte le sottocategorie"_s);
        for (int largo = 300; largo < 440; largo += 10) { // half a tablet with large letters has no more
            finestra->finestra->resize(largo, 600);
            QTRY_COMPARE(finestra->trova(u"categorie"_s)->width(), largo);
            for (const QQuickItem *testo : testi)
                QVERIFY2(!testo->property("truncated").toBool(), qPrintable(QString::number(largo)));
        }
        // A longer one stays within its skin.
        finestra->trova(u"categoria1"_s)->setProperty("text", u"Elettropompe sommergibili per acque reflue"_s);
        const auto *pelle = finestra->trova(u"categoria1"_s)->property("background").value<QQuickItem *>();
        finestra->finestra->resize(390, 600);
        QTRY_COMPARE(finestra->trova(u"categorie"_s)->width(), 390);
        for (const QQuickItem *testo : testi)
            QVERIFY(testo->property("contentHeight").toDouble() <= pelle->height());
    }

    void fromAnOrderThroughThePicturesAndBack()
    {
        prepara(u"ARTICOLI_CATEGORIE_GRAFICHE_ABILITATE=1;ARTICOLI_CATEGORIE_GRAFICHE_BACK_ORDINE=1"_s);
        apriOrdine();
        vai("goCategorieGrafiche");
        const QStringList nomi = GestoreCategorie::getCategorie();
        QVERIFY(finestra->toccaAppena(u"categoria%1"_s.arg(nomi.indexOf(u"Uomo"))));
        QCOMPARE(codici(), u"S2 S1"_s);
        QVERIFY(finestra->toccaAppena(u"indietro"_s));
        QVERIFY(finestra->toccaAppena(u"categoria%1"_s.arg(nomi.indexOf(u"Donna"))));
        QCOMPARE(codici(), u"B1 C1"_s);
        QVERIFY(finestra->toccaAppena(u"ordine"_s));
        QCOMPARE(schermata(), u"ordineView"_s);
        navigatore().goBack();
        QCOMPARE(schermata(), u"homeView"_s);
    }

    void everyTapOnPlusCounts()
    {
        prepara(u"ARTICOLI_TASTIERA_QUANTITA=1;HIT_TEST_SOLO_IMMAGINE=1"_s);
        entra();
        riposa();
        QTest::mouseDClick(finestra->finestra, Qt::LeftButton, {}, centro(parte(1, "piu")));
        clicca(1, "piu");
        clicca(1, "meno");
        QVERIFY(parte(1, "ordinati")->property("text").toString().startsWith(u'2'));

        QTest::mousePress(finestra->finestra, Qt::LeftButton, {}, centro(parte(1, "piu")));
        QTRY_VERIFY(GestorePopup::getInstance().getUltimo());
        QTest::mouseRelease(finestra->finestra, Qt::LeftButton, {}, centro(parte(1, "piu")));
        QVERIFY(finestra->toccaAppena(u"tasto4"_s));
        finestra->scrivi(u"0"_s);
        finestra->premi(Qt::Key_Return);
        QCOMPARE(ordinati("B1"), 240);

        clicca(1, "descrizione");
        QCOMPARE(schermata(), u"articoliView"_s);
        clicca(1, "immagine");
        QCOMPARE(schermata(), u"productView"_s);
        QCOMPARE(Articoli::getIndice(), 1);
    }

    void onlyTheOlderListFramesPicturesInTheChosenColour()
    {
        for (const bool isNuova : {false, true}) {
            prepara(u"Colore Sfondo=255;ARTICOLI_VIEW_NUOVA=%1"_s.arg(int(isNuova)));
            entra();
            riposa();
            const QQuickItem *immagine = parte(0, "immagine");
            const QPoint accanto = immagine->mapToScene({-1, immagine->height() / 2}).toPoint();
            QCOMPARE(finestra->finestra->grabWindow().pixelColor(accanto) == Qt::blue, !isNuova);
        }
    }

    void aFingerThatScrollsFromPlusOrdersNothing()
    {
        prepara();
        aggiungiArticoli(20);
        entra();
        riposa();
        const QPoint dito = centro(parte(0, "piu"));
        finestra->toccaColDito(dito);
        QCOMPARE(ordinati("S2"), 1);
        finestra->lanciaColDito(dito);
        QTRY_VERIFY(posizione() > 0);
        QCOMPARE(ordinati("S2"), 1);
    }

    void aFingerThatPullsTheGridAtItsTopOpensNothing()
    {
        prepara();
        aggiungiArticoli(20);
        const QObject *catalogo = entra();
        riposa();
        const QPoint figura = centro(parte(0, "immagine"));
        const std::unique_ptr<QPointingDevice> schermo(QTest::createTouchDevice());
        QPoint dito = figura;
        QTest::touchEvent(finestra->finestra, schermo.get()).press(0, dito);
        const auto tira = [&] { // newer versions of Qt take what a busy machine sees in one frame for a tap
            QTest::touchEvent(finestra->finestra, schermo.get()).move(0, dito += QPoint(0, 8));
            return centro(parte(0, "immagine")) != figura;
        };
        QVERIFY(QTest::qWaitFor(tira, 60'000));
        QTest::touchEvent(finestra->finestra, schermo.get()).release(0, dito);
        riposa();
        QCOMPARE(vista(), catalogo);
        QTRY_COMPARE(centro(parte(0, "immagine")), figura); // it springs back
    }

    void aKeyboardScannerOrdersOncePerCode()
    {
        prepara(u"ARTICOLI_AGGIUNGI_DIRETTAMENTE=1;ARTICOLI_FOCUS_RICERCA=1"_s);
        entra();
        QVERIFY(finestra->toccaAppena(u"testoRicerca"_s));
        for (int volta = 1; volta <= 2; ++volta) {
            finestra->scrivi(u"2123"_s);
            vista()->getRicerca()->lascia(); // a pause in the middle of the code
            finestra->scrivi(u"4567"_s);
            finestra->premi(Qt::Key_Return);
            QCOMPARE(ordinati("S1"), volta);
        }
        QVERIFY(finestra->toccaAppena(u"ordine"_s));
        QCOMPARE(ordinati("S1"), 2);
    }

    void theNextScanTakesThePlaceOfTheLast()
    {
        prepara();
        entra();
        QVERIFY(finestra->toccaAppena(u"testoRicerca"_s));
        const auto scansiona = [this] {
            finestra->scrivi(u"21234567"_s);
            finestra->premi(Qt::Key_Return);
            QCOMPARE(codici(), u"S1"_s);
        };
        scansiona();
        scansiona();
        finestra->premi(Qt::Key_Tab); // as after a look at an article
        finestra->premi(Qt::Key_Backtab);
        scansiona();
        for (const bool isLasciato : {false, true}) {
            if (isLasciato)
                finestra->premi(Qt::Key_Tab);
            QVERIFY(finestra->toccaColDito(u"testoRicerca"_s));
            scansiona();
        }
        QVERIFY(finestra->toccaColDito(u"testoRicerca"_s));
        QVERIFY(finestra->toccaColDito(u"testoRicerca"_s)); // a second touch leads into the code
        finestra->scrivi(u"8"_s);
        QCOMPARE(vista()->getRicerca()->getText().size(), 9);
        vista()->getRicerca()->svuota();
        finestra->scrivi(u"bor"_s);
        finestra->premi(Qt::Key_Return);
        finestra->scrivi(u"sa "_s); // a word goes on
        finestra->premi(Qt::Key_Return);
        QCOMPARE(codici(), u"B1"_s);
    }

    void theMagnifierOfAnEmptySearchLeadsIntoIt()
    {
        prepara(u"ARTICOLI_AGGIUNGI_DIRETTAMENTE=1"_s);
        NegozioProva::esegui("UPDATE articoli SET nascosto = 1 WHERE codice <> 'S1'");
        entra();
        riposa();
        QVERIFY(finestra->toccaColDito(u"cercaManuale"_s));
        QCOMPARE(finestra->getFuoco(), u"testoRicerca"_s);
        QVERIFY(Ordini::getRigheAttuali().isEmpty());
    }

    void aScanThatBeginsBeforeTheListHasComeStaysWhole()
    {
        prepara(u"CATALOGO_ASINCRONO=1;ARTICOLI_FOCUS_RICERCA=1"_s);
        entra();
        QTRY_VERIFY(!vista()->property("isInCorso").toBool());
        QVERIFY(finestra->toccaAppena(u"testoRicerca"_s));
        finestra->scrivi(u"ner"_s);
        finestra->premi(Qt::Key_Return);
        finestra->scrivi(u"bo"_s);
        QTRY_VERIFY(!vista()->property("isInCorso").toBool());
        finestra->scrivi(u"rsa"_s);
        QCOMPARE(vista()->getRicerca()->getText(), u"borsa"_s);
    }

    void aTapNeverOrdersWhatTheListHasBroughtUnderTheFinger()
    {
        prepara();
        entra();
        riposa();
        const QPoint piu = centro(parte(0, "piu"));
        QTest::mousePress(finestra->finestra, Qt::LeftButton, {}, piu);
        vista()->getRicerca()->setText(u"borsa"_s);
        vista()->getRicerca()->lascia();
        QCOMPARE(codici(), u"B1"_s);
        QTest::mouseRelease(finestra->finestra, Qt::LeftButton, {}, piu);
        QCOMPARE(ordinati("B1"), 0);
        clicca(0, "piu");
        QCOMPARE(ordinati("B1"), 1);
    }

    void inALowWindowTheOrderButtonHidesNoPlus()
    {
        prepara();
        entra();
        const auto getPosto = [](const QQuickItem *voce) { return voce->mapRectToScene(voce->boundingRect()); };
        for (const QSize misura : {QSize(640, 360), QSize(533, 300), QSize(640, 480)}) {
            finestra->finestra->resize(misura);
            QTRY_COMPARE(finestra->trova(u"pagine"_s)->height(), misura.height());
            riposa();
            for (int i = 0; i < misura.width() / 250; ++i)
                QVERIFY(!getPosto(finestra->trova(u"ordine"_s)).intersects(getPosto(parte(i, "piu"))));
        }
    }

    /// The first letter stood there before, and would stay selected.
    void aScannerOnATileTypesItsWholeCode()
    {
        prepara(u"ARTICOLI_FOCUS_RICERCA=1"_s);
        entra();
        riposa();
        finestra->scrivi(u"1"_s);
        for (int volta = 0; volta < 2; ++volta) {
            finestra->trova(u"articoli"_s)->forceActiveFocus();
            finestra->scrivi(u"12"_s);
            QCOMPARE(finestra->trova(u"testoRicerca"_s)->property("text").toString(), u"12"_s);
            finestra->premi(Qt::Key_Backspace);
        }
    }

    void theKeypadShowsItsNumberBesideLargerLetters()
    {
        prepara(u"ARTICOLI_TASTIERA_QUANTITA=1"_s);
        entra();
        riposa();
        vista()->piuLungo(1);
        QVERIFY(finestra->toccaAppena(u"tasto4"_s));
        finestra->scrivi(u"00"_s);
        finestra->finestra->resize(288, 512);
        QTRY_COMPARE(finestra->trova(u"pagine"_s)->width(), 288);
        finestra->finestra->grabWindow();
        QVERIFY(!finestra->trova(u"quantita"_s)->property("truncated").toBool());
        QVERIFY(finestra->toccaAppena(u"annulla"_s));
    }

    void aKeyThatIsHeldDownCountsOnce()
    {
        prepara(u"ARTICOLI_AGGIUNGI_DIRETTAMENTE=1;ARTICOLI_TASTIERA_QUANTITA=1;Ordina intera categoria 2=1"_s);
        entra();
        QVERIFY(finestra->toccaAppena(u"testoRicerca"_s));
        finestra->scrivi(u"21234567"_s);
        finestra->premi(Qt::Key_Return);
        tieni(Qt::Key_Return);
        QCOMPARE(ordinati("S1"), 1);

        finestra->premi(Qt::Key_Down);
        finestra->premi(Qt::Key_Return, Qt::ShiftModifier);
        tieni(Qt::Key_Return, Qt::ShiftModifier);
        finestra->premi(Qt::Key_Backspace); // who types at once is heard from the first key on
        finestra->scrivi(u"12"_s);
        finestra->premi(Qt::Key_Return);
        QCOMPARE(ordinati("S1"), 12);

        riposa();
        vista()->aggiungiTutto();
        const Popup *domanda = GestorePopup::getInstance().getUltimo();
        const auto isDavanti = [this] {
            const QQuickItem *campo = finestra->finestra->activeFocusItem();
            return campo && campo->property("text") == u"1"_s;
        };
        QTRY_VERIFY(isDavanti());
        tieni(Qt::Key_Return);
        QVERIFY(!domanda->isChiuso());
        finestra->scrivi(u"3"_s); // in place of the proposed 1
        QCOMPARE(finestra->finestra->activeFocusItem()->property("text"), u"3"_s);
    }

    void theKeyboardWalksAndOrders()
    {
        prepara();
        aggiungiArticoli(100);
        entra();
        QVERIFY(finestra->toccaAppena(u"testoRicerca"_s));
        for (const Qt::Key tasto : {Qt::Key_Down, Qt::Key_End, Qt::Key_Up, Qt::Key_Left, Qt::Key_Plus, Qt::Key_Return})
            finestra->premi(tasto);
        QCOMPARE(ordinati("Z196"), 1);
        QCOMPARE(schermata(), u"productView"_s);
        QCOMPARE(Articoli::getIndice(), 100);
    }

    void onATileAScanBeginsASearch()
    {
        prepara();
        entra();
        finestra->finestra->grabWindow();
        for (const auto &[letto, codice] : {std::pair(u"21234567"_s, "S1"), {u"borsa"_s, "B1"}}) {
            finestra->scrivi(letto);
            finestra->premi(Qt::Key_Return);
            QCOMPARE(codici(), QString::fromLatin1(codice));
            finestra->premi(Qt::Key_Down);
            finestra->premi(Qt::Key_Plus);
            QCOMPARE(ordinati(codice), 1);
        }
        QCOMPARE(ordinati("S1"), 1);
        finestra->premi(Qt::Key_Equal);
        finestra->premi(Qt::Key_Minus);
        QCOMPARE(ordinati("B1"), 0);
        QCOMPARE(vista()->getRicerca()->getText(), u"borsa"_s); // they begin none
    }

    void downLeadsToWhatACorrectedSearchFinds_data()
    {
        QTest::addColumn<QString>("impostazioni");
        QTest::newRow("at once") << u"CATALOGO_ASINCRONO=0"_s;
        QTest::newRow("a moment later") << u"CATALOGO_ASINCRONO=1"_s;
    }
    void downLeadsToWhatACorrectedSearchFinds()
    {
        QFETCH(QString, impostazioni);
        prepara(impostazioni);
        entra();
        QVERIFY(finestra->toccaAppena(u"testoRicerca"_s));
        finestra->scrivi(u"borsax"_s);
        vista()->getRicerca()->lascia(); // a pause
        QTRY_COMPARE(codici(), u""_s);
        for (const Qt::Key tasto : {Qt::Key_Backspace, Qt::Key_Down, Qt::Key_Plus})
            finestra->premi(tasto);
        QCOMPARE(ordinati("B1"), 1);
    }

    /// Whoever is quicker than the search finds the tiles locked, as a finger does.
    void noKeyOrdersWhatTheSearchBeforeHasFound()
    {
        prepara(u"CATALOGO_ASINCRONO=1"_s);
        entra();
        riposa();
        QVERIFY(finestra->toccaAppena(u"testoRicerca"_s));
        finestra->scrivi(u"borsa"_s);
        for (int passo = 0; passo < 20 && finestra->getFuoco() != u"articoli"; ++passo)
            finestra->premi(Qt::Key_Tab);
        finestra->premi(Qt::Key_Plus);
        const int trovati = ordinati("B1"); // a busy machine may be slower than the search
        QCOMPARE(Ordini::getRigheAttuali().size(), trovati);
        finestra->premi(Qt::Key_Down);
        finestra->premi(Qt::Key_Plus);
        QCOMPARE(ordinati("B1"), trovati + 1);
    }

    void tabBringsASelectorIntoSight()
    {
        prepara(u"CATEGORIE_ABILITATE=4"_s);
        entra();
        QVERIFY(finestra->toccaAppena(u"testoRicerca"_s));
        for (int passo = 0; passo < 20 && finestra->getFuoco() != u"categoria3"; ++passo)
            finestra->premi(Qt::Key_Tab);
        QVERIFY(centro(finestra->trova(u"categoria3"_s)).x() < finestra->finestra->width());
    }

    void theKeyboardHoldsPlusToo()
    {
        prepara();
        entra();
        QVERIFY(finestra->toccaAppena(u"testoRicerca"_s));
        finestra->premi(Qt::Key_Down);
        finestra->premi(Qt::Key_Return, Qt::ShiftModifier);
        QCOMPARE(schermata(), u"ordinaArticoloView"_s);
    }

    void uncoveredItShowsTheOrderAsItIsNow()
    {
        prepara();
        vai("goArticoli");
        riposa();
        QVERIFY(!parte(0, "piu"));
        QVERIFY(finestra->toccaAppena(u"ordine"_s));
        QCOMPARE(schermata(), u"ordineView"_s);
        ImmissioneProva::ordina(ImmissioneProva::tessera(u"S2"_s), u"7"_s);
        navigatore().goBack();
        riposa();
        QVERIFY(parte(0, "piu") && parte(0, "ordinati")->property("text").toString().startsWith(u'7'));

        vista()->apri(0);
        Ordini::setOrdine(nullptr);
        navigatore().goBack();
        riposa();
        QVERIFY(parte(0, "prezzo") && !parte(0, "piu"));
    }

    void openedAgainFromTheOrderItShowsTheFirstRowWhole()
    {
        prepara();
        aggiungiArticoli(100);
        entra();
        riposa();
        QCOMPARE(posizione(), 0);
        QVERIFY(finestra->toccaAppena(u"ordine"_s));
        vai("goArticoli"); // the list is already read
        riposa();
        QCOMPARE(posizione(), 0);
        QCOMPARE(finestra->trova(u"articoli"_s)->property("scorrimento").toDouble(), 0);
    }

    void thePlaceSurvivesADetourAndARotation()
    {
        prepara(u"ARTICOLI_NASCONDI_CATEGORIE=1"_s);
        aggiungiArticoli(100);
        entra();
        riposa();
        QQuickItem *griglia = finestra->trova(u"articoli"_s);
        QMetaObject::invokeMethod(griglia, "flick", Q_ARG(qreal, 0), Q_ARG(qreal, -2000));
        QTRY_VERIFY(posizione() > 0 && !griglia->property("moving").toBool());
        QTRY_COMPARE(finestra->trova(u"categorie"_s)->y(), -52);
        QMetaObject::invokeMethod(griglia, "setPosizione", Q_ARG(double, 1000));
        finestra->lanciaColDito(centro(griglia)); // the grid comes back to its end, and they stay away
        QTRY_VERIFY(!griglia->property("moving").toBool());
        QCOMPARE(finestra->trova(u"categorie"_s)->y(), -52);

        QMetaObject::invokeMethod(griglia, "setPosizione", Q_ARG(double, 40));
        clicca(40, "descrizione");
        navigatore().goBack();
        riposa();
        QCOMPARE(posizione(), 40);
        Articoli::svuotaCache(); // as the end of a download does
        QTRY_VERIFY(parte(40, "immagine"));
        finestra->finestra->resize(800, 500);
        QTRY_COMPARE(griglia->property("colonne"), 4);
        riposa();
        QCOMPARE(posizione(), 40);
        QVERIFY(finestra->finestra->geometry()
                    .translated(-finestra->finestra->position())
                    .contains(centro(parte(40, "immagine"))));

        vista()->getRicerca()->svuota();
        QCOMPARE(posizione(), 0);
        QCOMPARE(finestra->trova(u"categorie"_s)->y(), 0);
    }

    void aFingerUponTheRunningGridOnlyStopsIt_data()
    {
        QTest::addColumn<int>("passi");
        QTest::newRow("in some frames") << 6;
        QTest::newRow("within one frame") << 1;
    }
    void aFingerUponTheRunningGridOnlyStopsIt()
    {
        QFETCH(int, passi);
        prepara();
        aggiungiArticoli(100);
        const QObject *catalogo = entra();
        riposa();
        const QPointF punto = centro(parte(2, "descrizione"));
        PagineProva::ferma(); // or the grid may stand still again before the next touch
        const auto lancia = [&] { // a finger that is lifted too late sets nothing running
            finestra->lanciaColDito(punto, passi);
            return vista() != catalogo || finestra->trova(u"articoli"_s)->property("flicking").toBool();
        };
        QVERIFY(QTest::qWaitFor(lancia, 60'000));
        if (vista() != catalogo)
            QSKIP("Newer versions of Qt take a swipe within one frame for a tap.");
        finestra->toccaColDito(punto);
        PagineProva::accelera(10);
        riposa();
        QCOMPARE(vista(), catalogo);
        clicca(int(posizione()) + 2, "descrizione");
        QTRY_VERIFY(vista() != catalogo);
    }

    void thePlaceSurvivesASaveDuringTheDetour_data()
    {
        QTest::addColumn<QString>("impostazioni");
        for (const char *voce : {"CATALOGO_ASINCRONO=0", "CATALOGO_ASINCRONO=1", "ARTICOLI_SALVA_POSIZIONE=1"})
            QTest::newRow(voce) << QString::fromLatin1(voce);
    }
    void thePlaceSurvivesASaveDuringTheDetour()
    {
        QFETCH(QString, impostazioni);
        prepara(impostazioni);
        aggiungiArticoli(100);
        const Vista *catalogo = entra();
        const auto isCaricato = [&] {
            return parte(int(posizione()), "piu") && !catalogo->property("isInCorso").toBool();
        };
        QVERIFY(QTest::qWaitFor(isCaricato, 60'000));
        QMetaObject::invokeMethod(finestra->trova(u"articoli"_s), "setPosizione", Q_ARG(double, 40));
        for (const bool isRiletto : {false, true}) {
            clicca(40, "descrizione");
            Articoli::svuotaCache(false);
            if (isRiletto) // as the product's screen does
                Articoli::caricaArticoli();
            navigatore().goBack();
            riposa();
            QVERIFY(QTest::qWaitFor(isCaricato, 60'000));
            QCOMPARE(posizione(), 40);
        }
    }

    void anEmptiedListComesBack_data()
    {
        QTest::addColumn<bool>("isInOrdine");
        QTest::addColumn<QString>("attesi");
        QTest::newRow("that of the order") << true << u"B1"_s;
        QTest::newRow("where a notice stands for no articles") << false << u"S2 B1 C1 S1"_s;
    }
    void anEmptiedListComesBack()
    {
        QFETCH(bool, isInOrdine);
        QFETCH(QString, attesi);
        prepara();
        PreferenzeStatiche::isSeparatoreListaVuota = !isInOrdine;
        entra()->piu(1);
        Articoli::setMostraInOrdine(isInOrdine);
        riposa();
        Articoli::svuotaCache(false);
        QTRY_COMPARE(codici(), attesi);
    }

    void everyColumnIsFilledWhereverTheGridStands()
    {
        prepara();
        aggiungiArticoli(60);
        finestra->finestra->resize(1280, 800);
        entra();
        riposa();
        QQuickItem *griglia = finestra->trova(u"articoli"_s);
        const int colonne = griglia->property("colonne").toInt();
        const int altezza = griglia->property("cellHeight").toInt();
        QTRY_VERIFY(parte(griglia->property("righe").toInt() * colonne - 1, "piu"));
        for (int y = 0; y < 5 * altezza; y += 37) {
            griglia->setProperty("contentY", y);
            for (int i = y / altezza * colonne; i / colonne * altezza < y + griglia->height(); ++i) {
                const QQuickItem *tessera = finestra->trova(u"tessera%1"_s.arg(i));
                QVERIFY(tessera);
                QCOMPARE(tessera->mapToItem(griglia, {0, 0}).y(), i / colonne * altezza - y);
            }
        }
    }

    void layoutAndTextSizeShowAtOnce()
    {
        prepara(u"Dimensione Testo=11"_s);
        entra();
        QVERIFY(finestra->toccaAppena(u"renderers"_s));
        const auto carattere = [this] { return parte(0, "descrizione")->property("font").value<QFont>().pixelSize(); };
        const int prima = carattere();
        GestorePopup::getInstance().getUltimo()->setProperty("dimensioneTesto", 18);
        QVERIFY(carattere() > prima);
        QVERIFY(finestra->toccaAppena(u"layout4"_s));
        QCOMPARE(RendererDescriptor::getDimensioneTesto(), 18);
        QVERIFY(!parte(0, "immagine"));
        QCOMPARE(parte(0, "descrizione")->property("text"), u"S2: Anfibio nero"_s);
    }

    void aPictureShowsWhenItArrives()
    {
        prepara();
        PreferenzeStatiche::isImmaginiRemote = false;
        const QTemporaryDir cartella;
        const QScopedValueRollback dove(PreferenzeStaticheCommon::cartellaImmagini, cartella.path());
        NegozioProva::esegui("UPDATE articoli SET immagine = 'foto/2024/è #' || codice || '.jpg'");
        HelperFile::scriviStringaSuFile(cartella.filePath(u"è #B1.jpg"_s), u"no picture"_s);
        entra();
        riposa();
        const auto colore = [this] {
            return finestra->finestra->grabWindow().pixelColor(centro(parte(0, "immagine")));
        };
        for (const QColor tinta : {Qt::red, Qt::green}) {
            QImage figura(1000, 500, QImage::Format_RGB32);
            figura.fill(tinta);
            QVERIFY(figura.save(cartella.filePath(u"è #S2.jpg"_s), "PNG"));
            Q_EMIT GestoreImmaginiArticoli::getAvvisi().immagineArrivata(u"è #S2.jpg"_s);
            QTRY_COMPARE_WITH_TIMEOUT(colore(), tinta, 60'000);
        }
        QCOMPARE(parte(1, "immagine")->property("isPronta"), false);
        // Read as wide as its place: no frame has to scale it.
        QCOMPARE(parte(0, "immagine")->childItems().last()->implicitWidth(), parte(0, "immagine")->width());
    }

    void fetchesUntilKilled()
    {
        if (!qEnvironmentVariableIsSet(AltroProcesso::CASA))
            QSKIP("what another test starts");
        ServerProva server;
        const QString cartella = qEnvironmentVariable(AltroProcesso::CASA);
        preparaFigura(server, cartella);
        server.setRisposta(u"/foto/2024/a.jpg"_s, {.corpo = getFiguraRossa(), .pezzi = 1000, .pausa = 500});
        GestoreImmaginiAsincrone::getInstance().aggiungiImmagineDownload(u"foto/2024/a.jpg"_s, true);
        QTRY_VERIFY_WITH_TIMEOUT(!server.richieste.isEmpty(), 60'000);
        QTest::qWait(600); // for the first pieces
        QVERIFY(QDir(cartella).mkdir(u"ucciso"_s));
        std::raise(SIGKILL);
    }
    void aKilledFetchLeavesNothingAndTheNextOneShows()
    {
        const QTemporaryDir cartella;
        QVERIFY(!AltroProcesso::esegui("CatalogoPageTest", "fetchesUntilKilled", cartella.path()));
        QVERIFY(QFile::exists(cartella.filePath(u"ucciso"_s)));
        QVERIFY(!QFile::exists(cartella.filePath(u"a.jpg"_s)));

        ServerProva server;
        preparaFigura(server, cartella.path());
        entra();
        riposa();
        QVERIFY(!isRossa(0));
        server.setRisposta(u"/foto/2024/a.jpg"_s, {getFiguraRossa()});
        GestoreImmaginiAsincrone::getInstance().aggiungiImmagineDownload(u"foto/2024/a.jpg"_s, true);
        QTRY_VERIFY_WITH_TIMEOUT(parte(0, "immagine")->property("indirizzo").toString().endsWith(u"thumbs/a.jpg"),
                                 60'000);
        QTRY_VERIFY_WITH_TIMEOUT(isRossa(0), 60'000);
        QCOMPARE(QImage(cartella.filePath(u"thumbs/a.jpg"_s)).size(), QSize(330, 165));
    }

    void aRemotePictureThatFailsIsQuietAndTriedAgain()
    {
        const AvvisiProva avvisi;
        const QTemporaryDir cartella;
        ServerProva server;
        preparaFigura(server, cartella.path());
        PreferenzeStatiche::isImmaginiRemote = true;
        server.setRisposta(u"/foto/2024/a.jpg"_s, {"down", 503});
        const auto sorgente = [&] {
            return FigureArticoli::getInstance().getSorgente(server.url(u"/foto/2024/a.jpg"_s), false);
        };
        const QUrl prima = sorgente();
        entra();
        QTRY_VERIFY_WITH_TIMEOUT(sorgente() != prima, 60'000);
        riposa();
        QCOMPARE(parte(0, "immagine")->property("isPronta"), false);

        server.setRisposta(u"/foto/2024/a.jpg"_s, {getFiguraRossa()});
        navigatore().goBack();
        vai("goArticoli");
        riposa();
        QTRY_VERIFY_WITH_TIMEOUT(isRossa(0), 60'000);
    }

    void aRemotePictureInSightIsAskedForAgain()
    {
        const QTemporaryDir cartella;
        ServerProva server;
        preparaFigura(server, cartella.path());
        PreferenzeStatiche::isImmaginiRemote = true;
        server.setRisposta(u"/foto/2024/a.jpg"_s, {"down", 503});
        entra();
        QTRY_VERIFY_WITH_TIMEOUT(!server.richieste.isEmpty(), 60'000);
        server.setRisposta(u"/foto/2024/a.jpg"_s, {getFiguraRossa()});
        QTRY_VERIFY_WITH_TIMEOUT(isRossa(0), 60'000);
    }

    void theWindowClosesWhileARemotePictureHangs()
    {
        const QTemporaryDir cartella;
        ServerProva server;
        preparaFigura(server, cartella.path());
        PreferenzeStatiche::isImmaginiRemote = true;
        server.setRisposta(u"/foto/2024/a.jpg"_s, {.corpo = getFiguraRossa(), .pezzi = 1000, .pausa = 500});
        entra();
        QTRY_VERIFY_WITH_TIMEOUT(!server.richieste.isEmpty(), 60'000);
        finestra.reset();
        prepara();
        initTestCase();
    }

    void orderingTheWholeListCanBeStopped()
    {
        prepara(u"Ordina intera categoria 2=1"_s);
        aggiungiArticoli(200);
        entra()->aggiungiTutto();
        qobject_cast<PopupInput *>(GestorePopup::getInstance().getUltimo())->ok(u"1"_s);
        auto *popup = qobject_cast<PopupOrdineElenco *>(GestorePopup::getInstance().getUltimo());
        QVERIFY(Ordini::getRigheAttuali().isEmpty());
        connect(popup, &PopupOrdineElenco::avanzato, this, [popup] {
            if (popup->property("percentuale").toInt() >= 50)
                popup->tastoIndietro();
        });
        QTRY_VERIFY_WITH_TIMEOUT(!popup->property("isInCorso").toBool(), 60'000);
        const qsizetype righe = Ordini::getRigheAttuali().size();
        QVERIFY(righe > 90 && righe < 110);
        QVERIFY(popup->property("text").toString().endsWith(u": %1"_s.arg(righe)));
        QVERIFY(finestra->toccaAppena(u"ok"_s));
        QTRY_VERIFY(!GestorePopup::getInstance().getUltimo());
    }

    void stoppedTooLateItStillReports()
    {
        prepara();
        entra();
        auto nuovo = std::make_unique<PopupOrdineElenco>();
        PopupOrdineElenco *popup = nuovo.get();
        GestorePopup::getInstance().apri(std::move(nuovo));
        QTRY_VERIFY(finestra->trova(u"ok"_s));
        const QPoint dito = centro(finestra->trova(u"ok"_s));
        QTest::mousePress(finestra->finestra, Qt::LeftButton, {}, dito);
        popup->avvia(u"0"_s); // ends at once
        QTest::mouseRelease(finestra->finestra, Qt::LeftButton, {}, dito);
        QVERIFY(!popup->isChiuso());
        QTRY_COMPARE(finestra->getFuoco(), u"ok"_s);
        const auto chiudi = [this] { // it hears nothing before it can have been read
            const Popup *ultimo = GestorePopup::getInstance().getUltimo();
            return !ultimo || ultimo->isChiuso() || (finestra->premi(Qt::Key_Return), false);
        };
        QVERIFY(QTest::qWaitFor(chiudi, 60'000));
        QTRY_VERIFY(!GestorePopup::getInstance().getUltimo());
    }

    void theHintShowsOnce()
    {
        prepara(u"SUGGERIMENTI_LONGPRESS="_s);
        QTest::mouseClick(finestra->finestra, Qt::LeftButton, {}, {250, 1}); // it is for a hand that touches
        entra();
        QTRY_VERIFY(qobject_cast<GroupLongPress *>(GestorePopup::getInstance().getUltimo()));
        QVERIFY(finestra->toccaAppena(u"ok"_s));
        clicca(0, "descrizione");
        navigatore().goBack();
        riposa();
        QVERIFY(!GestorePopup::getInstance().getUltimo());
    }

    void theHintInterruptsNobodyWhoWrites()
    {
        prepara(u"SUGGERIMENTI_LONGPRESS="_s);
        entra();
        finestra->trova(u"testoRicerca"_s)->forceActiveFocus();
        riposa();
        navigatore().transizioneCompletata();
        QVERIFY(!GestorePopup::getInstance().getUltimo());
        vista()->apri(0);
        navigatore().goBack();
        finestra->premi(Qt::Key_Down); // to the tiles
        riposa();
        navigatore().transizioneCompletata();
        QVERIFY(!GestorePopup::getInstance().getUltimo());
        clicca(0, "descrizione");
        navigatore().goBack();
        QTRY_COMPARE(finestra->getFuoco(), u"ok"_s);
        QVERIFY(qobject_cast<GroupLongPress *>(GestorePopup::getInstance().getUltimo()));
        finestra->scrivi(u"c1"_s); // it is in nobody's way
        QCOMPARE(finestra->trova(u"testoRicerca"_s)->property("text"), u"c1"_s);
        QTRY_VERIFY(!GestorePopup::getInstance().getUltimo());
    }
};

PROVA(CatalogoPageTest);
#include "CatalogoPageTest.moc"
