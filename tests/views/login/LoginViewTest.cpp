#include "views/login/LoginView.h"
#include "Prova.h"
#include "common/preferenze/PreferenzeStatiche.h"
#include "common/testi/M.h"
#include "common/testi/MCatalogo.h"
#include "control/CicloProva.h"
#include "control/GanciCatalogo.h"
#include "control/account/FornitoreLogin.h"
#include "control/account/Modalita.h"
#include "control/account/TrasferimentoInCorso.h"
#include "views/PopupProva.h"
#include "views/login/LoginGroup.h"

#include <QSignalSpy>

using namespace Qt::StringLiterals;
using D = Definizioni;

/// The login of a device with one account.
class LoginViewTest : public QObject
{
    Q_OBJECT

    std::unique_ptr<ServizioProva> m_servizio;

    static void accedi(LoginView &vista, const QString &nome, const QString &password)
    {
        vista.getModulo()->setNome(nome);
        vista.getModulo()->setPassword(password);
        vista.login();
    }

private Q_SLOTS:
    void initTestCase()
    {
        m_servizio = std::make_unique<ServizioProva>();
        CicloProva::getInstance().avvioApplicazione();
        PreferenzeStatiche::isLoginMultiplo = false;
    }
    void cleanup() { leggiPopup(); }

    void theUserLandsOnTheHomeOfHisMode_data()
    {
        QTest::addColumn<QString>("prima");
        QTest::addColumn<QByteArray>("tipo");
        QTest::addColumn<QString>("evento");
        QTest::newRow("agent to owner") << u"agente"_s << "T"_ba << u"complete"_s;
        QTest::newRow("agent to customer") << u"agente"_s << "C"_ba << u"goHomeCliente"_s;
        QTest::newRow("public to agent") << u"pubblico"_s << "A"_ba << u"goHomeAgente"_s;
        QTest::newRow("customer to public") << u"cliente"_s << "P"_ba << u"complete"_s;
    }
    void theUserLandsOnTheHomeOfHisMode()
    {
        QFETCH(QString, prima);
        QFETCH(QByteArray, tipo);
        QFETCH(QString, evento);
        Modalita::setModalita(prima);
        m_servizio->setUtenti(ServizioProva::utente("mario", "segreta", "<tipo>" + tipo + "</tipo>"));
        LoginView vista;
        vista.inizializza();
        QSignalSpy eventi(&vista, &LoginView::evento);
        accedi(vista, u"mario@acme "_s, u"segreta"_s);
        QTRY_COMPARE(eventi.size(), 1);
        QCOMPARE(eventi.first().first().toString(), evento);
        QCOMPARE(Preferenze::getPreferenzaString(D::CIFRATURA_ID_AZIENDA), u"acme"_s);
        QCOMPARE(leggiPopup(), QStringList{M::m(MCatalogo::LOGIN_ACCESSO_EFFETTUATO)});
    }

    void whoLeavesGivesUpTheLogin()
    {
        m_servizio->setUtenti(ServizioProva::utente("mario", "segreta", "<tipo>C</tipo>"));
        Modalita::setModalita(Modalita::MODALITA_AGENTE);
        LoginView vista;
        vista.inizializza();
        QSignalSpy eventi(&vista, &LoginView::evento);
        accedi(vista, u"mario@acme"_s, u"segreta"_s);
        vista.goBack();
        QTest::qWait(300);
        QCOMPARE(eventi.size(), 1);
        QVERIFY(Modalita::isModalitaAgente());
        QCOMPARE(leggiPopup(), QStringList());
    }

    void missingFieldsAreAskedFor_data()
    {
        QTest::addColumn<QString>("nome");
        QTest::addColumn<QString>("password");
        QTest::addColumn<QString>("messaggio");
        QTest::newRow("nothing") << u""_s << u""_s << MCatalogo::LOGIN_INSERISCI_PASSWORD.toString();
        QTest::newRow("no name") << u""_s << u"segreta"_s << MCatalogo::LOGIN_INSERISCI_NOME_UTENTE.toString();
        QTest::newRow("blanks are no name") << u"  "_s << u"x"_s << MCatalogo::LOGIN_INSERISCI_NOME_UTENTE.toString();
        QTest::newRow("no company") << u"mario"_s << u"segreta"_s
                                    << MCatalogo::LOGIN_IDENTIFICATIVO_AZIENDA_MANCANTE.toString();
    }
    void missingFieldsAreAskedFor()
    {
        QFETCH(QString, nome);
        QFETCH(QString, password);
        QFETCH(QString, messaggio);
        m_servizio->richieste.clear();
        PreferenzeStatiche::isMultiazienda = true;
        LoginGroup popup({}, true, true);
        popup.getModulo()->setNome(nome);
        popup.getModulo()->setPassword(password);
        popup.login();
        PreferenzeStatiche::isMultiazienda = false;
        QCOMPARE(leggiPopup(), QStringList{M::m(messaggio)});
        QVERIFY(popup.getModulo()->isAttivo());
        QCOMPARE(m_servizio->richieste.size(), 0);
    }

    void aTransferKeepsTheCompany()
    {
        std::optional<TrasferimentoInCorso> trasferimento(std::in_place);
        LoginView vista;
        vista.inizializza();
        accedi(vista, u"mario@acme"_s, u"segreta"_s);
        trasferimento.reset();
        QCOMPARE(leggiPopup(), QStringList{M::m(MCatalogo::SYNC_AGGIORNAMENTO_IN_CORSO)});
        QVERIFY(vista.getModulo()->isAttivo());
    }

    void aCodeBringsBackTheMakersPage()
    {
        const auto isVisibile = [] { return Preferenze::getPreferenzaBoolean(D::INFO_VELMORA_ABILITATO); };
        Preferenze::setPreferenzaBoolean(D::INFO_VELMORA_ABILITATO, false);
        LoginView vista;
        vista.inizializza();
        accedi(vista, u""_s, u"abcdefghi"_s); // the installation has no code
        QVERIFY(!isVisibile());
        installa({{u"SERVER_PRODOTTO"_s, m_servizio->url({})}, {u"CODICE_INFORMAZIONI"_s, u"abcdefghi"_s}});
        accedi(vista, u""_s, u"altro"_s);
        QVERIFY(!isVisibile());
        accedi(vista, u""_s, u"abcdefghi"_s);
        QVERIFY(isVisibile());
    }

    void loggingOutForgetsTheLogin()
    {
        Preferenze::setPreferenzaString(D::LOGIN_NOME_UTENTE, u"mario"_s);
        Preferenze::setPreferenzaString(D::LOGIN_PASSWORD, u"segreta"_s);
        LoginView vista;
        vista.inizializza();
        vista.logout();
        QVERIFY(!CicloProva::getInstance().getFornitoreLogin()->isLoginMemorizzato());
        QCOMPARE(leggiPopup(), QStringList{M::m(MCatalogo::LOGIN_USCITA_EFFETTUATA)});
    }

    void aForcedLoginStaysOpen()
    {
        QStringList motivi;
        const auto annulla = [&](bool isAnnullabile) {
            LoginGroup popup([&](const QString &motivo) { motivi.append(motivo); }, true, isAnnullabile);
            popup.tastoIndietro();
            return popup.isChiuso();
        };
        QVERIFY(!annulla(false));
        QCOMPARE(motivi, QStringList());
        QVERIFY(annulla(true));
        QCOMPARE(motivi, QStringList{LoginGroup::ANNULLA});
    }
};

PROVA(LoginViewTest);
#include "LoginViewTest.moc"
