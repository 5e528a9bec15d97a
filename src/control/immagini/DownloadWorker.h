#pragma once

#include "control/immagini/LavoratoreImmagini.h"

#include <memory>

class QNetworkAccessManager;
class QNetworkReply;
class ScrittoreFile;

/// Fetches pictures from web addresses into files, which appear only when they are whole. It answers 200 with the
/// file's name, 403 with its path when it can't be written, 404 with the address when that gave nothing.
class DownloadWorker : public LavoratoreImmagini
{
public:
    /// A lost answer must not hold up the pictures behind: that is how long one may take to begin, in milliseconds.
    explicit DownloadWorker(int pazienza = 15'000);
    ~DownloadWorker() override;

protected:
    bool isFatto(const Lavoro &lavoro) const override;
    QString getDettaglio(const Lavoro &lavoro) const override;
    void esegui(const Lavoro &lavoro) override;
    void interrompi() override;
    QString getAvanzamento(qint64 presi, qint64 totale) const override;

private:
    void ricevi(const Lavoro &lavoro, bool isFine);
    void chiediIlResto(const Lavoro &lavoro);
    void consegna(const Lavoro &lavoro, bool isIntera);

    const int m_pazienza;
    QNetworkAccessManager *m_cliente = nullptr;
    QNetworkReply *m_risposta = nullptr;
    std::unique_ptr<ScrittoreFile> m_file;
    QSet<QString> m_rimandati; ///< the servers whose last picture was put off
    QSet<QString> m_tagliate; ///< the addresses that are asked for once more
};
