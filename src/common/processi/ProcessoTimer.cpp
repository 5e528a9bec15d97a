#include "common/processi/ProcessoTimer.h"

#include "common/eccezioni/GestoreEccezioni.h"

#include <QCoreApplication>
#include <QPointer>
#include <QTimer>
#include <QTimerEvent>

namespace {
/// Runs what a timer started: an exception must not reach the event loop.
template<class Passo>
bool eseguiProtetto(const Passo &passo)
{
    try {
        passo();
        return true;
    } catch (const std::exception &eccezione) {
        GestoreEccezioni::gestisciEccezioneNascosta(eccezione);
        return false;
    }
}
} // namespace

void ProcessoTimer::attendi(double millisecondi, std::function<void()> funzione)
{
    static QPointer<QTimer> attesa;
    if (attesa) {
        attesa->stop();
        attesa->deleteLater();
    }
    attesa = new QTimer(QCoreApplication::instance());
    attesa->setSingleShot(true);
    connect(attesa, &QTimer::timeout, attesa, [timer = attesa.get(), funzione = std::move(funzione)] {
        timer->deleteLater();
        if (funzione)
            eseguiProtetto(funzione);
    });
    attesa->start(qMax(0, int(millisecondi)));
}

void ProcessoTimer::inizializzaTimer(int millisecondi)
{
    m_periodo = millisecondi;
    if (m_attesi.key(millisecondi, 0) != 0)
        return;
    m_ultimo = startTimer(millisecondi);
    m_attesi.insert(m_ultimo, millisecondi);
}

void ProcessoTimer::timerEvent(QTimerEvent *evento)
{
    const auto vivo = weak_from_this().lock();
    for (const int timer : {evento->timerId(), m_ultimo}) {
        if (m_attesi.remove(timer) > 0)
            killTimer(timer);
    }
    if (eseguiProtetto([this] { run(); }) && m_continua)
        inizializzaTimer(m_periodo);
}
