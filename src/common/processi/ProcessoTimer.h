#pragma once

#include <QHash>
#include <QObject>

#include <functional>
#include <memory>

/// The base of work that timers cut into steps, so that the window answers between them. Held by a shared pointer, it
/// may be dropped at any time, by its own step too; no further step comes then.
class ProcessoTimer : public QObject, public std::enable_shared_from_this<ProcessoTimer>
{
    Q_OBJECT

public:
    /// Calls a function once after a delay. One function waits at a time: a later one takes its place.
    static void attendi(double millisecondi, std::function<void()> funzione);

    /// Whether each step arms the next one, a period after its end.
    void setContinua(bool continua) { m_continua = continua; }

    /// The step.
    virtual void run() { }

protected:
    /// Arms one step. While another with the same delay is pending, the two are one.
    void inizializzaTimer(int millisecondi);

    void timerEvent(QTimerEvent *evento) override;

private:
    QHash<int, int> m_attesi; ///< the delay of each pending timer
    int m_ultimo = 0; ///< the timer armed last
    int m_periodo = 0;
    bool m_continua = true;
};
