// 200 orders of 30 lines, each with its PDF and two export files, to a local server: beside the making of those files
// alone and the pause between two orders. Then one order with a photo of 10 MB, for the longest turn of the event loop.
#include "CasaProva.h"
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
    return double(memoria.uordblks + memoria.hblkhd) / 1e6;
}

static double getMillisecondiCPU()
{
    timespec tempo;
    clock_gettime(CLOCK_THREAD_CPUTIME_ID, &tempo);
    return double(tempo.tv_sec) * 1e3 + double(tempo.tv_nsec) / 1e6;
}

/// On a thread of its own, so that its work is not counted as the application's.
class ServerAParte : public QThread
{
public:
    ServerAParte()
    {
        start();
        m_pronto.acquire();
    }
    ~ServerAParte() override
    {
        quit();
        wait();
    }
    QString url;

private:
    void run() override
    {
        ServerProva server;
        server.setGestore(BancoInvio::ORDINI, [&server](const auto &) -> ServerProva::Risposta {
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
        diario->attendi();
        for (const auto &fornitore : CicloInvioProva::getInstance().getFornitoriFile())
            fornitore->esporta(ordine, cartella + fornitore->getNomeFile(ordine));
    }
}

static void attendiInvio(DiarioProva &diario)
{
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
        banco.ordine([&righe](Ordine &ordine) { ordine.sostituisciRighe(righe); });
    }
    QElapsedTimer orologio;
    orologio.start();
    scriviSoloFile();
    const double minimo = double(orologio.restart()) / ORDINI + PAUSA;

    QList<double> memoria;
    const double cpu = getMillisecondiCPU();
    banco.avvia()->suRiga = [&memoria](const QString &) { memoria += getMegabyte(); };
    attendiInvio(*banco.diario);
    const double durata = double(orologio.elapsed()) / ORDINI;
    printf("an order: %.1f ms (%.1f of CPU); its files and the pause alone: %.1f ms; ratio %.2f\n", durata,
           (getMillisecondiCPU() - cpu) / ORDINI, minimo, durata / minimo);
    printf("memory after 20, 100 and 200 orders: %.1f, %.1f, %.1f MB\n", memoria[19], memoria[99], memoria[199]);
}

static void misuraFoto(BancoInvio &banco)
{
    const auto ordine = banco.ordine([](Ordine &nuovo) { nuovo.getVisita()->setAcconto(1); });
    QList<quint32> foto(10'000'000 / sizeof(quint32));
    QRandomGenerator::global()->fillRange(foto.data(), foto.size());
    HelperFile::scriviByteSuFile(ordine->getVisita()->getFileAllegatoForzato(u"jpg"_s),
                                 QByteArray(reinterpret_cast<const char *>(foto.data()), 10'000'000));
    QElapsedTimer totale, turno;
    qint64 massimo = 0;
    double cpu = getMillisecondiCPU(), massimoCPU = 0;
    QTimer battito;
    battito.callOnTimeout([&] {
        massimo = std::max(massimo, turno.restart());
        massimoCPU = std::max(massimoCPU, getMillisecondiCPU() - cpu);
        cpu = getMillisecondiCPU();
    });
    battito.start(1);
    totale.start();
    turno.start();
    attendiInvio(*banco.avvia());
    printf("with a photo of 10 MB: %lld ms; longest turn %lld ms (%.1f of CPU)\n", totale.elapsed(), massimo,
           massimoCPU);
}

int main(int argc, char **argv)
{
    const CasaProva casa;
    disegnaInMemoria();
    const QGuiApplication applicazione(argc, argv);
    const ServerAParte server;
    BancoInvio banco("INVIA_ORDINE_DANEA=1 INVIO_ALLEGA_VISITA=1 URL_INVIO_HTTP2="_L1 + server.url);
    misuraOrdini(banco);
    misuraFoto(banco);
}
