#include "control/account/Modalita.h"
#include "Prova.h"
#include "common/preferenze/AnnuncioRicarica.h"
#include "common/preferenze/PreferenzeStatiche.h"
#include "common/processi/ProgressListenerVuoto.h"
#include "common/testi/M.h"
#include "common/testi/MCatalogo.h"
#include "control/CicloProva.h"
#include "objects/CatalogoProva.h"

#include <QDateTime>

using namespace Qt::StringLiterals;
using D = Definizioni;

class ModalitaTest : public QObject
{
    Q_OBJECT

    std::shared_ptr<PonteProva> m_ponte = std::make_shared<PonteProva>();
    std::unique_ptr<ServizioProva> m_servizio;

private Q_SLOTS:
    void initTestCase()
    {
        CicloProva::getInstance();
        PonteGUI::setInstance(m_ponte);
    }
    void init()
    {
        m_servizio = std::make_unique<ServizioProva>();
        m_ponte->mostrati.clear();
        apriCatalogoNuovo();
    }

    void eachModeAnswersItsQuestions_data()
    {
        QTest::addColumn<QString>("modalita");
        QTest::addColumn<QString>("risposte"); ///< agent, owner, customer, public, may order
        QTest::addColumn<QString>("lettere");
        QTest::newRow("agent") << u"agente"_s << u"1 0 0 0 1"_s << u"AA"_s;
        QTest::newRow("owner") << u"titolare"_s << u"1 1 0 0 1"_s << u"TA"_s;
        QTest::newRow("customer") << u"cliente"_s << u"0 0 1 0 1"_s << u"CC"_s;
        QTest::newRow("public") << u"pubblico"_s << u"0 0 0 1 0"_s << u"PP"_s;
        QTest::newRow("none") << u"altro"_s << u"0 0 0 1 0"_s << u"PP"_s;
    }
    void eachModeAnswersItsQuestions()
    {
        QFETCH(QString, modalita);
        Preferenze::setPreferenzaString(D::MODALITA, modalita);
        QStringList risposte;
        for (const bool risposta :
             {Modalita::isModalitaAgente(), Modalita::isModalitaTitolare(), Modalita::isModalitaCliente(),
              Modalita::isModalitaPubblico(), Modalita::isOrdinePossibile()})
            risposte.append(QString::number(risposta));
        QTEST(risposte.join(u' '), "risposte");
        QTEST(Modalita::getModalitaLettera() + Modalita::getModalitaLettera(true), "lettere");
        QCOMPARE(Preferenze::getPreferenzaString(D::MODALITA), modalita);
    }

    void onlyAnotherModeReloadsTheSettings()
    {
        QList<unsigned> motivi;
        const int ascolto = AnnuncioRicarica::ascolta(FaseRicarica::Inizio, [&](unsigned m) { motivi.append(m); });
        Preferenze::setPreferenzaString(D::SUFFISSOFILEAGENTE, u"sud"_s);
        Modalita::setModalita(Modalita::MODALITA_AGENTE);
        QCOMPARE(Preferenze::getPreferenzaString(D::SUFFISSOFILEAGENTE), u""_s);
        QCOMPARE(motivi, QList<unsigned>());
        Modalita::setModalita(Modalita::MODALITA_CLIENTE);
        AnnuncioRicarica::smetti(ascolto);
        QCOMPARE(motivi, QList<unsigned>{PreferenzeStatiche::MOTIVO_CAMBIO_MODALITA});
        QVERIFY_THROWS_EXCEPTION(EccezioneUtente, Modalita::setModalita(u"altro"_s));
        QVERIFY(Modalita::isModalitaCliente());
    }

    void aPasswordNamesAnAgentsCatalogue_data()
    {
        QTest::addColumn<QString>("password");
        QTest::addColumn<QString>("atteso");
        QTest::addColumn<bool>("isAgente");
        QTest::newRow("known") << u"sud"_s << u"ok"_s << true;
        QTest::newRow("unknown") << u"nord"_s << M::m(MCatalogo::MODALITA_PASSWORD_O_CONNESSIONE) << false;
        QTest::newRow("a path") << u"x/../sud"_s << M::m(MCatalogo::MODALITA_PASSWORD_O_CONNESSIONE) << false;
        QTest::newRow("a query") << u"sud.xml?"_s << M::m(MCatalogo::MODALITA_PASSWORD_O_CONNESSIONE) << false;
        QTest::newRow("empty") << u""_s << M::m(MCatalogo::MODALITA_PASSWORD_NON_VUOTA) << false;
        QTest::newRow("the public one") << u"PUB"_s << M::m(MCatalogo::MODALITA_PASSWORD_NON_UGUALE_SUFFISSO_PUBBLICO)
                                        << false;
    }
    void aPasswordNamesAnAgentsCatalogue()
    {
        QFETCH(QString, password);
        QFETCH(bool, isAgente);
        m_servizio->setRisposta(u"/dati/catalogosud.xml"_s, {.corpo = "<catalogo/>"});
        Preferenze::setPreferenzaString(D::SUFFISSOFILEPUBBLICO, u"pub"_s);
        Preferenze::setPreferenzaString(D::URLBASE, m_servizio->urlAltroHost(u"/dati/"_s));
        Modalita::setModalita(Modalita::MODALITA_PUBBLICO);
        QCOMPARE(Modalita::getURL(), m_servizio->urlAltroHost(u"/dati/catalogopub.xml"_s));

        QStringList esiti;
        const auto listener = std::make_shared<ProgressListenerVuoto>();
        listener->setFunctionCompletato([&esiti] { esiti.append(u"ok"_s); });
        listener->setFunctionErrore([&esiti](const Errore &errore) { esiti.append(errore.messaggio()); });
        Modalita::setModalitaPassword(password, listener);
        QTRY_COMPARE(esiti.size(), 1);
        QTEST(esiti.first(), "atteso");
        QCOMPARE(Modalita::isModalitaAgente(), isAgente);
        QCOMPARE(Preferenze::getPreferenzaString(D::SUFFISSOFILEAGENTE), isAgente ? password : u""_s);
    }

    void logsInAgainWhenItIsTime_data()
    {
        QTest::addColumn<int>("minuti"); ///< since the last login
        QTest::addColumn<QString>("ogni");
        QTest::addColumn<bool>("isTolleranza");
        QTest::addColumn<bool>("isAccesso");
        QTest::newRow("too early") << 59 << u""_s << false << false;
        QTest::newRow("time") << 61 << u""_s << false << true;
        QTest::newRow("the clock was ahead") << -99999 << u""_s << false << true;
        QTest::newRow("switched off") << 9999 << u"0"_s << false << false;
        QTest::newRow("before the access ends") << 1 << u"0"_s << true << true;
    }
    void logsInAgainWhenItIsTime()
    {
        QFETCH(int, minuti);
        QFETCH(QString, ogni);
        QFETCH(bool, isTolleranza);
        QFETCH(bool, isAccesso);
        const double adesso = double(QDateTime::currentMSecsSinceEpoch());
        m_servizio->setUtenti(ServizioProva::utente("mario", "nuova"));
        Preferenze::setPreferenzaString(D::LOGIN_NOME_UTENTE, u"mario"_s);
        Preferenze::setPreferenzaString(D::LOGIN_PASSWORD, u"segreta"_s);
        Preferenze::setPreferenzaNumber(D::AUTENTICAZIONE_ULTIMA, adesso - minuti * 60000.);
        Preferenze::setPreferenzaString(D::AUTENTICAZIONE_OGNI, ogni);
        Preferenze::setPreferenzaNumber(D::AUTODISTRUZIONE_SOFT_INIZIO, isTolleranza ? adesso - 1000 : 0);
        Preferenze::setPreferenzaBoolean(D::LOGIN_ASSENTE_SOFT, isTolleranza);
        Modalita::riautentica(nullptr);
        if (isAccesso)
            QTRY_COMPARE(m_servizio->accessi().size(), 1);
        QTRY_COMPARE(m_ponte->mostrati.size(), isTolleranza ? 1 : 0);
        QTest::qWait(100);
        QCOMPARE(m_servizio->accessi().size(), isAccesso ? 1 : 0);
        QCOMPARE(m_ponte->mostrati.size(), isTolleranza ? 1 : 0);
    }

    void documentsNameAgentOrCustomer()
    {
        Preferenze::setPreferenzaString(D::SYNC_CODICE_CLIENTE, u"0042"_s);
        Preferenze::setPreferenzaString(D::CODICE_CLIENTE_PREFISSO_AGENTE, u"AG"_s);
        QCOMPARE(Modalita::getCodiceAgenteOppureCliente(), u"AG0042"_s);
        Preferenze::setPreferenzaString(D::CODICE_AGENTE_DANEA, u"7"_s);
        QCOMPARE(Modalita::getCodiceAgenteOppureCliente(), u"7"_s);
    }
};

PROVA(ModalitaTest);
#include "ModalitaTest.moc"
