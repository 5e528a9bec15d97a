#include "AziendaEsempio.h"
#include "InstallazioneProva.h"
#include "OrdineProva.h"
#include "PosizioneProva.h"
#include "Prova.h"
#include "ServizioEsempio.h"
#include "app/OperazioniPianificateZelvoCatalog.h"
#include "control/account/Modalita.h"
#include "objects/CatalogoProva.h"
#include "views/FinestraProva.h"
#include "views/home/CatalogoHomeView.h"

using namespace Qt::StringLiterals;

/// Everything that can be touched on a home, with the real screens behind it.
class VieHomeTest : public QObject
{
    Q_OBJECT

    ServizioEsempio m_servizio;
    std::unique_ptr<FinestraProva> f;
    StackScreenNavigatorCatalogo &m_navigatore = StackScreenNavigatorCatalogo::getInstance();

    void apriHome(const QString &modalita, const QString &impostazioni)
    {
        Modalita::setModalita(modalita);
        OrdineProva::imposta(impostazioni);
        m_navigatore.avvia(Modalita::isModalitaAgente() ? u"homeView"_s : u"homeClientiView"_s);
    }
    bool chiudiPopup() const
    {
        return QTest::qWaitFor(
            [this] {
                if (Popup *popup = GestorePopup::getInstance().getUltimo())
                    popup->close();
                return f->isInRiposo();
            },
            60'000);
    }

private Q_SLOTS:
    void initTestCase()
    {
        installa(m_servizio.getInstallazione());
        OperazioniPianificateZelvoCatalog::getInstance().avvioApplicazione();
        ResolverCatalogo::getInstance().apriSeChiuso();
        CatalogoHomeView::showAnimation = false;
        f = std::make_unique<FinestraProva>();
        f->finestra->resize(1280, 800); // all tiles are in sight
        QVERIFY(QTest::qWaitForWindowExposed(f->finestra));
        PagineProva::accelera(10);
    }
    void cleanup() { QVERIFY(chiudiPopup()); }
    void cleanupTestCase() { f.reset(); }

    void theFirstHomeAsksWhereTheAgentIs()
    {
        const PosizioneProva &dispositivo = PosizioneProva::installa();
        apriHome(Modalita::MODALITA_AGENTE, u"GEO_AVVIO=1"_s);
        QVERIFY(QTest::qWaitFor([&] { return dispositivo.isAvviata(); }, 60'000));
    }

    void aProspectAsksForADemo()
    {
        apriHome(Modalita::MODALITA_AGENTE, u"DEMO_BOTTONE=1"_s);
        QVERIFY(f->toccaAppena(u"demo"_s) && f->toccaAppena(u"nome"_s));
        f->scrivi(u"Anna"_s);
        f->premi(Qt::Key_Return);
        f->premi(Qt::Key_Return);
        f->scrivi(u"0612345"_s);
        QVERIFY(f->toccaAppena(u"invia"_s));
        QTRY_COMPARE_WITH_TIMEOUT(m_navigatore.getActiveScreenID(), u"grazieView"_s, 60'000);
    }

    void theMakersNameOpensTheConsole()
    {
        apriHome(Modalita::MODALITA_AGENTE, {});
        QVERIFY(f->toccaAppena(u"produttore"_s) && f->toccaAppena(u"btnTest"_s));
        QVERIFY(GestorePopup::getInstance().getUltimo());
        QCOMPARE(GestorePopup::getInstance().getUltimo()->property("text").toString(), u"comando:"_s);
    }

    void everyTileLeadsOnAndBack_data()
    {
        AziendaEsempio::carica(); // not before: with its settings nobody is a prospect
        QTest::addColumn<QString>("modalita");
        QTest::addColumn<QString>("impostazioni");
        QTest::addColumn<QString>("vie"); ///< what is touched, and the screen that comes
        const QString agente = Modalita::MODALITA_AGENTE;
        const QString cliente = Modalita::MODALITA_CLIENTE;
        const QString tutti = u"goArticoli:articoli goSync:sync goLogin:login goImpostazioni:impostazioni info:info "
                              "produttore:zelvoInfo"_s;
        const QString ordini = u" goOrdini:ordini goInvio2:invioView2"_s;
        const QString altre = u"goInvio:invio info:clienteInfo goArticoli:categorieGrafiche"_s;
        const QString perAltre = u"INVIOVIEW2=0 APP_NOSTRA=0 ARTICOLI_CATEGORIE_GRAFICHE_ABILITATE=1"_s;
        const QString perAziende = u"MULTIAZIENDA_ABILITATO=1 IS_SELEZIONA_AZIENDA=1"_s;

        QTest::newRow("the public") << QString(Modalita::MODALITA_PUBBLICO) << QString() << tutti;
        QTest::newRow("a customer") << cliente << QString() << QString(tutti + ordini + u" goCliente:cliente"_s);
        QTest::newRow("an agent") << agente
                                  << u"PROVVIGIONI_ABILITATE=1 TENTATA_VENDITA_ABILITATA=1 VISITE_VIEW_ABILITATO=1 "
                                     "PICKING_ABILITATO=1"_s
                                  << QString(tutti + ordini
                                             + u" goClienti:clienti goMappaSeleziona:mappaSeleziona goTemi:temi "
                                               "goProvvigioni:provvigioni goRapporti:selezionaRapporti goVisite:visite "
                                               "goTentataVendita:tentataVendita goPicking:picking"_s);
        // Each row keeps the settings of those before it.
        QTest::newRow("an agent, other screens") << agente << perAltre << altre;
        QTest::newRow("a customer, other screens") << cliente << perAltre << altre;
        QTest::newRow("an agent of several companies") << agente << perAziende << u"goArticoli:selezionaAzienda"_s;
        QTest::newRow("a customer of several") << cliente << perAziende << u"goArticoli:selezionaAzienda"_s;
    }
    void everyTileLeadsOnAndBack()
    {
        QFETCH(QString, modalita);
        QFETCH(QString, impostazioni);
        QFETCH(QString, vie);
        apriHome(modalita, impostazioni);
        const QString home = m_navigatore.getActiveScreenID();
        for (const QString &via : vie.split(u' ')) {
            const QString meta = via.section(u':', 1);
            QVERIFY2(chiudiPopup() && f->toccaAppena(via.section(u':', 0, 0)), qPrintable(via));
            QCOMPARE(m_navigatore.getActiveScreenID(), meta.contains(u"View") ? meta : meta + u"View"_s);
            QVERIFY2(chiudiPopup() && f->toccaAppena(u"indietro"_s), qPrintable(via));
            QTRY_COMPARE(m_navigatore.getActiveScreenID(), home);
        }
    }

    void anOrderLeadsBackPastTheChoiceOfItsCompany()
    {
        apriHome(Modalita::MODALITA_AGENTE,
                 u"MULTIAZIENDA_ABILITATO=1 IS_SELEZIONA_AZIENDA=1 TENTATA_VENDITA_ABILITATA=0"_s);
        ResolverGenerico::getInstance().eseguiQueryUpdate(u"UPDATE articoli SET categoria = 'Alfa'"_s);
        QVERIFY(f->toccaAppena(u"goOrdini"_s) && f->toccaAppena(u"nuovo"_s));
        QCOMPARE(m_navigatore.getActiveScreenID(), u"selezionaAziendaView"_s);
        QVERIFY(f->toccaAppena(u"azienda0"_s));
        QCOMPARE(m_navigatore.getActiveScreenID(), u"ordineView"_s);
        QVERIFY(chiudiPopup());
        StackScreenNavigatorCatalogo::popView();
        QCOMPARE(m_navigatore.getActiveScreenID(), u"ordiniView"_s);
    }
};

PROVA(VieHomeTest);
#include "VieHomeTest.moc"
