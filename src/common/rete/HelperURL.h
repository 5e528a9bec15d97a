#pragma once

#include "common/file/TipiXML.h"
#include "common/processi/ProgressListener.h"

#include <QNetworkRequest>
#include <QStringList>

#include <optional>

/// A request with everything that it carries. An empty method means GET without a body and POST with one.
struct RichiestaURL
{
    QNetworkRequest richiesta;
    QByteArray metodo;
    std::optional<QByteArray> corpo;
};

/// The common road of all HTTP requests. Outcomes go to the listener: setDati with a DocumentoXML or a QString,
/// completato for a download, errore for every failure. No failure text holds a query, a user or a body.
class HelperURL : public std::enable_shared_from_this<HelperURL>
{
public:
    using FunzioneStato = std::function<void(int stato)>;
    using FunzioneErrore = std::function<void(const Errore &)>;
    using FunzioneProgresso = std::function<void(qint64 ricevuti, qint64 totale)>;

    static std::shared_ptr<HelperURL> crea(ProgressListenerPtr listener = {});

    void setListener(ProgressListenerPtr listener);
    void setFunctionStatus(FunzioneStato funzione);
    void setFunctionIOError(FunzioneErrore funzione);
    void setFunctionProgress(FunzioneProgresso funzione);

    void getStringdaUrl(const QString &url);
    void getStringdaRequest(const RichiestaURL &richiesta);
    void getXMLdaRequest(const RichiestaURL &richiesta);
    void getXMLdaXML(const QString &url, const DocumentoXML &documento);
    void getStringdaString(const QString &url, const QString &testo, const std::optional<RichiestaURL> &richiesta = {});
    void getStringdaParametriPOST(const QString &url, const QStringList &nomi, const QStringList &valori);
    void getXMLdaParametriPOST(const QString &url, const QStringList &nomi, const QStringList &valori);
    void getXMLdaParametriPOST2(const QString &url, const QStringList &nomi, const QStringList &valori);
    void getXMLdaPostFile(const QString &url, const QStringList &file, const QStringList &nomi = {},
                          const QStringList &valori = {}, const QString &prefissoNome = QStringLiteral("nomefile"),
                          const QString &prefissoFile = QStringLiteral("file"));

    /// An empty file name drops the reply.
    void downloadFile(const QString &file, const QString &url, bool preventBackup = true,
                      const std::optional<RichiestaURL> &richiesta = {}, bool isText = false);
    void downloadFileDaParametriPost(const QString &file, const QString &url, const QStringList &nomi,
                                     const QStringList &valori);

    /// Gives up what is under way; nothing more is reported.
    void annulla();

    /// Answers once whether the service can be reached.
    static void isInternetCollegato(const std::function<void(bool)> &risposta);
    /// Whether a failure means that the remote file is missing or the server is out of reach.
    static bool isAssenteOIrraggiungibile(const QString &messaggio);
    /// Scheme, host and path of an address, for texts that people or logs see.
    static QString getIndirizzoMostrabile(const QString &url);

private:
    HelperURL();
    class Privato;
    std::shared_ptr<Privato> d;
};
