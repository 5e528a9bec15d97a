#include "ServerProva.h"

#include <QDateTime>
#include <QLocale>
#include <QTcpSocket>
#include <QTimer>
#include <QUrl>

#include <memory>

using namespace Qt::StringLiterals;

namespace {
/// As HTTP sends what has no length yet.
QByteArray getAPezzi(const QByteArray &corpo)
{
    constexpr qsizetype PEZZO = 4096;
    QByteArray pezzi;
    for (qsizetype inizio = 0; inizio < corpo.size(); inizio += PEZZO) {
        const QByteArray pezzo = corpo.mid(inizio, PEZZO);
        pezzi += QByteArray::number(pezzo.size(), 16) + "\r\n" + pezzo + "\r\n";
    }
    return pezzi + "0\r\n\r\n";
}

/// Each pause begins after the last piece: a machine that stands still meanwhile makes none of them shorter.
void scrivi(QTcpSocket *presa, const QByteArrayList &pezzi, int pausa)
{
    QTimer::singleShot(pausa, presa, [presa, pezzi, pausa] {
        presa->write(pezzi.first());
        if (pezzi.size() > 1)
            scrivi(presa, pezzi.sliced(1), pausa);
        else
            presa->disconnectFromHost();
    });
}
} // namespace

QMap<QString, QString> ServerProva::Richiesta::campi() const
{
    const auto decodifica = [](QByteArray testo) {
        return QString::fromUtf8(QByteArray::fromPercentEncoding(testo.replace('+', ' ')));
    };
    QMap<QString, QString> campi;
    for (const QByteArray &campo : corpo.split('&')) {
        const qsizetype uguale = campo.indexOf('=');
        if (uguale >= 0)
            campi.insert(decodifica(campo.left(uguale)), decodifica(campo.mid(uguale + 1)));
    }
    return campi;
}

ServerProva::ServerProva(quint16 porta)
{
    if (!m_server.listen(QHostAddress::LocalHost, porta))
        qFatal("Can't listen on port %d: %s", porta, qPrintable(m_server.errorString()));
    QObject::connect(&m_server, &QTcpServer::newConnection, &m_server, [this] {
        while (QTcpSocket *presa = m_server.nextPendingConnection()) {
            QObject::connect(presa, &QTcpSocket::disconnected, presa, &QObject::deleteLater);
            QObject::connect(presa, &QTcpSocket::readyRead, presa,
                             [this, presa, ricevuto = QByteArray()]() mutable { leggi(presa, ricevuto); });
        }
    });
}

void ServerProva::setRisposta(const QString &percorso, const Risposta &risposta)
{
    setGestore(percorso, [risposta](const Richiesta &) { return risposta; });
}

void ServerProva::setGestore(const QString &percorso, Gestore gestore)
{
    m_gestori.insert(percorso, std::move(gestore));
}

void ServerProva::setGestoreCartella(const QString &inizio, Gestore gestore)
{
    m_cartelle.insert(inizio, std::move(gestore));
}

QString ServerProva::url(const QString &percorso) const
{
    return u"http://127.0.0.1:%1%2"_s.arg(m_server.serverPort()).arg(percorso);
}

QString ServerProva::urlAltroHost(const QString &percorso) const
{
    return u"http://localhost:%1%2"_s.arg(m_server.serverPort()).arg(percorso);
}

void ServerProva::leggi(QTcpSocket *presa, QByteArray &ricevuto)
{
    ricevuto += presa->readAll();
    const qsizetype fineTestata = ricevuto.indexOf("\r\n\r\n");
    if (fineTestata < 0)
        return;
    QList<QByteArray> righe = ricevuto.left(fineTestata).split('\n');
    const QList<QByteArray> prima = righe.takeFirst().trimmed().split(' ');

    Richiesta richiesta;
    richiesta.metodo = prima.value(0);
    const QUrl url = QUrl::fromEncoded(prima.value(1));
    richiesta.percorso = url.path();
    richiesta.query = url.query(QUrl::FullyEncoded).toLatin1();
    for (const QByteArray &riga : std::as_const(righe)) {
        const qsizetype duePunti = riga.indexOf(':');
        richiesta.intestazioni.insert(riga.left(duePunti).toLower(), riga.mid(duePunti + 1).trimmed());
    }
    if (ricevuto.size() - fineTestata - 4 < richiesta.intestazioni.value("content-length").toLongLong())
        return;

    richiesta.corpo = ricevuto.mid(fineTestata + 4);
    ricevuto.clear();
    richieste.append(richiesta);
    rispondi(presa, m_portiere ? m_portiere(richiesta) : getRisposta(richiesta));
}

ServerProva::Risposta ServerProva::getRisposta(const Richiesta &richiesta) const
{
    Gestore gestore = m_gestori.value(richiesta.percorso);
    for (const auto &[inizio, dellaCartella] : m_cartelle.asKeyValueRange()) {
        if (!gestore && richiesta.percorso.startsWith(inizio))
            gestore = dellaCartella;
    }
    return guasta(gestore ? gestore(richiesta) : Risposta{.corpo = "not here", .stato = 404},
                  m_guasti.value(richiesta.percorso));
}

ServerProva::Risposta ServerProva::guasta(Risposta risposta, Guasto guasto)
{
    switch (guasto) {
    case Guasto::Nessuno:
        break;
    case Guasto::Stallo:
        return {.isMuta = true};
    case Guasto::Taglio:
        risposta.tagliaDopo = int(risposta.corpo.size() / 2);
        break;
    case Guasto::Vuoto:
        return {.corpo = " \r\n"};
    case Guasto::PaginaWeb:
        return {.corpo = "<!DOCTYPE html>\n<html><body><h1>Welcome! Please sign in.</h1></body></html>"};
    case Guasto::Spazzatura:
        return {.corpo = "\x7f<\x01\xfe</ =\"]]>&"};
    case Guasto::ErroreServer:
        return {.corpo = "out of order", .stato = 500};
    }
    return risposta;
}

QByteArray ServerProva::getDataHTTP(const QDateTime &momento)
{
    return QLocale::c().toString(momento.toUTC(), u"ddd, dd MMM yyyy hh:mm:ss 'GMT'"_s).toLatin1();
}

void ServerProva::rispondi(QTcpSocket *presa, const Risposta &risposta)
{
    if (risposta.isMuta)
        return;
    if (risposta.tagliaDopo == 0)
        return presa->abort();

    QByteArray testata = "HTTP/1.1 " + QByteArray::number(risposta.stato) + " Prova\r\nConnection: close\r\n";
    const bool isInPezzi = isAPezzi || risposta.isAPezzi;
    if (isInPezzi)
        testata += "Transfer-Encoding: chunked\r\n";
    else if (!risposta.isSenzaMisura)
        testata += "Content-Length: " + QByteArray::number(risposta.corpo.size()) + "\r\n";
    for (const auto &[nome, valore] : risposta.intestazioni)
        testata += nome + ": " + valore + "\r\n";
    testata += "\r\n";

    QByteArray corpo = isInPezzi ? getAPezzi(risposta.corpo) : risposta.corpo;
    if (risposta.tagliaDopo > 0)
        corpo.truncate(risposta.tagliaDopo);
    const qsizetype misura = corpo.size() / risposta.pezzi + 1;
    QByteArrayList pezzi;
    for (int i = 0; i < risposta.pezzi; ++i)
        pezzi += (i == 0 ? testata : QByteArray()) + corpo.mid(i * misura, misura);
    scrivi(presa, pezzi, risposta.pausa);
}
