#include "control/immagini/DownloadWorker.h"

#include "common/file/HelperFile.h"
#include "common/file/HelperXML.h"
#include "common/file/ScrittoreFile.h"
#include "common/rete/ClienteRete.h"
#include "control/immagini/SpazioImmagini.h"
#include "control/scarico/Prelievo.h"

#include <QFileInfo>
#include <QNetworkReply>
#include <QTimer>

using namespace Qt::StringLiterals;

namespace {
constexpr int SILENZIO_MASSIMO = 60'000; // ms
constexpr qint64 BYTE_DI_INIZIO = 2048; // enough to tell a web page
constexpr qint64 BYTE_IN_MEMORIA = 1 << 20;
constexpr qint64 BYTE_MASSIMI = qint64(512) << 20; // an endless answer would fill the device
} // namespace

DownloadWorker::DownloadWorker(int pazienza) : m_pazienza(pazienza)
{ }

DownloadWorker::~DownloadWorker()
{
    DownloadWorker::interrompi();
}

bool DownloadWorker::isFatto(const Lavoro &lavoro) const
{
    return QFileInfo::exists(lavoro.destinazione);
}

QString DownloadWorker::getDettaglio(const Lavoro &lavoro) const
{
    return QFileInfo(lavoro.destinazione).fileName();
}

QString DownloadWorker::getAvanzamento(qint64 presi, qint64 totale) const
{
    return totale == 0 ? u"|0"_s : u"|%1|%2"_s.arg(presi).arg(totale);
}

void DownloadWorker::esegui(const Lavoro &lavoro)
{
    // The client would read local files, too.
    const QUrl url(lavoro.sorgente);
    if (url.scheme() != "http"_L1 && url.scheme() != "https"_L1)
        return concludi(404, lavoro.sorgente);
    if (!SpazioImmagini::isLibero(lavoro.destinazione))
        return concludi(403, lavoro.destinazione);
    if (!m_cliente)
        m_cliente = new ClienteRete(this); // here, on the worker's thread
    QNetworkRequest richiesta(url);
    richiesta.setTransferTimeout(SILENZIO_MASSIMO);
    richiesta.setRawHeader("Accept-Encoding", "identity"); // a packed answer that is cut short passes for whole
    m_risposta = m_cliente->get(richiesta);
    m_risposta->setReadBufferSize(BYTE_IN_MEMORIA);
    const int pazienza = m_rimandati.remove(url.host()) ? SILENZIO_MASSIMO : m_pazienza; // it may only be slow
    QTimer::singleShot(pazienza, m_risposta, [risposta = m_risposta] {
        if (!risposta->attribute(QNetworkRequest::HttpStatusCodeAttribute).isValid())
            risposta->abort();
    });
    connect(m_risposta, &QNetworkReply::readyRead, this, [this, lavoro] { ricevi(lavoro, false); });
    connect(m_risposta, &QNetworkReply::finished, this, [this, lavoro] { ricevi(lavoro, true); });
}

void DownloadWorker::ricevi(const Lavoro &lavoro, bool isFine)
{
    if (!m_file && !isFine && m_risposta->bytesAvailable() < BYTE_DI_INIZIO)
        return;
    // Else a second without a network, or a server that grants so many requests a second, would cost all that follow.
    constexpr int NON_ORA[] = {0, 429, 503}; // no answer at all, too many requests, no service
    const int stato = m_risposta->attribute(QNetworkRequest::HttpStatusCodeAttribute).toInt();
    if (std::ranges::count(NON_ORA, stato) > 0) {
        if (rimanda(stato != 0))
            m_rimandati.insert(QUrl(lavoro.sorgente).host());
        return;
    }
    const bool isImmagine = stato / 100 == 2;
    const QByteArray inizio = m_file ? QByteArray() : m_risposta->peek(BYTE_DI_INIZIO);
    const bool isPaginaWeb = HelperXML::isPaginaWeb(QString::fromUtf8(inizio));
    // The login page of a network says nothing of the server, for which others may wait.
    if (!isImmagine || !isPaginaWeb)
        raggiunto();
    // The signal goes while a picture comes; a server that always cuts it must not send it again and again.
    if (isFine && isImmagine && m_risposta->error() != QNetworkReply::NoError && !m_tagliate.remove(lavoro.sorgente)) {
        m_tagliate.insert(lavoro.sorgente);
        rimanda(true);
        return;
    }
    const QByteArray byte = m_risposta->readAll();
    // It would stay in the picture's place for good.
    if (isPaginaWeb || (!m_file && Prelievo::isFalsaImmagine(lavoro.destinazione, inizio)))
        return concludi(404, lavoro.sorgente);
    try {
        if (isImmagine && !byte.isEmpty()) {
            if (!m_file)
                m_file = std::make_unique<ScrittoreFile>(lavoro.destinazione);
            m_file->scrivi(byte);
        }
        if (!isFine && (!m_file || (m_file->size() <= BYTE_MASSIMI && SpazioImmagini::isLibero(lavoro.destinazione))))
            return;
    } catch (const std::exception &) {
        return concludi(403, lavoro.destinazione);
    }
    const bool isScritta = isFine && isImmagine && m_file && m_risposta->error() == QNetworkReply::NoError
                           && !ClienteRete::isTroncata(*m_risposta, m_file->size());
    if (isScritta && ClienteRete::isFineIncerta(*m_risposta))
        chiediIlResto(lavoro);
    else
        consegna(lavoro, isScritta);
}

/// A picture that was cut would stay so. A server that has no more of it refuses, and one that can't send a part sends
/// it all again.
void DownloadWorker::chiediIlResto(const Lavoro &lavoro)
{
    constexpr int OLTRE_LA_FINE = 416;
    QNetworkRequest richiesta = m_risposta->request();
    richiesta.setTransferTimeout(SILENZIO_MASSIMO); // which the client has taken out
    richiesta.setRawHeader("Range", "bytes=" + QByteArray::number(m_file->size()) + '-');
    m_risposta->disconnect(this);
    m_risposta->deleteLater();
    m_risposta = m_cliente->get(richiesta);
    const auto ricevuti = std::make_shared<qint64>(0);
    const auto conta = [this, ricevuti] { *ricevuti += m_risposta->readAll().size(); };
    connect(m_risposta, &QNetworkReply::readyRead, this, conta);
    connect(m_risposta, &QNetworkReply::finished, this, [=, this] {
        conta();
        const int stato = m_risposta->attribute(QNetworkRequest::HttpStatusCodeAttribute).toInt();
        const bool isRipetuta = stato == 200 && m_risposta->error() == QNetworkReply::NoError;
        consegna(lavoro, stato == OLTRE_LA_FINE || (isRipetuta && *ricevuti == m_file->size()));
    });
}

void DownloadWorker::consegna(const Lavoro &lavoro, bool isIntera)
{
    if (!isIntera)
        return concludi(404, lavoro.sorgente);
    try {
        m_file->conferma();
        HelperFile::escludiDaBackup(lavoro.destinazione);
    } catch (const std::exception &) {
        return concludi(403, lavoro.destinazione);
    }
    riuscito();
}

void DownloadWorker::interrompi()
{
    m_file.reset();
    if (QNetworkReply *risposta = std::exchange(m_risposta, nullptr)) {
        risposta->disconnect(this);
        if (risposta->isRunning())
            risposta->abort();
        risposta->deleteLater();
    }
}
