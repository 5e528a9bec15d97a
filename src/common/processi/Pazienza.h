#pragma once

#include <QTimer>

/// How long to wait for a server. It is counted in ticks: a phone stops an application that is out of sight, and all
/// that time is one tick, so what has come meanwhile is read before the next.
class Pazienza : public QTimer
{
public:
    using QTimer::QTimer;
    /// Has it end in so many milliseconds from now.
    void ricomincia(int durata)
    {
        m_battiti = 0;
        start(durata / BATTITI + 1);
    }

protected:
    void timerEvent(QTimerEvent *evento) override
    {
        if (++m_battiti > BATTITI)
            QTimer::timerEvent(evento);
    }

private:
    static constexpr int BATTITI = 8;
    int m_battiti = 0;
};
