#include "Prova.h"
#include "common/preferenze/PreferenzeStatiche.h"
#include "common/testi/M.h"
#include "control/CicloProva.h"
#include "control/account/Modalita.h"
#include "objects/CatalogoProva.h"
#include "views/FinestraProva.h"
#include "views/SchermataProva.h"
#include "views/home/CatalogoHomeView.h"
#include "views/popups/PopupOk.h"

using namespace Qt::StringLiterals;

/// Both homes in the window, touched as a person does.
class HomePageTest : public QObject
{
    Q_OBJECT

    std::unique_ptr<FinestraProva> finestra;
    StackScreenNavigatorCatalogo &navigatore = StackScreenNavigatorCatalogo::getInstance();

private Q_SLOTS:
    void initTestCase()
    {
        CicloProva::getInstance();
        apriCatalogoNuovo();
        SchermataProva::sostituisci("SyncView");
        finestra = std::make_unique<FinestraProva>();
        QVERIFY(finestra->finestra && QTest::qWaitForWindowExposed(finestra->finestra));
    }

    void theWelcomeIsLeftByKeyboard()
    {
        Modalita::setModalita(Modalita::MODALITA_AGENTE);
        navigatore.avvia(u"welcomeView"_s);
        QTRY_COMPARE(finestra->getFuoco(), u"ok"_s);
        QVERIFY(finestra->riposa());
        const QSize misura = finestra->finestra->size();
        for (const QSize &nuova : {misura.transposed(), misura}) { // the device is turned
            QTRY_COMPARE(finestra->trova(u"fascia"_s)->y(), 0);
            finestra->finestra->resize(nuova);
            QTRY_COMPARE(finestra->trova(u"pagine"_s)->width(), nuova.width());
            QCOMPARE(finestra->trova(u"fascia"_s)->y(), 0);
        }
        finestra->premi(Qt::Key_Return);
        QTRY_COMPARE(navigatore.getActiveScreenID(), u"homeView"_s);
    }

    void theTilesComeInAndLeadOn()
    {
        Modalita::setModalita(Modalita::MODALITA_AGENTE);
        CatalogoHomeView::showAnimation = true;
        PagineProva::accelera(0.05); // or a busy machine doesn't see them come
        navigatore.avvia(u"homeView"_s);
        QTRY_VERIFY(finestra->trova(u"goClienti"_s)); // the first one
        QVERIFY(finestra->trova(u"goClienti"_s)->opacity() < 1);
        PagineProva::accelera(1);
        QTRY_VERIFY(finestra->trova(u"goSync"_s));
        const QQuickItem *riquadro = finestra->trova(u"goSync"_s);
        QTRY_COMPARE(riquadro->opacity(), 1.0);
        QTRY_COMPARE(riquadro->scale(), 1.0);

        const QSize misura = finestra->finestra->size();
        for (const QSize &nuova : {misura.transposed(), misura}) { // the device is turned
            finestra->finestra->resize(nuova);
            QTRY_COMPARE(finestra->trova(u"pagine"_s)->width(), nuova.width());
            QCOMPARE(finestra->trova(u"goSync"_s)->opacity(), 1.0);
        }
        QVERIFY(finestra->toccaAppena(u"goSync"_s));
        QCOMPARE(navigatore.getActiveScreenID(), u"syncView"_s);

        QVERIFY(finestra->riposa());
        navigatore.popView();
        QVERIFY(finestra->riposa());
        QCOMPARE(finestra->getFuoco(), u"goSync"_s); // whoever works by keyboard goes on from there
    }

    void aFingerThatMovesAwayOpensNothing_data()
    {
        QTest::addColumn<QList<QPoint>>("passi"); ///< from the middle of the tile
        QTest::addColumn<bool>("isAperto");
        QTest::newRow("a touch") << QList<QPoint>{} << true;
        QTest::newRow("a small slide") << QList<QPoint>{{29, 0}} << true;
        QTest::newRow("too far and back") << QList<QPoint>{{30, 0}, {0, 0}} << false;
    }
    void aFingerThatMovesAwayOpensNothing()
    {
        Modalita::setModalita(Modalita::MODALITA_CLIENTE);
        navigatore.avvia(u"homeClientiView"_s);
        QTRY_VERIFY(finestra->trova(u"goSync"_s));
        QVERIFY(finestra->riposa());
        const QQuickItem *riquadro = finestra->trova(u"goSync"_s);
        const QPoint centro = riquadro->mapToScene({riquadro->width() / 2, riquadro->height() / 2}).toPoint();
        QFETCH(QList<QPoint>, passi);
        QPoint fine = centro;
        QTest::mousePress(finestra->finestra, Qt::LeftButton, {}, centro);
        for (const QPoint &passo : std::as_const(passi)) {
            fine = centro + passo;
            QTest::mouseMove(finestra->finestra, fine);
        }
        QTest::mouseRelease(finestra->finestra, Qt::LeftButton, {}, fine);
        QFETCH(bool, isAperto);
        QCOMPARE(navigatore.getActiveScreenID(), isAperto ? u"syncView"_s : u"homeClientiView"_s);
    }

    void theKeyboardGoesOnWhereItWas()
    {
        Modalita::setModalita(Modalita::MODALITA_AGENTE);
        navigatore.avvia(u"homeView"_s);
        QVERIFY(QTest::qWaitFor([&] { return finestra->trova(u"goSync"_s); }, 60'000) && finestra->riposa());
        const auto apriETorna = [&] {
            for (int i = 0; i < 20 && finestra->getFuoco() != u"goSync"; ++i)
                finestra->premi(Qt::Key_Tab);
            finestra->premi(Qt::Key_Return);
            QCOMPARE(navigatore.getActiveScreenID(), u"syncView"_s);
            QVERIFY(finestra->riposa());
            finestra->premi(Qt::Key_Escape);
            QVERIFY(finestra->riposa());
        };
        apriETorna();
        for (const bool isDopoPopup : {false, true}) {
            if (isDopoPopup) {
                PopupOk::apriPopupOk(u"Fatto"_s);
                QTRY_COMPARE(finestra->getFuoco(), u"ok"_s);
                GestorePopup::getInstance().getUltimo()->close();
                QTRY_VERIFY(!GestorePopup::getInstance().getUltimo());
            }
            QTRY_COMPARE(finestra->getFuoco(), u"goSync"_s);
            QVERIFY(finestra->finestra->activeFocusItem()->property("visualFocus").toBool()); // a ring shows it
        }

        Preferenze::setPreferenzaBoolean(Definizioni::TEMI_ABILITA, false); // a login can change the tiles
        apriETorna();
        finestra->premi(Qt::Key_Right);
        QCOMPARE(finestra->getFuoco(), u"goClienti"_s);
    }

    void aCoveredPageTakesTheNewLanguage()
    {
        M::setLingua(u"it"_s);
        navigatore.avvia(u"homeClientiView"_s);
        QTRY_VERIFY(finestra->isInRiposo());
        const QQuickItem *catalogo = finestra->trova(u"goArticoli"_s);
        navigatore.getActiveView()->dispatchEvent(u"goSync"_s);
        M::setLingua(u"en"_s);
        QTRY_COMPARE(catalogo->property("text").toString(), u"Catalogue"_s);
    }
};

PROVA(HomePageTest);
#include "HomePageTest.moc"
