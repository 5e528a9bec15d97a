#pragma once

#include "common/file/TipiXML.h"
#include "common/processi/ProgressListener.h"
#include "common/rete/Trasferimento.h"

#include <QStringList>

/// The common road of all HTTP requests: make one, give it a listener, ask. Outcomes go to the listener: setDati with a
/// DocumentoXML or a QString, completato for a download, errore for every failure, which an error status causes twice.
/// No failure text holds a query, a user, a body or the agent's file suffix. A request under way needs neither this
/// object nor its maker.
class HelperURL
{
public:
    using FunzioneStato = std::function<void(int stato)>;
    using FunzioneErrore = std::function<void(const Errore &)>;
    using FunzioneProgresso = std::function<void(qint64 ricevuti, qint64 totale)>;
    using FunzioneEta = std::function<void(qint64 eta)>;
    using FunzioneSpiegazione = std::function<void(const QByteArray &risposta)>;

    explicit HelperURL(const ProgressListenerPtr &listener = {});

    /// For the requests to come. None: nobody is told, not even of those under way.
    void setListener(const ProgressListenerPtr &listener);
    /// Takes the statuses; an error status is then reported once, as a failed transfer.
    void setFunctionStatus(const FunzioneStato &funzione) { m_ricevitori->stato = funzione; }
    /// Takes the failed transfers of all requests but downloads.
    void setFunctionIOError(const FunzioneErrore &funzione) { m_ricevitori->erroreIO = funzione; }
    void setFunctionProgress(const FunzioneProgresso &funzione) { m_ricevitori->progresso = funzione; }
    /// Takes how many milliseconds old a downloaded file is, where the server says so.
    void setFunctionEta(const FunzioneEta &funzione) { m_ricevitori->eta = funzione; }
    /// Takes what the server answers with an error status, before the failure is told. Not for people as it is.
    void setFunctionSpiegazione(const FunzioneSpiegazione &funzione) { m_ricevitori->spiegazione = funzione; }

    void getStringdaUrl(const QString &url);
    void getStringdaRequest(const RichiestaURL &richiesta);
    void getXMLdaRequest(const RichiestaURL &richiesta);
    void getXMLdaXML(const QString &url, const DocumentoXML &documento);
    /// A given request keeps everything but its body.
    void getStringdaString(const QString &url, const QString &testo, const std::optional<RichiestaURL> &richiesta = {});
    void getStringdaParametriPOST(const QString &url, const QStringList &nomi, const QStringList &valori);
    void getXMLdaParametriPOST(const QString &url, const QStringList &nomi, const QStringList &valori);
    void getXMLdaParametriPOST2(const QString &url, const QStringList &nomi, const QStringList &valori);
    /// The files are streamed; throws when one can't be opened. Names and values of unequal length are left out.
    void getXMLdaPostFile(const QString &url, const QStringList &file, const QStringList &nomi = {},
                          const QStringList &valori = {}, const QString &prefissoNome = QStringLiteral("nomefile"),
                          const QString &prefissoFile = QStringLiteral("file"));

    /// Streams the reply to the file, which only a whole one replaces. An empty file name drops the reply. A given
    /// request is sent to the address.
    void downloadFile(const QString &file, const QString &url, bool preventBackup = true,
                      const std::optional<RichiestaURL> &richiesta = {}, bool isText = false);
    void downloadFileDaParametriPost(const QString &file, const QString &url, const QStringList &nomi,
                                     const QStringList &valori);

    /// Gives up what is under way; nothing more is reported.
    void annulla();

    /// The milliseconds of silence after which a request fails.
    static int getAttesa();
    /// Answers once whether the service can be reached.
    static void isInternetCollegato(const std::function<void(bool)> &risposta);

    // The number of a failure: the server's own status, or one of these.
    static constexpr int TRASFERIMENTO_FALLITO = 2032; ///< no whole answer has come
    static constexpr int TRASFERIMENTO_RIFIUTATO = 2033; ///< it would not have been safe
    static bool isDellaRete(const Errore &errore);
    /// The server has answered, and has no such file.
    static bool isAssente(const Errore &errore);

    /// What people read of an error status.
    static Errore getErroreStato(int stato);
    /// Scheme, host and path of an address, for texts that people or logs see.
    static QString getIndirizzoMostrabile(const QString &url);

private:
    struct Ricevitori
    {
        ProgressListenerPtr listener;
        FunzioneStato stato;
        FunzioneErrore erroreIO;
        FunzioneProgresso progresso;
        FunzioneEta eta;
        FunzioneSpiegazione spiegazione;
    };
    using RicevitoriPtr = std::shared_ptr<Ricevitori>;
    using LetturaRisposta = void (*)(ProgressListener &listener, const QByteArray &risposta);

    void chiedi(const RichiestaURL &richiesta, LetturaRisposta lettura);
    void avvia(const RichiestaURL &richiesta, Trasferimento::Riscontri riscontri,
               const std::optional<Trasferimento::Deposito> &deposito = {});

    RicevitoriPtr m_ricevitori;
    int m_attesa;
    QList<QPointer<Trasferimento>> m_inCorso;
};
