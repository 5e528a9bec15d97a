#include "backup/GestoreDrive.h"

#include "common/eccezioni/Tenta.h"
#include "common/preferenze/HelperCrypto.h"
#include "common/preferenze/Segreti.h"
#include "common/processi/Esito.h"
#include "common/rete/HelperJSON.h"
#include "common/rete/HelperURL.h"
#include "common/testi/M.h"

#include <QJsonArray>
#include <QJsonDocument>

using namespace Qt::StringLiterals;

namespace {
constexpr int TOKEN_RIFIUTATO = 401;

RichiestaURL getRichiestaDrive(const QByteArray &percorso)
{
    return {QNetworkRequest(QUrl::fromEncoded(QString(GestoreDrive::URL_API).toUtf8() + percorso)), {}, {}};
}

/// A text as a query of the drive quotes it.
QString getLetterale(QString testo)
{
    return u'\'' + testo.replace(u'\\', uR"(\\)"_s).replace(u'\'', uR"(\')"_s) + u'\'';
}

QByteArray getJSON(const QJsonObject &oggetto)
{
    return QJsonDocument(oggetto).toJson(QJsonDocument::Compact);
}

/// The drive's own words for a failure, such as that it is full; "" when it has none.
QString getRagione(const QByteArray &risposta)
{
    constexpr int LUNGHEZZA_MASSIMA = 300;
    const QJsonDocument documento = QJsonDocument::fromJson(risposta);
    return Segreti::maschera(documento[u"error"][u"message"].toString().simplified().left(LUNGHEZZA_MASSIMA));
}

/// An error of the disk has a number too.
bool isStatoHTTP(const Errore &errore)
{
    return errore.numero() >= 100 && errore.numero() <= 999;
}

Errore getErroreDrive(QStringView chiave, const Errore &errore)
{
    const QString numero = isStatoHTTP(errore) ? QString::number(errore.numero()) + u' ' : QString();
    return Errore(M::m(chiave).trimmed() + ": "_L1 + numero + errore.messaggio(), errore.numero());
}
} // namespace

/// A search, with what its pages have given so far.
struct GestoreDrive::Ricerca
{
    TipoRicerca tipo;
    QString nome;
    QString condizione;
    QStringList pagine = {}; ///< their tokens; the last one is asked next
    QList<FileId> trovati = {};

    bool isCercato(const QString &titolo) const
    {
        return nome.isEmpty() || (tipo == TIPORICERCAUGUALE ? titolo == nome : titolo.contains(nome));
    }
};

GestoreDrive::GestoreDrive() : m_listener(Esito())
{
    impostaAPI({});
}

void GestoreDrive::impostaAPI(const AccessoDrive::Parametri &parametri)
{
    m_accesso = std::make_unique<AccessoDrive>(parametri);
}

void GestoreDrive::inizializza()
{
    const ProgressListenerPtr listener = m_listener;
    tenta(listener, [&] { m_accesso->accedi(listener); });
}

void GestoreDrive::cercaFile(TipoRicerca tipoRicerca, const QString &nome, const QString &idCartella)
{
    const QString dentro = idCartella.isEmpty() ? QString() : " and "_L1 + getLetterale(idCartella) + " in parents"_L1;
    elenca({tipoRicerca, nome, dentro}, m_listener);
}

void GestoreDrive::cercaCartella(const QString &nome)
{
    elenca({TIPORICERCAUGUALE, nome,
            " and mimeType = "_L1 + getLetterale(MIMETYPECARTELLA) + " and title = "_L1 + getLetterale(nome)},
           m_listener);
}

void GestoreDrive::elenca(Ricerca ricerca, const ProgressListenerPtr &listener)
{
    QByteArray percorso = "/drive/v2/files?q=" + QUrl::toPercentEncoding("trashed = false"_L1 + ricerca.condizione);
    if (!ricerca.pagine.isEmpty())
        percorso += "&pageToken=" + QUrl::toPercentEncoding(ricerca.pagine.last());
    chiediOggetto(getRichiestaDrive(percorso), listener, [=, this](const QJsonObject &pagina) mutable {
        for (const QJsonValue &file : pagina.value(u"items").toArray()) {
            if (const QString titolo = file[u"title"].toString(); ricerca.isCercato(titolo))
                ricerca.trovati.append({file[u"id"].toString(), titolo});
        }
        const QString prossima = pagina.value(u"nextPageToken").toString();
        if (prossima.isEmpty() || ricerca.pagine.contains(prossima))
            return listener->setDati(ricerca.trovati);
        ricerca.pagine.append(prossima);
        elenca(ricerca, listener);
    });
}

void GestoreDrive::creaCartella(const QString &nomeCartella)
{
    RichiestaURL richiesta = getRichiestaDrive("/drive/v2/files");
    richiesta.richiesta.setRawHeader("Content-Type", "application/json");
    richiesta.corpo = getJSON({{u"title"_s, nomeCartella}, {u"mimeType"_s, QString(MIMETYPECARTELLA)}});
    richiesta.isConsegna = true;
    chiediOggetto(richiesta, m_listener, [listener = m_listener](const QJsonObject &) { listener->completato(); });
}

void GestoreDrive::uploadFile(const QString &file, const QString &titoloDestinazione, const QString &idParent,
                              const QString &mimeType)
{
    const ProgressListenerPtr esito =
        Esito(this)
            .dati<QString>([listener = m_listener](const QString &risposta) {
                if (!HelperJSON::getObjectDaString(risposta).contains(u"id"))
                    throw Errore(M::m(M::HELPERURL_RISPOSTA_VUOTA));
                listener->completato();
            })
            .errore([listener = m_listener](const Errore &errore) {
                const QString inizio = isStatoHTTP(errore)
                                           ? u"onUploadError error code: %1 - error message: "_s.arg(errore.numero())
                                           : u"onUploadError\n: "_s;
                listener->errore(Errore(inizio + errore.messaggio(), errore.numero()));
            });
    tenta(esito, [&] {
        const QByteArray confine = HelperCrypto::getCasuali(24).toHex();
        CorpoRichiesta corpo("--" + confine + "\r\nContent-Type: application/json; charset=UTF-8\r\n\r\n"
                             + getJSON({{u"title"_s, titoloDestinazione},
                                        {u"description"_s, titoloDestinazione},
                                        {u"mimeType"_s, mimeType},
                                        {u"parents"_s, QJsonArray{QJsonObject{{u"id"_s, idParent}}}}})
                             + "\r\n--" + confine + "\r\nContent-Type: " + mimeType.toLatin1() + "\r\n\r\n");
        corpo.aggiungiFile(file);
        corpo.aggiungi("\r\n--" + confine + "--\r\n");
        RichiestaURL richiesta = getRichiestaDrive("/upload/drive/v2/files?uploadType=multipart");
        richiesta.richiesta.setRawHeader("Content-Type", "multipart/related; boundary=" + confine);
        richiesta.corpo = corpo;
        richiesta.isConsegna = true;
        chiedi(richiesta, {}, esito);
    });
}

void GestoreDrive::downloadFile(const QString &fileLocale, const QString &id)
{
    chiediOggetto(getRichiestaDrive("/drive/v2/files/" + QUrl::toPercentEncoding(id)), m_listener,
                  [=, this, listener = m_listener](const QJsonObject &descrizione) {
                      scarica(fileLocale, descrizione, listener);
                  });
}

void GestoreDrive::scarica(const QString &fileLocale, const QJsonObject &descrizione,
                           const ProgressListenerPtr &listener)
{
    // A document of the drive's own has no address. The token goes nowhere in the clear, but to the service itself.
    const QUrl indirizzo(descrizione.value(u"downloadUrl").toString());
    if (indirizzo.scheme() != "https"_L1 && !QUrl(URL_API).isParentOf(indirizzo))
        return listener->errore(Errore(M::m(M::GESTOREDRIVE_ERRORE_INFO_FILE)));
    listener->info(M::m(M::GESTOREDRIVE_METADATA_OK) + u' ' + descrizione.value(u"fileSize").toVariant().toString()
                   + " id "_L1 + descrizione.value(u"id").toString());
    chiedi({QNetworkRequest(indirizzo), {}, {}}, fileLocale,
           Esito(this).inoltra(listener).errore([listener](const Errore &errore) {
               listener->errore(getErroreDrive(HelperURL::isDellaRete(errore) ? M::GESTOREDRIVE_ERRORE_DOWNLOAD_FILE
                                                                              : M::GESTOREDRIVE_ERRORE_SCRITTURA_FILE,
                                               errore));
           }));
}

void GestoreDrive::chiediOggetto(const RichiestaURL &richiesta, const ProgressListenerPtr &listener,
                                 const std::function<void(const QJsonObject &)> &seguito)
{
    chiedi(richiesta, {},
           Esito(this)
               .dati<QString>([=](const QString &testo) {
                   // The page of a hotel's network is not an empty drive.
                   const QJsonDocument risposta = QJsonDocument::fromJson(testo.toUtf8());
                   if (!risposta.isObject())
                       throw Errore(M::m(M::HELPERURL_RISPOSTA_VUOTA));
                   tenta(listener, [&] { seguito(risposta.object()); });
               })
               .errore([listener](const Errore &errore) {
                   listener->errore(getErroreDrive(M::GESTOREDRIVE_ERRORE_API, errore));
               }));
}

void GestoreDrive::chiedi(RichiestaURL richiesta, const QString &file, const ProgressListenerPtr &listener,
                          bool isRinnovato)
{
    const auto rinnova = [=, this] {
        m_accesso->rinnova(
            Esito(this).inoltra(listener).completato([=, this] { chiedi(richiesta, file, listener, true); }));
    };
    if (!isRinnovato && AccessoDrive::isScaduto())
        return rinnova();

    const auto ragione = std::make_shared<QString>();
    HelperURL rete(Esito(this).inoltra(listener).errore([=](const Errore &errore) {
        if (errore.numero() == TOKEN_RIFIUTATO && !isRinnovato)
            rinnova();
        else
            listener->errore(ragione->isEmpty() ? errore : Errore(*ragione, errore.numero()));
    }));
    rete.setFunctionStatus([](int) {}); // an error status fails the transfer as well
    rete.setFunctionSpiegazione([ragione](const QByteArray &risposta) { *ragione = getRagione(risposta); });
    richiesta.richiesta.setRawHeader("Authorization", "Bearer " + AccessoDrive::getToken().toLatin1());
    if (file.isEmpty())
        rete.getStringdaRequest(richiesta);
    else
        rete.downloadFile(file, richiesta.richiesta.url().toString(QUrl::FullyEncoded), true, richiesta);
}
