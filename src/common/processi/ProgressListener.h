#pragma once

#include "common/eccezioni/Errore.h"

#include <any>
#include <functional>
#include <memory>

/// Receives what an asynchronous operation reports. Reports may arrive before the call that started it returns, and one
/// operation may report more than one outcome.
class ProgressListener
{
public:
    /// The answer to a question: a bool, or a QString when the question begins with "?".
    using Risposta = std::function<void(const std::any &)>;

    virtual ~ProgressListener() = default;

    virtual void completato() = 0;
    virtual void errore(const Errore &errore) = 0;
    virtual void percentuale(uint percentuale) = 0;
    virtual void info(const QString &riga) = 0;
    virtual void popupOk(const QString &messaggio) = 0;
    virtual void richiedi(const QString &domanda, const Risposta &risposta) = 0;
    virtual void setDati(const std::any &dati) = 0;
};

using ProgressListenerPtr = std::shared_ptr<ProgressListener>;
