#include "common/rete/ClienteRete.h"

#include "common/preferenze/AnnuncioRicarica.h"

#include <QNetworkCookie>
#include <QNetworkCookieJar>
#include <QNetworkReply>
#include <QPointer>

#include <atomic>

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
    return !risposta.hasRawHeader("Content-Length") || risposta.hasRawHeader("Transfer-Encoding");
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
    return QNetworkAccessManager::createRequest(operazione, completa, corpo);
}
