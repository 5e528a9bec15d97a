#include "control/scarico/Prelievo.h"

#include "common/file/HelperFile.h"
#include "common/file/HelperXML.h"
#include "common/file/ScrittoreFile.h"
#include "common/preferenze/PreferenzeStatiche.h"
#include "common/processi/Esito.h"
#include "common/processi/Sfondo.h"
#include "common/rete/HelperURL.h"
#include "common/testi/MCatalogo.h"
#include "control/account/Decrypt.h"
#include "control/immagini/SpazioImmagini.h"

#include <QBuffer>
#include <QDateTime>
#include <QDir>
#include <QImageReader>
#include <QRegularExpression>
#include <QTimer>

#include <filesystem>

#ifdef __GLIBC__
#include <malloc.h>
#endif

using namespace Qt::StringLiterals;

namespace {
/// A reply on its way, gone with this object.
struct FileInArrivo
{
    explicit FileInArrivo(QString percorso) : percorso(std::move(percorso)) { }
    ~FileInArrivo() { QFile::remove(percorso); }
    Q_DISABLE_COPY_MOVE(FileInArrivo)

    QByteArray getInizio() const
    {
        QFile file(percorso);
        return file.open(QIODevice::ReadOnly) ? file.read(2048) : QByteArray();
    }

    const QString percorso;
    qint64 scritto = QDateTime::currentMSecsSinceEpoch();
};
using FileInArrivoPtr = std::shared_ptr<FileInArrivo>;

/// Its name says nothing of the address, which may hold a password.
QString getPercorsoProvvisorio()
{
    static quint64 numero = 0;
    QDir cartella(HelperFile::getCartellaInterna() + "/in_arrivo"_L1);
    if (numero == 0)
        cartella.removeRecursively(); // what a killed process has left
    cartella.mkpath(u"."_s);
    return cartella.filePath(QString::number(++numero));
}

/// setDati with the FileInArrivoPtr.
void ricevi(const QString &url, const std::function<QString()> &getPercorso, bool isVuotoAmmesso,
            const ProgressListenerPtr &listener, const Prelievo::Opzioni &opzioni = {})
try {
    const auto file = std::make_shared<FileInArrivo>(getPercorso());
    const auto arrivato = [=] {
        const QByteArray inizio = file->getInizio();
        if (HelperXML::isPaginaWeb(QString::fromUtf8(inizio)))
            throw Errore(M::m(M::ERRORE_DATI_NON_XML) + " ("_L1 + HelperURL::getIndirizzoMostrabile(url) + u')');
        if (!isVuotoAmmesso && inizio.trimmed().isEmpty() && QFileInfo(file->percorso).size() == inizio.size())
            throw Errore(M::m(M::HELPERURL_RISPOSTA_VUOTA));
        listener->setDati(file);
    };
    HelperURL richiesta(Esito().completato(arrivato).inoltra(listener));
    richiesta.setFunctionStatus(opzioni.stato);
    richiesta.setFunctionEta([file, chiesto = file->scritto](qint64 eta) { file->scritto = chiesto - eta; });
    richiesta.downloadFile(file->percorso, url, true, opzioni.richiesta);
} catch (const std::exception &eccezione) {
    QTimer::singleShot(0, QCoreApplication::instance(),
                       [listener, errore = Errore::da(eccezione)] { listener->errore(errore); });
}

/// Giving back the memory of a large document takes longer than a frame. The C library would keep it for the thread
/// that has parsed, and the next download is parsed by another.
void libera(const FileXML *file)
{
    const auto restituisci = [file] {
        delete file;
#ifdef __GLIBC__
        malloc_trim(0);
#endif
    };
    if (QThreadPool *pool = QThreadPool::globalInstance(); pool && (file->figli.size() > 1000 || file->articoli))
        pool->start(restituisci);
    else
        delete file;
}

FileXMLPtr analizza(QByteArray byte, qint64 scritto, Prelievo::Tipo tipo)
{
    const std::shared_ptr<FileXML> file(new FileXML, &libera);
    file->scritto = scritto;
    if (tipo == Prelievo::Tipo::Catalogo && byte.size() > ArticoliInFila::FILE_GRANDE)
        file->articoli = ArticoliInFila::estrai(byte);
    file->documento = HelperXML::analizza(std::move(byte));
    file->radice = file->documento->document_element();
    if (!file->radice)
        throw Errore(u"No document element found"_s);
    for (const ElementoXML &figlio : file->radice.children()) {
        if (figlio.type() != pugi::node_element)
            continue;
        file->figli.append(figlio);
        file->perNome[figlio.name()].append(figlio);
    }
    return file;
}

/// Parses on another thread what a function gives there.
void analizzaDietro(const std::function<QByteArray()> &leggi, qint64 scritto, Prelievo::Tipo tipo,
                    const ProgressListenerPtr &listener)
{
    const auto lavoro = [=]() -> std::pair<FileXMLPtr, Errore> {
        try {
            return {analizza(leggi(), scritto, tipo), Errore()};
        } catch (const std::exception &eccezione) {
            return {nullptr, Errore::da(eccezione)};
        }
    };
    Sfondo::esegui(lavoro, [listener](const std::pair<FileXMLPtr, Errore> &esito) {
        if (esito.first)
            listener->setDati(esito.first);
        else
            listener->errore(Errore(M::m(M::ERRORE_XML_CORROTTO) + ": "_L1 + esito.second.messaggio()));
    });
}
} // namespace

QString Prelievo::getUrl(const QString &nome)
{
    return PreferenzeStatiche::urlBase + QString(nome).replace(u'#', "%23"_L1);
}

bool Prelievo::isFalsaImmagine(const QString &nome, QByteArray inizio)
{
    static const QRegularExpression immagine(uR"(\.(jpe?g|png|gif)\z)"_s, QRegularExpression::CaseInsensitiveOption);
    QBuffer byte(&inizio);
    byte.open(QIODevice::ReadOnly);
    return nome.contains(immagine) && QImageReader::imageFormat(&byte).isEmpty(); // of any format: names lie
}

void Prelievo::xml(const QString &url, const ProgressListenerPtr &listener, const FunzioneErrore &illeggibile,
                   Tipo tipo)
{
    const auto lettura = [=] { return Esito().errore(illeggibile).inoltra(listener); };
    const auto consegna = [listener](const FileXMLPtr &file) {
        HelperXML::controllaElenco(file->radice);
        listener->setDati(file);
    };
    const auto letto = [=](const FileXMLPtr &file) {
        const QByteArrayView cifrato = file->radice.child("encryptedData").text().get();
        if (cifrato.isEmpty())
            return consegna(file);
        analizzaDietro(
            [file, cifrato, decifra = Decrypt::getDecifratore()] {
                return decifra(QByteArray::fromRawData(cifrato.data(), cifrato.size()));
            },
            file->scritto, tipo, lettura().dati<FileXMLPtr>(consegna));
    };
    const auto arrivato = [=](const FileInArrivoPtr &file) {
        analizzaDietro([file] { return HelperFile::getByteArray(file->percorso); }, file->scritto, tipo,
                       lettura().dati<FileXMLPtr>(letto));
    };
    ricevi(url, &getPercorsoProvvisorio, false, Esito().dati<FileInArrivoPtr>(arrivato).inoltra(listener));
}

void Prelievo::testo(const QString &url, const ProgressListenerPtr &listener)
{
    const auto arrivato = [listener](const FileInArrivoPtr &file) {
        listener->setDati(HelperFile::getStringaDaFile(file->percorso));
    };
    ricevi(url, &getPercorsoProvvisorio, true, Esito().dati<FileInArrivoPtr>(arrivato).inoltra(listener));
}

void Prelievo::file(const QString &url, const QString &cartella, const QString &nome,
                    const ProgressListenerPtr &listener, const Opzioni &opzioni)
{
    const auto getPercorso = [=] {
        const QString destinazione = HelperFile::getPercorsoSicuro(cartella, nome);
        QDir().mkpath(QFileInfo(destinazione).path());
        if (opzioni.isRinunciabile && !SpazioImmagini::isLibero(destinazione))
            throw Errore(M::m(MCatalogo::SYNC_IMMAGINI_SENZA_SPAZIO), ScrittoreFile::SPAZIO_ESAURITO);
        return QString(destinazione + ".in_arrivo"_L1);
    };
    const auto arrivato = [=](const FileInArrivoPtr &file) {
        if (isFalsaImmagine(nome, file->getInizio()))
            throw Errore(M::m(M::HELPERURL_ERRORE_SERVER) + " ("_L1 + HelperURL::getIndirizzoMostrabile(url) + u')');
        const QString destinazione = HelperFile::getPercorsoSicuro(cartella, nome);
        if (opzioni.controlla)
            opzioni.controlla(HelperFile::getByteArray(file->percorso));
        std::filesystem::rename(QFile(file->percorso).filesystemFileName(), QFile(destinazione).filesystemFileName());
        HelperFile::escludiDaBackup(destinazione);
        listener->completato();
    };
    ricevi(url, getPercorso, false, Esito().dati<FileInArrivoPtr>(arrivato).inoltra(listener), opzioni);
}

void Prelievo::immagine(const QString &nome, const ProgressListenerPtr &listener)
{
    file(getUrl(nome), PreferenzeStaticheCommon::cartellaImmagini, nome, listener, {.isRinunciabile = true});
}
