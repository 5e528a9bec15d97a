#include "IndirizziProva.h"
#include "Prova.h"
#include "common/dispositivo/Properties.h"
#include "common/preferenze/PreferenzeManager.h"
#include "common/preferenze/PreferenzeStatiche.h"
#include "common/testi/M.h"
#include "common/testi/MCatalogo.h"
#include "control/CicloProva.h"
#include "control/account/Modalita.h"
#include "control/descrizioni/GestoreDescrizioni.h"
#include "control/ordini/Ordini.h"
#include "objects/CatalogoProva.h"
#include "objects/ordini/Ordine.h"
#include "views/PopupProva.h"
#include "views/home/ButtonsFactory.h"
#include "views/home/CatalogoHomeView.h"
#include "views/home/ClientiHomeView.h"
#include "views/home/HelperButtons.h"
#include "views/info/UrlView.h"
#include "views/popups/GestorePopup.h"
#include "views/popups/PopupSiNo.h"

#include <QSignalSpy>

using namespace Qt::StringLiterals;
using D = Definizioni;

/// The rules of both homes, without a window.
class HomeTest : public QObject
{
    Q_OBJECT

    static void imposta(const QString &valori)
    {
        for (const QString &voce : valori.split(u' ', Qt::SkipEmptyParts))
            Preferenze::setPreferenzaString(voce.section(u'=', 0, 0), voce.section(u'=', 1));
        PreferenzeStatiche::inizializza();
    }
    /// The events of the tiles; one that is dead has a "-" before it.
    static QString getEventi(const QVariantList &riquadri)
    {
        QStringList eventi;
        for (const QVariant &valore : riquadri) {
            const auto riquadro = valore.value<RiquadroHome>();
            eventi += (riquadro.isAttivo ? u""_s : u"-"_s) + riquadro.nome.mid(2);
        }
        return eventi.join(u' ');
    }
    template<class Vista>
    static QStringList tocca(Vista &vista, const QString &evento)
    {
        QSignalSpy spia(&vista, &common::CatalogoView::evento);
        vista.apri(evento);
        QStringList inviati;
        for (const QVariantList &segnale : std::as_const(spia))
            inviati += segnale.first().toString();
        return inviati;
    }
    static PopupSiNo *domanda() { return qobject_cast<PopupSiNo *>(GestorePopup::getInstance().getUltimo()); }

private Q_SLOTS:
    void initTestCase() { CicloProva::getInstance(); }
    void init()
    {
        PreferenzeManager::getInstance()->clear();
        apriCatalogoNuovo();
    }

    void tilesFollowModeAndSettings_data()
    {
        QTest::addColumn<QString>("modalita");
        QTest::addColumn<QString>("impostazioni");
        QTest::addColumn<QString>("attesi");
        const QString agente = Modalita::MODALITA_AGENTE;
        const QString titolare = Modalita::MODALITA_TITOLARE;
        const QString cliente = Modalita::MODALITA_CLIENTE;
        const QString pubblico = Modalita::MODALITA_PUBBLICO;
        const QString tutto = u"GEO_ABILITATA=1 RAPPORTI_ABILITATO=1 PROVVIGIONI_ABILITATE=1 DASHBOARD_ABILITATA=1 "
                              "TENTATA_VENDITA_ABILITATA=1 INCASSI_ABILITATI=1 PICKING_ABILITATO=1"_s;
        const QString niente = u"GEO_ABILITATA=0 RAPPORTI_ABILITATO=0"_s;
        QTest::newRow("agent") << agente << niente << u"Clienti Articoli Ordini Invio2 Sync Login Temi Impostazioni"_s;
        QTest::newRow("agent, as installed")
            << agente << u""_s
            << u"Clienti Articoli Ordini Invio2 Sync MappaSeleziona Rapporti Login Temi Impostazioni"_s;
        QTest::newRow("agent, everything")
            << agente << tutto
            << u"Clienti Articoli Ordini Invio2 Sync MappaSeleziona Provvigioni Rapporti Login TentataVendita Visite "
               "Picking Temi Impostazioni"_s;
        QTest::newRow("owner, everything")
            << titolare << tutto
            << u"Clienti Articoli Ordini Invio2 Dashboard Sync MappaSeleziona Provvigioni Rapporti Login "
               "TentataVendita Visite Picking Temi Impostazioni"_s;
        QTest::newRow("customer, everything")
            << cliente << tutto
            << u"Cliente Articoli Ordini Invio2 Sync Login TentataVendita Picking Temi Impostazioni"_s;
        QTest::newRow("public, everything")
            << pubblico << tutto << u"Articoli Sync Login TentataVendita Visite Picking Temi Impostazioni"_s;
        QTest::newRow("agent, what can be taken away")
            << agente
            << u"GEO_ABILITATA=0 RAPPORTI_ABILITATO=0 CATALOGO_VISIBILE=0 INVIOVIEW2=0 TEMI_ABILITA=0 INCASSI_ABILITATI=1 VISITE_VIEW_ABILITATO=0"_s
            << u"Clienti Ordini Invio Sync Login Impostazioni"_s;
        QTest::newRow("no orders today") << agente << tutto + u" TENTATA_VENDITA_BLOCCA_BOTTONI=1"_s
                                         << u"-Clienti -Articoli -Ordini -Invio2 Sync -MappaSeleziona -Provvigioni "
                                            "-Rapporti Login TentataVendita -Visite Picking Temi Impostazioni"_s;
    }
    void tilesFollowModeAndSettings()
    {
        imposta(u"CATALOGO_SCADUTO_TIMEOUT=1"_s);
        QFETCH(QString, modalita);
        QFETCH(QString, impostazioni);
        Modalita::setModalita(modalita);
        imposta(impostazioni);
        QTEST(getEventi(ButtonsFactory::initButtons()), "attesi");
    }

    void ordersAreDocumentsOfAgents()
    {
        const auto getNome = [] {
            imposta(u"TIPI_DOCUMENTO_ABILITA=1 LINGUA=en"_s);
            const QVariantList riquadri = ButtonsFactory::initButtons();
            const auto ordini = std::find_if(riquadri.begin(), riquadri.end(), [](const QVariant &valore) {
                return valore.value<RiquadroHome>().nome == HomeView::GO_ORDINI;
            });
            return ordini->value<RiquadroHome>().testo;
        };
        Modalita::setModalita(Modalita::MODALITA_AGENTE);
        QCOMPARE(getNome(), u"Documents"_s);
        Modalita::setModalita(Modalita::MODALITA_CLIENTE);
        QCOMPARE(getNome(), u"Orders"_s);
    }

    void tilesFillTheScreen()
    {
        const MisureRiquadri misure = HelperButtons::disponi({1080, 1800}, 2, 12);
        QCOMPARE(misure.spazio, 21);
        QCOMPARE(misure.colonne, Properties::getInstance()->isTablet() ? 3 : 2);
        QCOMPARE(misure.lato, Properties::getInstance()->isTablet() ? 332 : 498);
    }

    void aScreenThatLiesAcrossShowsThemAll_data()
    {
        QTest::addColumn<QSizeF>("area");
        QTest::newRow("tablet") << QSizeF(1280, 750);
        QTest::newRow("desktop") << QSizeF(1920, 1000);
        QTest::newRow("phone") << QSizeF(800, 310);
    }
    void aScreenThatLiesAcrossShowsThemAll()
    {
        QFETCH(QSizeF, area);
        CatalogoHomeView home;
        home.inizializza();
        const int quanti = int(home.property("riquadri").toList().size());
        const MisureRiquadri misure = HelperButtons::disponi(area, 2, quanti);
        const int righe = (quanti + misure.colonne - 1) / misure.colonne;
        const int passo = misure.lato + misure.spazio;
        QVERIFY(quanti >= 8 && misure.lato >= 112);
        QVERIFY(misure.colonne * passo + misure.spazio <= area.width());
        QVERIFY(righe * passo + misure.spazio <= area.height());
    }

    void theShapeOfTheTilesFollowsTheSettings()
    {
        imposta(u"BOTTONI_ROTONDI=1"_s);
        QCOMPARE(HelperButtons::getStile(), ZelvoTheme::ROUND_BIG_BUTTON);
        imposta(u"BOTTONI_ROTONDI=0"_s); // as another account has it
        QCOMPARE(HelperButtons::getStile(), ZelvoTheme::ROUND_BIG_CORNER_BUTTON);
    }

    void tilesEnterOnceARun()
    {
        CatalogoHomeView::showAnimation = true;
        CatalogoHomeView prima;
        prima.inizializza();
        QSignalSpy entrate(&prima, &CatalogoHomeView::entrata);
        prima.transizioneCompletata();
        prima.transizioneCompletata();
        QCOMPARE(entrate.size(), 1);
        CatalogoHomeView poi;
        poi.inizializza();
        QVERIFY(!poi.property("isAnimata").toBool());
        CatalogoHomeView::showAnimation = true;
        ClientiHomeView().inizializza();
        QVERIFY(!CatalogoHomeView::showAnimation);
    }

    void aHomeFollowsWhatChangedWhileItWasCovered()
    {
        CatalogoHomeView home;
        home.inizializza();
        home.mostrata();
        const QString prima = getEventi(home.property("riquadri").toList());
        imposta(u"PICKING_ABILITATO=1"_s);
        QSignalSpy aggiornate(&home, &HomeView::aggiornata);
        home.mostrata();
        QCOMPARE(aggiornate.size(), 1);
        QVERIFY(!prima.contains(u"Picking"));
        QVERIFY(getEventi(home.property("riquadri").toList()).contains(u"Picking"));
    }

    void theWayIntoTheCatalogue_data()
    {
        QTest::addColumn<QString>("impostazioni");
        QTest::addColumn<QString>("azienda"); ///< of the open order; null: none is open
        QTest::addColumn<QString>("atteso");
        const QString aziende = u"MULTIAZIENDA_ABILITATO=1 IS_SELEZIONA_AZIENDA=1"_s;
        QTest::newRow("articles") << u""_s << QString() << u"goArticoli"_s;
        QTest::newRow("picture categories")
            << u"ARTICOLI_CATEGORIE_GRAFICHE_ABILITATE=1"_s << QString() << u"goCategorieGrafiche"_s;
        QTest::newRow("several companies") << aziende << QString() << u"goSelezioneAzienda"_s;
        QTest::newRow("and none in the order") << aziende << u""_s << u"goSelezioneAzienda"_s;
        QTest::newRow("and one in the order") << aziende << u"Acme"_s << u"goArticoli"_s;
    }
    void theWayIntoTheCatalogue()
    {
        QFETCH(QString, impostazioni);
        QFETCH(QString, azienda);
        QFETCH(QString, atteso);
        imposta(impostazioni);
        if (!azienda.isNull()) {
            Ordini::nuovoOrdine({});
            Ordini::setAzienda(azienda);
        }
        CatalogoHomeView agente;
        ClientiHomeView cliente;
        QCOMPARE(tocca(agente, HomeView::GO_ARTICOLI), QStringList{atteso});
        QCOMPARE(tocca(cliente, HomeView::GO_ARTICOLI), QStringList{atteso});
    }

    void aCustomerIsAskedAboutHisLastDraft()
    {
        Modalita::setModalita(Modalita::MODALITA_CLIENTE);
        imposta(u"ORDINE_APRI_ULTIMA_BOZZA=1"_s);
        Ordine bozza;
        bozza.setStato(D::ORDINE_STATO_BOZZA);
        bozza.salva();

        ClientiHomeView home;
        QCOMPARE(tocca(home, HomeView::GO_ARTICOLI), QStringList());
        QVERIFY(domanda());
        QCOMPARE(domanda()->getText(),
                 GestoreDescrizioni::interpretaOrdineStringa(bozza, M::m(MCatalogo::ORDINE_ULTIMA_BOZZA)));
        QSignalSpy eventi(&home, &common::CatalogoView::evento);
        domanda()->triggered(false);
        QTRY_COMPARE(eventi.size(), 1);

        Ordine finito;
        finito.setData(bozza.getData() + 1);
        finito.setStato(u"C"_s);
        finito.salva();
        QCOMPARE(tocca(home, HomeView::GO_ARTICOLI), QStringList{u"goArticoli"_s});
    }

    void theDashboardIsThePageOfTheCompany()
    {
        imposta(u"CIFRATURA_ID_AZIENDA=acme"_s);
        CatalogoHomeView home;
        QCOMPARE(tocca(home, CatalogoHomeView::GO_DASHBOARD), QStringList{u"goDashboard"_s});
        QVERIFY(UrlView::url.contains(u"a=acme"));
        UrlView::url.clear();
    }

    void customersAndPublicHaveTheirOwnTiles_data()
    {
        QTest::addColumn<QString>("modalita");
        QTest::addColumn<QString>("media");
        QTest::addColumn<QString>("piccola");
        QTest::newRow("customer") << Modalita::MODALITA_CLIENTE.toString() << u"Invio2 Sync"_s
                                  << u"Login Cliente Impostazioni"_s;
        QTest::newRow("public") << Modalita::MODALITA_PUBBLICO.toString() << u"Sync Impostazioni Login"_s << u""_s;
    }
    void customersAndPublicHaveTheirOwnTiles()
    {
        QFETCH(QString, modalita);
        Modalita::setModalita(modalita);
        imposta(u"LOGIN_VISIBILE=0"_s); // says nothing here
        ClientiHomeView home;
        home.inizializza();
        QTEST(getEventi(home.property("rigaMedia").toList()), "media");
        QTEST(getEventi(home.property("rigaPiccola").toList()), "piccola");
        QCOMPARE(home.property("isOrdini").toBool(), modalita == Modalita::MODALITA_CLIENTE);
    }

    void contactsArePackedAndKnownByTheirAddress_data()
    {
        QTest::addColumn<QStringList>("indirizzi");
        QTest::addColumn<QStringList>("icone");
        QTest::newRow("a gap") << QStringList{u"www.acme.example"_s, u""_s, u"mailto:a@acme.example"_s}
                               << QStringList{u"contattosito.png"_s, u"contattomail.png"_s};
        QTest::newRow("no first one") << QStringList{u""_s, u"tel:1"_s} << QStringList();
        QTest::newRow("each kind") << QStringList{u"tel:1"_s, u"https://www.facebook.com/acme"_s,
                                                  u"https://instagram.com/acme"_s, u"https://wa.me/39"_s}
                                   << QStringList{u"contattotelefono.png"_s, u"contattofacebook.png"_s,
                                                  u"contattoinstagram.png"_s, u"contattowhatsapp.png"_s};
        QTest::newRow("the first test decides") << QStringList{u"mailto:acme@facebook.com"_s, u"wa.me/39"_s}
                                                << QStringList{u"contattofacebook.png"_s, u"contattosito.png"_s};
    }
    void contactsArePackedAndKnownByTheirAddress()
    {
        QFETCH(QStringList, indirizzi);
        for (int i = 0; i < indirizzi.size(); ++i)
            Preferenze::setPreferenzaString(u"CONTATTO"_s + QString::number(i + 1), indirizzi.at(i));
        PreferenzeStatiche::inizializza();
        ClientiHomeView home;
        home.inizializza();
        QTEST(home.property("iconeContatti").toStringList(), "icone");
    }

    void aContactOpensAsItIsStored()
    {
        const IndirizziProva sistema;
        imposta(u"CONTATTO1=tel:1 CONTATTO3=mailto:a@acme.example CONTATTO4=www.acme.example/shop"_s);
        ClientiHomeView home;
        home.inizializza();
        for (const int numero : {1, 2, 3}) // there is no fourth one
            home.apriContatto(numero);
        QCOMPARE(sistema.aperti, QStringList({u"mailto:a@acme.example"_s, u"http://www.acme.example/shop"_s}));
    }

    void theHeaderFollowsTheSettings()
    {
        imposta(u"APP_NOSTRA=0 INFO_VISIBILE=0 TITOLO_HOME_VIEW=Acme CIFRATURA_ID_AZIENDA=acme"_s);
        CatalogoHomeView home;
        home.inizializza();
        QVERIFY(!home.property("isInfoVisibile").toBool());
        QVERIFY(home.property("isProduttoreVisibile").toBool());
        QVERIFY(home.property("titolo").toString().startsWith(u"Acme"));
        QSignalSpy eventi(&home, &common::CatalogoView::evento);
        home.apriInfo();
        imposta(u"APP_NOSTRA=1"_s);
        home.apriInfo();
        QCOMPARE(eventi.at(0).first().toString(), u"goInfoCliente"_s);
        QCOMPARE(eventi.at(1).first().toString(), u"goInfo"_s);
    }

    void theDatabaseOpensAfterTheHome()
    {
        ResolverCatalogo &resolver = ResolverCatalogo::getInstance();
        resolver.chiudiDatabase();
        CatalogoHomeView home;
        home.inizializza();
        home.mostrata();
        home.transizioneCompletata();
        QVERIFY(!resolver.isInizializzato());
        home.disegnata();
        QTRY_VERIFY(resolver.isInizializzato());
    }

    void aTapBeforeTheWelcomeWaitsForIt()
    {
        ResolverCatalogo &resolver = ResolverCatalogo::getInstance();
        for (const bool isDomanda : {false, true}) {
            imposta(isDomanda ? u"LOGIN_NECESSARIO=1"_s : QString());
            resolver.chiudiDatabase();
            CatalogoHomeView home;
            QSignalSpy eventi(&home, &common::CatalogoView::evento);
            home.transizioneCompletata();
            home.apri(CatalogoHomeView::GO_CLIENTI);
            QVERIFY(resolver.isInizializzato());
            QCOMPARE(eventi.isEmpty(), isDomanda);
            home.disegnata();
            QTest::qWait(0);
            QCOMPARE(leggiPopup().size(), isDomanda ? 1 : 0); // asked once
        }
    }

    void aRequiredLoginOpensAtEveryEntry()
    {
        imposta(u"LOGIN_NECESSARIO=1"_s);
        CatalogoHomeView home;
        home.disegnata();
        for (int i = 0; i < 2; ++i) {
            home.transizioneCompletata();
            Popup *login = GestorePopup::getInstance().getUltimo();
            QVERIFY(login);
            login->tastoIndietro(); // it can't be left
            QVERIFY(!login->isChiuso());
            login->close();
            QTRY_VERIFY(!GestorePopup::getInstance().getUltimo());
        }
    }
};

PROVA(HomeTest);
#include "HomeTest.moc"
