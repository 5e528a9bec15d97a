#pragma once

#include "common/eccezioni/Errore.h"
#include "common/file/FineXML.h"
#include "common/preferenze/Chiave.h"
#include "common/rete/CorpoRichiesta.h"

#include <QBasicTimer>
#include <QNetworkRequest>
#include <QObject>
#include <QPointer>

#include <functional>
#include <optional>

class Decompressore;
class QNetworkReply;
class ScrittoreFile;

/// A request with everything that it carries. An empty method means GET without a body and POST with one.
struct RichiestaURL
{
    QNetworkRequest richiesta;
    QByteArray metodo;
    std::optional<CorpoRichiesta> corpo;
    /// Its body is what matters: it never goes on without it, and the server gets long to answer.
    bool isConsegna = false;
};

/// One HTTP request on its way, redirects included. It tells its outcome once and is gone. A body goes out once, and to
/// no other server; a reply counts only when it came whole.
class Trasferimento : public QObject
{
public:
    struct Riscontri
    {
        std::function<void(int stato)> stato; ///< before the outcome, once the server has answered
        std::function<void(qint64 ricevuti, qint64 totale)> progresso; ///< the total is 0 while unknown
        std::function<void(const QByteArray &risposta)> fine; ///< empty when the reply went to a file
        std::function<void(const Errore &errore)> guasto; ///< no whole reply, a status of 400 or more, a full disk
        std::function<void(const Errore &errore)> rifiuto; ///< it would not have been safe
        // These two may be missing.
        /// How old the file is, in milliseconds, where the server says so.
        std::function<void(qint64 eta)> eta = {};
        /// What the server answers with an error status, before the failure is told.
        std::function<void(const QByteArray &risposta)> spiegazione = {};
    };
    /// A file that takes the reply while it arrives, in place of the memory. Only a whole reply replaces it.
    struct Deposito
    {
        QString file; ///< empty: the reply is dropped
        bool isTesto = false; ///< stored as plain UTF-8
    };

    /// Every report comes after the return.
    static Trasferimento *avvia(const RichiestaURL &richiesta, int attesa, const Riscontri &riscontri,
                                const std::optional<Deposito> &deposito = {});
    /// How many milliseconds the clock of the server that answered last is ahead of this device's, 0 while unknown.
    static qint64 getAnticipoServer() { return s_anticipoServer; }
    ~Trasferimento() override;
    /// Ends it without another report.
    void annulla();

protected:
    void timerEvent(QTimerEvent *) override;

private:
    Trasferimento(const RichiestaURL &richiesta, int attesa, const Riscontri &riscontri,
                  const std::optional<Deposito> &deposito);
    void parti();
    void spedisci(qint64 misura);
    void rinuncia(Chiave spiegazione, const QString &motivo);

    void leggi();
    void accogli(QByteArray byte);
    void accogliSpiegazione(const QByteArray &byte);
    void deposita(QByteArray byte, bool isUltimo);
    void concludi();
    void chiediIlResto();
    void ricomincia();
    void consegna();
    template<typename Risultato>
    void termina(const std::function<void(const Risultato &)> &riscontro, const Risultato &risultato);

    void reindirizza(const QUrl &destinazione);
    int getStato() const;
    QUrl getDestinazione() const; ///< where the reply sends us; invalid: nowhere
    bool isCompressa() const;
    bool isDaSpiegare() const; ///< somebody wants to know what came with an error status

    static inline qint64 s_anticipoServer = 0;

    RichiestaURL m_richiesta;
    Riscontri m_riscontri;
    std::optional<Deposito> m_deposito;
    QPointer<QNetworkReply> m_risposta;
    int m_reindirizzamenti = 0;
    bool m_isRicominciato = false;
    bool m_isTerminato = false;

    QBasicTimer m_ripresa; ///< reading goes on in the next turn of the event loop
    std::unique_ptr<Decompressore> m_decompressore;
    qint64 m_misura = 0; ///< of the reply so far, as it came
    QByteArray m_ricevuti; ///< the reply so far; for a file, the start of a character that is still cut
    std::shared_ptr<ScrittoreFile> m_file;
    FineXML m_documento; ///< the reply so far, where only the connection's end tells that of the reply
};
