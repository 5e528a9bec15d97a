#include "Prova.h"
#include "ServerProva.h"
#include "objects/CatalogoProva.h"

#include "common/processi/ProgressListenerVuoto.h"
#include "control/clienti/Clienti.h"
#include "objects/clienti/Soggetto.h"

using namespace Qt::StringLiterals;
using D = Definizioni;

class ImportazioneClienteTest : public QObject
{
    Q_OBJECT

    ServerProva m_server;
    std::shared_ptr<Soggetto> m_cliente;
    QStringList m_esiti;

    void importa(const QString &identificativo, const QString &indirizzo)
    {
        Preferenze::setPreferenzaString(D::CLIENTI_IMPORTA_WEB_URL, indirizzo);
        const auto listener = std::make_shared<ProgressListenerVuoto>();
        listener->setFunctionErrore([this](const Errore &errore) { m_esiti.append(errore.messaggio()); });
        listener->setFunctionSetDati([this](const std::any &dati) {
            m_esiti.append(std::any_cast<std::shared_ptr<Soggetto>>(dati) == m_cliente ? u"dati"_s : u"altro"_s);
        });
        Clienti::importaWeb(identificativo, m_cliente, listener);
    }

private Q_SLOTS:
    void init()
    {
        apriCatalogoNuovo();
        m_cliente = std::make_shared<Soggetto>();
        m_esiti.clear();
        m_server.richieste.clear();
    }

    void asksAsTheServiceExpects()
    {
        Preferenze::setPreferenzaString(D::CLIENTI_IMPORTA_WEB_BEARER, u"segreto"_s);
        m_server.setRisposta(u"/r"_s, {"{}"});
        importa(u"a b/è&"_s, m_server.url(u"/r?q=[id]&altro=[id]"_s));
        QTRY_COMPARE(m_esiti.size(), 1);
        QCOMPARE(m_server.richieste.size(), 1);
        QCOMPARE(m_server.richieste.first().metodo, "GET");
        QCOMPARE(m_server.richieste.first().query, "q=a%20b%2F%C3%A8%26&altro=[id]");
        QCOMPARE(m_server.richieste.first().intestazioni.value("x-auth-dovavirevav"), "Basic segreto");
        QCOMPARE(m_esiti.first(), u"dati"_s);
    }

    void keepsTheAccessFromOtherServers()
    {
        Preferenze::setPreferenzaString(D::CLIENTI_IMPORTA_WEB_BEARER, u"segreto"_s);
        m_server.setRisposta(u"/qui"_s, {"", 302, {{"Location", m_server.urlAltroHost(u"/la"_s).toUtf8()}}});
        m_server.setRisposta(u"/la"_s, {"{\"city\":\"Roma\"}"});
        importa(u"1"_s, m_server.url(u"/qui"_s));
        QTRY_COMPARE(m_esiti.size(), 1);
        QCOMPARE(m_server.richieste.size(), 1);
        QVERIFY(m_cliente->getComune().isEmpty());
        QVERIFY2(!m_esiti.first().contains("segreto"_L1), qPrintable(m_esiti.first()));
    }

    void readsTheReply_data()
    {
        QTest::addColumn<QByteArray>("risposta");
        QTest::addColumn<QString>("attesi"); // name, address, postcode, town, e-mail, telephone, mobile
        QTest::newRow("everything") << QByteArray(
            R"({"city":"Roma","fullName":"Rossi","street":"Via Po","streetNumber":12,
                "zipCode":"001000","contacts":[{"emailaddress":"a@b.it","phonenumber":"06"}]})")
                                    << u"Rossi|Via Po 12|00100|Roma|a@b.it|06|"_s;
        QTest::newRow("a house number alone")
            << QByteArray(R"({"streetNumber":"3","street":null})") << u"prima|Via Vecchia 3||||1|"_s;
        QTest::newRow("kinds of numbers")
            << QByteArray(R"({"contacts":[{"phonenumber":"2","typology":{"description":"MOBILE"}},
                {"phonenumber":"3","typology":{"description":"MOBILE"}},
                {"phonenumber":"4","typology":{"description":"phone"}},
                {"phonenumber":"","emailaddress":"","typology":null}]})")
            << u"prima|Via Vecchia||||1|3"_s;
    }

    void readsTheReply()
    {
        QFETCH(QByteArray, risposta);
        m_cliente->setDenominazione(u"prima"_s);
        m_cliente->setIndirizzo(u"Via Vecchia"_s);
        m_cliente->setTelefono(u"1"_s);
        m_server.setRisposta(u"/r"_s, {risposta});
        importa({}, m_server.url(u"/r"_s));
        QTRY_COMPARE(m_esiti, QStringList(u"dati"_s));
        const QStringList campi{m_cliente->getDenominazione(), m_cliente->getIndirizzo(), m_cliente->getCap(),
                                m_cliente->getComune(),        m_cliente->getEmail(),     m_cliente->getTelefono(),
                                m_cliente->getCellulare()};
        QTEST(campi.join(u'|'), "attesi");
        QVERIFY(!m_cliente->isSalvato());
    }

    void reportsEveryFailureOnce_data()
    {
        QTest::addColumn<QByteArray>("risposta");
        QTest::addColumn<int>("stato");
        QTest::addColumn<QString>("messaggio");
        QTest::newRow("null") << QByteArray("null") << 200 << u"Risposta nulla"_s;
        QTest::newRow("no JSON") << QByteArray("<html>") << 200 << u"JSON"_s;
        QTest::newRow("an error status") << QByteArray("{}") << 500 << u"500"_s;
    }

    void reportsEveryFailureOnce()
    {
        QFETCH(QByteArray, risposta);
        QFETCH(int, stato);
        QFETCH(QString, messaggio);
        m_server.setRisposta(u"/r"_s, {risposta, stato});
        importa({}, m_server.url(u"/r"_s));
        QTRY_VERIFY(!m_esiti.isEmpty());
        QTest::qWait(50);
        QCOMPARE(m_esiti.size(), 1);
        QVERIFY2(m_esiti.first().contains(messaggio), qPrintable(m_esiti.first()));
    }

    void doesNothingWithoutAService()
    {
        importa(u"1"_s, {});
        QTest::qWait(50);
        QVERIFY(m_esiti.isEmpty());
    }
};

PROVA(ImportazioneClienteTest);
#include "ImportazioneClienteTest.moc"
