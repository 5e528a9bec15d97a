#include "Prova.h"
#include "common/testi/M.h"
#include "common/testi/MCatalogo.h"
#include "control/CicloProva.h"
#include "control/account/GestoreAccount.h"
#include "views/FinestraProva.h"
#include "views/SchermataProva.h"
#include "views/ponte/PonteGUISchermi.h"
#include "views/popups/GestorePopup.h"

using namespace Qt::StringLiterals;

/// A person logs in to a company and comes back to the home of his mode.
class AccessoTest : public QObject
{
    Q_OBJECT

    std::unique_ptr<ServizioProva> m_servizio;
    std::unique_ptr<FinestraProva> m_finestra;
    StackScreenNavigatorCatalogo &m_navigatore = StackScreenNavigatorCatalogo::getInstance();

    /// Types into the field that has the focus, then presses Enter.
    void scrivi(const char *testo) const
    {
        for (; *testo; ++testo)
            QTest::keyClick(m_finestra->finestra, *testo);
        QTest::keyClick(m_finestra->finestra, Qt::Key_Return);
    }
    bool hasFuoco(const QString &campo) const
    {
        const QQuickItem *voce = m_finestra->trova(campo);
        return voce && voce->isAncestorOf(m_finestra->finestra->activeFocusItem());
    }
    static QString getMessaggio()
    {
        const Popup *popup = GestorePopup::getInstance().getUltimo();
        return popup ? popup->property("text").toString() : u""_s;
    }
    static QStringList getLogin()
    {
        QStringList nomi;
        for (const Account &account : GestoreAccount::getLoginEsistenti())
            nomi.append(account.nomeUtente());
        return nomi;
    }

private Q_SLOTS:
    void initTestCase()
    {
        m_servizio = std::make_unique<ServizioProva>();
        m_servizio->setUtenti(ServizioProva::utente("mario", "segreta", "<tipo>A</tipo>"));
        CicloProva::getInstance().avvioApplicazione();
        PonteGUI::setInstance(std::make_shared<PonteGUISchermi>());
        for (const char *classe : {"CatalogoHomeView", "ClientiHomeView"})
            SchermataProva::sostituisci(classe);
        m_finestra = std::make_unique<FinestraProva>();
        QVERIFY(QTest::qWaitForWindowExposed(m_finestra->finestra));
        m_navigatore.avvia(u"homeClientiView"_s);
        SchermataProva::attiva()->vai(u"goLogin"_s);
        QTRY_VERIFY(m_finestra->trova(u"aggiungi"_s));
    }

    void aWrongPasswordLeavesTheFormForAnotherTry()
    {
        QTRY_VERIFY(m_finestra->tocca(u"aggiungi"_s) && m_finestra->trova(u"accedi"_s));
        QTRY_VERIFY(hasFuoco(u"nome"_s));
        scrivi(" mario@acme");
        QVERIFY(hasFuoco(u"password"_s));
        scrivi("sbagliata");
        QTRY_VERIFY(getMessaggio().contains(M::m(MCatalogo::LOGIN_ERRORE_DATI)));
        QVERIFY(m_finestra->toccaAppena(u"ok"_s));
        QTRY_VERIFY(getMessaggio().isEmpty());
        QTRY_VERIFY(hasFuoco(u"password"_s));
        QVERIFY(m_finestra->trova(u"accedi"_s)->isEnabled());
        QCOMPARE(getLogin(), QStringList());
    }

    void aServiceOutOfOrderIsNotHisMistake()
    {
        m_servizio->setRisposta(u"/auth2/"_s, {.stato = 500});
        scrivi("segreta"); // in place of the wrong one
        QTRY_VERIFY(getMessaggio().contains(u"500"_s));
        QVERIFY(!getMessaggio().contains(M::m(MCatalogo::LOGIN_ERRORE_DATI)));
        QVERIFY(m_finestra->toccaAppena(u"ok"_s));
        QTRY_VERIFY(getMessaggio().isEmpty());
        QTRY_VERIFY(hasFuoco(u"password"_s));
        m_servizio->setUtenti(ServizioProva::utente("mario", "segreta", "<tipo>A</tipo>"));
    }

    void aCompanyThatNobodyKnowsMayBeHisMistake()
    {
        m_servizio->setRisposta(u"/upload/auth_azienda.php"_s, {.stato = 404});
        scrivi("segreta");
        QTRY_VERIFY(getMessaggio().contains(u"404"_s));
        QVERIFY(getMessaggio().contains(M::m(MCatalogo::LOGIN_ERRORE_DATI)));
        QVERIFY(m_finestra->toccaAppena(u"ok"_s));
        QTRY_VERIFY(getMessaggio().isEmpty());
        QTRY_VERIFY(hasFuoco(u"password"_s));
        m_servizio->setImpostazioni(ServizioProva::voce("PROVA", "1"));
    }

    void theRightOneAddsTheCompany()
    {
        m_servizio->richieste.clear();
        scrivi("segreta");
        QVERIFY(!m_finestra->trova(u"accedi"_s)->isEnabled()); // one login at a time
        QTRY_COMPARE(getMessaggio(), M::m(MCatalogo::LOGIN_ACCESSO_EFFETTUATO));
        QStringList richiesti;
        for (const auto &richiesta : m_servizio->accessi())
            richiesti.append(richiesta.percorso);
        QCOMPARE(richiesti, (QStringList{u"/upload/auth_azienda.php"_s, u"/auth2/"_s}));
        QCOMPARE(getLogin(), QStringList{u"mario@acme"_s});
        QVERIFY(m_finestra->toccaAppena(u"ok"_s));
        QTRY_VERIFY(!GestorePopup::getInstance().getUltimo());
        QVERIFY(m_finestra->trova(u"elimina"_s)); // the new row

        QVERIFY(m_finestra->tocca(u"indietro"_s));
        QCOMPARE(m_navigatore.getActiveScreenID(), u"homeView"_s); // the company made him an agent
    }
};

PROVA(AccessoTest);
#include "AccessoTest.moc"
