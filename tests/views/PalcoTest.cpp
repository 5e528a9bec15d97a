#include "Prova.h"
#include "common/processi/Esito.h"
#include "views/FinestraProva.h"
#include "views/SchermataProva.h"
#include "views/popups/GestorePopup.h"
#include "views/popups/PopupData.h"
#include "views/popups/PopupInput.h"
#include "views/popups/PopupListaGenerico.h"
#include "views/popups/PopupOk.h"
#include "views/popups/PopupSiNo.h"

#include <QAccessible>
#include <QSignalSpy>

using namespace Qt::StringLiterals;

/// The window with its pages and popups, touched as a person does.
class PalcoTest : public QObject
{
    Q_OBJECT

private:
    std::unique_ptr<FinestraProva> finestra;
    StackScreenNavigatorCatalogo &navigatore = StackScreenNavigatorCatalogo::getInstance();

    bool isAperto() const { return GestorePopup::getInstance().getUltimo(); }
    void aspettaPopup(const QString &pulsante)
    {
        QTRY_VERIFY(finestra->trova(pulsante));
        QTRY_COMPARE(finestra->trova(u"pannello"_s)->parentItem()->opacity(), 1.0);
    }

private Q_SLOTS:
    void initTestCase()
    {
        for (const char *classe : {"CatalogoHomeView", "SelezionaRapportiView", "RapportiView2"})
            SchermataProva::sostituisci(classe);
        finestra = std::make_unique<FinestraProva>();
        QVERIFY(finestra->finestra && QTest::qWaitForWindowExposed(finestra->finestra));
        navigatore.avvia(u"homeView"_s);
    }

    void buttonsAndKeysMoveTheUser()
    {
        QTRY_VERIFY(finestra->tocca(u"rapporti"_s));
        QCOMPARE(navigatore.getActiveScreenID(), u"selezionaRapportiView"_s);
        QTRY_COMPARE(SchermataProva::attiva()->passi.last(), u"completata"_s);
        QVERIFY(finestra->tocca(u"rapporti"_s));
        QCOMPARE(navigatore.getActiveScreenID(), u"rapportiView"_s);
        QTRY_COMPARE(SchermataProva::attiva()->passi.last(), u"completata"_s);

        const QPointer<QObject> vista = SchermataProva::attiva();
        QVERIFY(finestra->tocca(u"indietro"_s));
        QCOMPARE(navigatore.getActiveScreenID(), u"selezionaRapportiView"_s);
        QTRY_VERIFY(!vista); // gone with its page
        QTRY_COMPARE(SchermataProva::attiva()->passi.last(), u"completata"_s);
        QTest::keyClick(finestra->finestra, Qt::Key_Back);
        QCOMPARE(navigatore.getActiveScreenID(), u"homeView"_s);
    }

    /// Also while another one slides in or out beside it.
    void theTabKeyStaysInThePageInView()
    {
        QVERIFY(finestra->riposa());
        for (const Qt::Key passo : {Qt::Key_Return, Qt::Key_Escape}) {
            finestra->trova(u"rapporti"_s)->forceActiveFocus(Qt::TabFocusReason);
            PagineProva::ferma();
            finestra->premi(passo);
            const auto *pagina = finestra->trova(u"pagine"_s)->property("currentItem").value<QQuickItem *>();
            QStringList via;
            for (const Qt::Key tasto : {Qt::Key_Tab, Qt::Key_Tab, Qt::Key_Tab, Qt::Key_Backtab, Qt::Key_Backtab}) {
                finestra->premi(tasto);
                via += pagina->isAncestorOf(finestra->finestra->activeFocusItem()) ? finestra->getFuoco() : u"beside"_s;
            }
            PagineProva::accelera(1);
            QVERIFY(finestra->riposa());
            QCOMPARE(via.join(u' '), u"indietro rapporti indietro rapporti indietro"_s);
        }
        QCOMPARE(navigatore.getActiveScreenID(), u"homeView"_s);
    }

    /// It would read all texts of such a page as one.
    void aScreenReaderDoesNotStopAtAPage()
    {
        QAccessible::setActive(true);
        const auto *titolo = QAccessible::queryAccessibleInterface(finestra->trova(u"indietro"_s));
        QVERIFY(titolo && titolo->state().focusable);
        for (titolo = titolo->parent(); titolo; titolo = titolo->parent())
            QVERIFY(!titolo->state().focusable);
    }

    void backKeyClosesOnlyThePopup()
    {
        SchermataProva::attiva()->vai(u"goRapporti"_s);
        bool isChiamato = false;
        PopupSiNo::apriPopupSiNo(u"<b>testo</b>"_s, [&](bool si) { isChiamato = si; });
        aspettaPopup(u"si"_s);
        QTest::keyClick(finestra->finestra, Qt::Key_Escape);
        QTest::keyClick(finestra->finestra, Qt::Key_Escape); // swallowed while it fades
        QTRY_VERIFY(!isAperto());
        QVERIFY(!isChiamato);
        QCOMPARE(navigatore.getActiveScreenID(), u"selezionaRapportiView"_s);
        navigatore.indietro();
    }

    void popupCoversTheScreen()
    {
        PopupOk::apriPopupOk(u"testo"_s);
        aspettaPopup(u"ok"_s);
        const QPoint sotto = finestra->trova(u"rapporti"_s)->mapToScene({5, 5}).toPoint();
        QTest::mouseClick(finestra->finestra, Qt::LeftButton, {}, sotto);
        QCOMPARE(navigatore.getActiveScreenID(), u"homeView"_s);
        QVERIFY(finestra->tocca(u"ok"_s));
        QTRY_VERIFY(!isAperto());
    }

    /// The second tap on a button that opened a question lands where the answer will be.
    void nobodyAnswersWhatHeHasNotSeen()
    {
        PopupSiNo::apriPopupSiNo(u"domanda?"_s, {});
        aspettaPopup(u"si"_s);
        const QPoint si = finestra->trova(u"si"_s)->mapToScene({9, 9}).toPoint();
        QVERIFY(finestra->tocca(u"no"_s));
        QTRY_VERIFY(!isAperto());

        PagineProva::ferma();
        PopupSiNo::apriPopupSiNo(u"domanda?"_s, {});
        QTest::mouseClick(finestra->finestra, Qt::LeftButton, {}, si);
        PagineProva::accelera(1);
        QVERIFY(!GestorePopup::getInstance().getUltimo()->isChiuso());
        aspettaPopup(u"si"_s);
        QVERIFY(finestra->tocca(u"si"_s));
        QTRY_VERIFY(!isAperto());
    }

    void whatIsClosedBeforeItIsSeenGoesWithItsPage()
    {
        GestorePopup::apri<PopupOk>(u"testo"_s, PopupOk::Handler())->close();
        QTRY_VERIFY(!isAperto());
        QTRY_VERIFY(!finestra->trova(u"pannello"_s) && finestra->trova(u"pagine"_s)->hasActiveFocus());
    }

    void okWaitsForItsSeconds()
    {
        QList<qint64> chiamate;
        QElapsedTimer tempo;
        tempo.start();
        PopupOk::setSecondi(1);
        PopupOk::apriPopupOk(u"prima"_s, [&] { chiamate += tempo.elapsed(); });
        aspettaPopup(u"ok"_s);
        QTRY_VERIFY(!chiamate.isEmpty() || (finestra->tocca(u"ok"_s), !chiamate.isEmpty())); // before it has faded
        QVERIFY(chiamate.first() >= 900);
        QTRY_VERIFY(!isAperto());
        QCOMPARE(chiamate.size(), 1);

        PopupOk::apriPopupOk(u"poi"_s);
        aspettaPopup(u"ok"_s);
        QVERIFY(finestra->trova(u"ok"_s)->isEnabled());
        QVERIFY(finestra->tocca(u"ok"_s));
        QTRY_VERIFY(!isAperto());
    }

    void questionAnswersOnce_data()
    {
        QTest::addColumn<QString>("pulsante");
        QTest::addColumn<bool>("risposta");
        QTest::newRow("yes") << u"si"_s << true;
        QTest::newRow("no") << u"no"_s << false;
        QTest::newRow("back key") << u""_s << false;
    }
    void questionAnswersOnce()
    {
        QFETCH(QString, pulsante);
        QList<bool> risposte;
        QElapsedTimer tempo;
        qint64 attesa = 0;
        PopupSiNo::apriPopupSiNo(u"domanda?"_s, [&](bool si) {
            risposte += si;
            attesa = tempo.elapsed();
        });
        aspettaPopup(u"si"_s);
        tempo.start();
        for (int i = 0; i < 2; ++i) {
            if (pulsante.isEmpty())
                QTest::keyClick(finestra->finestra, Qt::Key_Escape);
            else
                finestra->tocca(pulsante);
        }
        QTRY_VERIFY(!isAperto());
        QVERIFY(attesa >= Popup::DURATA_CHIUSURA * 9 / 10); // it answers when it has faded
        QFETCH(bool, risposta);
        QCOMPARE(risposte, QList<bool>{risposta});
    }

    void nothingBelowIsTouchedBeforeTheAnswer()
    {
        QString schermata; // when the answer comes
        PopupSiNo::apriPopupSiNo(u"domanda?"_s, [&](bool) { schermata = navigatore.getActiveScreenID(); });
        aspettaPopup(u"si"_s);
        PagineProva::accelera(100); // the panel is gone long before
        QVERIFY(finestra->tocca(u"si"_s));
        QTRY_VERIFY(!schermata.isEmpty() || (finestra->tocca(u"rapporti"_s), false));
        PagineProva::accelera(1);
        QCOMPARE(schermata, u"homeView"_s);
        QTRY_VERIFY(!isAperto());
    }

    void inputHandsOverWhatWasTyped()
    {
        QStringList ricevuti;
        const auto ascolta = [&] { return Esito().dati<QString>([&](const QString &testo) { ricevuti += testo; }); };
        PopupInput::apriPopupInput(u"nome"_s, ascolta(), u" ab"_s);
        aspettaPopup(u"ok"_s);
        QTest::keyClick(finestra->finestra, Qt::Key_End);
        QTest::keyClick(finestra->finestra, Qt::Key_C);
        QVERIFY(finestra->tocca(u"ok"_s));
        QTRY_VERIFY(!isAperto());
        PopupInput::apriPopupInput(u"nome"_s, ascolta(), u"ab"_s);
        aspettaPopup(u"annulla"_s);
        QVERIFY(finestra->tocca(u"annulla"_s));
        QTRY_VERIFY(!isAperto());
        QCOMPARE(ricevuti, QStringList{u" abc"_s});
    }

    /// What he taps while the search is at work is the row that he sees.
    void nobodyChoosesARowThatHeHasNotSeen()
    {
        auto elenco = std::make_unique<PopupListaGenerico>();
        elenco->setLista(QStringList{u"Anna"_s, u"Bruno"_s});
        elenco->addRicerca();
        QList<int> scelte;
        elenco->setChanging([&](int indice) { scelte += indice; });
        PopupListaGenerico::apri(std::move(elenco), u"titolo"_s);
        aspettaPopup(u"riga1"_s);
        QVERIFY(finestra->tocca(u"ricerca"_s));
        PagineProva::ferma();
        finestra->scrivi(u"b"_s);
        QTRY_VERIFY(!finestra->trova(u"riga1"_s));
        QVERIFY(finestra->toccaColDito(u"riga0"_s) && finestra->toccaColDito(u"riga0"_s));
        PagineProva::accelera(1);
        QCOMPARE(scelte, QList<int>());
        QVERIFY(finestra->toccaAppena(u"riga0"_s));
        QCOMPARE(scelte, QList<int>{1});
        QTRY_VERIFY(!isAperto());
    }

    void theNextScanTakesThePlaceOfTheLast()
    {
        auto elenco = std::make_unique<PopupListaGenerico>();
        elenco->setLista(QStringList{u"Anna"_s, u"Bruno 20261227"_s});
        elenco->addRicerca();
        PopupListaGenerico::apri(std::move(elenco), u"titolo"_s);
        aspettaPopup(u"riga1"_s);
        QVERIFY(finestra->tocca(u"ricerca"_s));
        for (int volta = 0; volta < 2; ++volta) {
            finestra->scrivi(u"20261227"_s);
            finestra->premi(Qt::Key_Return);
            QCOMPARE(finestra->trova(u"ricerca"_s)->property("text"), u"20261227"_s);
        }
        QVERIFY(finestra->toccaAppena(u"annulla"_s));
        QTRY_VERIFY(!isAperto());
    }

    void theArrowKeysMoveBetweenAPopupsButtons()
    {
        // From left to right. Those of a form begin at the right.
        const std::tuple<std::function<void()>, QString, QString> popup[] = {
            {[] { PopupSiNo::apriPopupSiNo(u"Vuoi?"_s, {}); }, u"si"_s, u"no"_s},
            {[] { PopupInput::apriPopupInput(u"nome"_s, {}); }, u"annulla"_s, u"ok"_s}};
        for (const auto &[apri, sinistra, destra] : popup) {
            apri();
            aspettaPopup(sinistra);
            finestra->trova(sinistra)->forceActiveFocus(Qt::TabFocusReason);
            for (const auto &[tasto, atteso] : {std::pair(Qt::Key_Left, sinistra),
                                                {Qt::Key_Right, destra},
                                                {Qt::Key_Right, destra},
                                                {Qt::Key_Left, sinistra}}) {
                finestra->premi(tasto);
                QCOMPARE(finestra->getFuoco(), atteso);
            }
            GestorePopup::getInstance().getUltimo()->close();
            QTRY_VERIFY(!isAperto());
        }
    }

    void wheelsShowTheirDate()
    {
        const QDateTime oggi = QDateTime::currentDateTime();
        PopupData::apriPopupData(
            finestra->trova(u"rapporti"_s), [] {}, oggi.toMSecsSinceEpoch());
        QTRY_VERIFY(finestra->trova(u"ruota2"_s));
        QTRY_COMPARE(finestra->getFuoco(), u"ruota0"_s);
        QTest::qWait(300); // what is placed wrongly moves now
        const auto getIndice = [this](const QString &ruota) {
            return finestra->trova(ruota)->property("currentIndex").toInt();
        };
        const QDate giorno = oggi.date();
        QCOMPARE((QList{getIndice(u"ruota0"_s) + 1, getIndice(u"ruota1"_s) + 1, getIndice(u"ruota2"_s) + 1900}),
                 (QList{giorno.day(), giorno.month(), giorno.year()}));

        // A touchpad sends a notch in parts. The last year is the next one.
        const QPointingDevice tappeto(u"touchpad"_s, 1, QInputDevice::DeviceType::TouchPad,
                                      QPointingDevice::PointerType::Finger, QInputDevice::Capability::Scroll, 2, 0);
        const QQuickItem *anni = finestra->trova(u"ruota2"_s);
        const QPointF punto = anni->mapToScene({anni->width() / 2, anni->height() / 2});
        for (const auto &[parte, attesi] : {std::pair(-40, u"0 0 1 1 1 1"_s), {40, u"1 1 0 0 0 -1"_s}}) {
            QStringList passi;
            for (int i = 0; i < 6; ++i) {
                QWheelEvent ruota(punto, punto, {}, {0, parte}, {}, {}, Qt::NoScrollPhase, false,
                                  Qt::MouseEventNotSynthesized, &tappeto);
                QCoreApplication::sendEvent(finestra->finestra, &ruota);
                passi += QString::number(getIndice(u"ruota2"_s) + 1900 - giorno.year());
            }
            QCOMPARE(passi.join(u' '), attesi);
        }

        const auto isInMezzo = [&](int anno) { // what the wheel shows follows with a frame
            return std::ranges::any_of(PagineProva::getVisibili(finestra->trova(u"ruota2"_s)), [&](auto *voce) {
                return voce->property("text") == QString::number(anno)
                       && (voce->mapToScene({voce->width() / 2, voce->height() / 2}) - punto).manhattanLength() < 1;
            });
        };
        QTRY_VERIFY(isInMezzo(giorno.year() - 1));
        finestra->toccaColDito(punto - QPointF(0, anni->height() / 5)); // chooses what it meets
        QCOMPARE(getIndice(u"ruota2"_s) + 1900, giorno.year() - 2);

        QTRY_VERIFY(isInMezzo(giorno.year() - 2));
        const QPoint centro = punto.toPoint(); // a mouse turns it, and where it was pressed says nothing
        QTest::mousePress(finestra->finestra, Qt::LeftButton, {}, centro);
        for (int passo = 1; passo <= 8; ++passo)
            QTest::mouseMove(finestra->finestra, centro + QPoint(0, passo * anni->height() / 32), 30);
        const int girata = getIndice(u"ruota2"_s);
        QTest::mouseRelease(finestra->finestra, Qt::LeftButton, {}, centro + QPoint(0, anni->height() / 4), 150);
        QTRY_VERIFY(!anni->property("moving").toBool());
        QVERIFY(girata + 1900 < giorno.year() - 2);
        QCOMPARE(getIndice(u"ruota2"_s), girata);
        QTest::keyClick(finestra->finestra, Qt::Key_Escape);
        QTRY_VERIFY(!isAperto());
    }

    void panelMeasures_data()
    {
        QTest::addColumn<QSize>("palco");
        QTest::addColumn<int>("righe");
        QTest::addColumn<QRect>("pannello");
        QTest::newRow("upright") << QSize(800, 1280) << 1 << QRect(153, 510, 494, 260);
        QTest::newRow("phone") << QSize(390, 844) << 1 << QRect(10, 324, 370, 195);
        QTest::newRow("large window") << QSize(1920, 1080) << 1 << QRect(713, 410, 494, 260);
        QTest::newRow("a long text") << QSize(1280, 480) << 99 << QRect(393, 15, 494, 450);
    }
    void panelMeasures()
    {
        QFETCH(QSize, palco);
        finestra->finestra->resize(palco);
        QFETCH(int, righe);
        PopupOk::apriPopupOk(QStringList(righe, u"testo"_s).join(u'\n'));
        aspettaPopup(u"ok"_s);
        QFETCH(QRect, pannello);
        const QQuickItem *vero = finestra->trova(u"pannello"_s);
        QTRY_COMPARE(vero->mapRectToScene(vero->boundingRect()).toRect(), pannello);
        finestra->tocca(u"ok"_s);
        QTRY_VERIFY(!isAperto());
    }
};

PROVA(PalcoTest);
#include "PalcoTest.moc"
