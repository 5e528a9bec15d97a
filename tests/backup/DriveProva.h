#pragma once

#include "InstallazioneProva.h"
#include "ServerProva.h"
#include "common/rete/HelperURL.h"

#include <QCryptographicHash>
#include <QJsonArray>
#include <QJsonDocument>
#include <QJsonObject>
#include <QRegularExpression>
#include <QUrlQuery>

/// A cloud drive with its identity provider. It wants PKCE, lists one file a page, and lets tokens expire.
class DriveProva : public ServerProva
{
public:
    struct File
    {
        QString titolo;
        QString tipo = {};
        QString cartella = {};
        QByteArray contenuto = {};
        bool isCestinato = false;
    };

    DriveProva()
    {
        using namespace Qt::StringLiterals;
        installa(getInstallazione());
        setGestore(u"/token"_s, [this](const Richiesta &richiesta) { return emettiToken(richiesta.campi()); });
        for (const QString &inizio : {u"/drive/"_s, u"/upload/"_s, u"/contenuto/"_s}) {
            setGestoreCartella(inizio, [this](const Richiesta &richiesta) {
                const bool isValido =
                    richiesta.intestazioni.value("authorization") == "Bearer " + getAccesso().toLatin1();
                return isValido ? servi(richiesta) : Risposta{"{}", 401};
            });
        }
    }

    QMap<QString, QString> getInstallazione() const
    {
        using namespace Qt::StringLiterals;
        return {{u"DRIVE_CLIENT_ID"_s, u"cliente"_s},
                {u"DRIVE_CLIENT_SECRET"_s, u"segreto"_s},
                {u"DRIVE_URL_CONSENSO"_s, url(u"/consenso"_s)},
                {u"DRIVE_URL_TOKEN"_s, url(u"/token"_s)},
                {u"DRIVE_URL_API"_s, url({})}};
    }

    /// The user's browser, after the consent page: it comes back with the code, or with what is given.
    void acconsenti(const QString &pagina, const QString &risposta = {})
    {
        using namespace Qt::StringLiterals;
        const QUrlQuery query{QUrl(pagina)};
        const auto campo = [&query](const QString &nome) { return query.queryItemValue(nome, QUrl::FullyDecoded); };
        m_ritorno = campo(u"redirect_uri"_s);
        m_sfida = campo(u"code_challenge_method"_s) == "S256"_L1 ? campo(u"code_challenge"_s).toLatin1() : QByteArray();
        HelperURL().getStringdaUrl(m_ritorno + u'?'
                                   + QString(risposta.isEmpty() ? u"code=4%2Fa%2Bb&state=STATO"_s : risposta)
                                         .replace("STATO"_L1, campo(u"state"_s)));
    }
    QString getAccesso() const { return QStringLiteral("token-accesso-%1").arg(generazione); }

    QList<File> file; ///< the id is the index
    int generazione = 0; ///< one more, and the access token has expired
    QString rinnovo = QStringLiteral("token-rinnovo"); ///< another, and the sign-in is revoked

private:
    static Risposta json(const QJsonObject &oggetto) { return {QJsonDocument(oggetto).toJson()}; }

    Risposta emettiToken(const QMap<QString, QString> &campi)
    {
        using namespace Qt::StringLiterals;
        const QByteArray sfida =
            QCryptographicHash::hash(campi[u"code_verifier"_s].toLatin1(), QCryptographicHash::Sha256)
                .toBase64(QByteArray::Base64UrlEncoding | QByteArray::OmitTrailingEquals);
        const bool isCodice = campi[u"code"_s] == "4/a+b"_L1 && campi[u"redirect_uri"_s] == m_ritorno
                              && campi[u"code_verifier"_s].size() >= 43 && sfida == std::exchange(m_sfida, {});
        if (campi[u"client_secret"_s] != "segreto"_L1 || (!isCodice && campi[u"refresh_token"_s] != rinnovo))
            return {R"({"error":"invalid_grant"})", 400};
        ++generazione;
        QJsonObject token{{u"access_token"_s, getAccesso()}, {u"expires_in"_s, 3600}};
        if (isCodice)
            token.insert(u"refresh_token"_s, rinnovo);
        return json(token);
    }

    Risposta servi(const Richiesta &richiesta)
    {
        using namespace Qt::StringLiterals;
        if (richiesta.metodo == "POST")
            return inserisci(richiesta);
        const QString id = richiesta.percorso.section(u'/', -1);
        if (id == "files"_L1)
            return elenca(QUrlQuery(QString::fromUtf8(richiesta.query)));
        if (richiesta.percorso.startsWith("/contenuto/"_L1))
            return {file.value(id.toInt()).contenuto};
        const bool isNativo = file.value(id.toInt()).contenuto.isEmpty();
        return json({{u"id"_s, id}, {u"downloadUrl"_s, isNativo ? QJsonValue() : url("/contenuto/"_L1 + id)}});
    }

    Risposta inserisci(const Richiesta &richiesta)
    {
        using namespace Qt::StringLiterals;
        QByteArrayList parti{richiesta.corpo, {}};
        const QByteArray tipo = richiesta.intestazioni.value("content-type");
        if (tipo.startsWith("multipart/related")) {
            const QByteArray confine = "\r\n--" + tipo.mid(tipo.indexOf('=') + 1);
            qsizetype posizione = 0;
            for (QByteArray &parte : parti) {
                const qsizetype inizio = richiesta.corpo.indexOf("\r\n\r\n", posizione) + 4;
                posizione = richiesta.corpo.indexOf(confine, inizio);
                parte = richiesta.corpo.mid(inizio, posizione - inizio);
            }
        }
        const QJsonDocument dati = QJsonDocument::fromJson(parti.first());
        file.append({dati[u"title"].toString(), dati[u"mimeType"].toString(), dati[u"parents"][0][u"id"].toString(),
                     parti.last()});
        return json({{u"id"_s, QString::number(file.size() - 1)}});
    }

    Risposta elenca(const QUrlQuery &query) const
    {
        using namespace Qt::StringLiterals;
        static const QRegularExpression forma(
            uR"(^(trashed = false)?(?: and '(\d+)' in parents)?(?: and mimeType = '([^']*)')?(?: and title = '((?:[^'\\]|\\.)*)')?$)"_s);
        const QRegularExpressionMatch q = forma.match(query.queryItemValue(u"q"_s, QUrl::FullyDecoded));
        if (!q.hasMatch())
            return {"{}", 400};
        const auto vale = [&q](int gruppo, const QString &valore) {
            return !q.hasCaptured(gruppo) || q.captured(gruppo).remove(u'\\') == valore;
        };
        const qsizetype indice = query.queryItemValue(u"pageToken"_s).toInt();
        const File uno = file.value(indice);
        QJsonObject pagina;
        if (indice < file.size() && !(uno.isCestinato && q.hasCaptured(1)) && vale(2, uno.cartella) && vale(3, uno.tipo)
            && vale(4, uno.titolo))
            pagina.insert(u"items"_s,
                          QJsonArray{QJsonObject{{u"id"_s, QString::number(indice)}, {u"title"_s, uno.titolo}}});
        if (indice + 1 < file.size())
            pagina.insert(u"nextPageToken"_s, QString::number(indice + 1));
        return json(pagina);
    }

    QString m_ritorno;
    QByteArray m_sfida;
};
