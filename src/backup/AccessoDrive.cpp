#include "backup/AccessoDrive.h"

#include "common/eccezioni/Tenta.h"
#include "common/preferenze/ArchivioLocale.h"
#include "common/preferenze/HelperCrypto.h"
#include "common/preferenze/Installazione.h"
#include "common/preferenze/Segreti.h"
#include "common/processi/Esito.h"
#include "common/rete/HelperJSON.h"
#include "common/rete/HelperURL.h"
#include "common/testi/MCatalogo.h"

#include <QCryptographicHash>
#include <QDateTime>
#include <QDesktopServices>
#include <QTcpServer>
#include <QTcpSocket>
#include <QTimer>
#include <QUrlQuery>

using namespace Qt::StringLiterals;
using namespace std::chrono_literals;

namespace {
// What an installation may name in its own file
constexpr VoceInstallazione DRIVE_URL_CONSENSO{u"DRIVE_URL_CONSENSO", u"https://accounts.google.com/o/oauth2/v2/auth"};
constexpr VoceInstallazione DRIVE_URL_TOKEN{u"DRIVE_URL_TOKEN", u"https://oauth2.googleapis.com/token"};

constexpr Chiave TOKEN_ACCESSO = u"access_token";
constexpr Chiave TOKEN_RINNOVO = u"refresh_token";
constexpr Chiave TOKEN_SCADENZA = u"scadenza";

constexpr auto ATTESA_CONSENSO = 10min;
constexpr qint64 SECONDI_DI_MARGINE = 60;

std::shared_ptr<ArchivioLocale> getArchivioDrive()
{
    return ArchivioLocale::apri(u"DRIVE"_s);
}

QString leggiToken(Chiave nome)
{
    const QString *cifrato = getArchivioDrive()->leggi(nome);
    return cifrato && Segreti::isCifrato(*cifrato) ? Segreti::decifra(nome, *cifrato) : QString();
}

/// A renewal may bring no new refresh token: the old one holds on.
void conservaToken(const QJsonObject &risposta)
{
    if (risposta.value(TOKEN_ACCESSO).toString().isEmpty())
        throw Errore(M::m(M::HELPERURL_RISPOSTA_VUOTA));
    const auto archivio = getArchivioDrive();
    for (const Chiave nome : {TOKEN_ACCESSO, TOKEN_RINNOVO}) {
        if (const QString token = risposta.value(nome).toString(); !token.isEmpty())
            archivio->scrivi(nome, Segreti::cifra(nome, token));
    }
    archivio->scrivi(TOKEN_SCADENZA, QString::number(QDateTime::currentSecsSinceEpoch()
                                                     + risposta.value(u"expires_in").toInteger(3600)));
    archivio->salva();
}

Errore getErroreAccesso(const QString &codice, const QString &messaggio, int numero = 0)
{
    return Errore(M::m(M::GESTOREDRIVE_ERRORE_AUTENTICAZIONE) + u'\n' + QString(codice + u' ' + messaggio).trimmed(),
                  numero);
}

QString getBase64Url(const QByteArray &byte)
{
    return QString::fromLatin1(byte.toBase64(QByteArray::Base64UrlEncoding | QByteArray::OmitTrailingEquals));
}

/// Where the browser comes back to, with the answer in the address. It tells each answer, and the page says a sentence.
class PortaRitorno : public QTcpServer
{
public:
    PortaRitorno(const QString &pagina, QObject *padre) : QTcpServer(padre), m_pagina(pagina)
    {
        connect(this, &QTcpServer::newConnection, this, [this] {
            QTcpSocket *browser = nextPendingConnection();
            connect(browser, &QTcpSocket::disconnected, browser, &QObject::deleteLater);
            connect(browser, &QTcpSocket::readyRead, this, [this, browser] { leggi(*browser); });
        });
        listen(QHostAddress::LocalHost);
    }
    std::function<void(const QUrlQuery &campi)> risposta;

private:
    void leggi(QTcpSocket &browser)
    {
        const QByteArray richiesta = browser.peek(browser.bytesAvailable()); // "GET /?code=...&state=... HTTP/1.1"
        if (!richiesta.contains("\r\n\r\n")) // whoever closes before all of it has come takes the page back
            return;
        const QUrlQuery campi(QUrl::fromEncoded(richiesta.split(' ').value(1)));
        browser.disconnect(this);
        const QByteArray pagina = "<!DOCTYPE html><meta charset=utf-8><p>" + m_pagina.toHtmlEscaped().toUtf8();
        browser.write("HTTP/1.0 200 OK\r\nContent-Type: text/html; charset=utf-8\r\nContent-Length: "
                      + QByteArray::number(pagina.size()) + "\r\n\r\n" + pagina);
        browser.disconnectFromHost();
        QMetaObject::invokeMethod( // the sign-in may end with it, and this connection with the sign-in
            this, [=, this] { risposta(campi); }, Qt::QueuedConnection);
    }

    const QString m_pagina;
};

QUrl conCampi(const QString &indirizzo, const QMap<QString, QString> &campi)
{
    QByteArrayList query;
    for (const auto &[nome, valore] : campi.asKeyValueRange())
        query.append(nome.toLatin1() + '=' + QUrl::toPercentEncoding(valore));
    return QUrl::fromEncoded(indirizzo.toUtf8() + '?' + query.join('&'));
}
} // namespace

bool AccessoDrive::Parametri::isCompleti() const
{
    return !clientId.isEmpty() && !clientSecret.isEmpty() && !redirectUri.isEmpty() && !scopes.isEmpty();
}

QString AccessoDrive::getToken()
{
    return leggiToken(TOKEN_ACCESSO);
}

bool AccessoDrive::isScaduto()
{
    const QString *scadenza = getArchivioDrive()->leggi(TOKEN_SCADENZA);
    return !scadenza || scadenza->toLongLong() - SECONDI_DI_MARGINE < QDateTime::currentSecsSinceEpoch();
}

void AccessoDrive::accedi(const ProgressListenerPtr &listener)
{
    if (leggiToken(TOKEN_RINNOVO).isEmpty())
        return chiediConsenso(listener);
    rinnova(Esito(this).inoltra(listener).errore([this, listener](const Errore &errore) {
        const bool isRevocato = errore.numero() == 400 || errore.numero() == 401;
        isRevocato ? chiediConsenso(listener) : listener->errore(errore);
    }));
}

void AccessoDrive::rinnova(const ProgressListenerPtr &listener)
{
    chiediToken({{u"grant_type"_s, TOKEN_RINNOVO}, {TOKEN_RINNOVO, leggiToken(TOKEN_RINNOVO)}}, listener);
}

void AccessoDrive::chiediConsenso(const ProgressListenerPtr &listener)
{
    auto *porta = new PortaRitorno(M::m(MCatalogo::GESTOREDRIVE_TORNA_ALL_APP), this);
    QUrl ritorno(m_parametri.redirectUri);
    ritorno.setPort(porta->serverPort());
    const QString stato = getBase64Url(HelperCrypto::getCasuali(24));
    const QString verifica = getBase64Url(HelperCrypto::getCasuali(48));

    // The port serves one answer, and stays until the browser has its page.
    Esito consenso(this);
    const auto chiudiPorta = [porta] {
        porta->close();
        QTimer::singleShot(2s, porta, &QObject::deleteLater);
    };
    consenso
        .dati<QString>([=, this](const QString &codice) {
            chiudiPorta();
            chiediToken({{u"grant_type"_s, u"authorization_code"_s},
                         {u"code"_s, codice},
                         {u"code_verifier"_s, verifica},
                         {u"redirect_uri"_s, ritorno.toString()}},
                        listener);
        })
        .errore([=](const Errore &errore) {
            chiudiPorta();
            listener->errore(errore);
        });
    const ProgressListenerPtr esito = consenso;

    porta->risposta = [esito, stato](const QUrlQuery &campi) {
        const auto getCampo = [&campi](const QString &nome) {
            return QUrl::fromPercentEncoding(
                campi.queryItemValue(nome, QUrl::FullyEncoded).toLatin1().replace('+', ' '));
        };
        if (getCampo(u"state"_s) != stato)
            return; // the browser looks for an icon, or somebody else's page calls
        tenta([&] {
            const QString codice = campi.queryItemValue(u"code"_s, QUrl::FullyDecoded);
            if (codice.isEmpty())
                esito->errore(getErroreAccesso(getCampo(u"error"_s), getCampo(u"error_description"_s)));
            else
                esito->setDati(codice);
        });
    };
    QTimer::singleShot(ATTESA_CONSENSO, porta,
                       [esito] { tenta([&] { esito->errore(getErroreAccesso(u"timeout"_s, {})); }); });

    const QUrl pagina = conCampi(
        DRIVE_URL_CONSENSO,
        {{u"response_type"_s, u"code"_s},
         {u"client_id"_s, m_parametri.clientId},
         {u"redirect_uri"_s, ritorno.toString()},
         {u"scope"_s, m_parametri.scopes},
         {u"state"_s, stato},
         {u"code_challenge"_s, getBase64Url(QCryptographicHash::hash(verifica.toLatin1(), QCryptographicHash::Sha256))},
         {u"code_challenge_method"_s, u"S256"_s}});
    if (!porta->isListening() || !QDesktopServices::openUrl(pagina))
        esito->errore(getErroreAccesso(u"no_browser"_s, {}));
}

void AccessoDrive::chiediToken(QMap<QString, QString> campi, const ProgressListenerPtr &listener)
{
    campi.insert(u"client_id"_s, m_parametri.clientId);
    campi.insert(u"client_secret"_s, m_parametri.clientSecret);
    const auto stato = std::make_shared<int>();
    Esito risposta(this);
    risposta
        .dati<QString>([listener](const QString &testo) {
            conservaToken(HelperJSON::getObjectDaString(testo));
            listener->completato();
        })
        .errore([listener, stato](const Errore &errore) {
            listener->errore(getErroreAccesso(QString::number(*stato), errore.messaggio(), *stato));
        });
    HelperURL richiesta(risposta);
    richiesta.setFunctionStatus([stato](int ricevuto) { *stato = ricevuto; });
    richiesta.getStringdaParametriPOST(DRIVE_URL_TOKEN, campi.keys(), campi.values());
}
