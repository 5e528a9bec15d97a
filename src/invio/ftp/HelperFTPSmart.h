#pragma once

#include "invio/ftp/HelperFTPBase.h"
#include "invio/ftp/SmartFTP.h"

/// The FTP helper over the alternative client.
class HelperFTPSmart : public HelperFTPBase
{
public:
    HelperFTPSmart() : HelperFTPBase(u"FTP Smart") { }

    /// Completes after a second, in which the server lets go of the connection.
    void terminaAsincrono() override;

protected:
    void accedi() override;
    void scarica(const QString &locale, const QString &remoto) override;
    void carica(const QString &locale, const QString &remoto) override;
    bool isConnesso() const override { return m_client && m_client->connected(); }
    void chiedi(const FTPCommand &comando, const FTPCore::Riscontro &riscontro) override
    {
        m_client->ask(comando, riscontro);
    }

private:
    void ascolta(const SmartFTP::Evento &evento);
    Errore getRifiuto() const;

    std::unique_ptr<SmartFTP, Congeda> m_client;
    bool m_isTrasferito = false; ///< told with the client's last event, after which it is free for the next transfer
};
