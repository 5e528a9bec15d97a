// Large files to and from a local server: how long it takes beside the bare HTTP client, and the longest turn of the
// event loop meanwhile.
#include "CasaProva.h"
#include "Misura.h"
#include "common/file/HelperFile.h"
#include "common/processi/Esito.h"
#include "common/rete/HelperURL.h"

#include <QCoreApplication>
#include <QElapsedTimer>
#include <QNetworkAccessManager>
#include <QNetworkReply>
#include <QRandomGenerator>
#include <QTcpServer>
#include <QTcpSocket>
#include <QTimer>

#include <future>

using namespace Qt::StringLiterals;

static constexpr qsizetype MEGA = 1 << 20;

/// Answers one request, and so belongs on another thread.
static void servi(std::promise<quint16> &porta, const QByteArray &intestazioni, const QByteArray &corpo)
{
    QTcpServer server;
    server.listen(QHostAddress::LocalHost);
    porta.set_value(server.serverPort());
    if (!server.waitForNewConnection(60'000))
        return;
    QTcpSocket &presa = *server.nextPendingConnection();
    qint64 attesi = 0;
    for (QByteArray riga; riga != "\r\n" && (presa.canReadLine() || presa.waitForReadyRead());) {
        riga = presa.readLine().toLower();
        if (riga.startsWith("content-length:"))
            attesi = riga.sliced(riga.indexOf(':') + 1).trimmed().toLongLong();
    }
    while ((attesi -= presa.readAll().size()) > 0 && presa.waitForReadyRead()) { }
    presa.write("HTTP/1.1 200 OK\r\nContent-Length: " + QByteArray::number(corpo.size()) + "\r\n" + intestazioni
                + "\r\n");
    presa.write(corpo);
    while (presa.bytesToWrite() > 0 && presa.waitForBytesWritten()) { }
}

using Richiesta = std::function<void(const QString &url, const ProgressListenerPtr &listener)>;

struct Tempi
{
    double tutto;
    double turno;
};

static void riferisci(const char *nome, Tempi nostri, Tempi nudi)
{
    Cifra(nome, nostri.tutto).accanto("the bare client", nudi.tutto);
    Cifra("  longest turn", nostri.turno).accanto("the bare client", nudi.turno).entro(TURNO);
}

static Tempi misura(const QByteArray &intestazioni, const QByteArray &corpo, const Richiesta &richiesta)
{
    std::promise<quint16> porta;
    std::future<quint16> pronta = porta.get_future();
    const auto server = std::async(std::launch::async, [&] { servi(porta, intestazioni, corpo); });
    const QString url = u"http://127.0.0.1:%1/"_s.arg(pronta.get());

    QEventLoop ciclo;
    const Battito battito;
    QElapsedTimer tutto;
    tutto.start();
    Esito esito;
    esito.completato([&] { ciclo.quit(); }).datiQualsiasi([&](const std::any &) { ciclo.quit(); });
    richiesta(url, esito.errore([](const Errore &errore) { qFatal("%s", errore.what()); }));
    ciclo.exec();
    return {getMillisecondi(tutto), battito.getTurnoMassimo()};
}

int main(int argc, char *argv[])
{
    const CasaProva casa;
    const QCoreApplication applicazione(argc, argv);
    const QString file = casa.filePath(u"file"_s);
    QByteArray casuali(100 * MEGA, 0);
    QRandomGenerator(1).fillRange(reinterpret_cast<quint32 *>(casuali.data()), casuali.size() / 4);
    const QByteArray compressi = qCompress("<xar><cod>1</cod></xar>\n"_ba.repeated(100 * MEGA / 24)).sliced(4);

    QNetworkAccessManager cliente;
    const auto attendi = [&file](QNetworkReply *risposta, const ProgressListenerPtr &listener) {
        QObject::connect(risposta, &QNetworkReply::finished, [=] {
            HelperFile::scriviByteSuFile(file, risposta->readAll());
            listener->completato();
        });
    };
    const Richiesta scarica = [&file](const QString &url, const ProgressListenerPtr &listener) {
        HelperURL(listener).downloadFile(file, url);
    };
    misura({}, "x", scarica); // the first contact loads the libraries
    const Tempi inArrivo = misura({}, casuali, [&](const QString &url, const ProgressListenerPtr &listener) {
        attendi(cliente.get(QNetworkRequest(QUrl(url))), listener);
    });
    riferisci("100 MB coming in", misura({}, casuali, scarica), inArrivo);
    riferisci("100 MB coming in compressed", misura("Content-Encoding: deflate\r\n", compressi, scarica), inArrivo);

    HelperFile::scriviByteSuFile(file, casuali.first(50 * MEGA));
    const Tempi nostri = misura({}, "<ok/>", [&file](const QString &url, const ProgressListenerPtr &listener) {
        HelperURL(listener).getXMLdaPostFile(url, {file});
    });
    const Tempi nudi = misura({}, "<ok/>", [&](const QString &url, const ProgressListenerPtr &listener) {
        QNetworkRequest testata((QUrl(url)));
        testata.setHeader(QNetworkRequest::ContentTypeHeader, u"application/x-www-form-urlencoded"_s);
        attendi(cliente.post(testata, HelperFile::getByteArray(file).toBase64().toPercentEncoding()), listener);
    });
    riferisci("50 MB going out", nostri, nudi);
}
