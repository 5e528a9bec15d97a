#pragma once

#include "objects/articoli/Articolo.h"

#include <QObject>

class FiloImmagini;

/// The queue that fetches pictures from the company's folder and makes their thumbnails, each on a thread of its own,
/// while a download and the user go on. A picture that fails stays missing until it is queued again.
class GestoreImmaginiAsincrone : public QObject
{
public:
    /// Don't keep it: most reloads of the settings replace the queue.
    static GestoreImmaginiAsincrone &getInstance();
    GestoreImmaginiAsincrone();
    ~GestoreImmaginiAsincrone() override;

    void aggiungiImmagini(const Articolo::Immagini &immagini, bool sovrascrivi = false);
    /// The same for the record. Never throws.
    void aggiungiImmagini(const Articolo &articolo, bool sovrascrivi = false);
    /// A path in the company's folder, or a whole address. A picture that is there is fetched again only when it is to
    /// be overwritten; else it gets its thumbnail, if that is asked for.
    void aggiungiImmagineDownload(const QString &percorso, bool conAnteprima, bool sovrascrivi = false);
    /// For a file of the picture folder whose thumbnail is missing or older than it.
    void aggiungiImmagineAnteprima(const QString &nome);

    /// What the slower worker answered to the call before this one. At 100 the download is told.
    uint getPercentuale();
    QString getUltimoStatoDownload() const { return m_ultimoStato; } ///< "12/300"
    /// The queue reports nothing to it: it is asked.
    void setListener(const ProgressListenerPtr &listener) { m_listener = listener; }
    /// Stops both workers and drops what waits.
    void chiudi();

private:
    static void suRicarica(unsigned motivo);
    void passaLavori();
    bool preparaAnteprime();
    void suMessaggioDownload(const QString &messaggio);
    void suMessaggioAnteprima(const QString &messaggio);

    std::unique_ptr<FiloImmagini> m_download;
    std::unique_ptr<FiloImmagini> m_anteprime;
    uint m_percentualeDownload = 0;
    uint m_percentualeAnteprime = 0;
    QString m_ultimoStato = QStringLiteral("");
    ProgressListenerPtr m_listener;
};
