#include "common/rete/Trasferimento.h"

#include "common/eccezioni/Tenta.h"
#include "common/preferenze/AnnuncioRicarica.h"
#include "common/preferenze/PreferenzeStatiche.h"
#include "common/rete/HelperURL.h"

#include <QCoreApplication>
#include <QNetworkAccessManager>
#include <QNetworkCookieJar>
#include <QNetworkReply>

using namespace Qt::StringLiterals;

namespace {

constexpr int MASSIMO_REINDIRIZZAMENTI = 20;

QPointer<QNetworkAccessManager> s_cliente;

/// The one client of the process. It goes with everything under way just before the application object does.
QNetworkAccessManager *cliente()
{
    if (!s_cliente) {
        s_cliente = new QNetworkAccessManager;
        s_cliente->setRedirectPolicy(QNetworkRequest::ManualRedirectPolicy);
        qAddPostRoutine([] { delete s_cliente; });

        // Cookies and passwords of one company are nothing to the next.
        static const int ascolto = AnnuncioRicarica::ascolta(FaseRicarica::Inizio, [](unsigned motivo) {
            if (motivo != PreferenzeStatiche::MOTIVO_CAMBIO_ACCOUNT || !s_cliente)
                return;
            s_cliente->setCookieJar(new QNetworkCookieJar);
            s_cliente->clearAccessCache();
        });
        Q_UNUSED(ascolto)
    }
    return s_cliente;
}

/// Tells a caller. Nothing that it throws may reach the event loop, and it may drop the transfer meanwhile.
template<typename Funzione, typename... Argomenti>
void riporta(Funzione funzione, Argomenti... argomenti)
{
    tenta([&] { funzione(argomenti...); });
}

QString motivo(QNetworkReply::NetworkError errore, int stato)
{
    if (stato >= 400)
        return u"HTTP status %1"_s.arg(stato);
    switch (errore) {
    case QNetworkReply::ConnectionRefusedError:
        return u"connection refused"_s;
    case QNetworkReply::RemoteHostClosedError:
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

Errore errore(const QString &inizio, const QString &motivo, const QUrl &url)
{
    return Errore(inizio + motivo + u" ("_s + HelperURL::getIndirizzoMostrabile(url.toString()) + u')');
}

Errore guasto(const QString &motivo, const QUrl &url)
{
    // Receivers all over the system look for this number.
    return errore(u"Error #2032: "_s, motivo, url);
}

Errore rifiuto(const QString &motivo, const QUrl &url)
{
    return errore(u"Security error: "_s, motivo, url);
}

bool isWeb(const QUrl &url)
{
    return url.scheme() == u"http"_s || url.scheme() == u"https"_s;
}

QNetworkReply *spedisci(const RichiestaURL &richiesta)
{
    if (richiesta.metodo == "GET" && !richiesta.corpo)
        return cliente()->get(richiesta.richiesta);
    if (richiesta.metodo == "POST")
        return cliente()->post(richiesta.richiesta, richiesta.corpo.value_or(QByteArray()));
    return cliente()->sendCustomRequest(richiesta.richiesta, richiesta.metodo, richiesta.corpo.value_or(QByteArray()));
}

} // namespace

Trasferimento *Trasferimento::avvia(const RichiestaURL &richiesta, int attesa, const Riscontri &riscontri)
{
    auto *trasferimento = new Trasferimento(richiesta, attesa, riscontri);
    trasferimento->parti();
    return trasferimento;
}

Trasferimento::Trasferimento(const RichiestaURL &richiesta, int attesa, const Riscontri &riscontri)
    : QObject(cliente()), m_richiesta(richiesta), m_riscontri(riscontri)
{
    QNetworkRequest &testata = m_richiesta.richiesta;
    testata.setTransferTimeout(attesa);
    // Catalogues shrink to a fiftieth; the client's own limit would take them for an attack.
    testata.setDecompressedSafetyCheckThreshold(qint64(1) << 30);
    if (m_richiesta.metodo.isEmpty())
        m_richiesta.metodo = m_richiesta.corpo ? "POST"_ba : "GET"_ba;
    if (m_richiesta.metodo != "GET" && !testata.header(QNetworkRequest::ContentTypeHeader).isValid())
        testata.setHeader(QNetworkRequest::ContentTypeHeader, u"application/x-www-form-urlencoded"_s);
}

void Trasferimento::parti()
{
    // The client would read local files, too.
    if (const QUrl url = m_richiesta.richiesta.url(); !isWeb(url)) {
        const auto rinuncia = [this, url] { termina(m_riscontri.guasto, guasto(u"not a web address"_s, url)); };
        QMetaObject::invokeMethod(this, rinuncia, Qt::QueuedConnection);
        return;
    }
    m_risposta = spedisci(m_richiesta);
    connect(m_risposta, &QNetworkReply::metaDataChanged, this, [this] {
        const int stato = getStato();
        if (stato > 0 && !getDestinazione().isValid())
            riporta(m_riscontri.stato, stato);
    });
    connect(m_risposta, &QNetworkReply::downloadProgress, this, [this](qint64 ricevuti, qint64 totale) {
        riporta(m_riscontri.progresso, ricevuti, qMax(totale, qint64(0)));
    });
    connect(m_risposta, &QNetworkReply::finished, this, &Trasferimento::concludi);
}

void Trasferimento::annulla()
{
    if (m_risposta) {
        m_risposta->disconnect(this);
        m_risposta->deleteLater();
    }
    QCoreApplication::removePostedEvents(this, QEvent::MetaCall); // a bad address, not yet reported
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

void Trasferimento::concludi()
{
    const QUrl url = m_richiesta.richiesta.url();
    const QNetworkReply::NetworkError esito = m_risposta->error();
    const QUrl destinazione = getDestinazione();

    if (esito == QNetworkReply::SslHandshakeFailedError)
        termina(m_riscontri.rifiuto, rifiuto(u"no secure connection"_s, url));
    else if (esito != QNetworkReply::NoError)
        termina(m_riscontri.guasto, guasto(motivo(esito, getStato()), url));
    else if (!destinazione.isValid())
        termina(m_riscontri.fine, m_risposta->readAll());
    else if (!isWeb(destinazione) || (url.scheme() == u"https"_s && destinazione.scheme() != u"https"_s))
        termina(m_riscontri.rifiuto, rifiuto(u"unsafe redirect"_s, url));
    else if (++m_reindirizzamenti > MASSIMO_REINDIRIZZAMENTI)
        termina(m_riscontri.guasto, guasto(u"too many redirects"_s, url));
    else
        reindirizza(destinazione);
}

template<typename Esito>
void Trasferimento::termina(const std::function<void(const Esito &)> &riscontro, const Esito &esito)
{
    annulla();
    riporta(riscontro, esito);
}

void Trasferimento::reindirizza(const QUrl &destinazione)
{
    const int stato = getStato();
    QNetworkRequest &testata = m_richiesta.richiesta;
    if (stato == 303 || (m_richiesta.metodo == "POST" && (stato == 301 || stato == 302))) {
        m_richiesta.metodo = "GET";
        m_richiesta.corpo.reset();
        testata.setHeader(QNetworkRequest::ContentTypeHeader, {});
    }
    // What opens one server is not shown to another.
    if (destinazione.host() != testata.url().host() || destinazione.port() != testata.url().port()) {
        const QList<QByteArray> intestazioni = testata.rawHeaderList();
        for (const QByteArray &nome : intestazioni) {
            if (nome.compare("Content-Type", Qt::CaseInsensitive) != 0
                && nome.compare("Accept", Qt::CaseInsensitive) != 0)
                testata.setRawHeader(nome, {});
        }
    }
    testata.setUrl(destinazione);
    m_risposta->deleteLater();
    parti();
}
