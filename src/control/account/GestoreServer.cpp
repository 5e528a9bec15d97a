#include "control/account/GestoreServer.h"

#include "common/HelperNumber.h"
#include "common/HelperRuntime.h"
#include "common/eccezioni/Tenta.h"
#include "common/preferenze/Preferenze.h"
#include "common/preferenze/PreferenzeStatiche.h"
#include "common/processi/Esito.h"
#include "common/rete/HelperURL.h"
#include "control/account/TrasferimentoInCorso.h"

#include <QCryptographicHash>
#include <QJsonDocument>
#include <QJsonObject>
#include <QUrl>
#include <QtEndian>

using namespace Qt::StringLiterals;
using D = Definizioni;
using I = Installazione;

namespace {
/// A server by its number: what serves requests there, and what takes orders.
struct Server
{
    int indice;
    VoceInstallazione servizi;
    VoceInstallazione invio;
    bool isInvioBeta = false;
    bool isProva = false; ///< without encryption, for developers alone
};

constexpr Server SERVER[] = {
    {1, I::SERVER_SITO, I::SERVER_SITO},
    {2, I::SERVER_PRODOTTO, I::SERVER_SITO, true},
    {3, I::SERVER_PRODOTTO, I::SERVER_PRODOTTO},
    {4, I::SERVER_DOCUMENTI, I::SERVER_DOCUMENTI, true},
    {5, I::SERVER_INVIO_CLOUD, I::SERVER_INVIO_CLOUD},
    {6, I::SERVER_INVIO, I::SERVER_INVIO},
    {7, I::SERVER_PRODOTTO, I::SERVER_PRODOTTO},
    {92, I::SERVER_PROVA_A, I::SERVER_PROVA_A, false, true},
    {96, I::SERVER_PROVA_B, I::SERVER_PROVA_B, false, true},
};
constexpr int INDICE_PREDEFINITO = 3;

int indiceCorrente = INDICE_PREDEFINITO;
/// Where users log in. A server that is only remembered may have lost the company, and would dismiss them.
int indiceAccesso = INDICE_PREDEFINITO;
QString ultimaChiesta; ///< the key of the company that the service was last asked about
QString ultimaRisposta; ///< and of the one that it last answered about
bool isRisposto = false; ///< to the last question

/// Where the device keeps what the service last answered about a company. It holds without a connection, too.
QString getChiaveRisposta(const QString &idAzienda)
{
    return u"SERVER_AZIENDA_"_s + idAzienda.toLower();
}

const Server &getServer(int indice)
{
    const auto *trovato = std::ranges::find_if(SERVER, [indice](const Server &server) {
        return server.indice == indice && (!server.isProva || HelperRuntime::isDebugBuild());
    });
    return trovato == std::end(SERVER) ? getServer(INDICE_PREDEFINITO) : *trovato;
}

const Server &getServerCorrente()
{
    return getServer(indiceCorrente);
}

const Server &getServerInvio()
{
    return getServer(int(Preferenze::getPreferenzaUInt(D::INVIO_HTTP2_INDICESERVER)));
}

QString componi(const QString &server, QLatin1StringView percorso)
{
    return server + u'/' + percorso + (GestoreServer::isDebug ? "?XDEBUG_SESSION_START=PHPSTORM"_L1 : ""_L1);
}

/// What the account has stored wins, be it empty; on a user's device only when it may.
QString getUrlSostituibile(Chiave chiave, const QString &url, bool isSostituibile = true)
{
    return isSostituibile ? Preferenze::getPreferenzaString(chiave, url) : url;
}

void scegliServer(const QString &idAzienda)
{
    const QString forzato = Preferenze::getPreferenzaString(D::SERVER_FORZATO_AZIENDA,
                                                            Preferenze::getPreferenzaGlobale(D::SERVER_FORZATO_APP));
    const QString chiave = getChiaveRisposta(idAzienda);
    const int indice = HelperNumber::parseInt(forzato.isEmpty() ? Preferenze::getPreferenzaGlobale(chiave) : forzato);
    indiceAccesso = forzato.isEmpty() && ultimaRisposta != chiave ? INDICE_PREDEFINITO : indice;
    // The answer comes while the user is at work: another number for the same server must not disturb him.
    const QString precedente = getServerCorrente().servizi;
    indiceCorrente = indice;
    if (getServerCorrente().servizi != precedente)
        PreferenzeStatiche::inizializza(PreferenzeStatiche::MOTIVO_CAMBIO_SERVER);
}

/// The object of a reply; throws the error that the reply is or holds.
QJsonObject leggi(const std::any &dati, const QString &descrizione)
{
    const auto *testo = std::any_cast<QString>(&dati);
    if (!testo)
        throw Errore("Risposta "_L1 + descrizione + " non stringa"_L1);
    QJsonParseError lettura;
    const QJsonDocument documento = QJsonDocument::fromJson(testo->toUtf8(), &lettura);
    if (documento.isArray() || testo->trimmed() == u"null")
        throw Errore("Risposta "_L1 + descrizione + " non valida"_L1);
    if (lettura.error != QJsonParseError::NoError)
        throw Errore(lettura.errorString(), lettura.error);
    const QJsonObject oggetto = documento.object();
    if (const QString errore = oggetto.value("err"_L1).toString(); !errore.isEmpty())
        throw Errore(errore);
    return oggetto;
}
} // namespace

QString GestoreServer::getUrl(const char *percorso)
{
    return componi(getServerCorrente().servizi, QLatin1StringView(percorso));
}

void GestoreServer::aggiornaServer(const QString &idAzienda)
{
    scegliServer(idAzienda);
    // An answer beside a download would change the server under it. Each download asks for itself.
    if (ultimaChiesta != getChiaveRisposta(idAzienda) && !TrasferimentoInCorso::isAttivo())
        chiediServer(Esito(), idAzienda);
}

void GestoreServer::chiediServer(const ProgressListenerPtr &listener, const QString &idAzienda)
{
    if (idAzienda.isEmpty())
        return listener->completato();
    const QString chiave = ultimaChiesta = getChiaveRisposta(idAzienda);
    isRisposto = false;
    const auto ricorda = [=](int indice) {
        tenta([&] {
            Preferenze::setPreferenzaGlobale(chiave, indice > 0 ? QString::number(indice) : u""_s);
            ultimaRisposta = chiave;
            isRisposto = true;
            scegliServer(getAziendaCorrente()); // the account may have changed meanwhile
        });
        listener->completato();
    };
    Esito risposta;
    risposta.dati<QString>([ricorda](const QString &testo) {
        bool isNumero = false;
        const int indice = testo.trimmed().toInt(&isNumero);
        if (!isNumero)
            throw Errore(testo); // the login page of a network
        ricorda(indice);
    });
    risposta.errore([=](const Errore &errore) {
        if (HelperURL::isAssente(errore))
            return ricorda(0);
        if (ultimaChiesta == chiave)
            ultimaChiesta.clear(); // the service was not reached: the next reload asks again
        listener->completato();
    });
    CorpoRichiesta corpo;
    corpo.aggiungiCampo(u"azienda"_s, idAzienda.toUtf8());
    // As a delivery it follows no network to its login page, which would answer in the service's place.
    RichiestaURL richiesta{QNetworkRequest(QUrl(I::SERVER_PRODOTTO + u"/server/"_s)), {}, corpo, true};
    richiesta.richiesta.setTransferTimeout(10'000);
    HelperURL(risposta).getStringdaRequest(richiesta);
}

QStringList GestoreServer::getVectorServerInvio()
{
    QStringList numeri;
    for (const Server &server : SERVER) {
        if (!server.isProva)
            numeri.append(QString::number(server.indice));
    }
    return numeri;
}

bool GestoreServer::isAccessoCerto()
{
    return isRisposto || QString(getServer(indiceAccesso).servizi) == I::SERVER_PRODOTTO;
}

QString GestoreServer::getUrlAutenticazione()
{
    return componi(getServer(indiceAccesso).servizi, "auth2/"_L1);
}

QString GestoreServer::getUrlAzienda(bool isRuntimeDebug)
{
    const QString url = componi(getServer(indiceAccesso).servizi, "upload/auth_azienda.php"_L1);
    return getUrlSostituibile(D::URL_IMPOSTAZIONI_2018, url, isRuntimeDebug);
}

QString GestoreServer::getUrlBackup()
{
    return getUrlSostituibile(D::BACKUP_HTTP_URL1, getUrl("backup/backup.php"));
}

QString GestoreServer::getUrlEccezioni(bool isRuntimeDebug)
{
    return getUrlSostituibile(D::URL_ECCEZIONI, getUrl("trace/"), isRuntimeDebug);
}

QString GestoreServer::getUrlInvio()
{
    if (getServerCorrente().isProva)
        return getServerCorrente().invio + u"/sendhttp/send.php"_s;
    if (const QString scelto = Preferenze::getPreferenzaString(D::URL_INVIO_HTTP2); !scelto.isEmpty())
        return scelto;
    const Server &server = getServerInvio();
    return componi(server.invio, server.isInvioBeta ? "sendhttp/sendbeta.php"_L1 : "sendhttp/send.php"_L1);
}

QString GestoreServer::getUrlRestore()
{
    return getUrlSostituibile(D::BACKUP_HTTP_URL2, getUrl("backup/restore.php"));
}

QString GestoreServer::getUrlStoricoOrdini()
{
    return getUrlSostituibile(D::URL_STORICO, componi(getServerInvio().invio, "sendhttp/store_get.php"_L1));
}

QString GestoreServer::getUrlBase()
{
    const QString url = Preferenze::getPreferenzaString(D::URLBASE);
    const QString prodotto = I::SERVER_PRODOTTO;
    const QString inChiaro = QString(prodotto).replace("https://"_L1, "http://"_L1);
    for (const QString &server : {prodotto, inChiaro, QString(I::SERVER_PRODOTTO_VECCHIO)}) {
        if (!server.isEmpty() && url.startsWith(server + u'/'))
            return getServerCorrente().servizi + url.sliced(server.size());
    }
    return url;
}

QString GestoreServer::getUrlDocmiraAutenticato()
{
    QStringList chiavi;
    QStringList valori;
    aggiungiParametriAutenticazione(chiavi, valori);
    const Server &corrente = getServerCorrente();
    QString url = (corrente.isProva ? corrente.servizi : I::SERVER_DOCUMENTI) + u"/azienda/"_s;
    for (qsizetype i = 0; i < chiavi.size(); ++i) {
        url +=
            (i == 0 ? u'?' : u'&') + chiavi.at(i) + u'=' + QString::fromLatin1(QUrl::toPercentEncoding(valori.at(i)));
    }
    return url;
}

QString GestoreServer::getAziendaCorrente()
{
    return Preferenze::getPreferenzaString(D::CIFRATURA_ID_AZIENDA);
}

qint32 GestoreServer::getMarchio(const QString &azienda)
{
    const QByteArray impronta = QCryptographicHash::hash(azienda.toLower().toUtf8(), QCryptographicHash::Sha256);
    return azienda.isEmpty() ? 0 : qFromBigEndian<qint32>(impronta.constData());
}

void GestoreServer::aggiungiParametriAutenticazione(QStringList &chiavi, QStringList &valori)
{
    chiavi += {u"u"_s, u"p"_s, u"a"_s, u"app"_s, u"v"_s};
    valori +=
        {Preferenze::getPreferenzaString(D::LOGIN_NOME_UTENTE), Preferenze::getPreferenzaString(D::LOGIN_PASSWORD),
         getAziendaCorrente(), Preferenze::getApplicationId(), Preferenze::getVersioneStringa()};
}

void GestoreServer::getRichiestaJsonGenerica(const QString &url, QStringList chiavi, QStringList valori,
                                             const QString &descrizione,
                                             const std::function<void(const QJsonObject &)> &suDati,
                                             const std::function<void(const Errore &)> &suErrore)
{
    aggiungiParametriAutenticazione(chiavi, valori);
    Esito listener;
    listener.datiQualsiasi([=](const std::any &dati) { suDati(leggi(dati, descrizione)); }).errore(suErrore);
    HelperURL(listener).getStringdaParametriPOST(url, chiavi, valori);
}
