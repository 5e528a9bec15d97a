#include "common/rete/HelperURL.h"

#include "Fermata.h"
#include "Gzip.h"
#include "Prova.h"
#include "ServerProva.h"
#include "common/Ganci.h"
#include "common/file/HelperXML.h"
#include "common/preferenze/AnnuncioRicarica.h"
#include "common/preferenze/Preferenze.h"
#include "common/preferenze/PreferenzeStatiche.h"
#include "common/processi/Esito.h"
#include "common/processi/ProgressListenerVuoto.h"
#include "common/testi/M.h"
#include "common/testi/MCatalogo.h"

#include <QDir>
#include <QFile>
#include <QScopeGuard>
#include <QSslCertificate>
#include <QSslConfiguration>
#include <QSslKey>
#include <QSslServer>
#include <QTemporaryDir>

#include <openssl/pem.h>
#include <openssl/x509.h>

using namespace Qt::StringLiterals;

namespace {

/// Notes what arrives, an outcome a line.
class Registro : public ProgressListenerVuoto
{
public:
    void completato() override { esiti.append(u"completato"_s); }
    void errore(const Errore &errore) override { esiti.append(u"errore "_s + errore.messaggio()); }
    void setDati(const std::any &dati) override
    {
        if (const auto *testo = std::any_cast<QString>(&dati))
            esiti.append(u"testo "_s + *testo);
        else
            esiti.append(u"xml "_s + HelperXML::getMarkup(*std::any_cast<DocumentoXML>(dati)));
    }

    QStringList esiti;
};

QByteArray leggi(const QString &percorso)
{
    QFile file(percorso);
    return file.open(QIODevice::ReadOnly) ? file.readAll() : QByteArray();
}

void scrivi(const QString &percorso, const QByteArray &dati)
{
    QFile file(percorso);
    QVERIFY(file.open(QIODevice::WriteOnly));
    file.write(dati);
}

/// It waits for its client on a loaded machine too.
struct ServerSicuro : QSslServer
{
    ServerSicuro() { setHandshakeTimeout(60'000); }
};

/// What a server shows that nobody vouches for.
QSslConfiguration creaCertificatoProprio()
{
    EVP_PKEY *chiave = EVP_EC_gen("P-256");
    X509 *certificato = X509_new();
    ASN1_INTEGER_set(X509_get_serialNumber(certificato), 1);
    X509_gmtime_adj(X509_getm_notBefore(certificato), -3600);
    X509_gmtime_adj(X509_getm_notAfter(certificato), 3600);
    X509_set_pubkey(certificato, chiave);
    X509_NAME_add_entry_by_txt(X509_get_subject_name(certificato), "CN", MBSTRING_ASC,
                               reinterpret_cast<const unsigned char *>("127.0.0.1"), -1, -1, 0);
    X509_set_issuer_name(certificato, X509_get_subject_name(certificato));
    X509_sign(certificato, chiave, EVP_sha256());

    const auto getPem = [](const auto &scrivi) {
        BIO *memoria = BIO_new(BIO_s_mem());
        scrivi(memoria);
        char *testo = nullptr;
        const long misura = BIO_get_mem_data(memoria, &testo);
        const QByteArray pem(testo, misura);
        BIO_free(memoria);
        return pem;
    };
    QSslConfiguration configurazione = QSslConfiguration::defaultConfiguration();
    configurazione.setLocalCertificate(
        QSslCertificate(getPem([=](BIO *memoria) { PEM_write_bio_X509(memoria, certificato); })));
    configurazione.setPrivateKey(QSslKey(
        getPem([=](BIO *memoria) { PEM_write_bio_PrivateKey(memoria, chiave, nullptr, nullptr, 0, nullptr, nullptr); }),
        QSsl::Ec));
    X509_free(certificato);
    EVP_PKEY_free(chiave);
    return configurazione;
}

} // namespace

class HelperURLTest : public QObject
{
    Q_OBJECT

private:
    std::unique_ptr<ServerProva> m_server;
    std::shared_ptr<Registro> m_registro;
    QTemporaryDir m_cartella;

    static QString guasto(Chiave spiegazione, const QString &dettaglio = {})
    {
        return u"errore "_s + M::m(spiegazione) + dettaglio + u" (2032)"_s;
    }
    /// The cause and the address are for the program's log alone.
    void attendiNelDiario(const QString &motivo, const QString &percorso) const
    {
        QTest::ignoreMessage(QtWarningMsg, qPrintable(motivo + u' ' + m_server->url(percorso)));
    }

private Q_SLOTS:
    void init()
    {
        m_server = std::make_unique<ServerProva>();
        m_registro = std::make_shared<Registro>();
        Preferenze::setPreferenzaString(DefinizioniCommon::URLREQUEST_TIMEOUT, u"0"_s);
    }

    void repliesBecomeOutcomes_data()
    {
        QTest::addColumn<bool>("xml");
        QTest::addColumn<QByteArray>("corpo");
        QTest::addColumn<QString>("atteso");
        const QString vuota = u"errore Risposta vuota da parte del server"_s;
        QTest::newRow("text") << false << "perché <no>"_ba << u"testo perché <no>"_s;
        QTest::newRow("empty text") << false << ""_ba << vuota;
        QTest::newRow("XML") << true << "<?xml version=\"1.0\"?><a><b>1</b></a>"_ba << u"xml <a>\n  <b>1</b>\n</a>"_s;
        QTest::newRow("empty XML") << true << ""_ba << vuota;
        QTest::newRow("no markup") << true << "OK"_ba << u"xml OK"_s;
        QTest::newRow("never closed") << true << "<a><b></a>"_ba
                                      << u"errore Errore di parse XML (dettagli tecnici: Start-end tags mismatch)"_s;
    }
    void repliesBecomeOutcomes()
    {
        QFETCH(bool, xml);
        QFETCH(QByteArray, corpo);
        m_server->setRisposta(u"/r"_s, {.corpo = corpo});
        if (xml)
            HelperURL(m_registro).getXMLdaRequest({QNetworkRequest(QUrl(m_server->url(u"/r"_s))), {}, {}});
        else
            HelperURL(m_registro).getStringdaUrl(m_server->url(u"/r"_s));
        QTRY_COMPARE(m_registro->esiti.size(), 1);
        QTEST(m_registro->esiti.first(), "atteso");
        QCOMPARE(m_server->richieste.first().metodo, "GET"_ba);
    }

    void failuresTellNoSecrets_data()
    {
        QTest::addColumn<ServerProva::Risposta>("risposta");
        QTest::addColumn<QString>("attesa");
        QTest::addColumn<QString>("motivo");
        QTest::newRow("cut before the answer")
            << ServerProva::Risposta{.tagliaDopo = 0} << u"0"_s << u"connection lost"_s;
        QTest::newRow("cut in the middle")
            << ServerProva::Risposta{.corpo = "<a>half</a>", .tagliaDopo = 5} << u"0"_s << u"connection lost"_s;
        QTest::newRow("silent") << ServerProva::Risposta{.corpo = "late", .pausa = 600'000} << u"300"_s
                                << u"no data in time"_s;
    }
    void failuresTellNoSecrets()
    {
        QFETCH(ServerProva::Risposta, risposta);
        QFETCH(QString, attesa);
        QFETCH(QString, motivo);
        Preferenze::setPreferenzaString(DefinizioniCommon::URLREQUEST_TIMEOUT, attesa);
        m_server->setRisposta(u"/f"_s, risposta);
        QString url = m_server->url(u"/f?password=segreta"_s).replace(u"://"_s, u"://io:segreta@"_s);
        attendiNelDiario(motivo, u"/f"_s);
        HelperURL(m_registro).getStringdaUrl(url);
        QTRY_COMPARE(m_registro->esiti, QStringList{guasto(MCatalogo::LOGIN_TIMEOUT)});

        m_registro->esiti.clear();
        attendiNelDiario(motivo, u"/f"_s);
        HelperURL(m_registro).downloadFile(m_cartella.filePath(u"mai"_s), url);
        QTRY_COMPARE(m_registro->esiti, QStringList{guasto(MCatalogo::LOGIN_TIMEOUT)});
        QVERIFY(!QFile::exists(m_cartella.filePath(u"mai"_s)));
    }

    /// As a phone stops what is out of sight, for longer than any server may be silent.
    void whoeverWasStoppedReadsTheAnswerThatLiesReady()
    {
        Preferenze::setPreferenzaString(DefinizioniCommon::URLREQUEST_TIMEOUT, u"1000"_s);
        m_server->setRisposta(u"/f"_s, {.corpo = "ready", .pausa = 500});
        HelperURL(m_registro).getStringdaUrl(m_server->url(u"/f"_s));
        QVERIFY(ferma());
        QTRY_COMPARE(m_registro->esiti, QStringList{u"testo ready"_s});
    }

    void aPasswordInThePathIsMasked()
    {
        Preferenze::setPreferenzaString(Definizioni::SUFFISSOFILEAGENTE, u"p@ss è"_s);
        attendiNelDiario(u"HTTP status 404"_s, u"/catalogo***.xml"_s);
        HelperURL(m_registro).downloadFile({}, m_server->url(u"/catalogop%40ss%20%C3%A8.xml"_s));
        QTRY_COMPARE(m_registro->esiti, QStringList{guasto(M::HELPERURL_ERRORE_SERVER, u": 404"_s)});
    }

    void certificatesAreChecked()
    {
        ServerSicuro server;
        server.setSslConfiguration(creaCertificatoProprio());
        QVERIFY(server.listen(QHostAddress::LocalHost));
        const QString url = u"https://127.0.0.1:%1/"_s.arg(server.serverPort());
        HelperURL(m_registro).getStringdaUrl(url + u"?password=segreta"_s);
        QTRY_COMPARE(m_registro->esiti, QStringList{u"errore "_s + M::m(M::HELPERURL_NON_SICURA)});
    }

    void aSecurePostGoesOnce_data()
    {
        QTest::addColumn<bool>("isReindirizzata");
        QTest::addColumn<QByteArray>("risposta");
        QTest::addColumn<QString>("atteso");
        const QByteArray ok = "HTTP/1.1 200 OK\r\nContent-Length: 2\r\n\r\nok";
        QTest::newRow("answered") << false << ok << u"testo ok"_s;
        QTest::newRow("closed without an answer") << false << ""_ba << guasto(MCatalogo::LOGIN_TIMEOUT);
        QTest::newRow("sent on from http") << true << ok << u"testo ok"_s;
        QTest::newRow("sent on to http")
            << false << "HTTP/1.1 301 Moved\r\nLocation: http://127.0.0.1/\r\nContent-Length: 0\r\n\r\n"_ba
            << guasto(M::HELPERURL_ERRORE_SERVER, u": 301"_s);
    }
    void aSecurePostGoesOnce()
    {
        QFETCH(bool, isReindirizzata);
        QFETCH(QByteArray, risposta);
        const QSslConfiguration solita = QSslConfiguration::defaultConfiguration();
        const auto ripristina = qScopeGuard([&solita] { QSslConfiguration::setDefaultConfiguration(solita); });
        QByteArray ricevuto;
        ServerSicuro server;
        server.setSslConfiguration(creaCertificatoProprio());
        QSslConfiguration fiduciosa = solita;
        fiduciosa.setCaCertificates({server.sslConfiguration().localCertificate()});
        QSslConfiguration::setDefaultConfiguration(fiduciosa);
        connect(&server, &QTcpServer::pendingConnectionAvailable, &server, [&] {
            QTcpSocket *presa = server.nextPendingConnection();
            connect(presa, &QTcpSocket::readyRead, presa, [&, presa] {
                ricevuto += presa->readAll();
                if (ricevuto.endsWith("ordine=1")) {
                    presa->write(risposta);
                    presa->disconnectFromHost();
                }
            });
        });
        QVERIFY(server.listen(QHostAddress::LocalHost));
        const QString sicuro = u"https://127.0.0.1:%1/"_s.arg(server.serverPort());
        m_server->setRisposta(u"/via"_s, {.stato = 308, .intestazioni = {{"Location", sicuro.toLatin1()}}});

        QString url = isReindirizzata ? m_server->url(u"/via"_s) : sicuro;
        HelperURL(m_registro)
            .getStringdaParametriPOST(url.replace(u"://"_s, u"://io:segreta@"_s), {u"ordine"_s}, {u"1"_s});
        QTRY_COMPARE(m_registro->esiti.size(), 1);
        QTEST(m_registro->esiti.first(), "atteso");
        QCOMPARE(ricevuto.count("POST /"), 1);
        QCOMPARE(ricevuto.count("ordine=1"), 1);
        QVERIFY(ricevuto.contains("Basic " + "io:segreta"_ba.toBase64()));
    }

    void aServerThatPrefersHTTP2IsAskedOverHTTP1()
    {
        const QSslConfiguration solita = QSslConfiguration::defaultConfiguration();
        const auto ripristina = qScopeGuard([&solita] { QSslConfiguration::setDefaultConfiguration(solita); });
        QSslConfiguration propria = creaCertificatoProprio();
        propria.setAllowedNextProtocols({QSslConfiguration::ALPNProtocolHTTP2, QSslConfiguration::NextProtocolHttp1_1});
        QSslConfiguration fiduciosa = solita;
        fiduciosa.setCaCertificates({propria.localCertificate()});
        QSslConfiguration::setDefaultConfiguration(fiduciosa);
        ServerSicuro server;
        server.setSslConfiguration(propria);
        connect(&server, &QTcpServer::pendingConnectionAvailable, &server, [&server] {
            QTcpSocket *presa = server.nextPendingConnection();
            connect(presa, &QTcpSocket::readyRead, presa, [presa] {
                if (presa->readAll().endsWith("\r\n\r\n"))
                    presa->write("HTTP/1.1 200 OK\r\nContent-Length: 2\r\n\r\nok");
            });
        });
        QVERIFY(server.listen(QHostAddress::LocalHost));
        HelperURL(m_registro).getStringdaUrl(u"https://127.0.0.1:%1/"_s.arg(server.serverPort()));
        QTRY_COMPARE(m_registro->esiti, QStringList{u"testo ok"_s});
        // One that rests for long may be dead without a word.
        QTRY_COMPARE(server.findChild<QTcpSocket *>()->state(), QAbstractSocket::UnconnectedState);
    }

    void eachPostHasAConnectionOfItsOwn_data()
    {
        QTest::addColumn<QByteArray>("chiusura"); // what the server says of it
        QTest::addColumn<bool>("isDoppia");
        QTest::newRow("closed as it was asked") << "Connection: close\r\n"_ba << false;
        QTest::newRow("kept, and given up at the next request") << ""_ba << false;
        QTest::newRow("kept, with a reply that comes again") << ""_ba << true;
    }
    void eachPostHasAConnectionOfItsOwn()
    {
        QFETCH(QByteArray, chiusura);
        QFETCH(bool, isDoppia);
        QTcpServer server;
        connect(&server, &QTcpServer::newConnection, &server, [&] {
            QTcpSocket *presa = server.nextPendingConnection();
            connect(presa, &QTcpSocket::readyRead, presa, [=, ricevuto = QByteArray()]() mutable {
                ricevuto += presa->readAll();
                const qsizetype ordine = ricevuto.indexOf("ordine=");
                if (ordine < 0 || ricevuto.size() < ordine + 8)
                    return;
                if (ricevuto.size() == ordine + 8 || isDoppia)
                    presa->write("HTTP/1.1 200 OK\r\nContent-Length: 1\r\n" + chiusura + "\r\n" + ricevuto[ordine + 7]);
                else
                    presa->abort();
            });
        });
        QVERIFY(server.listen(QHostAddress::LocalHost));
        QStringList attesi;
        for (int numero = 1; numero <= 5; ++numero) {
            HelperURL(m_registro)
                .getStringdaParametriPOST(u"http://127.0.0.1:%1/"_s.arg(server.serverPort()), {u"ordine"_s},
                                          {QString::number(numero)});
            attesi.append(u"testo %1"_s.arg(numero));
            QTRY_COMPARE(m_registro->esiti, attesi);
        }
    }

    void aSlowReplyIsNoSilentOne()
    {
        Preferenze::setPreferenzaString(DefinizioniCommon::URLREQUEST_TIMEOUT, u"5000"_s);
        const QByteArray lettere(52, 'x'); // one every tenth of a second, so that a machine may well pause for some
        m_server->setRisposta(u"/lenta"_s, {.corpo = lettere, .pezzi = 53, .pausa = 100});
        HelperURL(m_registro).getStringdaUrl(m_server->url(u"/lenta"_s));
        QTRY_COMPARE(m_registro->esiti, QStringList{u"testo "_s + QString::fromLatin1(lettere)});
    }

    void onlyTheWebIsAsked_data()
    {
        QTest::addColumn<QString>("url");
        QTest::newRow("file") << u"file:///etc/passwd"_s;
        QTest::newRow("relative") << u"agenti.csv"_s;
        QTest::newRow("empty") << u""_s;
    }
    void onlyTheWebIsAsked()
    {
        QFETCH(QString, url);
        HelperURL(m_registro).getStringdaUrl(url);
        QVERIFY(m_registro->esiti.isEmpty());
        QTRY_COMPARE(m_registro->esiti, QStringList{guasto(MCatalogo::LOGIN_URL_ERRATO)});
    }

    void anErrorStatusIsReportedTwice()
    {
        const QString stato = u"errore Errore server: 404"_s;
        const QString trasferimento = guasto(M::HELPERURL_ERRORE_SERVER, u": 404"_s);
        const QString url = m_server->url(u"/manca"_s);

        HelperURL helper(m_registro);
        helper.getStringdaUrl(url);
        QTRY_COMPARE(m_registro->esiti, (QStringList{stato, trasferimento}));

        // A hook takes the status, another one the transfer; downloads ask only the first.
        m_registro->esiti.clear();
        QList<int> stati;
        helper.setFunctionStatus([&stati](int stato) { stati.append(stato); });
        helper.getStringdaUrl(url);
        QTRY_COMPARE(m_registro->esiti, QStringList{trasferimento});
        QCOMPARE(stati, QList<int>{404});

        m_registro->esiti.clear();
        QStringList guasti;
        helper.setFunctionIOError(
            [&guasti](const Errore &errore) { guasti.append(u"errore "_s + errore.messaggio()); });
        helper.getStringdaUrl(url);
        QTRY_COMPARE(guasti, QStringList{trasferimento});
        QVERIFY(m_registro->esiti.isEmpty());
        helper.downloadFile({}, url);
        QTRY_COMPARE(m_registro->esiti, QStringList{trasferimento});
        QCOMPARE(stati, (QList<int>{404, 404, 404}));
    }

    void formsCarryTheirFields()
    {
        m_server->setRisposta(u"/f"_s, {.corpo = "ok"});
        const QString url = m_server->url(u"/f"_s);
        HelperURL helper(m_registro);
        helper.getStringdaParametriPOST(url, {u"a"_s, u"b&"_s, u"a"_s, u"c"_s}, {u"1"_s, u"è + = &%"_s, u"2"_s});
        QTRY_COMPARE(m_server->richieste.size(), 1);
        const ServerProva::Richiesta richiesta = m_server->richieste.first();
        QCOMPARE(richiesta.metodo, "POST"_ba);
        QCOMPARE(richiesta.intestazioni.value("content-type"), "application/x-www-form-urlencoded"_ba);
        QCOMPARE(richiesta.campi(), (QMap<QString, QString>{{u"a"_s, u"2"_s}, {u"b&"_s, u"è + = &%"_s}}));

        helper.getXMLdaParametriPOST2(url, {u"utente"_s, u"utente"_s}, {u"io"_s, u"tu\r\n"_s});
        QTRY_COMPARE(m_server->richieste.size(), 2);
        const QByteArray tipo = m_server->richieste.last().intestazioni.value("content-type");
        QVERIFY(tipo.startsWith("multipart/form-data; boundary="));
        const QByteArray confine = tipo.mid(tipo.indexOf('=') + 1);
        QVERIFY(confine.toInt() <= 100000000);
        QCOMPARE(m_server->richieste.last().corpo,
                 QByteArray("--#\r\nContent-Disposition: form-data; name=\"utente\"\r\n\r\nio\r\n"
                            "--#\r\nContent-Disposition: form-data; name=\"utente\"\r\n\r\ntu\r\n\r\n--#--\r\n")
                     .replace('#', confine));
    }

    void filesTravelInFields()
    {
        m_server->setRisposta(u"/f"_s, {.corpo = "<ok/>"});
        const QString url = m_server->url(u"/f"_s);
        const QByteArray dati("\xFB\xFF\xFE\x00 \r\n+", 8);
        const QString file = m_cartella.filePath(u"Ordine è 1.pdf"_s);
        scrivi(file, dati);

        HelperURL helper(m_registro);
        helper.getXMLdaPostFile(url, {file}, {u"a"_s, u"file0"_s}, {u"1"_s, u"mine"_s});
        QTRY_COMPARE(m_server->richieste.size(), 1);
        const QString base64 = QString::fromLatin1(dati.toBase64());
        QMap<QString, QString> attesi{{u"a"_s, u"1"_s}, {u"nomefile0"_s, u"Ordine è 1.pdf"_s}, {u"file0"_s, base64}};
        QCOMPARE(m_server->richieste.first().campi(), attesi);
        QCOMPARE(m_server->richieste.first().intestazioni.value("cache-control"), "no-cache"_ba);

        helper.getXMLdaPostFile(url, {file}, {u"a"_s, u"b"_s, u"c"_s}, {u"1"_s, u"2"_s}, u"n"_s, u"f"_s);
        QTRY_COMPARE(m_server->richieste.size(), 2);
        attesi = {{u"n0"_s, u"Ordine è 1.pdf"_s}, {u"f0"_s, base64}};
        QCOMPARE(m_server->richieste.last().campi(), attesi);

        QVERIFY_THROWS_EXCEPTION(Errore, helper.getXMLdaPostFile(url, {file, m_cartella.filePath(u"manca"_s)}));
        QTRY_COMPARE(m_registro->esiti.size(), 2);
        QCOMPARE(m_server->richieste.size(), 2);
    }

    void documentsAndTextsAreBodies()
    {
        m_server->setRisposta(u"/f"_s, {.corpo = "<ok/>"});
        const QString url = m_server->url(u"/f"_s);
        HelperURL helper(m_registro);
        helper.getXMLdaXML(url, {});
        QCOMPARE(m_registro->esiti.size(), 1);
        QVERIFY(m_registro->esiti.first().startsWith(u"errore"_s));

        const auto documento = std::make_shared<pugi::xml_document>();
        documento->append_child("a").text().set("è");
        helper.getXMLdaXML(url, documento);
        QTRY_COMPARE(m_server->richieste.size(), 1);
        QCOMPARE(m_server->richieste.last().corpo, "<a>è</a>"_ba);

        RichiestaURL preparata{QNetworkRequest(QUrl(url)), "PUT"_ba, "old"_ba};
        preparata.richiesta.setRawHeader("Chiave", "1");
        preparata.richiesta.setRawHeader("Content-Type", "text/plain");
        helper.getStringdaString(u"http://not.used/"_s, u"nuovo"_s, preparata);
        QTRY_COMPARE(m_server->richieste.size(), 2);
        const ServerProva::Richiesta richiesta = m_server->richieste.last();
        QCOMPARE(richiesta.metodo + ' ' + richiesta.corpo, "PUT nuovo"_ba);
        QCOMPARE(richiesta.intestazioni.value("chiave"), "1"_ba);
        QCOMPARE(richiesta.intestazioni.value("content-type"), "text/plain"_ba);
    }

    void downloadsReplaceTheFile()
    {
        const QString file = m_cartella.filePath(u"dati"_s);
        const QByteArray dati("\xEF\xBB\xBFperch\xC3\xA9\0", 12);
        m_server->setRisposta(u"/f"_s, {.corpo = dati});
        m_server->setRisposta(u"/vuoto"_s, {});
        scrivi(file, "a longer text that was here before");

        HelperURL helper(m_registro);
        helper.downloadFile(file, m_server->url(u"/manca"_s));
        QTRY_COMPARE(m_registro->esiti, QStringList{guasto(M::HELPERURL_ERRORE_SERVER, u": 404"_s)});
        QCOMPARE(leggi(file), "a longer text that was here before"_ba);

        m_registro->esiti.clear();
        helper.downloadFile(file, m_server->url(u"/f"_s));
        QTRY_COMPARE(m_registro->esiti, QStringList{u"completato"_s});
        QCOMPARE(leggi(file), dati);

        RichiestaURL preparata;
        preparata.richiesta.setRawHeader("Chiave", "1");
        helper.downloadFile(file, m_server->url(u"/f"_s), true, preparata, true);
        QTRY_COMPARE(m_registro->esiti.size(), 2);
        QCOMPARE(leggi(file), dati.sliced(3)); // a text loses its mark
        QCOMPARE(m_server->richieste.last().intestazioni.value("chiave"), "1"_ba);

        helper.downloadFileDaParametriPost(file, m_server->url(u"/vuoto"_s), {u"id"_s}, {u"7"_s});
        QTRY_COMPARE(m_registro->esiti.size(), 3);
        QCOMPARE(m_server->richieste.last().corpo, "id=7"_ba);
        QVERIFY(QFile::exists(file) && leggi(file).isEmpty());

        helper.downloadFile({}, m_server->url(u"/f"_s));
        QTRY_COMPARE(m_registro->esiti, QStringList(4, u"completato"_s));

        QVERIFY(QDir(m_cartella.path()).mkdir(u"cartella"_s));
        helper.downloadFile(m_cartella.filePath(u"cartella"_s), m_server->url(u"/f"_s));
        QTRY_COMPARE(m_registro->esiti.size(), 5);
        QVERIFY(m_registro->esiti.last().startsWith(u"errore"_s));
    }

    void redirectsKeepSecretsAtHome_data()
    {
        QTest::addColumn<int>("stato");
        QTest::addColumn<bool>("altroHost");
        QTest::addColumn<QString>("atteso");
        QTest::newRow("moved") << 302 << false << u"GET  Bearer 1"_s;
        QTest::newRow("moved to another server") << 302 << true << u"GET  "_s;
        QTest::newRow("moved for good") << 301 << false << u"POST x=1 Bearer 1"_s;
        QTest::newRow("the same again") << 307 << false << u"POST x=1 Bearer 1"_s;
    }
    void redirectsKeepSecretsAtHome()
    {
        QFETCH(int, stato);
        QFETCH(bool, altroHost);
        const QByteArray arrivo = altroHost ? m_server->urlAltroHost(u"/arrivo"_s).toLatin1() : "arrivo"_ba;
        m_server->setRisposta(u"/via"_s, {.stato = stato, .intestazioni = {{"Location", arrivo}}});
        m_server->setGestore(u"/arrivo"_s, [](const ServerProva::Richiesta &richiesta) {
            return ServerProva::Risposta{.corpo = richiesta.metodo + ' ' + richiesta.corpo + ' '
                                                  + richiesta.intestazioni.value("authorization")};
        });
        RichiestaURL richiesta{QNetworkRequest(QUrl(m_server->url(u"/via"_s))), {}, "x=1"_ba};
        richiesta.richiesta.setRawHeader("Authorization", "Bearer 1");
        QList<int> stati;
        HelperURL helper(m_registro);
        helper.setFunctionStatus([&stati](int stato) { stati.append(stato); });
        helper.getStringdaRequest(richiesta);
        QTRY_COMPARE(m_registro->esiti.size(), 1);
        QTEST(m_registro->esiti.first().mid(6), "atteso");
        QCOMPARE(stati, QList<int>{200});
    }

    void badRedirectsEnd()
    {
        m_server->setRisposta(u"/file"_s, {.stato = 302, .intestazioni = {{"Location", "file:///etc/passwd"}}});
        m_server->setRisposta(u"/giro"_s, {.stato = 302, .intestazioni = {{"Location", "/giro"}}});
        HelperURL(m_registro).getStringdaUrl(m_server->url(u"/file"_s));
        QTRY_COMPARE(m_registro->esiti, QStringList{u"errore "_s + M::m(M::HELPERURL_NON_SICURA)});
        HelperURL(m_registro).getStringdaUrl(m_server->url(u"/giro"_s));
        QTRY_COMPARE(m_registro->esiti.size(), 2);
        QCOMPARE(m_registro->esiti.last(), guasto(M::HELPERURL_ERRORE_SERVER));
    }

    void sessionsEndWithTheAccount()
    {
        m_server->setGestore(u"/s"_s, [](const ServerProva::Richiesta &richiesta) {
            return ServerProva::Risposta{.corpo = "c:" + richiesta.intestazioni.value("cookie"),
                                         .intestazioni = {{"Set-Cookie", "id=7"}}};
        });
        HelperURL helper(m_registro);
        for (int i = 0; i < 3; ++i) {
            if (i == 2)
                MemoriaAccount::chiudi();
            helper.getStringdaUrl(m_server->url(u"/s"_s));
            QTRY_COMPARE(m_registro->esiti.size(), i + 1);
        }
        helper.getStringdaParametriPOST(m_server->url(u"/s"_s), {}, {});
        QTRY_COMPARE(m_registro->esiti,
                     (QStringList{u"testo c:"_s, u"testo c:id=7"_s, u"testo c:"_s, u"testo c:id=7"_s}));
    }

    void whoGivesUpHearsNothing()
    {
        m_server->setRisposta(u"/500"_s, {.stato = 500});
        HelperURL annullata(m_registro), staccata(m_registro);
        // Each gives up while the server has its request, before the answer.
        m_server->setGestore(u"/annullata"_s, [&annullata](const ServerProva::Richiesta &) {
            annullata.annulla();
            return ServerProva::Risposta{.corpo = "ok"};
        });
        m_server->setGestore(u"/staccata"_s, [&staccata](const ServerProva::Richiesta &) {
            staccata.setListener({});
            return ServerProva::Risposta{.corpo = "ok"};
        });
        annullata.getStringdaUrl(m_server->url(u"/annullata"_s));
        staccata.getStringdaUrl(m_server->url(u"/staccata"_s));
        QTRY_COMPARE(m_server->richieste.size(), 2);
        QTest::qWait(100);
        QVERIFY(m_registro->esiti.isEmpty());

        // The first of two reports may end the request.
        const auto unico = std::make_shared<ProgressListenerVuoto>();
        HelperURL helper(unico);
        int errori = 0;
        unico->setFunctionErrore([&](const Errore &) {
            ++errori;
            helper.annulla();
        });
        helper.getStringdaUrl(m_server->url(u"/500"_s));
        QTRY_COMPARE(errori, 1);
        QTest::qWait(100);
        QCOMPARE(errori, 1);
    }

    void progressIsTold()
    {
        m_server->setRisposta(u"/f"_s, {.corpo = QByteArray(1000, 'x'), .pezzi = 2, .pausa = 50});
        QList<QPair<qint64, qint64>> progressi;
        HelperURL helper(m_registro);
        helper.setFunctionProgress([&](qint64 ricevuti, qint64 totale) { progressi.append({ricevuti, totale}); });
        helper.getStringdaUrl(m_server->url(u"/f"_s));
        QTRY_COMPARE(m_registro->esiti.size(), 1);
        QCOMPARE(progressi.last(), (QPair<qint64, qint64>(1000, 1000)));
    }

    void theProbeAnswersOnce_data()
    {
        QTest::addColumn<ServerProva::Risposta>("risposta");
        QTest::addColumn<bool>("atteso");
        QTest::newRow("any reply") << ServerProva::Risposta{.corpo = "x"} << true;
        QTest::newRow("empty") << ServerProva::Risposta{} << false;
        QTest::newRow("error status") << ServerProva::Risposta{.corpo = "x", .stato = 500} << false;
    }
    void theProbeAnswersOnce()
    {
        QFETCH(ServerProva::Risposta, risposta);
        QFETCH(bool, atteso);
        m_server->setRisposta(u"/p"_s, risposta);
        Ganci::get().urlWellknown = [this] { return m_server->url(u"/p"_s); };
        QList<bool> risposte;
        HelperURL::isInternetCollegato([&risposte](bool collegato) { risposte.append(collegato); });
        QTRY_COMPARE(risposte, QList<bool>{atteso});
        QTest::qWait(50);
        QCOMPARE(risposte.size(), 1);
    }

    void aFailureKeepsItsNumber_data()
    {
        QTest::addColumn<ServerProva::Risposta>("risposta");
        QTest::addColumn<int>("numero");
        QTest::addColumn<bool>("isAssente");
        const QByteArray pagina = "no discounts for 404 customers";
        QTest::newRow("missing") << ServerProva::Risposta{.corpo = pagina, .stato = 404} << 404 << true;
        QTest::newRow("gone for good") << ServerProva::Risposta{.stato = 410} << 410 << true;
        QTest::newRow("out of order") << ServerProva::Risposta{.corpo = pagina, .stato = 500} << 500 << false;
        QTest::newRow("a redirect that leads nowhere") << ServerProva::Risposta{.stato = 304} << 304 << false;
        QTest::newRow("hung up") << ServerProva::Risposta{.tagliaDopo = 0} << HelperURL::TRASFERIMENTO_FALLITO << false;
        QTest::newRow("unsafe") << ServerProva::Risposta{.stato = 301,
                                                         .intestazioni = {{"Location", "file:///etc/passwd"}}}
                                << HelperURL::TRASFERIMENTO_RIFIUTATO << false;
    }
    void aFailureKeepsItsNumber()
    {
        QFETCH(ServerProva::Risposta, risposta);
        QFETCH(int, numero);
        m_server->setRisposta(u"/p"_s, risposta);
        const QString file = m_cartella.filePath(u"locale"_s);
        for (const bool isFile : {false, true}) {
            QList<int> numeri;
            HelperURL richiesta(Esito().errore([&](const Errore &errore) {
                numeri.append(errore.numero());
                QVERIFY(HelperURL::isDellaRete(errore));
                QTEST(HelperURL::isAssente(errore), "isAssente");
            }));
            isFile ? richiesta.downloadFile(file, m_server->url(u"/p"_s))
                   : richiesta.getStringdaUrl(m_server->url(u"/p"_s));
            QTRY_COMPARE(numeri, QList<int>{numero});
        }
        QVERIFY(!HelperURL::isDellaRete(Errore(u"404 (2032)"_s)));
    }

    void whatComesWithAnErrorStatusCanBeRead_data()
    {
        QTest::addColumn<ServerProva::Risposta>("risposta");
        QTest::addColumn<QByteArray>("atteso");
        const QByteArray ragione = R"({"error":{"message":"full"}})";
        const QList<QPair<QByteArray, QByteArray>> compressa{{"Content-Encoding", "gzip"}};
        QTest::newRow("plain") << ServerProva::Risposta{.corpo = ragione, .stato = 403} << ragione;
        QTest::newRow("compressed") << ServerProva::Risposta{.corpo = gzip(ragione),
                                                             .stato = 403,
                                                             .intestazioni = compressa}
                                    << ragione;
        QTest::newRow("said to be compressed")
            << ServerProva::Risposta{.corpo = "<html>", .stato = 403, .intestazioni = compressa} << "none"_ba;
        QTest::newRow("nothing") << ServerProva::Risposta{.stato = 403} << ""_ba;
        QTest::newRow("a good reply") << ServerProva::Risposta{.corpo = ragione} << "none"_ba;
    }
    void whatComesWithAnErrorStatusCanBeRead()
    {
        QFETCH(ServerProva::Risposta, risposta);
        m_server->setRisposta(u"/p"_s, risposta);
        QByteArray spiegazione = "none";
        HelperURL richiesta(m_registro);
        richiesta.setFunctionStatus([](int) {});
        richiesta.setFunctionSpiegazione([&](const QByteArray &byte) { spiegazione = byte; });
        const QString file = m_cartella.filePath(u"locale"_s);
        richiesta.downloadFile(file, m_server->url(u"/p"_s));
        QTRY_COMPARE(m_registro->esiti.size(), 1);
        QCOMPARE(m_registro->esiti.first().endsWith(u"403 (2032)"_s), risposta.stato == 403);
        QTEST(spiegazione, "atteso");
        QCOMPARE(QFile::exists(file), risposta.stato == 200);
    }
};

PROVA(HelperURLTest);
#include "HelperURLTest.moc"
