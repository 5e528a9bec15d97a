#include "export/pdf/ArticoloPDF.h"

#include "common/eccezioni/Tenta.h"
#include "common/immagini/HelperImmagini.h"
#include "common/processi/Esito.h"
#include "common/rete/Trasferimento.h"
#include "control/immagini/GestoreImmaginiArticoli.h"
#include "export/pdf/FoglioOrdine.h"
#include "export/pdf/StampaVirtualePDF.h"
#include "objects/articoli/ImageDescriptor.h"

#include <QUrl>

using namespace Qt::StringLiterals;

/// One sheet on its way. Whoever it waits for keeps it alive.
class ArticoloPDF::Scheda : public std::enable_shared_from_this<Scheda>
{
public:
    Scheda(const ImageDescriptor &articolo, const QString &file, const ProgressListenerPtr &listener)
        : m_codice(articolo.getCodice()), m_descrizione(articolo.getDescrizione()), m_file(file),
          m_listener(Esito().inoltra(listener))
    { }

    void carica(const QUrl &indirizzo);

private:
    void disegna(const QImage &immagine);
    void salva();

    const QString m_codice;
    const QString m_descrizione;
    const QString m_file;
    const ProgressListenerPtr m_listener;
    const std::shared_ptr<StampaVirtuale> m_stampa = std::make_shared<StampaVirtualePDF>(50);
};

void ArticoloPDF::Scheda::carica(const QUrl &indirizzo)
{
    constexpr int ATTESA = 15'000;
    const auto io = shared_from_this();
    const auto senza = [io](const Errore &) { io->disegna({}); };
    if (!indirizzo.scheme().startsWith("http"_L1)) {
        HelperImmagini::getLoaderImmagineAsincrono(
            indirizzo.toLocalFile(),
            Esito().dati<QImage>([io](const QImage &immagine) { io->disegna(immagine); }).errore(senza));
        return;
    }
    const auto arrivata = [io](const QByteArray &byte) {
        HelperImmagini::decodifica(byte,
                                   [io](const HelperImmagini::Lettura &lettura) { io->disegna(lettura.immagine); });
    };
    Trasferimento::Riscontri riscontri;
    riscontri.stato = [](int) {};
    riscontri.progresso = [](qint64, qint64) {};
    riscontri.fine = arrivata;
    riscontri.guasto = riscontri.rifiuto = senza;
    RichiestaURL richiesta;
    richiesta.richiesta.setUrl(indirizzo);
    Trasferimento::avvia(richiesta, ATTESA, riscontri);
}

void ArticoloPDF::Scheda::disegna(const QImage &immagine)
{
    constexpr QSizeF RIQUADRO(200, 100);
    constexpr double SINISTRA = 10;
    constexpr double FONDO = 285;
    constexpr double CARATTERI_A_RIGA = 90;
    StampaVirtuale &stampa = *m_stampa;
    stampa.addPage();
    const QSizeF misure = QSizeF(immagine.size()).scaled(RIQUADRO, Qt::KeepAspectRatio);
    stampa.addImage(immagine, (StampaVirtuale::LARGHEZZA - misure.width()) / 2, 20 + stampa.getOffsetRigaY(),
                    misure.width(), misure.height());

    const auto scrivi = [&stampa](const QString &testo, double y) {
        stampa.setXY(SINISTRA, y);
        stampa.addCell(195, 4, testo, {.isRiempita = false, .isContenuta = true});
    };
    stampa.setFontSize(16);
    stampa.setGrassetto(true);
    scrivi(m_codice, 160);
    stampa.setFontSize(12);
    stampa.setGrassetto(false);
    for (double y = 163; const QString &riga : FoglioOrdine::getMultiriga(m_descrizione, CARATTERI_A_RIGA)) {
        if ((y += 6) < FONDO)
            scrivi(riga, y);
    }
    StampaVirtuale::preparaInSfondo(m_stampa, [io = shared_from_this()] { io->salva(); });
}

void ArticoloPDF::Scheda::salva()
{
    if (tenta(m_listener, [this] { m_stampa->save(m_file); }))
        m_listener->completato();
}

void ArticoloPDF::creaPDFAsincrono(const ImageDescriptor &articolo, const QString &file)
{
    QString indirizzo;
    tenta([&] { indirizzo = GestoreImmaginiArticoli::getUrlImmaginePrincipale(articolo, true); });
    std::make_shared<Scheda>(articolo, file, m_listener)->carica(QUrl(indirizzo));
}
