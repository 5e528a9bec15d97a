#pragma once

#include "invio/ftp/HelperFTPBase.h"

class FTPClient;
class QFile;
class ScrittoreFile;

/// The usual FTP helper: it checks sizes with the server, and uploads in chunks.
class HelperFTPPredefinito : public HelperFTPBase
{
public:
    HelperFTPPredefinito();
    ~HelperFTPPredefinito() override;

    void terminaAsincrono() override;

protected:
    void accedi() override;
    void scarica(const QString &locale, const QString &remoto) override;
    void carica(const QString &locale, const QString &remoto) override;
    bool isConnesso() const override;
    void chiedi(const FTPCommand &comando, const FTPCore::Riscontro &riscontro) override;

private:
    void preparaLogin();
    void concludiTrasferimento();
    void chiudi();

    QString m_fileDownload;
    std::unique_ptr<ScrittoreFile> m_scaricato;
    std::unique_ptr<QFile> m_caricato;
    std::unique_ptr<FTPClient, Congeda> m_client; // last: it stops before its files go
};
