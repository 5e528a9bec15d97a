#include "control/clienti/GestoreAllegati.h"

#include "common/HelperString.h"
#include "common/dispositivo/Properties.h"
#include "common/eccezioni/Tenta.h"
#include "common/file/HelperFile.h"
#include "common/file/ScrittoreFile.h"
#include "common/processi/Esito.h"
#include "common/testi/MCatalogo.h"
#include "control/account/GestoreAccount.h"
#include "control/account/GestoreServer.h"
#include "control/ciclo/FunzioniNative.h"
#include "control/ordini/GestoreShare.h"
#include "objects/clienti/Soggetto.h"

#include <QDir>
#include <QFile>
#include <QJsonArray>
#include <QJsonObject>
#include <QStandardPaths>

using namespace Qt::StringLiterals;

namespace {
using Campo = std::pair<QLatin1StringView, QString>;

// Android's other applications can't read the private folder, but are lent what lies in the cache.
constexpr Chiave PRESTITO = u"allegatoApp.";
QString getCartellaPrestiti()
{
    return QStandardPaths::writableLocation(QStandardPaths::CacheLocation);
}

/// Asks the attachment service. What the reading of a reply throws becomes the listener's error.
void chiedi(const QList<Campo> &campi, const ProgressListenerPtr &listener,
            const std::function<std::any(const QJsonObject &)> &leggi)
{
    QStringList chiavi;
    QStringList valori;
    for (const auto &[chiave, valore] : campi) {
        chiavi.append(chiave);
        valori.append(valore);
    }
    const auto suDati = [listener, leggi](const QJsonObject &risposta) {
        std::any dati;
        if (tenta(listener, [&] { dati = leggi(risposta); }))
            listener->setDati(dati);
    };
    GestoreServer::getRichiestaJsonGenerica(GestoreServer::getUrlAllegati(), chiavi, valori, u"allegati"_s, suDati,
                                            [listener](const Errore &errore) { listener->errore(errore); });
}

QJsonArray getLista(const QJsonObject &risposta, QLatin1StringView chiave, QLatin1StringView nome)
{
    const QJsonValue lista = risposta.value(chiave);
    if (lista.isUndefined())
        throw Errore(nome + " non ricevuti"_L1);
    if (!lista.isArray())
        throw Errore(nome + " non array"_L1);
    return lista.toArray();
}

/// The extension comes from the server: only a plain one is taken over.
QString getEstensioneSicura(const QString &nome)
{
    const QString estensione = HelperFile::getEstensione(nome);
    const bool isSemplice =
        std::ranges::all_of(estensione, [](QChar c) { return c.unicode() < 128 && c.isLetterOrNumber(); });
    return isSemplice && !estensione.isEmpty() && estensione.size() <= 40 ? estensione : u"bin"_s;
}

QString getNomeCartella(const QString &suffisso)
{
    return u"allegati"_s + HelperFile::getSuffissoPerNome(suffisso);
}

/// Where a download goes, with the last one out of the way.
QString preparaFile(const Allegato &allegato)
{
    const QString interna = getNomeCartella(GestoreAccount::getSuffisso());
    const QString cartella =
        Properties::getInstance()->isAndroid()
            ? HelperFile::getCartellaEsternaFallback(ResolverGenerico::getInstance().getNomeCartella(), interna)
            : HelperFile::getSottocartellaInterna(interna);
    const QString nome =
        "allegato_"_L1 + GestoreServer::getAziendaCorrente() + u'.' + getEstensioneSicura(allegato.nome);
    QFile file(HelperFile::getPercorsoSicuro(cartella, nome));
    if (file.exists() && !file.remove())
        throw Errore(u"File già in uso o non valido, prova a chiudere eventuali allegati già aperti ("_s + nome
                     + " - "_L1 + file.errorString() + u')');
    return file.fileName();
}

void scarica(const std::shared_ptr<Allegato> &allegato, const GestoreAllegati::FunzioneErrore &suErrore,
             const std::function<void(const QString &)> &suFile)
{
    GestoreAllegati::downloadAllegato(allegato, Esito().dati<QString>(suFile).errore(suErrore));
}
} // namespace

QStringList GestoreAllegati::getCopie(const QString &suffisso)
{
    const QDir interna(HelperFile::getCartellaInterna());
    QStringList copie{interna.filePath(getNomeCartella(suffisso))};
    for (const QDir &cartella : {interna, QDir(getCartellaPrestiti())}) {
        for (const QString &nome : cartella.entryList({u"allegato_*"_s, PRESTITO + u"*"_s}, QDir::Files))
            copie.append(cartella.filePath(nome));
    }
    return copie;
}

void GestoreAllegati::getGruppiAsincrono(const Soggetto *, const ProgressListenerPtr &listener)
{
    chiedi({{"op"_L1, u"g"_s}}, listener, [](const QJsonObject &risposta) {
        QStringList gruppi;
        for (const QJsonValue &gruppo : getLista(risposta, "g"_L1, "Gruppi"_L1))
            gruppi.append(gruppo.toVariant().toString());
        return gruppi;
    });
}

void GestoreAllegati::getAllegatiClienteAsincrono(const Soggetto *cliente, const QString &gruppo,
                                                  const ProgressListenerPtr &listener)
{
    if (!cliente || cliente->getCodice().isEmpty())
        return listener->errore(Errore(cliente ? u"Codice cliente non valido"_s : u"Cliente non selezionato"_s));
    const QString codice = cliente->getCodice();
    chiedi({{"op"_L1, u"c"_s}, {"gru"_L1, gruppo}, {"cod"_L1, codice}}, listener,
           [gruppo, codice](const QJsonObject &risposta) {
               Lista allegati;
               for (const QJsonValue &elemento : getLista(risposta, "a"_L1, "Allegati"_L1)) {
                   const auto allegato = std::make_shared<Allegato>();
                   allegato->getFromObject(elemento.toObject());
                   allegato->gruppo = gruppo;
                   allegato->cliente = codice;
                   allegati.append(allegato);
               }
               if (allegati.isEmpty())
                   throw Errore(M::m(MCatalogo::ALLEGATI_NESSUNO_GRUPPO) + u' ' + gruppo);
               return allegati;
           });
}

void GestoreAllegati::downloadAllegato(const std::shared_ptr<Allegato> &allegato, const ProgressListenerPtr &listener)
{
    tenta(listener, [&] {
        if (!allegato)
            throw Errore(u"Allegato non valido"_s);
        const bool isCliente = !allegato->cliente.isEmpty();
        const QString codice = isCliente ? allegato->cliente : allegato->articolo;
        if (codice.isEmpty())
            throw Errore(u"Codice allegato non valido"_s);
        const QString file = preparaFile(*allegato);
        chiedi({{"op"_L1, isCliente ? u"c"_s : u"a"_s},
                {"gru"_L1, allegato->gruppo},
                {"cod"_L1, codice},
                {"file"_L1, allegato->nome},
                {"hash"_L1, allegato->hash}},
               listener, [file](const QJsonObject &risposta) {
                   if (!risposta.contains("file"_L1))
                       throw Errore(u"Allegato non ricevuti"_s);
                   HelperFile::getFromBase64(risposta.value("file"_L1).toString(), file);
                   return file;
               });
    });
}

void GestoreAllegati::condividi(const std::shared_ptr<Allegato> &allegato, const FunzioneErrore &suErrore,
                                bool isEliminaDopo)
{
    scarica(allegato, suErrore, [suErrore, isEliminaDopo](const QString &file) {
        const auto concludi = [file, isEliminaDopo] {
            if (isEliminaDopo)
                QFile::remove(file);
        };
        Esito listener;
        listener.completato(concludi).errore([concludi, suErrore](const Errore &errore) {
            concludi();
            suErrore(errore);
        });
        GestoreShare::share(file, listener, HelperFile::getMime(file));
    });
}

void GestoreAllegati::apriUrl(const std::shared_ptr<Allegato> &allegato, const FunzioneErrore &suErrore)
{
    scarica(allegato, suErrore, [suErrore](const QString &file) { apriFilePDF(file, suErrore); });
}

void GestoreAllegati::apriFilePDF(const QString &file, const FunzioneErrore &suErrore)
{
    const QString estensione = HelperFile::getEstensione(file).toLower();
    try {
        QString daAprire = file;
        if (Properties::getInstance()->isAndroid() && FunzioniNative::isFileApribile(file)) {
            const QString cartella = getCartellaPrestiti();
            daAprire = HelperFile::getPercorsoSicuro(cartella, PRESTITO + estensione);
            QDir().mkpath(cartella);
            ScrittoreFile::copia(file, daAprire);
        }
        if (!FunzioniNative::apriFile(daAprire))
            throw EccezioneUtente(
                HelperString::rimpiazzaPrimo(M::m(MCatalogo::ALLEGATI_NON_APRIBILE), "[desc]"_L1, estensione));
    } catch (const std::exception &errore) {
        suErrore(Errore::da(errore));
    }
}
