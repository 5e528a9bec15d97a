// 200 orders of 30 lines, each with its PDF and two export files, to a local server: beside the making of those files
// alone and the pause between two orders. Then one order with a photo of 10 MB, for the longest turn of the event loop.
#include "CasaProva.h"
#include "Misura.h"
#include "common/processi/Esito.h"
#include "control/ciclo/FornitoreFile.h"
#include "invio/BancoInvio.h"
#include "objects/ordini/RigaOrdine.h"

#include <QGuiApplication>
#include <QRandomGenerator>
#include <QSemaphore>
#include <QThread>
#include <QTimer>

#include <malloc.h>

using namespace Qt::StringLiterals;

static constexpr int ORDINI = 200;
static constexpr int RIGHE = 30;
static constexpr int PAUSA = 20;

static double getMegabyte()
{
    const struct mallinfo2 memoria = mallinfo2();
    // Bytes in use on the heap and in blocks mapped on their own. What the allocator keeps after a
    // free is left out, so growth means memory still held.
    return double(memoria.uordblks + memoria.hblkhd) / 1e6;
}

/// On a thread of its own, so that its work is not counted as the application's.
class ServerAParte : public QThread
{
public:
    ServerAParte()
    {
        start();
        // Waits until run() has set the address, so url can be read without a lock once the object
        // exists.
        m_pronto.acquire();
    }
    ~ServerAParte() override
    {
        // A QThread must not be destroyed while it runs: its event loop is ended first, then the
        // thread is awaited.
        quit();
        wait();
    }
    QString url;

private:
    void run() override
    {
        // Made inside run() so that it belongs to this thread and is served by the event loop
        // below.
        ServerProva server;
        server.setGestore(BancoInvio::ORDINI, [&server](const auto &) -> ServerProva::Risposta {
            // Put off until the handler has returned, as the current request is still in use.
            // Without the clearing, 200 orders with their files would pile up and swell the memory
            // figure.
            QTimer::singleShot(0, [&server] { server.richieste.clear(); });
            return {.corpo = BancoInvio::ACCETTATO};
        });
        url = server.url(BancoInvio::ORDINI);
        m_pronto.release();
        exec();
    }
    QSemaphore m_pronto;
};

static void scriviSoloFile()
{
    const QString cartella = HelperFile::getCartellaInterna() + u'/';
    for (const std::shared_ptr<Ordine> &ordine : Ordini::getOrdiniDaInviare()) {
        const auto diario = std::make_shared<DiarioProva>();
        OrdinePDF::crea(ordine, cartella + "ordine.pdf"_L1, false, diario);
        // The PDF has to be finished before the export files are begun, so that the work of one
        // order does not overlap with the next.
        diario->attendi();
        for (const auto &fornitore : CicloInvioProva::getInstance().getFornitoriFile())
            fornitore->esporta(ordine, cartella + fornitore->getNomeFile(ordine));
    }
}

static void attendiInvio(DiarioProva &diario)
{
    // A failed sending ends the program, since its time would be no measure of anything.
    if (const QString errore = diario.attendi(); !errore.isEmpty())
        qFatal("%s", qPrintable(errore));
}

static void misuraOrdini(BancoInvio &banco)
{
    ListaDi<Articolo> articoli;
    for (int i = 0; i < RIGHE; ++i)
        articoli += OrdineProva::articolo(u"A%1"_s.arg(i), 10 + i);
    for (int i = 0; i < ORDINI; ++i) {
        ListaDi<RigaOrdine> righe;
        for (const auto &articolo : articoli)
            righe += OrdineProva::riga(articolo, 3);
        banco.ordine([&righe](Ordine &ordine) { ordine.setRighe(righe); });
    }
    QElapsedTimer orologio;
    orologio.start();
    scriviSoloFile();
    // restart() also begins the timing of the sending. If the files of 200 orders take 3,000 ms,
    // the least for one is 15 + 20 = 35 ms.
    const double minimo = double(orologio.restart()) / ORDINI + PAUSA;

    QList<double> memoria;
    // One reading for each line that is reported; the indexes 19 and 199 below need at least 200
    // of them.
    banco.avvia()->suRiga = [&memoria](const QString &) { memoria += getMegabyte(); };
    attendiInvio(*banco.diario);
    const double durata = double(orologio.elapsed()) / ORDINI;
    Cifra("one of 200 orders sent", durata).accanto("its files and the pause", minimo);
    Cifra("  memory after all", memoria[199], "MB").accanto("after 20", memoria[19]);
}

static void misuraFoto(BancoInvio &banco)
{
    const auto ordine = banco.ordine([](Ordine &nuovo) { nuovo.getVisita()->setAcconto(1); });
    // 2,500,000 random words make 10 MB that no compression can shrink. It is a picture in name
    // only.
    QList<quint32> foto(10'000'000 / sizeof(quint32));
    QRandomGenerator::global()->fillRange(foto.data(), foto.size());
    HelperFile::scriviByteSuFile(ordine->getVisita()->getFileAllegatoForzato(u"jpg"_s),
                                 QByteArray(reinterpret_cast<const char *>(foto.data()), 10'000'000));
    // Started after the file is written, so that this preparation does not count as a long turn.
    const Battito battito;
    Cifra("an order with a photo of 10 MB", cronometra([&] { attendiInvio(*banco.avvia()); }));
    Cifra("  longest turn", battito.getTurnoMassimo()).entro(TURNO);
}

int main(int argc, char **argv)
{
    const CasaProva casa;
    disegnaInMemoria();
    const QGuiApplication applicazione(argc, argv);
    // Declared before the bench, so it is destroyed after it and answers for as long as the bench
    // exists.
    const ServerAParte server;
    BancoInvio banco("INVIA_ORDINE_DANEA=1 INVIO_ALLEGA_VISITA=1 URL_INVIO_HTTP2="_L1 + server.url);
    misuraOrdini(banco);
    misuraFoto(banco);
}
