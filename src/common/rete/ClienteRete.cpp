#include "common/rete/ClienteRete.h"

#include "common/preferenze/AnnuncioRicarica.h"

#include <QNetworkCookieJar>

#include <atomic>

namespace {
std::atomic<unsigned> s_accountChiusi;

// Not at the reload that ends a switch: by then the new account has requests under way.
[[maybe_unused]] const int s_ascoltoChiusura =
    AnnuncioRicarica::ascolta(FaseRicarica::ChiusuraAccount, [](unsigned) { ++s_accountChiusi; });
} // namespace

ClienteRete::ClienteRete(QObject *genitore) : QNetworkAccessManager(genitore), m_accountChiusi(s_accountChiusi)
{ }

QNetworkReply *ClienteRete::createRequest(Operation operazione, const QNetworkRequest &richiesta, QIODevice *corpo)
{
    if (const unsigned chiusi = s_accountChiusi; std::exchange(m_accountChiusi, chiusi) != chiusi) {
        setCookieJar(new QNetworkCookieJar);
        clearAccessCache();
    }
    // When a server ends an HTTP/2 connection, as many do after a thousand requests, Qt 6.4 fails what is under way or
    // never ends it. Over HTTP/1.1 it asks again.
    QNetworkRequest completa = richiesta;
    completa.setAttribute(QNetworkRequest::Http2AllowedAttribute, false);
    return QNetworkAccessManager::createRequest(operazione, completa, corpo);
}
