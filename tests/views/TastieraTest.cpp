#include "Prova.h"
#include "common/processi/Esito.h"
#include "control/CicloProva.h"
#include "objects/CatalogoProva.h"
#include "objects/articoli/ImageDescriptor.h"
#include "views/FinestraProva.h"
#include "views/PopupProva.h"
#include "views/SchermataProva.h"
#include "views/articoli/PopupOrdineElenco.h"
#include "views/articoli/PopupQuantita.h"
#include "views/clienti/PopupNuovaSede.h"
#include "views/impostazioni/PopupNumeroDocumenti.h"
#include "views/login/LoginGroup.h"
#include "views/ordine/PopupDatiMancanti.h"
#include "views/ponte/PonteGUISchermi.h"
#include "views/popups/CalloutGenerico.h"
#include "views/popups/PopupBivio.h"
#include "views/popups/PopupData.h"
#include "views/popups/PopupInput.h"
#include "views/popups/PopupListaGenerico.h"
#include "views/popups/PopupOk.h"
#include "views/popups/PopupSiNo.h"

using namespace Qt::StringLiterals;

namespace {
/// A window at an address that Qt 6.4 takes for pressed mouse buttons. In every second start it has one.
struct IndirizzoDispari : QObject
{
    struct Tocco : QTouchEvent
    {
        static constexpr auto FINESTRA = &Tocco::m_target;
    };

    bool eventFilter(QObject *, QEvent *evento) override
    {
        if (evento->type() == QEvent::TouchEnd)
            static_cast<QTouchEvent *>(evento)->*Tocco::FINESTRA = reinterpret_cast<QObject *>(~quintptr());
        return false;
    }
};
} // namespace

/// The window, worked by the keyboard alone.
class TastieraTest : public QObject
{
    Q_OBJECT

    using Apri = std::function<void(const QString &testo, const PopupSiNo::Callback &risposta)>;

    std::unique_ptr<FinestraProva> m_finestra;
    mutable quint64 m_ora = 1'000'000'000; ///< of the last press, in milliseconds

    QString getPremuti() const { return m_finestra->trova(u"pagina"_s)->property("premuti").toString(); }
    /// Tab leads through everything that takes the focus, and each stop gets a blank. For as long as a popup is there,
    /// also while it fades, nothing below hears of them.
    void premiTutto() const
    {
        for (int i = 0; i < 16; ++i) {
            m_finestra->premi(i % 2 ? Qt::Key_Space : Qt::Key_Tab);
            if (!GestorePopup::getInstance().getUltimo())
                return;
            QCOMPARE(getPremuti(), u""_s);
        }
    }
    bool isInVista(const QString &riga) const
    {
        const QQuickItem *voce = m_finestra->trova(riga);
        const QRectF posto = voce->mapRectToScene(voce->boundingRect());
        return posto.top() >= 50 && posto.bottom() <= m_finestra->finestra->height();
    }

    static void apriNuovaSede()
    {
        GestorePopup::getInstance().apri(std::make_unique<PopupNuovaSede>(nullptr, QStringList()));
    }
    static void apriDatiMancanti() { PopupDatiMancanti::apriPopupDatiMancanti({{u"X"_s, u"X"_s}}, {}); }
    /// A key that goes down so many milliseconds after the last press.
    void batti(QChar lettera, int dopo) const
    {
        batti(lettera == u'\r' ? int(Qt::Key_Return) : lettera.toUpper().unicode(), lettera, dopo);
    }
    void batti(int tasto, const QString &testo, int dopo) const
    {
        m_ora += quint64(dopo);
        for (const QEvent::Type tipo : {QEvent::KeyPress, QEvent::KeyRelease}) {
            QKeyEvent evento(tipo, tasto, {}, testo);
            evento.setTimestamp(m_ora);
            QCoreApplication::sendEvent(m_finestra->finestra, &evento);
        }
    }
    QPointF getCentro(const QString &nome) const
    {
        const QQuickItem *voce = m_finestra->trova(nome);
        return voce->mapToScene({voce->width() / 2, voce->height() / 2});
    }
    void tocca(QPointF punto, int dopo, bool isDoppio = false) const
    {
        m_ora += quint64(dopo);
        QList<QEvent::Type> tipi{QEvent::MouseButtonPress, QEvent::MouseButtonRelease};
        if (isDoppio)
            tipi.insert(1, QEvent::MouseButtonDblClick);
        for (const QEvent::Type tipo : std::as_const(tipi)) {
            const bool isGiu = tipo != QEvent::MouseButtonRelease;
            QMouseEvent evento(tipo, punto, punto, Qt::LeftButton, isGiu ? Qt::LeftButton : Qt::NoButton, {});
            evento.setTimestamp(m_ora);
            QCoreApplication::sendEvent(m_finestra->finestra, &evento);
        }
    }

private Q_SLOTS:
    void initTestCase()
    {
        CicloProva::getInstance();
        apriCatalogoNuovo();
    }
    void init()
    {
        Schermate::aggiungi("CatalogoHomeView", QUrl::fromLocalFile(nelleSorgenti(u"tests/views/TastieraPage.qml"_s)),
                            [] { return std::make_unique<common::CatalogoView>(); });
        m_finestra = std::make_unique<FinestraProva>();
        QVERIFY(QTest::qWaitForWindowActive(m_finestra->finestra));
        StackScreenNavigatorCatalogo::getInstance().avvia(u"homeView"_s);
        QTRY_VERIFY(m_finestra->trova(u"riga0"_s) && m_finestra->isInRiposo());
        GestorePopup::getInstance().indietro(); // forgets what the last test has typed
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
        m_finestra->scrivi(u"b "_s); // it is not even seen yet
        PagineProva::accelera(1);
        QCOMPARE(getPremuti(), u""_s);
        const Popup *domanda = GestorePopup::getInstance().getUltimo();
        QTRY_COMPARE(m_finestra->finestra->activeFocusItem()->property("text"), u"b "_s);
        const QQuickItem *campo = m_finestra->finestra->activeFocusItem();

        PopupOk::apriPopupOk(u"Sbagliato"_s);
        QTRY_COMPARE(m_finestra->getFuoco(), u"ok"_s);
        GestorePopup::getInstance().getUltimo()->close();
        QTRY_COMPARE(GestorePopup::getInstance().getUltimo(), domanda);
        QTRY_COMPARE(m_finestra->finestra->activeFocusItem(), campo);

        m_finestra->trova(u"tasto"_s)->forceActiveFocus(); // as a screen that opens below does
        m_finestra->scrivi(u"a"_s);
        QCOMPARE(campo->property("text").toString(), u"b a"_s);
        premiTutto();
    }

    /// Somebody answers a question and types on, while another popup follows. What it did not hear it hears later.
    void whatIsTypedAheadOfAPopup_data()
    {
        QTest::addColumn<Apri>("apri");
        QTest::addColumn<QString>("tasti");
        QTest::addColumn<int>("pausa");
        QTest::addColumn<QString>("risposte");
        QTest::addColumn<QString>("infine");
        const Apri messaggio = [](const QString &testo, const PopupSiNo::Callback &risposta) {
            PopupOk::apriPopupOk(testo, [risposta] { risposta(true); });
        };
        const Apri daSolo = [](const QString &testo, const PopupSiNo::Callback &risposta) {
            PonteGUISchermi().popupSiNo(nullptr, testo, risposta);
        };
        const Apri lavoro = [](const QString &testo, const PopupSiNo::Callback &risposta) {
            auto popup = std::make_unique<PopupOrdineElenco>();
            popup->setProperty("text", testo);
            connect(popup.get(), &Popup::chiuso, [risposta] { risposta(true); });
            GestorePopup::getInstance().apri(std::move(popup));
        };
        // Keys wait, and then do what they would do typed slowly.
        const Apri domanda = &PopupSiNo::apriPopupSiNo;
        QTest::newRow("answers it") << domanda << u"\r>\r12"_s << 100 << u"si no 12"_s << u"si no 12"_s;
        QTest::newRow("as quickly as a hand can") << domanda << u"\r\r5"_s << 80 << u"si si 5"_s << u"si si 5"_s;
        QTest::newRow("an arrow to where it stands") << domanda << u"\r<\r"_s << 80 << u"si si "_s << u"si si "_s;
        // Two Enters at one blow count as one.
        QTest::newRow("by a worn key") << domanda << u"\r\r"_s << 20 << u"si "_s << u"si si "_s;
        // What somebody types at, or what has to be read first, takes no key for a moment.
        QTest::newRow("for what lies below") << domanda << u"\ra\r"_s << 100 << u"si "_s << u"si si "_s;
        QTest::newRow("a message") << messaggio << u"\r\r"_s << 100 << u"si "_s << u"si si "_s;
        QTest::newRow("comes by itself") << daSolo << u"\r\r"_s << 100 << u"si "_s << u"si si "_s;
        QTest::newRow("stops what has just begun") << lavoro << u"\r\r"_s << 100 << u"si "_s << u"si si "_s;
        QTest::newRow("deletes") << Apri(&PopupSiNo::apriPericolo) << u"\r\t\r"_s << 100 << u"si "_s << u"si no "_s;
        QTest::newRow("orders") << Apri(&PopupSiNo::apriSenzaInvio) << u"\r\t\r"_s << 100 << u"si "_s << u"si "_s;
    }
    void whatIsTypedAheadOfAPopup()
    {
        QFETCH(Apri, apri);
        QFETCH(QString, tasti);
        QFETCH(int, pausa);
        QQuickItem *campo = m_finestra->trova(u"campo"_s);
        campo->forceActiveFocus();
        QString risposte;
        const auto segna = [&risposte](bool si) { risposte += si ? u"si "_s : u"no "_s; };
        PopupBivio::apri(u"Salvare?"_s, [&](bool si) {
            segna(si);
            apri(u"Inviare?"_s, segna);
        });
        const QHash<QChar, Qt::Key> altri{{u'<', Qt::Key_Left}, {u'>', Qt::Key_Right}, {u'\t', Qt::Key_Tab}};
        for (const QChar tasto : tasti)
            altri.contains(tasto) ? batti(altri[tasto], {}, pausa) : batti(tasto, pausa);
        const auto isSeguito = [this] {
            const Popup *popup = GestorePopup::getInstance().getUltimo();
            const QQuickItem *pannello = m_finestra->trova(u"pannello"_s);
            return !popup
                   || (!popup->isChiuso() && popup->property("text") == u"Inviare?"_s && pannello
                       && pannello->isEnabled());
        };
        for (int volta = 0; volta < 2; ++volta) { // what was typed may have answered it
            QTRY_VERIFY(isSeguito());
            m_finestra->premi(Qt::Key_Shift); // what was typed is there before any other key
        }
        QTEST(risposte + campo->property("text").toString(), "risposte");
        for (int i = 0; i < 20 && GestorePopup::getInstance().getUltimo(); ++i, QTest::qWait(100))
            m_finestra->premi(Qt::Key_Return);
        QTEST(risposte + campo->property("text").toString(), "infine");
    }

    void aMessageThatAnotherOneHasCoveredIsReadFirst()
    {
        PopupOk::apriPopupOk(u"Non inviato"_s);
        const Popup *coperto = GestorePopup::getInstance().getUltimo();
        PopupOk::apriPopupOk(u"Inviato"_s);
        const Popup *inCima = GestorePopup::getInstance().getUltimo();
        const auto rispondi = [&] {
            batti(u'\r', 1000);
            return inCima->isChiuso();
        };
        QVERIFY(QTest::qWaitFor(rispondi, 60'000));
        batti(u'\r', 100);
        QVERIFY(!coperto->isChiuso());
    }

    void anEarlyEscapeLeavesTheScreenBelowOnlyOnce()
    {
        QString risposte;
        PopupInput::apriPopupInput(u"Quanti?"_s, Esito().dati<QString>([&](const QString &testo) { risposte = testo; }),
                                   u"1"_s);
        m_finestra->premi(Qt::Key_Backspace);
        m_finestra->scrivi(u"24"_s);
        m_finestra->premi(Qt::Key_Return);
        m_finestra->premi(Qt::Key_Escape); // leaves the screen below
        const QSignalSpy uscite(StackScreenNavigatorCatalogo::getInstance().getActiveView(),
                                &common::CatalogoView::evento);
        QTRY_COMPARE(risposte, u"24"_s);
        QTRY_COMPARE(uscite.size(), 1);

        PopupInput::apriPopupInput(u"Quanti?"_s, {});
        const QPointer ritirata = GestorePopup::getInstance().getUltimo();
        for (const Qt::Key tasto : {Qt::Key_1, Qt::Key_Escape, Qt::Key_Escape}) // nothing had happened yet
            m_finestra->premi(tasto);
        QTRY_VERIFY(!ritirata);
        m_finestra->premi(Qt::Key_Shift); // what was typed is there before any other key
        QCOMPARE(uscite.size(), 1);
        m_finestra->premi(Qt::Key_Escape);
        QTest::simulateEvent(m_finestra->finestra, true, Qt::Key_Escape, {}, {}, true); // held down
        QCOMPARE(uscite.size(), 2);
    }

    /// The scan began in a field, and its Enter comes when one can answer.
    void aScanDoesNotAnswerTheQuestionThatComesMeanwhile()
    {
        m_finestra->trova(u"campo"_s)->forceActiveFocus();
        for (const QChar lettera : u"80"_s)
            batti(lettera, 10);
        PagineProva::ferma();
        PopupSiNo::apriPopupSiNo(u"Aggiornare?"_s, {});
        for (const QChar lettera : u"01234567"_s)
            batti(lettera, 10);
        PagineProva::accelera(1);
        QTRY_COMPARE(m_finestra->getFuoco(), u"si"_s);
        batti(u'\r', 10);
        QVERIFY(!GestorePopup::getInstance().getUltimo()->isChiuso());
        chiudiPopup();
    }

    void aFormInAPopupBeginsInItsFirstField()
    {
        for (const auto apri : {apriNuovaSede, apriDatiMancanti}) {
            PagineProva::ferma();
            apri();
            m_finestra->scrivi(u"Depo"_s);
            PagineProva::accelera(1);
            QTRY_VERIFY(m_finestra->finestra->activeFocusItem()->inherits("QQuickTextInput"));
            m_finestra->scrivi(u"sito"_s);
            QCOMPARE(m_finestra->finestra->activeFocusItem()->property("text").toString(), u"Deposito"_s);
            chiudiPopup();
        }
    }

    /// A turned phone's keyboard leaves half of its height.
    void whatIsWrittenInAPopupStaysInSight()
    {
        const QSize prima = m_finestra->finestra->size();
        const auto apriElenco = [] {
            auto elenco = std::make_unique<PopupListaGenerico>();
            elenco->setLista(QStringList{u"Anna"_s, u"Bruno"_s});
            elenco->addRicerca();
            PopupListaGenerico::apri(std::move(elenco), u"Chi?"_s);
        };
        const std::function<void()> popup[] = {apriNuovaSede, apriDatiMancanti, apriElenco};
        for (const auto &apri : popup) {
            apri();
            QTRY_VERIFY(m_finestra->trova(u"annulla"_s) && m_finestra->isInRiposo());
            if (m_finestra->trova(u"ricerca"_s))
                m_finestra->trova(u"ricerca"_s)->forceActiveFocus();
            QTRY_VERIFY(m_finestra->finestra->activeFocusItem()->inherits("QQuickTextInput"));
            m_finestra->finestra->resize(640, 180);
            QTRY_COMPARE(m_finestra->finestra->contentItem()->height(), 180);
            m_finestra->finestra->grabWindow();
            const QQuickItem *campo = m_finestra->finestra->activeFocusItem();
            const QRectF scritto = campo->mapRectToScene(campo->property("cursorRectangle").toRectF());
            for (const QQuickItem *su = campo; su; su = su->parentItem())
                QVERIFY(!su->clip() || su->mapRectToScene({0, 0, su->width(), su->height()}).contains(scritto));
            const QQuickItem *pulsante = m_finestra->trova(u"annulla"_s);
            QVERIFY(pulsante->mapToScene({}).y() >= scritto.bottom());
            m_finestra->finestra->resize(prima);
            QTRY_COMPARE(m_finestra->finestra->contentItem()->size(), prima);
            chiudiPopup();
        }
    }

    void theSecondOfTwoQuickTapsAnswersNothing()
    {
        PopupSiNo::apriPopupSiNo(u"Recuperare?"_s, {});
        const QPointer domanda = GestorePopup::getInstance().getUltimo();
        PopupOk::apriPopupOk(u"Da inviare"_s); // over it
        QTRY_COMPARE(m_finestra->getFuoco(), u"ok"_s);
        const QPointF punto = getCentro(u"no"_s); // where both have a button, and the list a row
        tocca(punto, 1000);
        QTRY_COMPARE(GestorePopup::getInstance().getUltimo(), domanda);
        tocca(punto, 400);
        QVERIFY(!domanda->isChiuso());
        tocca(punto, 200); // half a second after the first one
        QVERIFY(domanda->isChiuso());
        QTRY_VERIFY(!domanda);
        tocca(punto, 400);
        QCOMPARE(getPremuti(), u""_s);
        tocca(punto, 200);
        QVERIFY(getPremuti().startsWith("riga"_L1));
    }

    void noOtherQuickPressIsLost()
    {
        // Another place.
        PopupSiNo::apriPopupSiNo(u"Recuperare?"_s, {});
        const QPointer domanda = GestorePopup::getInstance().getUltimo();
        PopupOk::apriPopupOk(u"Da inviare"_s);
        QTRY_COMPARE(m_finestra->getFuoco(), u"ok"_s);
        tocca(getCentro(u"ok"_s), 1000);
        QTRY_COMPARE(GestorePopup::getInstance().getUltimo(), domanda);
        tocca(getCentro(u"si"_s), 300);
        QVERIFY(domanda->isChiuso());
        QTRY_VERIFY(!domanda);

        // What was typed since.
        QString risposta;
        batti(u'\r', 1000);
        PopupInput::apriPopupInput(u"Quanti?"_s,
                                   Esito().dati<QString>([&](const QString &testo) { risposta = testo; }));
        QTRY_VERIFY(m_finestra->finestra->activeFocusItem()->inherits("QQuickTextInput"));
        batti(u'7', 350);
        batti(u'\r', 100);
        QCOMPARE(risposta, u"7"_s);
        QTRY_VERIFY(!GestorePopup::getInstance().getUltimo());

        // The date that is already there, and the screen below its callout, which still fades.
        batti(u'\r', 1000);
        PopupData::apriPopupData(m_finestra->trova(u"riquadro"_s), [] {});
        QTRY_VERIFY(m_finestra->trova(u"ruota0"_s));
        batti(u'\r', 100);
        QVERIFY(GestorePopup::getInstance().getUltimo()->isChiuso());
        const QString prima = getPremuti();
        m_finestra->trova(u"tasto"_s)->forceActiveFocus();
        for (int i = 0; i < 3; ++i)
            batti(u'\r', 80);
        QCOMPARE(getPremuti(), prima + u"tasto tasto tasto "_s);
        QTRY_VERIFY(!GestorePopup::getInstance().getUltimo());

        // A field that lies where a row was chosen for another one.
        const DatoMancante citta{.codice = u"X"_s, .descrizione = u"X"_s, .valori = {u"Roma"_s, u"Pisa"_s}};
        PopupDatiMancanti::apriPopupDatiMancanti({{u"Y"_s, u"Y"_s}, citta, {u"Z"_s, u"Z"_s}}, {});
        const auto *dati = qobject_cast<PopupDatiMancanti *>(GestorePopup::getInstance().getUltimo());
        QTRY_COMPARE(m_finestra->getFuoco(), u"dato"_s);
        m_finestra->scrivi(u"a"_s);
        const QPointF ultimo = getCentro(u"dato"_s);
        tocca(getCentro(u"datoScelta"_s), 1000); // it takes no focus
        QTRY_VERIFY(qobject_cast<PopupListaGenerico *>(GestorePopup::getInstance().getUltimo()));
        tocca(ultimo, 1000);
        qobject_cast<PopupListaGenerico *>(GestorePopup::getInstance().getUltimo())->scegli(1);
        QTRY_COMPARE(GestorePopup::getInstance().getUltimo(), dati);
        tocca(ultimo, 300);
        m_finestra->scrivi(u"c"_s);
        QStringList testi;
        for (const QObject *campo : dati->getCampi())
            testi += campo->property("testo").toString();
        QCOMPARE(testi.join(u' '), u"a Pisa c"_s);
        chiudiPopup();

        // A word beside the list that the first tap on it opened.
        QQuickItem *campo = m_finestra->trova(u"campo"_s);
        campo->setProperty("text", u"NEGOZI"_s);
        tocca(getCentro(u"campo"_s), 1000);
        CalloutGenerico lista;
        lista.setLista(QStringList{u"GROSSISTI"_s});
        lista.open(campo);
        tocca(getCentro(u"campo"_s), 100, true);
        QCOMPARE(campo->property("selectedText").toString(), u"NEGOZI"_s);
        lista.close();
        QTRY_VERIFY(!GestorePopup::getInstance().getUltimo());
    }

    void aFingerUponARunningListOnlyStopsIt()
    {
        QStringList voci;
        for (int i = 0; i < 200; ++i)
            voci += QString::number(i);
        auto lista = std::make_unique<PopupListaGenerico>();
        lista->setLista(voci);
        PopupListaGenerico::apri(std::move(lista), u"Titolo"_s);
        QTRY_VERIFY(m_finestra->trova(u"pannello"_s) && m_finestra->trova(u"pannello"_s)->isEnabled());
        const QPointF punto = getCentro(u"riga5"_s);
        const QQuickItem *vista = m_finestra->trova(u"riga5"_s)->parentItem()->parentItem();
        m_finestra->tiraColDito(punto); // nor does a finger that pulls it at its top choose a row
        QVERIFY(!GestorePopup::getInstance().getUltimo()->isChiuso());
        QTRY_VERIFY(!vista->property("moving").toBool());
        PagineProva::ferma(); // or the list may stand still again before the next touch
        const auto lancia = [&] { // a finger that is lifted too late sets nothing running
            m_finestra->lanciaColDito(punto);
            return vista->property("flicking").toBool();
        };
        QVERIFY(QTest::qWaitFor(lancia, 60'000));
        m_finestra->toccaColDito(punto);
        PagineProva::accelera(1);
        QVERIFY(m_finestra->riposa());
        QVERIFY(GestorePopup::getInstance().getUltimo()); // and chooses nothing
        m_finestra->toccaColDito(punto);
        QVERIFY(GestorePopup::getInstance().getUltimo()->isChiuso());
    }

    void aFieldHearsNoFingerOnceAPopupCoversIt()
    {
        IndirizzoDispari indirizzo;
        m_finestra->finestra->installEventFilter(&indirizzo);
        m_finestra->finestra->resize(500, 400); // the panel fills it
        QVERIFY(m_finestra->riposa());
        const QSignalSpy aperture(m_finestra->trova(u"scelta"_s), SIGNAL(tapped()));
        const auto apri = [&] { // a finger that seems to stay for a second opens nothing
            m_finestra->toccaColDito(u"scelta"_s);
            return !aperture.isEmpty();
        };
        QVERIFY(QTest::qWaitFor(apri, 60'000));
        for (int volta = 0; volta < 2; ++volta) {
            auto lista = std::make_unique<PopupListaGenerico>();
            lista->setLista(QStringList{u"Roma"_s});
            PopupListaGenerico::apri(std::move(lista), u"Titolo"_s);
            QTRY_VERIFY(m_finestra->trova(u"pannello"_s) && m_finestra->trova(u"pannello"_s)->isEnabled());
            for (const QString &sopra : {u"pannello"_s, u"scelta"_s}) // the same place twice would be a double tap
                m_finestra->toccaColDito(sopra);
            QCOMPARE(aperture.size(), 1);
            GestorePopup::getInstance().getUltimo()->close();
            m_finestra->lanciaColDito(getCentro(u"scelta"_s), 48); // too early, and it lifts beside the field
            QTRY_VERIFY(!GestorePopup::getInstance().getUltimo());
        }
    }

    void aListThatIsPulledWhileAPopupComesGoesBack_data()
    {
        QTest::addColumn<bool>("isRipresa");
        QTest::newRow("dragged") << false;
        QTest::newRow("stopped on its way back") << true;
    }
    void aListThatIsPulledWhileAPopupComesGoesBack()
    {
        QFETCH(bool, isRipresa);
        const QQuickItem *vista = m_finestra->trova(u"elenco"_s);
        QPointingDevice *const schermo = QTest::createTouchDevice();
        QPoint dito = getCentro(u"riga0"_s).toPoint();
        const auto tira = [&] {
            QTest::touchEvent(m_finestra->finestra, schermo).move(0, dito += QPoint(0, 5));
            return vista->property("contentY").toDouble() < 0;
        };
        QTest::touchEvent(m_finestra->finestra, schermo).press(0, dito);
        QVERIFY(QTest::qWaitFor(tira, 60'000)); // frame by frame
        if (isRipresa) {
            PagineProva::ferma();
            QTest::touchEvent(m_finestra->finestra, schermo).release(0, dito);
            QTest::touchEvent(m_finestra->finestra, schermo).press(0, dito);
            PagineProva::accelera(1);
        }
        PopupOk::apriPopupOk(u"Inviato"_s);
        QTRY_COMPARE(m_finestra->getFuoco(), u"ok"_s);
        tira();
        QTest::touchEvent(m_finestra->finestra, schermo).release(0, dito);
        QTRY_COMPARE(vista->property("contentY").toDouble(), 0);
        QTRY_VERIFY(!vista->property("moving").toBool());
        QCOMPARE(getPremuti(), u""_s);
        chiudiPopup();
    }

    void aFingerThatCameTooEarlyKeepsNoOtherOneOut()
    {
        PopupOk::apriPopupOk(u"Fatto"_s);
        QTRY_COMPARE(m_finestra->getFuoco(), u"ok"_s);
        GestorePopup::getInstance().getUltimo()->close();
        QPointingDevice *const schermo = QTest::createTouchDevice();
        const QPoint presto = getCentro(u"riga5"_s).toPoint(), tasto = getCentro(u"tasto"_s).toPoint();
        QTest::touchEvent(m_finestra->finestra, schermo).press(0, presto);
        QVERIFY(m_finestra->riposa());
        QTest::touchEvent(m_finestra->finestra, schermo).stationary(0).press(1, tasto);
        QTest::touchEvent(m_finestra->finestra, schermo).stationary(0).release(1, tasto);
        QTest::touchEvent(m_finestra->finestra, schermo).release(0, presto);
        QCOMPARE(getPremuti(), u"tasto "_s);
    }

    void aClickOnAWheelReachesNoFieldBelow()
    {
        m_finestra->finestra->resize(500, 220); // the callout covers its own field
        QVERIFY(m_finestra->riposa());
        const qint64 inizio = QDateTime(QDate(2026, 5, 15), QTime(12, 0)).toMSecsSinceEpoch();
        const QSignalSpy aperture(m_finestra->trova(u"scelta"_s), SIGNAL(tapped()));
        PopupData::apriPopupData(
            m_finestra->trova(u"scelta"_s), [] {}, inizio);
        QTRY_VERIFY(m_finestra->trova(u"ruota0"_s));
        const QPointF punto = getCentro(u"scelta"_s) + QPointF(0, 12);
        QTest::mouseClick(m_finestra->finestra, Qt::LeftButton, {}, punto.toPoint());
        GestorePopup::getInstance().getUltimo()->close();
        QVERIFY(PopupData::value != inizio); // the value that was clicked counts
        QCOMPARE(aperture.size(), 0);
        QTRY_VERIFY(!GestorePopup::getInstance().getUltimo());
    }

    void oneFieldOpensOneCallout()
    {
        for (int i = 0; i < 2; ++i)
            PopupData::apriPopupData(m_finestra->trova(u"campo"_s), [] {});
        GestorePopup::getInstance().getUltimo()->close();
        QTRY_VERIFY(!GestorePopup::getInstance().getUltimo());
    }

    void aScanThatBeginsWhileAPopupFadesOutStaysWhole()
    {
        m_finestra->trova(u"campo"_s)->forceActiveFocus();
        PopupSiNo::apriPopupSiNo(u"Fatto?"_s, {});
        QTRY_COMPARE(m_finestra->getFuoco(), u"si"_s);
        m_finestra->premi(Qt::Key_Return);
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

    void aScansEnterPressesNothing_data()
    {
        QTest::addColumn<QString>("testo");
        QTest::addColumn<int>("pausa");
        QTest::addColumn<bool>("isPremuto");
        QTest::newRow("a code") << u"8001\r"_s << 50 << false;
        QTest::newRow("with a blank") << u"AB-12 \r"_s << 50 << false;
        QTest::newRow("ended by two") << u"8001\r\r"_s << 5 << false;
        QTest::newRow("a blank at its end") << u"8001 "_s << 5 << false;
        QTest::newRow("three letters") << u"800\r"_s << 5 << true;
        QTest::newRow("a quick hand") << u"8001234\r"_s << 51 << true;
    }
    void aScansEnterPressesNothing()
    {
        QFETCH(QString, testo);
        QFETCH(int, pausa);
        QFETCH(bool, isPremuto);
        for (const QString &nome : {u"tasto"_s, u"riquadro"_s, u"filtro"_s, u"riga0"_s, u"scelta"_s, u"tessera"_s}) {
            QQuickItem *voce = m_finestra->trova(nome);
            if (nome == u"scelta") // the field in it
                voce = voce->property("campo").value<QQuickItem *>();
            voce->forceActiveFocus(Qt::TabFocusReason);
            const QString prima = getPremuti();
            for (int i = 0; i < testo.size(); ++i)
                batti(testo[i], i ? pausa : 1000);
            QVERIFY2((getPremuti() != prima) == isPremuto, qPrintable(nome));
        }
        m_finestra->trova(u"campo"_s)->forceActiveFocus();
        for (const QChar lettera : u"8001\r"_s)
            batti(lettera, 5);
        QVERIFY2(getPremuti().endsWith(u"8001 "), qPrintable(getPremuti())); // a field takes its own
    }

    /// The one that keeps what was typed stands at the right of Cancel.
    void fromTheLastFieldTabLeadsToWhatKeepsIt()
    {
        const std::pair<std::function<void()>, QString> popup[] = {
            {[] { PopupInput::apriPopupInput(u"Chi sei?"_s, {}); }, u"ok annulla"_s},
            {[] { PopupQuantita::apriPopupQuantita(ImageDescriptor()); }, u"ok annulla"_s},
            {[] { LoginGroup::apriPopup(); }, u"accedi annulla"_s},
            {[] { GestorePopup::getInstance().apri(std::make_unique<PopupNumeroDocumenti>()); }, u"btnOk btnChiudi"_s},
            {apriNuovaSede, u"aggiungi annulla"_s},
            {apriDatiMancanti, u"avanti annulla"_s},
            {[this] { PopupDataSiNo::apriPopupDataSiNo(m_finestra->trova(u"tasto"_s), [] {}); }, u"ok annulla"_s},
        };
        for (const auto &[apri, pulsanti] : popup) {
            apri();
            const QString primo = pulsanti.section(u' ', 0, 0), ultimo = pulsanti.section(u' ', 1);
            QTRY_VERIFY(m_finestra->trova(primo) && m_finestra->trova(primo)->isEnabled());
            QStringList giro;
            while (giro.value(giro.size() - 1) != ultimo && giro.size() < 20) {
                m_finestra->premi(Qt::Key_Tab);
                giro += m_finestra->getFuoco();
            }
            QVERIFY2(giro.join(u' ').endsWith(pulsanti), qPrintable(giro.join(u' ')));
            QVERIFY(m_finestra->trova(primo)->mapToScene({}).x() > m_finestra->trova(ultimo)->mapToScene({}).x());
            chiudiPopup();
        }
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
