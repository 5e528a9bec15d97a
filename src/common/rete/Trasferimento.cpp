#include "common/rete/Trasferimento.h"

#include "common/eccezioni/Tenta.h"
#include "common/file/HelperFile.h"
#include "common/file/ScrittoreFile.h"
#include "common/processi/Sfondo.h"
#include "common/rete/ClienteRete.h"
#include "common/rete/Decompressore.h"
#include "common/rete/GuastoRete.h"
#include "common/rete/HelperURL.h"
#include "common/testi/MCatalogo.h"

#include <QCoreApplication>
#include <QDateTime>
#include <QDeadlineTimer>
#include <QNetworkReply>

using namespace Qt::StringLiterals;

namespace {

constexpr int MASSIMO_REINDIRIZZAMENTI = 20;

// What is read in one go, how long the reading holds the event loop, and how far the network may run ahead of it
constexpr qint64 BLOCCO_CHIARO = 256 << 10;
constexpr qint64 BLOCCO_COMPRESSO = 8 << 10;
constexpr std::chrono::milliseconds TURNO_DI_LETTURA(8);
constexpr qint64 ANTICIPO_RETE = 4 << 20;
/// Of what comes with an error status: a reason is short, and the page of a server that is out of order may not be.
constexpr qsizetype SPIEGAZIONE_MASSIMA = 64 << 10;

QPointer<ClienteRete> s_cliente;

/// The one client of the process. It goes with everything under way just before the application object does.
ClienteRete *cliente()
{
    if (!s_cliente) {
        s_cliente = new ClienteRete;
        s_cliente->setRedirectPolicy(QNetworkRequest::ManualRedirectPolicy);
        qAddPostRoutine([] { delete s_cliente; });
    }
    return s_cliente;
}

/// Tells a caller. Nothing that it throws may reach the event loop, and it may drop the transfer meanwhile.
template<typename Funzione, typename... Argomenti>
void riporta(Funzione funzione, Argomenti... argomenti)
{
    tenta([&] { funzione(argomenti...); });
}

/// Whether a status brings what was asked for. A redirect that leads nowhere, "not modified" and a part of the content
/// don't; "no content" answers a request, but is no file.
bool isStatoBuono(int stato, bool isFile)
{
    constexpr int PRIMO_VUOTO = 204;
    constexpr int PARZIALE = 206;
    return stato >= 200 && stato < (isFile ? PRIMO_VUOTO : PARZIALE);
}

QString getMotivo(QNetworkReply::NetworkError errore)
{
    switch (errore) {
    case QNetworkReply::ConnectionRefusedError:
        return u"connection refused"_s;
    case QNetworkReply::RemoteHostClosedError:
    case QNetworkReply::ContentReSendError: // the client wanted to try again, and the body refused
        return u"connection lost"_s;
    case QNetworkReply::HostNotFoundError:
        return u"host not found"_s;
    case QNetworkReply::TimeoutError:
    case QNetworkReply::OperationCanceledError: // only the idle time-out cancels
        return u"no data in time"_s;
    default:
        return u"transfer failed (%1)"_s.arg(errore);
    }
}

Errore guasto(const QString &spiegazione, const QString &motivo, const QUrl &url,
              int numero = HelperURL::TRASFERIMENTO_FALLITO)
{
    // People know a failed transfer by this number.
    return GuastoRete::spiega(spiegazione + u" (2032)"_s, numero, motivo, url);
}

Errore guasto(QNetworkReply::NetworkError errore, int stato, const QUrl &url)
{
    if (stato >= 400 || errore == QNetworkReply::NoError)
        return guasto(M::m(M::HELPERURL_ERRORE_SERVER) + u": "_s + QString::number(stato),
                      u"HTTP status %1"_s.arg(stato), url, stato);
    return guasto(M::m(MCatalogo::LOGIN_TIMEOUT), getMotivo(errore), url);
}

Errore rifiuto(const QString &motivo, const QUrl &url)
{
    return GuastoRete::spiega(M::m(M::HELPERURL_NON_SICURA), HelperURL::TRASFERIMENTO_RIFIUTATO, motivo, url);
}

bool isWeb(const QUrl &url)
{
    return url.scheme() == u"http"_s || url.scheme() == u"https"_s;
}

/// The same origin, or the same host over a secure connection.
bool isStessoServer(const QUrl &da, const QUrl &a)
{
    const int solita = da.scheme() == u"https"_s ? 443 : 80;
    return da.host() == a.host()
           && (da.scheme() == a.scheme() ? da.port(solita) == a.port(solita) : a.scheme() == u"https"_s);
}

QDateTime leggiMomento(const QNetworkReply &risposta, const char *nome)
{
    const QByteArray data = risposta.rawHeader(nome).replace("GMT", "+0000");
    return QDateTime::fromString(QString::fromLatin1(data), Qt::RFC2822Date);
}

/// How long a cache on the way has kept the reply.
qint64 getAttesaInCache(const QNetworkReply &risposta)
{
    return std::chrono::milliseconds(std::chrono::seconds(risposta.rawHeader("Age").toUInt())).count();
}

/// How long before it came a file was written. The server's own clock tells both.
std::optional<qint64> getEta(const QNetworkReply &risposta)
{
    const QDateTime scritto = leggiMomento(risposta, "Last-Modified");
    const QDateTime spedito = leggiMomento(risposta, "Date");
    if (!scritto.isValid() || !spedito.isValid())
        return {};
    return std::max<qint64>(scritto.msecsTo(spedito), 0) + getAttesaInCache(risposta);
}

/// Where the last character of some UTF-8 begins if it may be incomplete, else their end.
qsizetype getFineCaratteriInteri(const QByteArray &byte)
{
    for (qsizetype i = byte.size() - 1; i >= std::max<qsizetype>(byte.size() - 3, 0); --i) {
        if (uchar(byte.at(i)) >= 0xC0)
            return i;
    }
    return byte.size();
}
} // namespace

Trasferimento *Trasferimento::avvia(const RichiestaURL &richiesta, int attesa, const Riscontri &riscontri,
                                    const std::optional<Deposito> &deposito)
{
    auto *trasferimento = new Trasferimento(richiesta, attesa, riscontri, deposito);
    trasferimento->parti();
    return trasferimento;
}

Trasferimento::Trasferimento(const RichiestaURL &richiesta, int attesa, const Riscontri &riscontri,
                             const std::optional<Deposito> &deposito)
    : QObject(cliente()), m_richiesta(richiesta), m_riscontri(riscontri), m_deposito(deposito)
{
    QNetworkRequest &testata = m_richiesta.richiesta;
    if (testata.transferTimeout() == 0)
        testata.setTransferTimeout(attesa);
    if (m_richiesta.metodo.isEmpty())
        m_richiesta.metodo = m_richiesta.corpo ? "POST"_ba : "GET"_ba;
    if (m_richiesta.metodo == "GET")
        return;
    if (!m_richiesta.corpo)
        m_richiesta.corpo.emplace();
    if (!testata.header(QNetworkRequest::ContentTypeHeader).isValid())
        testata.setHeader(QNetworkRequest::ContentTypeHeader, u"application/x-www-form-urlencoded"_s);
}

Trasferimento::~Trasferimento() = default;

void Trasferimento::parti()
{
    // The client would read local files, too.
    if (!isWeb(m_richiesta.richiesta.url()))
        return rinuncia(MCatalogo::LOGIN_URL_ERRATO, u"not a web address"_s);
    const std::optional<CorpoRichiesta> &corpo = m_richiesta.corpo;
    if (!corpo || !corpo->isLungoDaMisurare())
        return spedisci(corpo ? corpo->misura() : 0);
    Sfondo::esegui([corpo] { return corpo->misura(); },
                   [questo = QPointer(this)](qint64 misura) {
                       if (questo && !questo->m_isTerminato)
                           questo->spedisci(misura);
                   });
}

void Trasferimento::spedisci(qint64 misura)
{
    const auto illeggibile = [questo = QPointer(this)] {
        if (questo)
            questo->rinuncia(M::FILE_NON_ESISTENTE, u"a file to send can't be read"_s);
    };
    if (misura < 0)
        return illeggibile();

    QNetworkRequest testata = m_richiesta.richiesta;
    // Asked for by name, the stream is left to us: the client would take one that is cut off for whole.
    testata.setRawHeader("Accept-Encoding", "gzip");
    if (m_richiesta.corpo) {
        // The client sends again whatever it can rewind: a second delivery when only the answer was lost. So a server
        // can't ask for the login first, either.
        testata.setHeader(QNetworkRequest::ContentLengthHeader, misura);
        testata.setAttribute(QNetworkRequest::DoNotBufferUploadDataAttribute, true);
        // Nor may it meet a connection that another request has left: the server may be just closing it, and the post
        // would be lost, or it may still hold a reply that came twice, and the post would count as answered.
        ClienteRete *singolo = cliente()->creaSingolo();
        const QUrl url = testata.url();
        testata.setRawHeader("Connection", "close");
        if (!url.userInfo().isEmpty() && !testata.hasRawHeader("Authorization"))
            testata.setRawHeader("Authorization",
                                 "Basic " + QString(url.userName() + u':' + url.password()).toUtf8().toBase64());
        testata.setUrl(url.adjusted(QUrl::RemoveUserInfo));

        QIODevice *flusso = m_richiesta.corpo->apri(misura, illeggibile).release();
        m_risposta = m_richiesta.metodo == "POST" ? singolo->post(testata, flusso)
                                                  : singolo->sendCustomRequest(testata, m_richiesta.metodo, flusso);
        flusso->setParent(m_risposta);
        connect(m_risposta, &QObject::destroyed, singolo, &QObject::deleteLater);
    } else {
        m_risposta = cliente()->get(testata);
    }
    m_risposta->setReadBufferSize(ANTICIPO_RETE);

    connect(m_risposta, &QNetworkReply::metaDataChanged, this, [this] {
        const int stato = getStato();
        if (stato <= 0 || getDestinazione().isValid())
            return;
        if (const QDateTime spedito = leggiMomento(*m_risposta, "Date"); spedito.isValid())
            s_anticipoServer = QDateTime::currentDateTimeUtc().msecsTo(spedito) + getAttesaInCache(*m_risposta);
        if (const std::optional<qint64> eta = getEta(*m_risposta); eta && m_riscontri.eta)
            riporta(m_riscontri.eta, *eta);
        riporta(m_riscontri.stato, stato);
    });
    connect(m_risposta, &QNetworkReply::downloadProgress, this, [this](qint64 ricevuti, qint64 totale) {
        riporta(m_riscontri.progresso, ricevuti, qMax(totale, qint64(0)));
    });
    // Never from within the client's own signals, which come several a turn.
    const auto riprendi = [this] {
        if (!m_ripresa.isActive())
            m_ripresa.start(0, this);
    };
    connect(m_risposta, &QNetworkReply::readyRead, this, riprendi);
    connect(m_risposta, &QNetworkReply::finished, this, riprendi);
}

/// Fails in the next turn of the event loop.
void Trasferimento::rinuncia(Chiave spiegazione, const QString &motivo)
{
    const auto fallisci = [=, this] {
        termina(m_riscontri.guasto, guasto(M::m(spiegazione), motivo, m_richiesta.richiesta.url()));
    };
    QMetaObject::invokeMethod(this, fallisci, Qt::QueuedConnection);
}

void Trasferimento::annulla()
{
    m_isTerminato = true;
    m_ripresa.stop();
    m_file.reset();
    m_richiesta.corpo.reset(); // Windows deletes and replaces no file that is open
    if (m_risposta) {
        m_risposta->disconnect(this);
        m_risposta->deleteLater();
    }
    deleteLater();
}

int Trasferimento::getStato() const
{
    return m_risposta->attribute(QNetworkRequest::HttpStatusCodeAttribute).toInt();
}

QUrl Trasferimento::getDestinazione() const
{
    const QUrl destinazione = m_risposta->attribute(QNetworkRequest::RedirectionTargetAttribute).toUrl();
    return destinazione.isValid() ? m_richiesta.richiesta.url().resolved(destinazione) : destinazione;
}

bool Trasferimento::isCompressa() const
{
    constexpr int SENZA_CONTENUTO = 204;
    const QByteArray codifica = m_risposta->rawHeader("Content-Encoding").toLower();
    return (codifica == "gzip" || codifica == "x-gzip" || codifica == "deflate")
           && m_risposta->rawHeader("Content-Length") != "0" && getStato() != SENZA_CONTENUTO;
}

bool Trasferimento::isDaSpiegare() const
{
    return m_riscontri.spiegazione && getStato() >= 400 && m_ricevuti.size() < SPIEGAZIONE_MASSIMA;
}

void Trasferimento::timerEvent(QTimerEvent *)
{
    m_ripresa.stop();
    try {
        leggi();
    } catch (const std::exception &errore) {
        termina(m_riscontri.guasto, Errore::da(errore));
    }
}

void Trasferimento::leggi()
{
    const bool isDaTenere =
        m_risposta->error() == QNetworkReply::NoError && isStatoBuono(getStato(), m_deposito.has_value());
    if ((isDaTenere || isDaSpiegare()) && !m_decompressore && isCompressa())
        m_decompressore = std::make_unique<Decompressore>();

    const QDeadlineTimer turno(TURNO_DI_LETTURA);
    while (m_risposta->isOpen() && m_risposta->bytesAvailable() > 0) {
        if (turno.hasExpired())
            return m_ripresa.start(0, this);
        const QByteArray byte = m_risposta->read(m_decompressore ? BLOCCO_COMPRESSO : BLOCCO_CHIARO);
        if (byte.isEmpty())
            break;
        if (isDaTenere)
            accogli(byte);
        else if (isDaSpiegare())
            accogliSpiegazione(byte);
    }
    if (m_risposta->isFinished())
        concludi();
}

void Trasferimento::accogli(QByteArray byte)
{
    m_misura += byte.size();
    if (m_decompressore) {
        try {
            byte = m_decompressore->decomprimi(byte);
        } catch (const Errore &errore) {
            throw guasto(M::m(M::HELPERURL_ERRORE_SERVER), errore.messaggio(), m_richiesta.richiesta.url());
        }
    }
    if (!m_deposito)
        m_ricevuti += byte;
    else if (!m_deposito->file.isEmpty()) {
        if (!m_decompressore && ClienteRete::isFineIncerta(*m_risposta))
            m_documento.segui(byte);
        deposita(byte, false);
    }
}

void Trasferimento::accogliSpiegazione(const QByteArray &byte)
{
    try {
        m_ricevuti += m_decompressore ? m_decompressore->decomprimi(byte) : byte;
    } catch (const Errore &) {
        m_riscontri.spiegazione = {}; // the status is the failure, whatever came with it
    }
}

void Trasferimento::deposita(QByteArray byte, bool isUltimo)
{
    if (!m_file)
        m_file = std::make_shared<ScrittoreFile>(m_deposito->file);
    if (m_deposito->isTesto) {
        byte.prepend(m_ricevuti);
        m_ricevuti = byte.sliced(isUltimo ? byte.size() : getFineCaratteriInteri(byte));
        byte.chop(m_ricevuti.size());
        // Only at the start of the file is a byte-order mark dropped.
        byte = m_file->size() == 0 ? HelperFile::getUtf8(byte) : HelperFile::getUtf8(' ' + byte).sliced(1);
    }
    m_file->scrivi(byte);
}

void Trasferimento::concludi()
{
    m_risposta->disconnect(this);
    const QUrl url = m_richiesta.richiesta.url();
    const QNetworkReply::NetworkError esito = m_risposta->error();
    const QUrl destinazione = getDestinazione();

    // At a redirect the client tries to rewind the body, though it is not the one who follows.
    if (destinazione.isValid() && (esito == QNetworkReply::NoError || esito == QNetworkReply::ContentReSendError))
        reindirizza(destinazione);
    else if (esito == QNetworkReply::SslHandshakeFailedError)
        termina(m_riscontri.rifiuto, rifiuto(u"no secure connection: "_s + m_risposta->errorString(), url));
    else if (esito != QNetworkReply::NoError || !isStatoBuono(getStato(), m_deposito.has_value())) {
        if (m_riscontri.spiegazione && getStato() >= 400)
            riporta(m_riscontri.spiegazione, m_ricevuti);
        termina(m_riscontri.guasto, guasto(esito, getStato(), url));
    } else if ((m_decompressore && !m_decompressore->isFinito()) || ClienteRete::isTroncata(*m_risposta, m_misura))
        termina(m_riscontri.guasto, guasto(QNetworkReply::RemoteHostClosedError, 0, url));
    else if (!m_deposito || m_deposito->file.isEmpty())
        termina(m_riscontri.fine, m_ricevuti);
    else if (m_decompressore || m_richiesta.corpo || m_documento.isIntero() || !ClienteRete::isFineIncerta(*m_risposta))
        consegna();
    else
        chiediIlResto();
}

/// Asks for what follows the file. A server that has no more refuses, and one that can't send a part sends it all
/// again. When the size is another, the file was cut or has changed meanwhile, and is fetched anew, once.
void Trasferimento::chiediIlResto()
{
    constexpr int PARZIALE = 206;
    constexpr int OLTRE_LA_FINE = 416;
    const auto decidi = [this](std::optional<bool> isIntero) {
        if (m_isTerminato)
            return;
        if (isIntero.value_or(false))
            consegna();
        else if (isIntero && !std::exchange(m_isRicominciato, true))
            ricomincia();
        else
            termina(m_riscontri.guasto, guasto(QNetworkReply::RemoteHostClosedError, 0, m_richiesta.richiesta.url()));
    };
    const auto resto = std::make_shared<QPointer<Trasferimento>>();
    const auto valuta = [=, this](int stato) {
        if (stato != PARZIALE && stato != OLTRE_LA_FINE)
            return;
        // As in "bytes */200". It need not say so.
        bool isDetta = false;
        const qint64 misura = (*resto)->m_risposta->rawHeader("Content-Range").split('/').last().toLongLong(&isDetta);
        (*resto)->annulla();
        decidi(stato == OLTRE_LA_FINE && (!isDetta || misura == m_misura));
    };
    const auto ricevuti = std::make_shared<qint64>(0);
    const auto fallito = [decidi](const Errore &) { decidi({}); };
    RichiestaURL richiesta = m_richiesta;
    richiesta.richiesta.setRawHeader("Range", "bytes=" + QByteArray::number(m_misura) + '-');
    *resto = avvia(richiesta, richiesta.richiesta.transferTimeout(),
                   {.stato = valuta,
                    .progresso = [ricevuti](qint64 finora, qint64) { *ricevuti = finora; },
                    .fine = [=, this](const QByteArray &) { decidi(*ricevuti == m_misura); },
                    .guasto = fallito,
                    .rifiuto = fallito},
                   Deposito());
    connect(this, &QObject::destroyed, *resto, &Trasferimento::annulla);
}

void Trasferimento::ricomincia()
{
    m_file.reset();
    m_ricevuti.clear();
    m_documento = {};
    m_misura = 0;
    std::exchange(m_risposta, nullptr)->deleteLater();
    parti();
}

/// Puts the file in its place. Another thread waits for the disk.
void Trasferimento::consegna()
{
    deposita({}, true);
    const auto consolida = [file = m_file] {
        try {
            file->consolida();
        } catch (const Errore &) {
            // conferma throws it again
        }
        return true;
    };
    Sfondo::esegui(consolida, [this, questo = QPointer(this)](bool) {
        if (!questo || m_isTerminato)
            return;
        try {
            m_file->conferma();
        } catch (const Errore &errore) {
            return termina(m_riscontri.guasto, errore);
        }
        termina(m_riscontri.fine, QByteArray());
    });
}

template<typename Risultato>
void Trasferimento::termina(const std::function<void(const Risultato &)> &riscontro, const Risultato &risultato)
{
    if (m_isTerminato)
        return;
    annulla();
    riporta(riscontro, risultato);
}

void Trasferimento::reindirizza(const QUrl &destinazione)
{
    const int stato = getStato();
    QNetworkRequest &testata = m_richiesta.richiesta;
    const QUrl url = testata.url();
    if (stato == 303 || (m_richiesta.metodo == "POST" && stato == 302)) {
        // Whatever answers there has not received it.
        if (m_richiesta.isConsegna)
            return termina(m_riscontri.guasto, guasto(QNetworkReply::NoError, stato, url));
        m_richiesta.metodo = "GET";
        m_richiesta.corpo.reset();
        testata.setHeader(QNetworkRequest::ContentTypeHeader, {});
    }
    const bool isAltrove = !isStessoServer(url, destinazione);
    const bool isInChiaro = url.scheme() == u"https"_s && destinazione.scheme() != u"https"_s;
    // What is posted is for one server alone. Where that one has moved, no network and no date is to blame.
    if (isAltrove && m_richiesta.corpo)
        return termina(m_riscontri.guasto, guasto(QNetworkReply::NoError, stato, url));
    if (!isWeb(destinazione) || isInChiaro)
        return termina(m_riscontri.rifiuto, rifiuto(u"unsafe redirect"_s, url));
    if (++m_reindirizzamenti > MASSIMO_REINDIRIZZAMENTI)
        return termina(m_riscontri.guasto, guasto(M::m(M::HELPERURL_ERRORE_SERVER), u"too many redirects"_s, url));

    // What opens one server is not shown to another.
    if (isAltrove) {
        const QList<QByteArray> intestazioni = testata.rawHeaderList();
        for (const QByteArray &nome : intestazioni) {
            if (nome.compare("Accept", Qt::CaseInsensitive) != 0)
                testata.setRawHeader(nome, {});
        }
    }
    // A server that names its own address in full leaves the login out of it.
    QUrl prossima = destinazione;
    if (!isAltrove && prossima.userInfo().isEmpty() && !url.userInfo().isEmpty())
        prossima.setUserInfo(url.userInfo(QUrl::FullyEncoded));
    testata.setUrl(prossima);
    std::exchange(m_risposta, nullptr)->deleteLater();
    parti();
}
