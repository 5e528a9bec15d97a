#pragma once

#include <QThread>
#include <QVariant>

/// The frame of a list walk on a thread of its own: the thread runs with a channel each way, and has no work yet.
class OperazioneAsincronaWorkers : public QObject
{
    Q_OBJECT

public:
    OperazioneAsincronaWorkers();
    ~OperazioneAsincronaWorkers() override;

    void esegui() { }
    bool isAttivo() const { return m_worker.isRunning(); }

Q_SIGNALS:
    void mainToWorker(const QVariant &messaggio);
    void workerToMain(const QVariant &messaggio);

private:
    QThread m_worker;
};
