#include "Prova.h"
#include "control/CicloProva.h"
#include "control/account/Modalita.h"
#include "control/articoli/Articoli.h"
#include "control/clienti/Clienti.h"
#include "objects/CatalogoProva.h"
#include "objects/clienti/Soggetto.h"
#include "objects/clienti/Visita.h"
#include "views/FinestraProva.h"
#include "views/SchermataProva.h"
#include "views/ponte/PonteGUISchermi.h"
#include "views/popups/SearchInput.h"

#include <QDateTime>

using namespace Qt::StringLiterals;

/// The customer list in the window, touched as a person does.
class ClientiPageTest : public QObject
{
    Q_OBJECT

    std::unique_ptr<FinestraProva> finestra;
    StackScreenNavigatorCatalogo &navigatore = StackScreenNavigatorCatalogo::getInstance();

    static std::shared_ptr<Soggetto> salva(const QString &nome)
    {
        const auto cliente = std::make_shared<Soggetto>();
        cliente->setDenominazione(nome);
        cliente->salva();
        return cliente;
    }
    QString getTesto(const char *nome, const char *proprieta = "text") const
    {
        const QQuickItem *voce = finestra->trova(QString::fromLatin1(nome));
        return voce ? voce->property(proprieta).toString() : u"absent"_s;
    }
    void apriLista()
    {
        navigatore.avvia(u"homeView"_s);
        SchermataProva::attiva()->vai(u"goClienti"_s);
        QTRY_VERIFY(finestra->trova(u"riga0"_s));
        QVERIFY(finestra->riposa());
    }

private Q_SLOTS:
    void initTestCase()
    {
        CicloProva::getInstance();
        apriCatalogoNuovo();
        SchermataProva::sostituisci("CatalogoHomeView");
        SchermataProva::sostituisci("ClienteView");
        SchermataProva::sostituisci("SyncView");
        finestra = std::make_unique<FinestraProva>();
        QVERIFY(finestra->finestra && QTest::qWaitForWindowExposed(finestra->finestra));
    }
    void init() { apriCatalogoNuovo(); }

    void anEmptyListLeadsToUpdateUntilOneHasSucceeded()
    {
        Preferenze::setPreferenzaString(Definizioni::LOGIN_NOME_UTENTE, u"mario"_s);
        Preferenze::setPreferenzaString(Definizioni::LOGIN_PASSWORD, u"segreta"_s);
        Modalita::setModalita(Modalita::MODALITA_AGENTE);
        for (const QString &meta : {u"syncView"_s, u"clienteView"_s}) {
            navigatore.avvia(u"homeView"_s);
            SchermataProva::attiva()->vai(u"goClienti"_s);
            QVERIFY(finestra->riposa());
            QVERIFY(finestra->tocca(u"suggerimento"_s));
            QTRY_COMPARE(navigatore.getActiveScreenID(), meta);
            Preferenze::setPreferenzaNumber(Definizioni::ULTIMA_SYNC_RIUSCITA, 1);
        }
    }

    /// What an Update brings comes with the end of its work, when it empties the caches.
    void theFirstUpdateFillsTheListInSight()
    {
        PonteGUI::setInstance(std::make_shared<PonteGUISchermi>());
        const auto arriva = [this](const QString &nome) {
            salva(nome);
            Articoli::svuotaCache(true);
            return getTesto("elenco", "count");
        };
        navigatore.avvia(u"homeView"_s);
        SchermataProva::attiva()->vai(u"goClienti"_s);
        QVERIFY(finestra->riposa());
        QCOMPARE(arriva(u"Verdi"_s), u"1"_s);
        QVERIFY(!finestra->isInRiposo()); // nobody opens Verdi who meant the hint
        QCOMPARE(arriva(u"Bianchi"_s), u"1"_s); // later ones leave the rows as they are

        // Who comes while the customers do sees some of them.
        Preferenze::setPreferenzaString(Definizioni::LOGIN_NOME_UTENTE, u"mario"_s);
        Preferenze::setPreferenzaString(Definizioni::LOGIN_PASSWORD, u"segreta"_s);
        apriLista();
        Preferenze::setPreferenzaNumber(Definizioni::ULTIMA_SYNC_RIUSCITA, 1);
        QCOMPARE(arriva(u"Rossi"_s), u"3"_s);
        QCOMPARE(arriva(u"Neri"_s), u"3"_s);
    }

    void aCustomerLeadsBackToTheSamePlace()
    {
        for (int i = 0; i < 100; ++i)
            salva(u"Bar %1"_s.arg(i, 3, 10, QChar(u'0')));
        salva(u"Osteria Baffo"_s); // only the whole word leaves him out
        apriLista();
        finestra->scrivi(u"bar"_s); // without touching the search first
        QTRY_COMPARE(getTesto("elenco", "count"), u"100"_s);
        finestra->trova(u"elenco"_s)->setProperty("contentY", 2010);
        const auto toccaInMezzo = [&] {
            QTRY_VERIFY(!finestra->trova(u"riga0"_s));
            QVERIFY(finestra->riposa());
            QTest::mouseClick(finestra->finestra, Qt::LeftButton, {}, {200, 500});
            QCOMPARE(navigatore.getActiveScreenID(), u"clienteView"_s);
        };
        toccaInMezzo();
        const QString id = navigatore.getData()->get<QString>(NavigatorData::ID_CLIENTE);
        QVERIFY(Clienti::getFromId(id));
        navigatore.indietro();
        QVERIFY(finestra->riposa());
        QCOMPARE(getTesto("testoRicerca"), u"bar"_s);
        QCOMPARE(getTesto("elenco", "contentY"), u"2010"_s);
        toccaInMezzo();
        QCOMPARE(navigatore.getData()->get<QString>(NavigatorData::ID_CLIENTE), id);

        navigatore.indietro();
        navigatore.indietro();
        QCOMPARE(navigatore.getActiveScreenID(), u"homeView"_s);
        SchermataProva::attiva()->vai(u"goClienti"_s);
        QTRY_COMPARE(getTesto("elenco", "count"), u"101"_s);
        QCOMPARE(getTesto("testoRicerca"), u""_s);
        QVERIFY(finestra->trova(u"riga0"_s));
    }

    void theNextSearchTakesThePlaceOfAScannedCode()
    {
        Preferenze::setPreferenzaBoolean(Definizioni::CLIENTI_CERCA_CODICE, true);
        const auto rossi = salva(u"Rossi"_s);
        rossi->setCodice(u"CLI-2026/1227"_s);
        rossi->salva();
        salva(u"Bar Rossini"_s);
        salva(u"Osteria"_s);
        apriLista();
        QVERIFY(finestra->tocca(u"testoRicerca"_s));
        for (const QString &cercato : {rossi->getCodice(), rossi->getCodice(), u" rossi "_s}) {
            finestra->scrivi(cercato);
            finestra->premi(Qt::Key_Return);
            QTRY_COMPARE(getTesto("elenco", "count"), cercato == rossi->getCodice() ? u"1"_s : u"2"_s);
        }
        finestra->scrivi(u"x"_s); // a word goes on
        QCOMPARE(getTesto("testoRicerca"), u" rossi x"_s);
        navigatore.indietro(); // which forgets it
    }

    void anOrderIsTakenBesideItsCaptionToo()
    {
        salva(u"Bar"_s);
        apriLista();
        QVERIFY(finestra->tocca(u"ordina"_s));
        QTRY_VERIFY(finestra->trova(u"ordinamento1"_s));
        const QQuickItem *ultima = finestra->trova(u"cercaComeOrdinamento"_s); // the longest
        const QQuickItem *voce = finestra->trova(u"ordinamento1"_s);
        finestra->toccaColDito(voce->mapToScene({ultima->width() - 5, voce->height() / 2}));
        QTRY_COMPARE(getTesto("ordinamento1", "checked"), u"true"_s);
        finestra->premi(Qt::Key_Escape);
    }

    /// A text that was not searched yet is searched when the field is left, but not under the finger.
    void aTouchOpensTheCustomerBelowIt_data()
    {
        QTest::addColumn<QString>("isAutomatica");
        QTest::newRow("searched when asked") << u"0"_s;
        QTest::newRow("searched while typing") << u"1"_s;
    }
    void aTouchOpensTheCustomerBelowIt()
    {
        QFETCH(QString, isAutomatica);
        Preferenze::setPreferenzaString(Definizioni::RICERCA_AUTOMATICA_SEARCH_INPUT, isAutomatica);
        const QString id = salva(u"Alba"_s)->getId();
        salva(u"Bar"_s);
        apriLista();
        QVERIFY(finestra->tocca(u"testoRicerca"_s));
        const QPoint alba = finestra->trova(u"riga0"_s)->mapToScene({100, 20}).toPoint();
        QTest::mousePress(finestra->finestra, Qt::LeftButton, {}, alba);
        finestra->scrivi(u"bar"_s);
        QTest::qWait(2 * SearchInput::PAUSA);
        QTest::mouseRelease(finestra->finestra, Qt::LeftButton, {}, alba);
        QCOMPARE(navigatore.getActiveScreenID(), u"clienteView"_s);
        QCOMPARE(navigatore.getData()->get<QString>(NavigatorData::ID_CLIENTE), id);
        navigatore.indietro();
        QTRY_COMPARE(getTesto("elenco", "count"), u"1"_s);
        QCOMPARE(getTesto("testoRicerca"), u"bar"_s);
        QCOMPARE(getTesto("elenco", "contentY"), u"0"_s);
    }

    /// Its "Delete" would seem to mean the customer who has come below it.
    void noTouchLeadsPastTheMenuOfACustomer()
    {
        salva(u"Alba"_s);
        apriLista();
        const QPoint alba = finestra->trova(u"riga0"_s)->mapToScene({100, 20}).toPoint();
        const QPoint menu = finestra->trova(u"menu"_s)->mapToScene({20, 20}).toPoint();
        PagineProva::ferma(); // the touch comes before the menu can be seen
        finestra->toccaColDito(menu);
        finestra->toccaColDito(alba);
        PagineProva::accelera(1);
        QCOMPARE(navigatore.getActiveScreenID(), u"clientiView"_s);
        QVERIFY(GestorePopup::getInstance().indietro());
        QVERIFY(finestra->riposa());

        QPointingDevice *const schermo = QTest::createTouchDevice();
        QTest::touchEvent(finestra->finestra, schermo).press(0, alba); // another finger opens the menu meanwhile
        QTest::touchEvent(finestra->finestra, schermo).stationary(0).press(1, menu);
        QTest::touchEvent(finestra->finestra, schermo).stationary(0).release(1, menu);
        QVERIFY(GestorePopup::getInstance().getUltimo());
        QTest::touchEvent(finestra->finestra, schermo).release(0, alba);
        QCOMPARE(navigatore.getActiveScreenID(), u"clientiView"_s);
        QVERIFY(GestorePopup::getInstance().indietro());
        QVERIFY(finestra->riposa());
        finestra->toccaColDito(alba); // the row is none the worse for it
        QCOMPARE(navigatore.getActiveScreenID(), u"clienteView"_s);
    }

    void theRoundMovesOnAndAVisitIsNoted()
    {
        PreferenzeStatiche::isGiroVisite = true;
        const QDateTime passata(QDate::currentDate().addDays(-10), QTime(9, 0));
        const auto cliente = salva(u"D'Angelo"_s);
        cliente->setIntervalloVisita(7);
        cliente->setDataVisita(passata.toMSecsSinceEpoch());
        cliente->salva();
        apriLista();
        const auto getVisita = [&] {
            return QDateTime::fromMSecsSinceEpoch(Clienti::getFromId(cliente->getId())->getDataVisita());
        };
        QCOMPARE(getVisita(), passata.addDays(14));
        for (const QString &nome : {u"apriVisite"_s, u"visitato"_s, u"si"_s})
            QVERIFY2(finestra->toccaAppena(nome), qPrintable(nome));
        QTRY_VERIFY(finestra->trova(u"ok"_s));
        QVERIFY(finestra->riposa());
        finestra->scrivi(u"ok"_s);
        QVERIFY(finestra->toccaAppena(u"ok"_s));
        QTRY_COMPARE(contaRighe(u"visite"_s, u"note = 'ok' AND acconto = 0"_s), 1U);
        QCOMPARE(getVisita(), passata.addDays(21));
    }
};

PROVA(ClientiPageTest);
#include "ClientiPageTest.moc"
