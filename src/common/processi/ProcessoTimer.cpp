#include "common/processi/ProcessoTimer.h"

#include "common/eccezioni/Tenta.h"

#include <QCoreApplication>
#include <QPointer>
#include <QTimer>
#include <QTimerEvent>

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
            tenta(funzione);
    });
    attesa->start(qMax(0, int(millisecondi)));
}

void ProcessoTimer::inizializzaTimer(int millisecondi)
{
    m_periodo = millisecondi;
    m_ultimo = m_attesi.key(millisecondi, 0);
    if (m_ultimo != 0)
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
    if (tenta([this] { run(); }) && m_continua)
        inizializzaTimer(m_periodo);
}
