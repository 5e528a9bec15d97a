// The picture queue: thumbnails of large photos beside a bare reader that scales, and many pictures from a local server
// beside bare requests that are written one after the other.
#include "CasaProva.h"
#include "Misura.h"
#include "ServerProva.h"
#include "common/file/HelperFile.h"
#include "common/immagini/HelperImmagini.h"
#include "common/preferenze/PreferenzeStatiche.h"
#include "control/immagini/GestoreImmaginiArticoli.h"
#include "control/immagini/GestoreImmaginiAsincrone.h"

#include <QEventLoop>
#include <QGuiApplication>
#include <QImageReader>
#include <QNetworkAccessManager>
#include <QNetworkReply>
#include <QRandomGenerator>

using namespace Qt::StringLiterals;

namespace {
constexpr int FOTO = 20;
constexpr int IMMAGINI = 1000;

QByteArray getFoto(const QSize &misura)
{
    // Noise at a quarter of the size, smoothly enlarged, gives the JPEG coder detail to work on
    // without being pure noise. RGB32 has four bytes to a pixel, hence the division, and the fixed
    // seed makes the same picture in every run.
    QImage grana(misura / 4, QImage::Format_RGB32);
    QRandomGenerator(1).fillRange(reinterpret_cast<quint32 *>(grana.bits()), grana.sizeInBytes() / 4);
    return HelperImmagini::getByteJpeg(grana.scaled(misura, Qt::IgnoreAspectRatio, Qt::SmoothTransformation), 85);
}

QString getFile(const QString &nome)
{
    // The queue gets its photos by name alone, so they have to lie in this folder; the bare side
    // writes here as well.
    return PreferenzeStaticheCommon::cartellaImmagini + u'/' + nome;
}

/// Milliseconds a piece, until the queue has written them all.
double misuraCoda(int quante, const std::function<void(int)> &accoda)
{
    QEventLoop attesa;
    int arrivate = 0;
    // With attesa as its context the connection ends when this function returns, before the
    // captured counter is gone. One notice is expected for each piece: with fewer the loop would
    // not end.
    QObject::connect(&GestoreImmaginiArticoli::getAvvisi(), &GestoreImmaginiArticoli::immagineArrivata, &attesa, [&] {
        if (++arrivate == quante)
            attesa.quit();
    });
    const double tempo = cronometra([&] {
        for (int numero = 0; numero < quante; ++numero)
            accoda(numero);
        // The last notice has to arrive while this runs, since a quit() before exec() has no
        // effect.
        attesa.exec();
    });
    return tempo / quante;
}

void confronta(const char *nome, int quante, double volte, const std::function<void(int)> &accoda,
               const std::function<void(int)> &nudo)
{
    const Battito battito;
    const double nostro = misuraCoda(quante, accoda);
    // Read before the bare side starts, which blocks the thread and would otherwise count as the
    // queue's longest turn.
    const double turno = battito.getTurnoMassimo();
    const double base = cronometra([&] {
        for (int numero = 0; numero < quante; ++numero)
            nudo(numero);
    });
    Cifra(nome, nostro).accanto("bare", base / quante).entroVolte(volte);
    Cifra("  longest turn", turno).entro(TURNO);
}
} // namespace

int main(int argc, char **argv)
{
    const CasaProva casa;
    const QGuiApplication applicazione(argc, argv);
    PreferenzeStatiche::inizializza(PreferenzeStatiche::MOTIVO_AVVIO_APPLICAZIONE);
    GestoreImmaginiAsincrone &coda = GestoreImmaginiAsincrone::getInstance();

    // Encoded once and written under 20 names, so the queue gets 20 different files with equal
    // work in each.
    const QByteArray foto = getFoto({4000, 3000});
    for (int numero = 0; numero < FOTO; ++numero)
        HelperFile::scriviByteSuFile(getFile(u"foto%1.jpg"_s.arg(numero)), foto);
    confronta(
        "a thumbnail of 12 megapixels", FOTO, 1.2,
        [&](int numero) { coda.aggiungiImmagineAnteprima(u"foto%1.jpg"_s.arg(numero)); },
        [](int numero) {
            QImageReader lettore(getFile(u"foto%1.jpg"_s.arg(numero)));
            // 4000 by 3000 brought to a width of 330 gives a height of 247.5, cut to 247. Set
            // before read(), the size lets the JPEG decoder scale while it decodes.
            lettore.setScaledSize({330, 247});
            lettore.read().save(getFile(u"nuda.jpg"_s), "jpeg", 70);
        });

    ServerProva server;
    const QByteArray piccola = getFoto({400, 300});
    for (int numero = 0; numero < IMMAGINI; ++numero)
        server.setRisposta(u"/%1.jpg"_s.arg(numero), {piccola});
    // Changed only after the photos are measured, so it holds for the downloads and not for the
    // thumbnails.
    PreferenzeStatiche::isAnteprime = false;
    QNetworkAccessManager cliente;
    confronta(
        "one of 1,000 pictures from a local server", IMMAGINI, 1.2,
        [&](int numero) { coda.aggiungiImmagineDownload(server.url(u"/%1.jpg"_s.arg(numero)), true); },
        [&](int numero) {
            const std::unique_ptr<QNetworkReply> risposta(
                cliente.get(QNetworkRequest(QUrl(server.url(u"/%1.jpg"_s.arg(numero))))));
            QEventLoop attesa;
            QObject::connect(risposta.get(), &QNetworkReply::finished, &attesa, &QEventLoop::quit);
            // One request at a time: the next starts when this one has finished and its file is
            // written. The reply is deleted at the end of each round.
            attesa.exec();
            HelperFile::scriviByteSuFile(getFile(u"nuda%1.jpg"_s.arg(numero)), risposta->readAll());
        });
}
