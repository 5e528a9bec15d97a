#include "Prova.h"
#include "views/FinestraProva.h"
#include "views/SchermataProva.h"
#include "views/popups/PopupInput.h"
#include "views/popups/PopupOk.h"
#include "views/popups/PopupSiNo.h"

using namespace Qt::StringLiterals;

/// The window, worked by the keyboard alone.
class TastieraTest : public QObject
{
    Q_OBJECT

    std::unique_ptr<FinestraProva> m_finestra;

    QString getPremuti() const { return m_finestra->trova(u"pagina"_s)->property("premuti").toString(); }
    /// Tab leads through everything that takes the focus, and each stop gets a blank, for as long as a popup is there.
    void premiTutto() const
    {
        for (int i = 0; i < 16 && GestorePopup::getInstance().getUltimo(); ++i)
            m_finestra->premi(i % 2 ? Qt::Key_Space : Qt::Key_Tab);
    }
    bool isInVista(const QString &riga) const
    {
        const QQuickItem *voce = m_finestra->trova(riga);
        const QRectF posto = voce->mapRectToScene(voce->boundingRect());
        return posto.top() >= 50 && posto.bottom() <= m_finestra->finestra->height();
    }

private Q_SLOTS:
    void init()
    {
        Schermate::aggiungi("CatalogoHomeView", QUrl::fromLocalFile(nelleSorgenti(u"tests/views/TastieraPage.qml"_s)),
                            [] { return std::make_unique<common::CatalogoView>(); });
        m_finestra = std::make_unique<FinestraProva>();
        QVERIFY(QTest::qWaitForWindowActive(m_finestra->finestra));
        StackScreenNavigatorCatalogo::getInstance().avvia(u"homeView"_s);
        QTRY_VERIFY(m_finestra->trova(u"riga0"_s) && m_finestra->isInRiposo());
    }
    void cleanup()
    {
        m_finestra.reset();
        while (Popup *popup = GestorePopup::getInstance().getUltimo())
            delete popup;
    }

    void nothingBelowAPopupTakesAKey()
    {
        PagineProva::ferma();
        PopupInput::apriPopupInput(u"Chi sei?"_s, {});
        premiTutto(); // it is not even seen yet
        PagineProva::accelera(1);
        QCOMPARE(getPremuti(), u""_s);
        const Popup *domanda = GestorePopup::getInstance().getUltimo();
        QTRY_VERIFY(m_finestra->finestra->activeFocusItem()->inherits("QQuickTextInput"));
        const QQuickItem *campo = m_finestra->finestra->activeFocusItem();

        PopupOk::apriPopupOk(u"Sbagliato"_s);
        QTRY_COMPARE(m_finestra->getFuoco(), u"ok"_s);
        m_finestra->premi(Qt::Key_Return);
        QTRY_COMPARE(GestorePopup::getInstance().getUltimo(), domanda);
        QTRY_COMPARE(m_finestra->finestra->activeFocusItem(), campo);

        m_finestra->trova(u"tasto"_s)->forceActiveFocus(); // as a screen that opens below does
        m_finestra->scrivi(u" a"_s);
        QCOMPARE(campo->property("text").toString(), u" a"_s);
        premiTutto();
        QCOMPARE(getPremuti(), u""_s);
    }

    void whoTypesWhileAPopupFadesInLosesNoLetter()
    {
        PagineProva::ferma();
        PopupInput::apriPopupInput(u"Quanti?"_s, {}, u"1"_s);
        m_finestra->premi(Qt::Key_Backspace);
        m_finestra->scrivi(u"24"_s);
        m_finestra->premi(Qt::Key_Return); // nobody has seen the question yet
        PagineProva::accelera(1);
        QTRY_VERIFY(m_finestra->finestra->activeFocusItem()->inherits("QQuickTextInput"));
        m_finestra->scrivi(u"0"_s);
        QCOMPARE(m_finestra->finestra->activeFocusItem()->property("text").toString(), u"240"_s);
        QVERIFY(!GestorePopup::getInstance().getUltimo()->isChiuso());
    }

    void aQuestionIsAnsweredByEnterUnlessItsYesIsGrave()
    {
        const std::pair<decltype(&PopupSiNo::apriPopupSiNo), QString> domande[] = {
            {&PopupSiNo::apriPopupSiNo, u"true"_s},
            {&PopupSiNo::apriPericolo, u"false"_s},
            {&PopupSiNo::apriSenzaInvio, {}}};
        for (const auto &[apri, attesa] : domande) {
            QString risposta;
            apri(u"Vuoi?"_s, [&risposta](bool si) { risposta = QVariant(si).toString(); });
            const QPointer popup = GestorePopup::getInstance().getUltimo();
            QTRY_VERIFY(m_finestra->trova(u"si"_s) && m_finestra->trova(u"si"_s)->isEnabled());
            m_finestra->premi(Qt::Key_Return);
            QCOMPARE(popup->isChiuso(), !attesa.isEmpty());
            popup->close();
            QTRY_VERIFY(!popup);
            QVERIFY(attesa.isEmpty() || risposta == attesa);
        }
    }

    void aScanThatBeginsWhileAPopupFadesOutStaysWhole()
    {
        m_finestra->trova(u"campo"_s)->forceActiveFocus();
        PopupOk::apriPopupOk(u"Fatto"_s);
        QTRY_COMPARE(m_finestra->getFuoco(), u"ok"_s);
        m_finestra->premi(Qt::Key_Return);
        m_finestra->premi(Qt::Key_Return); // one too many
        m_finestra->scrivi(u"12 3"_s);
        m_finestra->premi(Qt::Key_Return);
        QTRY_VERIFY(!GestorePopup::getInstance().getUltimo());
        QTRY_COMPARE(m_finestra->trova(u"campo"_s)->property("text"), u"12 3"_s);
        QCOMPARE(getPremuti(), u"12 3 "_s);
    }

    void enterPressesButtonsTilesAndFilters()
    {
        for (const QString &nome : {u"tasto"_s, u"riquadro"_s, u"filtro"_s}) {
            m_finestra->trova(nome)->forceActiveFocus();
            m_finestra->premi(Qt::Key_Return);
            m_finestra->premi(Qt::Key_Enter);
        }
        QCOMPARE(getPremuti(), u"tasto tasto riquadro riquadro true false "_s);
    }

    void aHeldBlankPressesOnceAndOnlyWhereItWentDown()
    {
        const auto tieni = [this](const QString &poi) {
            const auto manda = [this](QEvent::Type tipo, bool isRipetuto) {
                QKeyEvent tasto(tipo, Qt::Key_Space, {}, u" "_s, isRipetuto);
                QCoreApplication::sendEvent(m_finestra->finestra, &tasto);
            };
            m_finestra->trova(u"tasto"_s)->forceActiveFocus(Qt::TabFocusReason);
            manda(QEvent::KeyPress, false);
            m_finestra->trova(poi)->forceActiveFocus(Qt::TabFocusReason); // as when a popup comes or goes
            for (int i = 0; i < 3; ++i) {
                manda(QEvent::KeyRelease, true);
                manda(QEvent::KeyPress, true);
            }
            manda(QEvent::KeyRelease, false);
        };
        tieni(u"tasto"_s);
        QCOMPARE(getPremuti(), u"tasto "_s);
        for (const QString &altro : {u"riquadro"_s, u"filtro"_s, u"riga0"_s})
            tieni(altro);
        QCOMPARE(getPremuti(), u"tasto "_s);
    }

    void keysWalkAList()
    {
        const std::pair<Qt::Key, QString> passi[] = {
            {Qt::Key_Down, u"riga0"_s}, {Qt::Key_Down, u"riga1"_s}, {Qt::Key_Up, u"riga0"_s},
            {Qt::Key_Up, u"riga0"_s},   {Qt::Key_End, u"riga99"_s}, {Qt::Key_Down, u"riga99"_s},
            {Qt::Key_Home, u"riga0"_s},
        };
        for (const auto &[tasto, riga] : passi) {
            m_finestra->premi(tasto);
            QCOMPARE(m_finestra->getFuoco(), riga);
            QVERIFY2(isInVista(riga), qPrintable(riga));
        }
        m_finestra->premi(Qt::Key_PageDown);
        m_finestra->premi(Qt::Key_PageDown);
        const QString riga = m_finestra->getFuoco();
        QVERIFY(riga.mid(4).toInt() > 10 && isInVista(riga));

        // Scrolled far away by hand, the row with the focus still stands for the same record, and so does its menu.
        m_finestra->premi(Qt::Key_Tab);
        m_finestra->trova(u"elenco"_s)->setProperty("contentY", 5000);
        m_finestra->finestra->grabWindow();
        m_finestra->premi(Qt::Key_Return);
        QCOMPARE(getPremuti(), u"menu"_s + riga.mid(4) + u' ');
        m_finestra->premi(Qt::Key_Down);
        m_finestra->premi(Qt::Key_Return);
        QVERIFY2(getPremuti().endsWith(u"riga%1 "_s.arg(riga.mid(4).toInt() + 1)), qPrintable(getPremuti()));
    }
};

PROVA(TastieraTest);
#include "TastieraTest.moc"
