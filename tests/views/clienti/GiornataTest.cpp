#include "Prova.h"
#include "common/testi/M.h"
#include "common/testi/MCatalogo.h"
#include "control/CicloProva.h"
#include "objects/CatalogoProva.h"
#include "views/FinestraProva.h"
#include "views/StackScreenNavigatorCatalogo.h"
#include "views/ponte/PonteGUISchermi.h"
#include "views/popups/GestorePopup.h"

using namespace Qt::StringLiterals;

/// A morning of an agent, by touch and keyboard alone: he logs in, writes down a new customer, finds him again and
/// notes where else the goods go.
class GiornataTest : public QObject
{
    Q_OBJECT

    std::unique_ptr<ServizioProva> m_servizio;
    std::unique_ptr<FinestraProva> m_finestra;

    /// Touches what can be seen under that name, once it is there and open to a touch.
    void tocca(const QString &nome) const { QVERIFY2(m_finestra->toccaAppena(nome), qPrintable(nome)); }
    void scrivi(const QString &campo, const char *testo) const
    {
        tocca(campo);
        for (; *testo; ++testo)
            QTest::keyClick(m_finestra->finestra, *testo);
    }
    /// Reads the message that is shown and accepts it.
    void leggiMessaggio(const QString &atteso, const QString &risposta = u"ok"_s) const
    {
        const auto messaggio = [] {
            const Popup *popup = GestorePopup::getInstance().getUltimo();
            return popup ? popup->property("text").toString() : QString();
        };
        QTRY_COMPARE(messaggio(), atteso);
        tocca(risposta);
        QTRY_VERIFY(messaggio() != atteso);
    }
    static QString getSchermata() { return StackScreenNavigatorCatalogo::getInstance().getActiveScreenID(); }

private Q_SLOTS:
    void initTestCase()
    {
        m_servizio = std::make_unique<ServizioProva>();
        m_servizio->setImpostazioni(ServizioProva::voce("SEDI_ABILITATE", "1"));
        m_servizio->setUtenti(ServizioProva::utente("mario", "segreta", "<tipo>A</tipo>"));
        CicloProva::getInstance().avvioApplicazione();
        PonteGUI::setInstance(std::make_shared<PonteGUISchermi>());
        m_finestra = std::make_unique<FinestraProva>();
        QVERIFY(QTest::qWaitForWindowExposed(m_finestra->finestra));
        StackScreenNavigatorCatalogo::getInstance().avvia(StackScreenNavigatorCatalogo::HOME_VIEW);
    }

    void heLogsIn()
    {
        tocca(u"goLogin"_s);
        tocca(u"aggiungi"_s);
        scrivi(u"nome"_s, "mario@acme");
        scrivi(u"password"_s, "segreta");
        tocca(u"accedi"_s);
        leggiMessaggio(M::m(MCatalogo::LOGIN_ACCESSO_EFFETTUATO));
        tocca(u"indietro"_s);
        QTRY_COMPARE(getSchermata(), u"homeView"_s);
    }

    void heWritesDownACustomer()
    {
        tocca(u"goClienti"_s);
        tocca(u"nuovo"_s);
        scrivi(u"comune"_s, "Lecce");
        tocca(u"salva"_s);
        leggiMessaggio(M::m(MCatalogo::CLIENTI_DENOMINAZIONE_NECESSARIA));
        QCOMPARE(contaRighe(u"soggetti"_s), 0U);
        scrivi(u"denominazione"_s, "Bar dell'Angolo");
        tocca(u"salva"_s);
        QTRY_COMPARE(getSchermata(), u"clientiView"_s);
        QCOMPARE(contaRighe(u"soggetti"_s, u"denominazione = 'Bar dell''Angolo' AND comune = 'Lecce'"_s), 1U);
    }

    void heFindsHimAndNotesABranch()
    {
        scrivi(u"testoRicerca"_s, "zzz");
        QTRY_VERIFY(!m_finestra->trova(u"riga0"_s));
        tocca(u"svuota"_s);
        scrivi(u"testoRicerca"_s, "l'ang");
        QTRY_VERIFY(m_finestra->trova(u"riga0"_s));
        tocca(u"riga0"_s);
        tocca(u"sedi"_s);
        tocca(u"nuovo"_s);
        scrivi(u"denominazione"_s, "Deposito");
        scrivi(u"indirizzo"_s, "Via Roma 1");
        scrivi(u"comune"_s, "Lecce");
        tocca(u"aggiungi"_s);
        QTRY_VERIFY(m_finestra->trova(u"sede0"_s));
        QCOMPARE(contaRighe(u"soggetti"_s), 2U);

        tocca(u"elimina0"_s);
        leggiMessaggio(M::m(MCatalogo::SEDI_AGGIUNTIVE_CONFERMA_ELIMINAZIONE), u"si"_s);
        QTRY_VERIFY(!m_finestra->trova(u"sede0"_s));
        QCOMPARE(contaRighe(u"soggetti"_s), 1U);
        tocca(u"indietro"_s);
        QTRY_COMPARE(getSchermata(), u"clienteView"_s);
    }
};

PROVA(GiornataTest);
#include "GiornataTest.moc"
