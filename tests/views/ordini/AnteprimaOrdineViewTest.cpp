#include "views/ordini/AnteprimaOrdineView.h"
#include "Prova.h"
#include "control/CicloProva.h"
#include "control/ordini/Ordini.h"
#include "views/FinestraProva.h"
#include "views/popups/PopupOk.h"

using namespace Qt::StringLiterals;

/// How the pages of a preview are turned and zoomed, in a room of 400 x 400.
class AnteprimaOrdineViewTest : public QObject
{
    Q_OBJECT

    static constexpr QRectF ADATTATA{100, 0, 200, 400};

    std::unique_ptr<AnteprimaOrdineView> vista;
    QList<int> disegnate;

    int getPagina() const { return vista->property("pagina").toInt(); }
    QRectF aRiposo() const
    {
        return QTest::qWaitFor([this] { return vista->isFerma(); }, 60'000) ? vista->getPosto() : QRectF();
    }

private Q_SLOTS:
    void init()
    {
        disegnate.clear();
        Ordini::anteprima().clear();
        for (int i = 0; i < 3; ++i) {
            Ordini::anteprima().emplaceBack([this, i] {
                disegnate += i;
                return QImage(10, 20, QImage::Format_RGB32);
            });
        }
        vista = std::make_unique<AnteprimaOrdineView>();
        vista->inizializza();
        vista->setPalco({400, 400});
    }
    void cleanup() { vista.reset(); }

    void turnsUpToTheEndsAndDrawsOnlyWhatIsSeen()
    {
        vista->indietro();
        QCOMPARE(aRiposo(), ADATTATA);
        QCOMPARE(disegnate, {0});
        for (int i = 0; i < 3; ++i) // faster than the pages slide
            vista->avanti();
        QCOMPARE(aRiposo(), ADATTATA);
        QCOMPARE(disegnate, QList({0, 1, 2}));
    }

    void aDoubleTapZoomsAboutItsPointAndBack()
    {
        vista->doppioTocco({200, 100});
        QCOMPARE(aRiposo(), QRectF(-100, -200, 600, 1200));
        vista->sposta({-30, 5000});
        QCOMPARE(vista->getPosto().topLeft(), QPointF(-130, 0));
        vista->doppioTocco({200, 100});
        QCOMPARE(aRiposo(), ADATTATA);
    }

    void aPinchStaysBetweenFitAndThreeTimesThat()
    {
        vista->pizzica(1.1, {200, 200});
        const QRectF appena = vista->getPosto();
        QCOMPARE(appena.width(), 220.0);
        vista->sposta({0, 10});
        vista->pizzica(3, {200, 200});
        QCOMPARE(vista->getPosto(), appena);
        vista->pizzica(0.8, {200, 200});
        QCOMPARE(aRiposo(), ADATTATA);
    }

    void aZoomedPageNeedsAFasterSwipe()
    {
        vista->rilascia({-100, 0}, 1000);
        vista->rilascia({-100, 300}, 10);
        QVERIFY(vista->isFerma());
        vista->pizzica(2, {200, 200});
        vista->rilascia({-100, 0}, 200);
        QVERIFY(vista->isFerma());
        vista->rilascia({-100, 0}, 50);
        QCOMPARE(aRiposo(), ADATTATA);
        QCOMPARE(getPagina(), 1);
        vista->rilascia({100, 0}, 200);
        QTRY_COMPARE(getPagina(), 0);
    }

    void whatIsDraggedInAMessageLeavesThePageBelow()
    {
        CicloProva::getInstance();
        const FinestraProva finestra;
        auto &navigatore = StackScreenNavigatorCatalogo::getInstance();
        navigatore.avvia(u"anteprimaOrdineView"_s);
        QVERIFY(finestra.riposa());
        auto *mostrata = qobject_cast<AnteprimaOrdineView *>(navigatore.getActiveView());
        mostrata->doppioTocco({});
        QTRY_VERIFY(mostrata->isFerma());
        PopupOk::apriPopupOk(u"Fatto"_s);
        QTRY_VERIFY_WITH_TIMEOUT(finestra.trova(u"ok"_s) && finestra.trova(u"ok"_s)->isEnabled(), 60'000);
        const QRectF prima = mostrata->getPosto();
        finestra.lanciaColDito(finestra.finestra->contentItem()->boundingRect().center());
        QCOMPARE(mostrata->getPosto(), prima);
        QVERIFY(finestra.toccaAppena(u"ok"_s));
        QTRY_VERIFY(!GestorePopup::getInstance().getUltimo() && finestra.trova(u"palco"_s)->isEnabled());
    }
};

PROVA(AnteprimaOrdineViewTest);
#include "AnteprimaOrdineViewTest.moc"
