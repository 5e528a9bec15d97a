#pragma once

#include "Sorgenti.h"
#include "common/file/HelperFile.h"
#include "common/preferenze/Preferenze.h"

#include <QProcess>
#include <QTemporaryDir>

/// A real FTP server at 127.0.0.1, in a process of its own, over an empty folder. It keeps every command, and
/// misbehaves in the ways that server_ftp.py names.
class ServerFTPProva
{
public:
    static constexpr Chiave UTENTE = u"agente";
    static constexpr Chiave PASSWORD = u"segreta";

    explicit ServerFTPProva(const QStringList &vizi = {})
    {
        m_processo.setProcessChannelMode(QProcess::ForwardedErrorChannel);
        m_processo.start(
            QStringLiteral("/usr/bin/python3"),
            QStringList{nelleSorgenti(QStringLiteral("tests/server_ftp.py")), m_radice.path(), UTENTE, PASSWORD}
                + vizi);
        while (!m_processo.canReadLine()) {
            if (!m_processo.waitForReadyRead(60'000))
                qFatal("The FTP server does not start");
        }
        m_porta = m_processo.readLine().trimmed().toInt();
    }
    ~ServerFTPProva()
    {
        m_processo.kill();
        m_processo.waitForFinished();
    }

    static QString host() { return QStringLiteral("127.0.0.1"); }
    int porta() const { return m_porta; }
    /// Makes it the server of the current account.
    void imposta() const
    {
        const Preferenze::Gruppo gruppo;
        Preferenze::setPreferenzaString(Definizioni::FTP_SERVER, host());
        Preferenze::setPreferenzaUInt(Definizioni::FTP_PORTA, quint32(m_porta));
        Preferenze::setPreferenzaString(Definizioni::FTP_UTENTE, UTENTE);
        Preferenze::setPreferenzaString(Definizioni::FTP_PASSWORD, PASSWORD);
        Preferenze::setPreferenzaBoolean(Definizioni::FTP_PASSWORD_CRIPTATA, false);
    }

    /// Where a remote file lies on this disk.
    QString percorso(const QString &nome) const { return m_radice.filePath(nome); }
    void scrivi(const QString &nome, const QByteArray &byte) const
    {
        HelperFile::scriviByteSuFile(percorso(nome), byte);
    }
    QByteArray leggi(const QString &nome) const { return HelperFile::getByteArray(percorso(nome)); }

    /// The command lines that it has answered so far, of all connections.
    QStringList comandi()
    {
        while (m_processo.canReadLine() || m_processo.waitForReadyRead(1)) {
            if (m_processo.canReadLine())
                m_comandi.append(QString::fromUtf8(m_processo.readLine().chopped(1)));
        }
        return m_comandi;
    }

private:
    QTemporaryDir m_radice;
    QProcess m_processo;
    int m_porta = 0;
    QStringList m_comandi;
};
