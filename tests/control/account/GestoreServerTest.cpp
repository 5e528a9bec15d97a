#include "control/account/GestoreServer.h"
#include "Prova.h"
#include "common/preferenze/AnnuncioRicarica.h"
#include "common/preferenze/PreferenzeStatiche.h"
#include "common/processi/Esito.h"
#include "control/CicloProva.h"
#include "control/account/TrasferimentoInCorso.h"

#include <QJsonObject>

using namespace Qt::StringLiterals;
using D = Definizioni;

class GestoreServerTest : public QObject
{
    Q_OBJECT

    std::unique_ptr<ServerProva> m_server;

    static void imposta(Chiave chiave, const QString &valore) { Preferenze::setPreferenzaString(chiave, valore); }
    /// The server that the settings choose.
    static QString scelto()
    {
        GestoreServer::aggiornaServer(GestoreServer::getAziendaCorrente());
        return GestoreServer::getUrlAutenticazione().chopped(7);
    }

private Q_SLOTS:
    void initTestCase() { CicloProva::getInstance(); }
    void init()
    {
        m_server = std::make_unique<ServerProva>();
        installa({{u"SERVER_PRODOTTO"_s, m_server->url({})},
                  {u"SERVER_PRODOTTO_VECCHIO"_s, u"https://vecchio.example"_s},
                  {u"SERVER_SITO"_s, u"https://sito.example"_s},
                  {u"SERVER_DOCUMENTI"_s, u"https://documenti.example"_s},
                  {u"SERVER_INVIO"_s, u"https://invio.example"_s},
                  {u"SERVER_INVIO_CLOUD"_s, u"https://cloud.example"_s},
                  {u"SERVER_PROVA_B"_s, u"http://prova.example"_s}});
        Preferenze::setPreferenzaGlobale(D::SERVER_FORZATO_APP, {});
        Preferenze::eliminaPreferenze();
        GestoreServer::isDebug = false;
        scelto();
    }

    void theServiceTellsACompanysServer()
    {
        const QString prodotto = m_server->url({});
        m_server->setRisposta(u"/server/"_s, {.corpo = "6"});
        QCOMPARE(scelto(), prodotto);
        imposta(D::CIFRATURA_ID_AZIENDA, u"acme"_s);
        QCOMPARE(scelto(), prodotto);
        QTRY_COMPARE(GestoreServer::getUrlAutenticazione(), u"https://invio.example/auth2/"_s);
        PreferenzeStatiche::inizializza(PreferenzeStatiche::MOTIVO_SYNC);
        QCOMPARE(scelto(), u"https://invio.example"_s);
        QCOMPARE(m_server->richieste.size(), 1); // asked once
        QCOMPARE(m_server->richieste.first().campi(), (QMap<QString, QString>{{u"azienda"_s, u"acme"_s}}));

        // What is chosen here wins over the answer, for the account and then for the device.
        Preferenze::setPreferenzaGlobale(D::SERVER_FORZATO_APP, u"5"_s);
        QCOMPARE(scelto(), u"https://cloud.example"_s);
        imposta(D::SERVER_FORZATO_AZIENDA, u"1"_s);
        QCOMPARE(scelto(), u"https://sito.example"_s);
        imposta(D::SERVER_FORZATO_AZIENDA, u""_s);
        QCOMPARE(scelto(), u"https://invio.example"_s);

        m_server->setRisposta(u"/server/"_s, {.corpo = "-2"});
        imposta(D::CIFRATURA_ID_AZIENDA, u"beta"_s);
        QCOMPARE(scelto(), prodotto);
        QTRY_COMPARE(m_server->richieste.size(), 2);
        QTest::qWait(50);
        QCOMPARE(scelto(), prodotto);

        // The answer for a company that was left meanwhile
        m_server->setRisposta(u"/server/"_s, {.corpo = "6", .pausa = 100});
        imposta(D::CIFRATURA_ID_AZIENDA, u"gamma"_s);
        scelto();
        imposta(D::CIFRATURA_ID_AZIENDA, u""_s);
        scelto();
        QTest::qWait(200);
        QCOMPARE(GestoreServer::getUrlAutenticazione(), prodotto + u"/auth2/"_s);
    }

    void whatTheServiceDidNotHearIsAskedAgain()
    {
        const QString prodotto = m_server->url({});
        const ServerProva::Risposta senzaRete{.tagliaDopo = 0}, paginaDiAccesso{.corpo = "<html>6"};
        for (const ServerProva::Risposta &risposta : {senzaRete, paginaDiAccesso}) {
            m_server->setRisposta(u"/server/"_s, risposta);
            imposta(D::CIFRATURA_ID_AZIENDA, u"delta"_s + QString::number(risposta.corpo.size()));
            QCOMPARE(scelto(), prodotto);
            QTRY_VERIFY(!m_server->richieste.isEmpty());
            m_server->richieste.clear();
            m_server->setRisposta(u"/server/"_s, {.corpo = "6"});
            QTRY_COMPARE(scelto(), u"https://invio.example"_s);
        }
    }

    void theLastAnswerHoldsUntilThereIsAnotherOne_data()
    {
        QTest::addColumn<ServerProva::Risposta>("risposta");
        QTest::addColumn<bool>("isDetto");
        const auto riga = [](const char *nome, const ServerProva::Risposta &risposta, bool isDetto = false) {
            QTest::newRow(nome) << risposta << isDetto;
        };
        riga("none", {.corpo = "0\n"}, true);
        riga("unknown", {.stato = 404}, true);
        riga("no signal", {.tagliaDopo = 0});
        riga("a network's page", {.corpo = "<html>5</html>"});
        riga("the way to that page", {.stato = 302, .intestazioni = {{"Location", "/login"}}});
        riga("nothing", {.corpo = ""});
        riga("out of order", {.corpo = "0", .stato = 500});
        riga("cut off", {.corpo = "0000", .tagliaDopo = 1});
        riga("silence", {.isMuta = true}); // an Update waits for it
    }
    void theLastAnswerHoldsUntilThereIsAnotherOne()
    {
        QFETCH(ServerProva::Risposta, risposta);
        QFETCH(bool, isDetto);
        const auto chiedi = [this](const ServerProva::Risposta &sua) {
            m_server->setRisposta(u"/server/"_s, sua);
            int esiti = 0;
            GestoreServer::chiediServer(Esito().completato([&esiti] { ++esiti; }));
            QTRY_COMPARE_WITH_TIMEOUT(esiti, 1, 30'000);
        };
        imposta(D::CIFRATURA_ID_AZIENDA, u"Delta"_s);
        chiedi({.corpo = "6\n"});
        QCOMPARE(GestoreServer::getUrlAutenticazione(), u"https://invio.example/auth2/"_s);
        chiedi(risposta);
        QCOMPARE(GestoreServer::getUrlAutenticazione(),
                 (isDetto ? m_server->url({}) : u"https://invio.example"_s) + u"/auth2/"_s);
    }

    void usersLogInWhereTheServiceHasJustSaid()
    {
        const auto passaA = [this](const char *azienda, const ServerProva::Risposta &risposta) {
            m_server->richieste.clear();
            m_server->setRisposta(u"/server/"_s, risposta);
            imposta(D::CIFRATURA_ID_AZIENDA, QString::fromLatin1(azienda));
            scelto();
            QTRY_COMPARE(m_server->richieste.size(), 1);
        };
        passaA("eta", {.corpo = "6"});
        QTRY_COMPARE(GestoreServer::getUrlVisita(), u"https://invio.example/catalogo/send_visita/"_s);
        passaA("theta", {.corpo = "0"});
        QTRY_COMPARE(GestoreServer::getUrlVisita(), m_server->url(u"/catalogo/send_visita/"_s));

        // Its server is remembered, but may have lost the company since.
        passaA("eta", {.isMuta = true});
        QCOMPARE(GestoreServer::getUrlVisita(), u"https://invio.example/catalogo/send_visita/"_s);
        QCOMPARE(GestoreServer::getUrlAutenticazione(), m_server->url(u"/auth2/"_s));
        QCOMPARE(GestoreServer::getUrlAzienda(false), m_server->url(u"/upload/auth_azienda.php"_s));
    }

    void nothingChangesTheServerUnderADownload()
    {
        m_server->setRisposta(u"/server/"_s, {.corpo = "6"});
        imposta(D::CIFRATURA_ID_AZIENDA, u"epsilon"_s);
        {
            const TrasferimentoInCorso download;
            scelto();
            QTest::qWait(50);
            QVERIFY(m_server->richieste.isEmpty());
        }
        QTRY_COMPARE(scelto(), u"https://invio.example"_s);
    }

    void onlyAnotherServerReloadsTheSettings()
    {
        QList<unsigned> motivi;
        const int ascolto = AnnuncioRicarica::ascolta(FaseRicarica::Inizio, [&](unsigned m) { motivi.append(m); });
        for (const char *numero : {"7", "6"}) {
            m_server->setRisposta(u"/server/"_s, {.corpo = numero});
            imposta(D::CIFRATURA_ID_AZIENDA, "company"_L1 + QLatin1StringView(numero));
            scelto();
            QTRY_COMPARE(m_server->richieste.size(), numero[0] == '7' ? 1 : 2);
            QTest::qWait(50);
        }
        const auto smetti = qScopeGuard([ascolto] { AnnuncioRicarica::smetti(ascolto); });
        QTRY_COMPARE(motivi, QList<unsigned>{PreferenzeStatiche::MOTIVO_CAMBIO_SERVER});
    }

    void ordersGoWhereTheSettingsSay_data()
    {
        QTest::addColumn<QString>("numero");
        QTest::addColumn<QString>("invio");
        QTest::addColumn<QString>("storico");
        const auto riga = [](const char *numero, const QString &server, const QString &script) {
            QTest::newRow(numero) << QString::fromLatin1(numero) << server + u"/sendhttp/"_s + script
                                  << server + u"/sendhttp/store_get.php"_s;
        };
        riga("", u"https://sito.example"_s, u"send.php"_s);
        riga("2", u"https://sito.example"_s, u"sendbeta.php"_s);
        riga("4", u"https://documenti.example"_s, u"sendbeta.php"_s);
        riga("6", u"https://invio.example"_s, u"send.php"_s);
    }
    void ordersGoWhereTheSettingsSay()
    {
        QFETCH(QString, numero);
        imposta(D::INVIO_HTTP2_INDICESERVER, numero);
        QTEST(GestoreServer::getUrlInvio(), "invio");
        QTEST(GestoreServer::getUrlStoricoOrdini(), "storico");
        imposta(D::URL_INVIO_HTTP2, u"https://acme.example/ordini"_s);
        QCOMPARE(GestoreServer::getUrlInvio(), u"https://acme.example/ordini"_s);
        imposta(D::SERVER_FORZATO_AZIENDA, u"96"_s); // a developer's own server takes everything
        scelto();
        QCOMPARE(GestoreServer::getUrlInvio(), u"http://prova.example/sendhttp/send.php"_s);
    }

    void theCompanysFolderMovesWithTheServer_data()
    {
        QTest::addColumn<QString>("url");
        QTest::addColumn<QString>("atteso");
        const QString spostato = u"https://invio.example/upload/acme/"_s;
        QTest::newRow("on the service") << u"http://127.0.0.1/upload/acme/"_s << spostato;
        QTest::newRow("where it was") << u"https://vecchio.example/upload/acme/"_s << spostato;
        QTest::newRow("its own") << u"https://acme.example/catalogo/"_s << u"https://acme.example/catalogo/"_s;
        QTest::newRow("a name that begins alike")
            << u"https://vecchio.example.org/x/"_s << u"https://vecchio.example.org/x/"_s;
    }
    void theCompanysFolderMovesWithTheServer()
    {
        QFETCH(QString, url);
        installa({{u"SERVER_PRODOTTO"_s, u"https://127.0.0.1"_s},
                  {u"SERVER_PRODOTTO_VECCHIO"_s, u"https://vecchio.example"_s},
                  {u"SERVER_INVIO"_s, u"https://invio.example"_s}});
        imposta(D::URLBASE, url);
        imposta(D::SERVER_FORZATO_AZIENDA, u"6"_s);
        GestoreServer::isDebug = true; // it never gets the debugger's query
        scelto();
        QTEST(GestoreServer::getUrlBase(), "atteso");
        QCOMPARE(GestoreServer::getUrlAllegati(),
                 u"https://invio.example/catalogo/allegati/?XDEBUG_SESSION_START=PHPSTORM"_s);
    }

    void aStoredAddressReplacesTheServices()
    {
        imposta(D::BACKUP_HTTP_URL1, u""_s);
        QCOMPARE(GestoreServer::getUrlBackup(), u""_s);
        imposta(D::URL_IMPOSTAZIONI_2018, u"https://altro.example/"_s);
        QCOMPARE(GestoreServer::getUrlAzienda(true), u"https://altro.example/"_s);
        QCOMPARE(GestoreServer::getUrlAzienda(false), m_server->url(u"/upload/auth_azienda.php"_s));
    }

    void theDocumentServiceKnowsTheUser()
    {
        imposta(D::LOGIN_NOME_UTENTE, u"a&b"_s);
        imposta(D::LOGIN_PASSWORD, u"s+1"_s);
        QVERIFY(GestoreServer::getUrlDocmiraAutenticato().startsWith(
            "https://documenti.example/azienda/?u=a%26b&p=s%2B1&a=&app=ZelvoCatalogProve&v="_L1));
    }
};

PROVA(GestoreServerTest);
#include "GestoreServerTest.moc"
