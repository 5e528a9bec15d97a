#include "OrdineProva.h"
#include "Prova.h"
#include "common/Colors.h"
#include "common/testi/M.h"
#include "control/CicloProva.h"
#include "control/account/Modalita.h"
#include "objects/CatalogoProva.h"
#include "themes/ZelvoTheme.h"
#include "views/FinestraProva.h"
#include "views/PopupProva.h"
#include "views/home/CatalogoHomeView.h"

using namespace Qt::StringLiterals;

/// From the home through the settings and back, by touch.
class ImpostazioniPageTest : public QObject
{
    Q_OBJECT

    std::unique_ptr<FinestraProva> finestra;
    StackScreenNavigatorCatalogo &navigatore = StackScreenNavigatorCatalogo::getInstance();

    /// Each is first scrolled into sight.
    bool tocca(const QString &nomi) const
    {
        return std::ranges::all_of(nomi.split(u' '), [this](const QString &nome) {
            if (!QTest::qWaitFor([&] { return finestra->trova(nome) && finestra->isInRiposo(); }, 60'000))
                return false;
            finestra->finestra->grabWindow();
            finestra->trova(nome)->forceActiveFocus();
            return finestra->toccaAppena(nome);
        });
    }
    bool indietro() const
    {
        if (!QTest::qWaitFor([&] { return finestra->isInRiposo(); }, 60'000))
            return false;
        navigatore.indietro();
        return true;
    }

private Q_SLOTS:
    void initTestCase()
    {
        CicloProva::getInstance();
        finestra = std::make_unique<FinestraProva>();
        QVERIFY(finestra->finestra && QTest::qWaitForWindowExposed(finestra->finestra));
        PonteGUI::setInstance(std::make_shared<PonteProva>());
    }
    void init()
    {
        apriCatalogoNuovo();
        Modalita::setModalita(Modalita::MODALITA_AGENTE);
        OrdineProva::imposta(u"BOTTONI_ROTONDI=1"_s);
        M::setLingua(M::IT);
        CatalogoHomeView::showAnimation = false;
        navigatore.avvia(u"homeView"_s);
    }

    void theNextOrderTakesTheNumberThatWasSet()
    {
        QVERIFY(tocca(u"goImpostazioni agente nome"_s));
        finestra->scrivi(u"Mario"_s);
        QVERIFY(tocca(u"numerazione numero"_s));
        QVERIFY(!finestra->trova(u"tipo"_s));
        finestra->premi(Qt::Key_A, Qt::ControlModifier);
        finestra->scrivi(u"120"_s);
        QVERIFY(tocca(u"btnOk"_s));
        QVERIFY(GestorePopup::getInstance().getUltimo()->property("text").toString().contains(u"Numerazione salvata"));
        QVERIFY(tocca(u"ok btnChiudi"_s) && indietro());
        QCOMPARE(navigatore.getActiveScreenID(), u"impostazioniView"_s);
        QCOMPARE(Preferenze::getPreferenzaString(Definizioni::NOME_AGENTE), u"Mario"_s);
        const auto ordine = OrdineProva::ordine({OrdineProva::riga(OrdineProva::articolo(u"A"_s, 10), 1)});
        QCOMPARE(ordine->getNumeroOrdine(), QDate::currentDate().year() * 100'000 + 120);
    }

    void aNewLanguageShowsAtOnce()
    {
        QVERIFY(tocca(u"goImpostazioni lingua EN"_s));
        QCOMPARE(navigatore.getActiveScreenID(), u"impostazioniView"_s);
        QTRY_VERIFY(finestra->isInRiposo());
        QCOMPARE(finestra->trova(u"lingua"_s)->property("text").toString(), u"Language"_s);
        QVERIFY(indietro());
        QTRY_VERIFY(finestra->trova(u"goImpostazioni"_s));
        QCOMPARE(finestra->trova(u"goImpostazioni"_s)->property("text").toString(), u"Settings"_s);
    }

    /// A restore can bring it.
    void theTilesTakeANewShapeAndKeepTheFocus()
    {
        QVERIFY(tocca(u"goImpostazioni generali"_s));
        OrdineProva::imposta(u"BOTTONI_ROTONDI=0"_s);
        QVERIFY(indietro() && finestra->riposa());
        QCOMPARE(finestra->getFuoco(), u"generali"_s);
        QCOMPARE(finestra->trova(u"generali"_s)->property("stile").toInt(), ZelvoTheme::ROUND_BIG_CORNER_BUTTON);
    }

    /// Qt's switch turns also when the finger lifts elsewhere, unless a list has taken the finger over.
    void aSwipeOverAPageThatFitsTurnsNoSwitch()
    {
        QVERIFY(tocca(u"goImpostazioni generali"_s));
        QTRY_VERIFY(finestra->trova(u"checkRicercaBarcode"_s) && finestra->isInRiposo());
        const QQuickItem *leva = finestra->trova(u"checkRicercaBarcode"_s);
        const bool prima = leva->property("checked").toBool();
        const QPointF posto = leva->mapToScene({leva->width() / 2, leva->height() / 2});
        finestra->lanciaColDito(posto, 12);
        QCOMPARE(leva->mapToScene({leva->width() / 2, leva->height() / 2}), posto);
        const QQuickItem *pagina = leva;
        while (!pagina->property("moving").isValid())
            pagina = pagina->parentItem();
        QTRY_VERIFY(!pagina->property("moving").toBool()); // till then a tap only stops it
        QCOMPARE(leva->property("checked").toBool(), prima);
        finestra->toccaColDito(leva);
        QTRY_COMPARE(leva->property("checked").toBool(), !prima);
    }

    void aTileTakesAThumbThatSlips()
    {
        QVERIFY(tocca(u"goImpostazioni"_s));
        QTRY_VERIFY(finestra->trova(u"generali"_s) && finestra->isInRiposo());
        const QQuickItem *riquadro = finestra->trova(u"generali"_s);
        finestra->lanciaColDito(riquadro->mapToScene({riquadro->width() / 2, riquadro->height() / 2}), 6, 18);
        QTRY_COMPARE(navigatore.getActiveScreenID(), u"impostazioniGeneraliView"_s);
    }

    void aNumberTakesThePlaceOfTheOldOne()
    {
        OrdineProva::imposta(u"GESTORE_RICARICO=GESTORE_RICARICO_FISSO GESTORE_RICARICO_AGENTE=1"_s);
        QVERIFY(tocca(u"goImpostazioni generali"_s) && finestra->toccaAppena(u"stepperRicarico"_s));
        finestra->scrivi(u"20"_s);
        const QQuickItem *campo = finestra->finestra->activeFocusItem();
        finestra->toccaColDito(QPointF(4, 400)); // on the ground beside it
        QTRY_VERIFY(!campo->hasActiveFocus());
        QVERIFY(indietro() && tocca(u"ok"_s));
        QCOMPARE(Preferenze::getPreferenzaNumber(Definizioni::GESTORE_RICARICO_FISSO_PERCENTUALE), 20.0);
    }

    /// With a finger, and before anything that comes later can select it.
    void aNumberTypedAtOnceTakesThePlaceOfTheOldOne_data()
    {
        QTest::addColumn<QString>("schermata");
        QTest::addColumn<QString>("campo");
        QTest::addColumn<QString>("impostazione");
        QTest::newRow("a field") << u"agente"_s << u"aliquota"_s << u"AliquotaIVA"_s;
        QTest::newRow("a counter") << u"generali"_s << u"stepperRicarico"_s << u"GESTORE_RICARICO_FISSO_PERCENTUALE"_s;
    }
    void aNumberTypedAtOnceTakesThePlaceOfTheOldOne()
    {
        QFETCH(QString, schermata);
        QFETCH(QString, campo);
        QFETCH(QString, impostazione);
        OrdineProva::imposta(impostazione + u"=22 GESTORE_RICARICO=GESTORE_RICARICO_FISSO GESTORE_RICARICO_AGENTE=1"_s);
        QVERIFY(tocca(u"goImpostazioni "_s + schermata) && finestra->riposa());
        PagineProva::ferma();
        QVERIFY(finestra->toccaColDito(campo));
        finestra->scrivi(u"4"_s);
        PagineProva::accelera(1);
        QVERIFY(indietro());
        QCOMPARE(Preferenze::getPreferenzaNumber(impostazione), 4.0);
        chiudiPopup();
    }

    void aNewThemeShowsOnceItIsSaved()
    {
        const quint32 prima = ZelvoTheme::getInstance().getFirstColor();
        const QString rosso = u"colore"_s + QString::number(Colors::getPrimaryColors().indexOf(Colors::RED));
        QVERIFY(tocca(u"goTemi foreground "_s + rosso + u" annulla"_s));
        QCOMPARE(ZelvoTheme::getInstance().getFirstColor(), prima);
        QVERIFY(Preferenze::getPreferenzaUInt(Preferenze::FOREGROUND) != Colors::RED);

        QVERIFY(tocca(u"goTemi foreground "_s + rosso + u" background colore0 quadrati salva"_s));
        QCOMPARE(Preferenze::getPreferenzaUInt(Preferenze::BACKGROUND), Colors::WHITE);
        QTRY_VERIFY(finestra->isInRiposo());
        const QQuickItem *riquadro = finestra->trova(u"goTemi"_s);
        QCOMPARE(riquadro->property("stile").toInt(), int(ZelvoTheme::ROUND_BIG_CORNER_BUTTON));
        QCOMPARE(riquadro->property("background").value<QObject *>()->property("color").value<QColor>(),
                 QColor(Colors::RED));
    }
};

PROVA(ImpostazioniPageTest);
#include "ImpostazioniPageTest.moc"
