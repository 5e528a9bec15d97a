#pragma once

#include "common/eccezioni/Tenta.h"

#include <QCoreApplication>
#include <QObject>
#include <QThreadPool>

#include <optional>

/// Work on another thread whose result comes back to this one. Whoever waits for it never leaves this thread, not even
/// to be dropped: it may hold screens.
class Sfondo
{
public:
    /// The work must not throw.
    template<class Lavoro, class Risposta>
    static void esegui(Lavoro lavoro, Risposta risposta)
    {
        auto *attesa = new Attesa<Risposta>(std::move(risposta));
        QThreadPool::globalInstance()->start([attesa, lavoro = std::optional(std::move(lavoro))]() mutable {
            const auto consegna = [attesa, esito = (*lavoro)()] {
                attesa->deleteLater();
                tenta([&] { attesa->risposta(esito); });
            };
            lavoro.reset(); // it may hold a file open, which Windows would not delete
            QMetaObject::invokeMethod(attesa, consegna, Qt::QueuedConnection);
        });
    }

private:
    template<class Risposta>
    struct Attesa : QObject
    {
        explicit Attesa(Risposta funzione) : QObject(QCoreApplication::instance()), risposta(std::move(funzione)) { }
        Risposta risposta;
    };
};
