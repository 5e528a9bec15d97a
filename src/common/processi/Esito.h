#pragma once

#include "common/processi/ProgressListener.h"

class QObject;

/// Makes the listener of one operation:
///
///     richiesta.setListener(Esito(this).dati<QString>([this](const QString &testo) { ... })
///                                      .errore([this](const Errore &errore) { ... }));
///
/// The first outcome counts, and nothing is heard after it or once the owner is gone. Completion and failure are always
/// an outcome, data only where a function takes them. Data of another type, and an exception from the function of a
/// success, go to the function of the failure. The functions are dropped with the outcome, and what they hold with
/// them.
class Esito
{
public:
    /// Without an owner: the functions hold all that they need.
    Esito();
    explicit Esito(const QObject *proprietario);
    /// The owner stays alive while one of the functions runs.
    explicit Esito(const std::weak_ptr<const void> &proprietario);

    Esito &completato(std::function<void()> funzione);
    Esito &errore(std::function<void(const Errore &)> funzione);
    template<class T>
    Esito &dati(std::function<void(const T &)> funzione)
    {
        return datiQualsiasi(
            [funzione = std::move(funzione)](const std::any &dati) { funzione(std::any_cast<const T &>(dati)); });
    }
    Esito &datiQualsiasi(std::function<void(const std::any &)> funzione);
    /// The same function for completion and failure: for a step after which the work goes on anyway.
    Esito &comunque(const std::function<void()> &funzione);
    /// Runs the function, and then tells this listener of the completion or the failure.
    Esito &riferisci(const ProgressListenerPtr &listener, const std::function<void()> &prima);

    Esito &percentuale(std::function<void(uint)> funzione);
    Esito &info(std::function<void(const QString &)> funzione);
    Esito &popupOk(std::function<void(const QString &)> funzione);
    /// A question that nobody hears is answered with no.
    Esito &richiedi(std::function<void(const QString &, const ProgressListener::Risposta &)> funzione);

    /// Whatever has no function of its own goes to this listener.
    Esito &inoltra(ProgressListenerPtr listener);

    operator ProgressListenerPtr() const;

private:
    class Ascoltatore;
    std::shared_ptr<Ascoltatore> m_ascoltatore;
};
