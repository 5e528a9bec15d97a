#include "control/immagini/GestoreImmaginiAsincrone.h"

#include "common/eccezioni/Tenta.h"
#include "common/file/HelperFile.h"
#include "common/preferenze/AnnuncioRicarica.h"
#include "common/preferenze/PreferenzeStatiche.h"
#include "control/immagini/DownloadWorker.h"
#include "control/immagini/FiloImmagini.h"
#include "control/immagini/GestoreImmaginiArticoli.h"
#include "control/immagini/ResizeWorker.h"
#include "control/scarico/Prelievo.h"
#include "control/scarico/RegoleSync.h"
#include "objects/articoli/Articolo.h"

#include <QCoreApplication>
#include <QDir>
#include <QUrl>

using namespace Qt::StringLiterals;

namespace {
using P = PreferenzeStatiche;

constexpr int LATO_ANTEPRIMA = 330;

/// "" for a name that leads out of the folder: such a picture is passed over like one that failed.
QString getPostoImmagine(const QString &cartella, const QString &nome)
{
    const bool isPossibile = !PreferenzeStaticheCommon::cartellaImmagini.isEmpty() && HelperFile::isNomeSicuro(nome);
    return isPossibile ? HelperFile::getPercorsoSicuro(cartella, nome) : QString();
}

std::unique_ptr<GestoreImmaginiAsincrone> s_coda;
} // namespace

GestoreImmaginiAsincrone &GestoreImmaginiAsincrone::getInstance()
{
    [[maybe_unused]] static const int ascolto = AnnuncioRicarica::ascolta(FaseRicarica::CodaImmagini, &suRicarica);
    // At once: a switch reads the new company's settings, which would hand on what waits, before it tells its reason.
    [[maybe_unused]] static const int chiusura = AnnuncioRicarica::ascolta(FaseRicarica::ChiusuraAccount, &suRicarica);
    if (!s_coda) {
        s_coda = std::make_unique<GestoreImmaginiAsincrone>();
        qAddPostRoutine([] { s_coda.reset(); }); // its threads can't outlive the application
    }
    return *s_coda;
}

void GestoreImmaginiAsincrone::suRicarica(unsigned motivo)
{
    if (!s_coda || motivo == P::MOTIVO_SYNC || motivo == P::MOTIVO_TIPO_DOCUMENTO)
        return;
    const std::unique_ptr<GestoreImmaginiAsincrone> vecchia = std::move(s_coda);
    if (motivo == P::MOTIVO_PREFERENZE_AZIENDA || motivo == P::MOTIVO_PREFERENZA_MANUALE
        || motivo == P::MOTIVO_CAMBIO_MODALITA)
        vecchia->passaLavori();
}

/// Hands what waits to the next queue, which looks for its folder and its server anew.
void GestoreImmaginiAsincrone::passaLavori()
{
    const QList<FiloImmagini::Lavoro> immagini = m_download ? m_download->chiudi() : QList<FiloImmagini::Lavoro>();
    QCoreApplication::sendPostedEvents(this, QEvent::MetaCall); // the last that arrived want their thumbnails
    const QList<FiloImmagini::Lavoro> anteprime = m_anteprime ? m_anteprime->chiudi() : QList<FiloImmagini::Lavoro>();
    for (const FiloImmagini::Lavoro &lavoro : immagini)
        getInstance().aggiungiImmagineDownload(lavoro.percorso, true, lavoro.sovrascrivi);
    for (const FiloImmagini::Lavoro &lavoro : anteprime)
        getInstance().aggiungiImmagineAnteprima(GestoreImmaginiArticoli::getNomeLocale(lavoro.sorgente));
}

GestoreImmaginiAsincrone::GestoreImmaginiAsincrone()
    : m_download(std::make_unique<FiloImmagini>(std::make_unique<DownloadWorker>(), this,
                                                [this](const QString &testo) { suMessaggioDownload(testo); }))
{
    preparaAnteprime();
}

GestoreImmaginiAsincrone::~GestoreImmaginiAsincrone() = default;

/// False while there is no worker to make any.
bool GestoreImmaginiAsincrone::preparaAnteprime()
{
    if (!P::isAnteprime || !m_download || PreferenzeStaticheCommon::cartellaImmagini.isEmpty())
        return false;
    if (!m_anteprime) {
        QDir().mkpath(GestoreImmaginiArticoli::getCartellaAnteprime());
        m_anteprime = std::make_unique<FiloImmagini>(std::make_unique<ResizeWorker>(LATO_ANTEPRIMA), this,
                                                     [this](const QString &testo) { suMessaggioAnteprima(testo); });
    }
    return true;
}

void GestoreImmaginiAsincrone::aggiungiImmagini(const Articolo &articolo, bool sovrascrivi)
{
    tenta([&] { aggiungiImmagini(articolo.getImmagini(), sovrascrivi); });
}

void GestoreImmaginiAsincrone::aggiungiImmagini(const Articolo::Immagini &immagini, bool sovrascrivi)
{
    aggiungiImmagineDownload(immagini.principale, true, sovrascrivi);
    for (const QString &altra : immagini.altre)
        aggiungiImmagineDownload(altra, false, sovrascrivi);
}

void GestoreImmaginiAsincrone::aggiungiImmagineDownload(const QString &percorso, bool conAnteprima, bool sovrascrivi)
{
    if (percorso.isEmpty() || !m_download)
        return;
    const QString nome = GestoreImmaginiArticoli::getNomeLocale(percorso);
    const QString file = getPostoImmagine(PreferenzeStaticheCommon::cartellaImmagini, nome);
    if (file.isEmpty())
        return;
    const QString url = GestoreImmaginiArticoli::isIndirizzoWeb(percorso) ? percorso : Prelievo::getUrl(percorso);
    m_download->aggiungi({url, file, sovrascrivi, percorso, conAnteprima});
}

void GestoreImmaginiAsincrone::aggiungiImmagineAnteprima(const QString &nome)
{
    if (nome.isEmpty() || !preparaAnteprime())
        return;
    const QString file = getPostoImmagine(PreferenzeStaticheCommon::cartellaImmagini, nome);
    if (!file.isEmpty())
        m_anteprime->aggiungi({file, getPostoImmagine(GestoreImmaginiArticoli::getCartellaAnteprime(), nome)});
}

void GestoreImmaginiAsincrone::suMessaggioDownload(const QString &messaggio)
{
    const QString dettaglio = messaggio.section(u'|', 1);
    if (messaggio.startsWith("202|"_L1)) {
        m_percentualeDownload = dettaglio.section(u'|', 0, 0).toUInt();
        m_ultimoStato = dettaglio.section(u'|', 1).replace(u'|', u'/');
    } else if (messaggio.startsWith("200|"_L1) && !dettaglio.isEmpty()) {
        aggiungiImmagineAnteprima(dettaglio);
        Q_EMIT GestoreImmaginiArticoli::getAvvisi().immagineArrivata(dettaglio);
    } else if (messaggio.startsWith("304|"_L1)) {
        for (const QString &nome : dettaglio.split(u'/'))
            aggiungiImmagineAnteprima(nome);
    }
}

void GestoreImmaginiAsincrone::suMessaggioAnteprima(const QString &messaggio)
{
    const QString dettaglio = messaggio.section(u'|', 1);
    if (messaggio.startsWith("202|"_L1))
        m_percentualeAnteprime = dettaglio.toUInt();
    else if (messaggio.startsWith("200|"_L1) && !dettaglio.isEmpty())
        Q_EMIT GestoreImmaginiArticoli::getAvvisi().immagineArrivata(QUrl(dettaglio).fileName());
}

uint GestoreImmaginiAsincrone::getPercentuale()
{
    if (!m_download)
        return 0;
    m_download->chiediPercentuale();
    uint percentuale = m_percentualeDownload;
    if (preparaAnteprime()) {
        m_anteprime->chiediPercentuale();
        percentuale = std::min(percentuale, m_percentualeAnteprime);
    }
    if (percentuale == 100)
        RegoleSync::notificaFineSyncImmagini();
    return percentuale;
}

void GestoreImmaginiAsincrone::chiudi()
{
    m_download.reset();
    m_anteprime.reset();
}
