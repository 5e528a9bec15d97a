#pragma once

#include <QNetworkAccessManager>

/// An HTTP client, on any thread, whose cookies and passwords end with the account: those of one company are nothing to
/// the next.
class ClienteRete : public QNetworkAccessManager
{
public:
    explicit ClienteRete(QObject *genitore = nullptr);
    /// A client for one request: it has this one's cookies, and a connection that no other request meets.
    ClienteRete *creaSingolo();
    /// Whether a cut may look like the end of a reply that is not compressed: where only the end of the connection
    /// tells it, and in chunks, which count as whole when the connection has ended by the time that they are read.
    static bool isFineIncerta(const QNetworkReply &risposta);
    /// Whether fewer bytes have come than the reply told. The client misses the cut of one that begins before the
    /// request has gone out, as it may on a busy machine.
    static bool isTroncata(const QNetworkReply &risposta, qint64 ricevuti);

protected:
    QNetworkReply *createRequest(Operation operazione, const QNetworkRequest &richiesta, QIODevice *corpo) override;

private:
    void rinnovaSessione();

    unsigned m_accountChiusi; ///< how many had been closed when its session began
};
