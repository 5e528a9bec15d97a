#pragma once

#include "OrdineProva.h"
#include "Sorgenti.h"

#include <QJsonArray>
#include <QJsonDocument>
#include <QJsonObject>
#include <QProcess>
#include <QSslCertificate>
#include <QSslConfiguration>
#include <QTemporaryDir>

/// A real SMTP server in a process of its own, which wants a login; server_smtp.py says what it tells.
class ServerSMTPProva
{
public:
    enum Sicurezza { InChiaro, Fidato, Sconosciuto, AltroNome };

    explicit ServerSMTPProva(Sicurezza sicurezza = InChiaro) : m_isTLS(sicurezza != InChiaro)
    {
        QStringList argomenti{nelleSorgenti(QStringLiteral("tests/server_smtp.py")), QStringLiteral("agente"),
                              QStringLiteral("parola-d'ordine")};
        if (m_isTLS)
            argomenti += creaCertificato(sicurezza);
        m_processo.setProcessChannelMode(QProcess::ForwardedErrorChannel);
        m_processo.start(QStringLiteral("/usr/bin/python3"), argomenti);
        while (!m_processo.canReadLine()) {
            if (!m_processo.waitForReadyRead(60'000))
                qFatal("The SMTP server does not start");
        }
        m_porta = m_processo.readLine().trimmed().toInt();
    }
    ~ServerSMTPProva()
    {
        m_processo.kill();
        m_processo.waitForFinished();
    }

    /// The settings that make it the account's server; "2" for the alternate set.
    QString getImpostazioni(const QString &insieme = {}) const
    {
        return QStringLiteral(
                   "INVIO_HTTP2=0 MittenteEmail%1=app@agente.example ServerEmail%1=127.0.0.1 PortaEmail%1=%2 "
                   "SSLEmail%1=%3 UtenteEmail%1=agente PasswordEmail%1=parola-d'ordine ")
            .arg(insieme, QString::number(m_porta), QString::number(m_isTLS));
    }

    /// What it has accepted since it was last asked.
    QList<QJsonObject> ritira()
    {
        while (m_processo.waitForReadyRead(1)) { }
        QList<QJsonObject> messaggi;
        while (m_processo.canReadLine())
            messaggi += QJsonDocument::fromJson(m_processo.readLine()).object();
        return messaggi;
    }

private:
    QStringList creaCertificato(Sicurezza sicurezza) const
    {
        const QStringList file{m_cartella.filePath(QStringLiteral("certificato")),
                               m_cartella.filePath(QStringLiteral("chiave"))};
        const QString comando =
            QStringLiteral("req -x509 -newkey ec -pkeyopt ec_paramgen_curve:P-256 -nodes -subj /CN=prova%1 "
                           "-addext subjectAltName=IP:127.0.0.%2 -out %3 -keyout %4");
        QProcess openssl;
        openssl.start(
            QStringLiteral("openssl"),
            comando.arg(int(sicurezza)).arg(sicurezza == AltroNome ? 2 : 1).arg(file[0], file[1]).split(u' '));
        openssl.waitForFinished(60'000);
        if (sicurezza != Sconosciuto) {
            QSslConfiguration configurazione = QSslConfiguration::defaultConfiguration();
            configurazione.setCaCertificates(QSslCertificate::fromPath(file[0]));
            QSslConfiguration::setDefaultConfiguration(configurazione);
        }
        return file;
    }

    const bool m_isTLS;
    QTemporaryDir m_cartella;
    QProcess m_processo;
    int m_porta = 0;
};
