#include "common/rete/ClienteRete.h"

#include "common/preferenze/AnnuncioRicarica.h"
#include "common/processi/Pazienza.h"

#include <QNetworkCookie>
#include <QNetworkCookieJar>
#include <QNetworkReply>
#include <QPointer>

#include <atomic>
#include <optional>

namespace {
std::atomic<unsigned> s_accountChiusi;

// Not at the reload that ends a switch: by then the new account has requests under way.
[[maybe_unused]] const int s_ascoltoChiusura =
    AnnuncioRicarica::ascolta(FaseRicarica::ChiusuraAccount, [](unsigned) { ++s_accountChiusi; });

/// The cookies of a session that may end first.
class BiscottiPrestati : public QNetworkCookieJar
{
public:
    explicit BiscottiPrestati(QNetworkCookieJar *sessione) : m_sessione(sessione) { }

    QList<QNetworkCookie> cookiesForUrl(const QUrl &url) const override
    {
        return m_sessione ? m_sessione->cookiesForUrl(url) : QList<QNetworkCookie>();
    }
    bool setCookiesFromUrl(const QList<QNetworkCookie> &biscotti, const QUrl &url) override
    {
        return m_sessione && m_sessione->setCookiesFromUrl(biscotti, url);
    }

private:
    const QPointer<QNetworkCookieJar> m_sessione;
};

/// How long a reply says that it is, where that counts and can be read.
std::optional<qint64> getMisuraDetta(const QNetworkReply &risposta)
{
    bool isDetta = false;
    const qint64 misura = risposta.rawHeader("Content-Length").toLongLong(&isDetta);
    return isDetta && misura >= 0 && !risposta.hasRawHeader("Transfer-Encoding") ? std::optional(misura) : std::nullopt;
}

/// Gives up a server that is silent for so many milliseconds.
void limitaSilenzio(QNetworkReply *risposta, int massimo)
{
    auto *pazienza = new Pazienza(risposta);
    const auto ricomincia = [=] { pazienza->ricomincia(massimo); };
    QObject::connect(risposta, &QNetworkReply::uploadProgress, pazienza, ricomincia);
    QObject::connect(risposta, &QNetworkReply::downloadProgress, pazienza, ricomincia);
    QObject::connect(risposta, &QNetworkReply::redirected, pazienza, ricomincia);
    pazienza->callOnTimeout(risposta, &QNetworkReply::abort);
    ricomincia();
}
} // namespace

ClienteRete::ClienteRete(QObject *genitore) : QNetworkAccessManager(genitore), m_accountChiusi(s_accountChiusi)
{ }

ClienteRete *ClienteRete::creaSingolo()
{
    rinnovaSessione();
    auto *singolo = new ClienteRete(this);
    singolo->setCookieJar(new BiscottiPrestati(cookieJar()));
    singolo->setRedirectPolicy(redirectPolicy());
    return singolo;
}

bool ClienteRete::isFineIncerta(const QNetworkReply &risposta)
{
    return !getMisuraDetta(risposta);
}

bool ClienteRete::isTroncata(const QNetworkReply &risposta, qint64 ricevuti)
{
    return ricevuti < getMisuraDetta(risposta).value_or(0);
}

void ClienteRete::rinnovaSessione()
{
    if (const unsigned chiusi = s_accountChiusi; std::exchange(m_accountChiusi, chiusi) != chiusi) {
        setCookieJar(new QNetworkCookieJar);
        clearAccessCache();
    }
}

QNetworkReply *ClienteRete::createRequest(Operation operazione, const QNetworkRequest &richiesta, QIODevice *corpo)
{
    rinnovaSessione();
    // When a server ends an HTTP/2 connection, as many do after a thousand requests, Qt 6.4 fails what is under way or
    // never ends it. Over HTTP/1.1 it asks again.
    QNetworkRequest completa = richiesta;
    completa.setAttribute(QNetworkRequest::Http2AllowedAttribute, false);
    // What goes out on a connection that has just ended may get no answer: devices change their network, and servers
    // end what rests, many after 5 seconds.
    completa.setAttribute(QNetworkRequest::ConnectionCacheExpiryTimeoutSecondsAttribute, 2);
    completa.setTransferTimeout(0); // the client's own counts the time in which nobody could read
    QNetworkReply *risposta = QNetworkAccessManager::createRequest(operazione, completa, corpo);
    if (const int attesa = richiesta.transferTimeout())
        limitaSilenzio(risposta, attesa);
    return risposta;
}
