#pragma once

#include "common/eccezioni/Errore.h"

#include <QNetworkRequest>
#include <QObject>
#include <QPointer>

#include <functional>
#include <optional>

class QNetworkReply;

/// A request with everything that it carries. An empty method means GET without a body and POST with one.
struct RichiestaURL
{
    QNetworkRequest richiesta;
    QByteArray metodo;
    std::optional<QByteArray> corpo;
};

/// One HTTP request on its way, redirects included. It tells its outcome once and is gone.
class Trasferimento : public QObject
{
public:
    /// None of them may be missing.
    struct Riscontri
    {
        std::function<void(int stato)> stato; ///< before the outcome, once the server has answered
        std::function<void(qint64 ricevuti, qint64 totale)> progresso; ///< the total is 0 while unknown
        std::function<void(const QByteArray &risposta)> fine;
        std::function<void(const Errore &errore)> guasto; ///< nobody answered, or with a status of 400 or more
        std::function<void(const Errore &errore)> rifiuto; ///< it would not have been safe
    };

    /// Every report comes after the return.
    static Trasferimento *avvia(const RichiestaURL &richiesta, int attesa, const Riscontri &riscontri);
    /// Ends it without another report.
    void annulla();

private:
    Trasferimento(const RichiestaURL &richiesta, int attesa, const Riscontri &riscontri);
    void parti();
    void concludi();
    template<typename Esito>
    void termina(const std::function<void(const Esito &)> &riscontro, const Esito &esito);
    void reindirizza(const QUrl &destinazione);
    int getStato() const;
    QUrl getDestinazione() const; ///< where the reply sends us; invalid: nowhere

    RichiestaURL m_richiesta;
    Riscontri m_riscontri;
    QPointer<QNetworkReply> m_risposta;
    int m_reindirizzamenti = 0;
};
