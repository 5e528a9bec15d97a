#pragma once

#include "common/processi/ProgressListener.h"

#include <QJsonObject>

/// Small JSON objects kept in text fields, and requests that post a value as JSON and give the decoded reply.
class HelperJSON : public ProgressListener, public std::enable_shared_from_this<HelperJSON>
{
public:
    /// A text that holds no object gives an empty one.
    static QJsonObject getObjectDaString(const QString &testo);
    /// The member as text; JSON's null is a null text.
    static QString getValoreDaString(const QString &testo, const QString &chiave,
                                     const QString &predefinito = QStringLiteral(""));
    /// The text with the member set.
    static QString aggiungiValoreDaString(const QString &testo, const QString &chiave, const QString &valore);

    static std::shared_ptr<HelperJSON> crea(const ProgressListenerPtr &listener = {});

    /// None changes nothing.
    void setListener(const ProgressListenerPtr &listener);
    /// The listener's setDati gets the reply as a QJsonValue.
    void getOggettoDaOggetto(const QString &url, const QJsonValue &valore);

    void completato() override { }
    void errore(const Errore &errore) override { m_listener->errore(errore); }
    void percentuale(uint percentuale) override { m_listener->percentuale(percentuale); }
    void info(const QString &riga) override { m_listener->info(riga); }
    void popupOk(const QString &messaggio) override { m_listener->popupOk(messaggio); }
    void richiedi(const QString &domanda, const Risposta &risposta) override
    {
        m_listener->richiedi(domanda, risposta);
    }
    void setDati(const std::any &dati) override;

private:
    HelperJSON();

    ProgressListenerPtr m_listener;
};
