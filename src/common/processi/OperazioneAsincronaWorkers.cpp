#include "common/processi/OperazioneAsincronaWorkers.h"

OperazioneAsincronaWorkers::OperazioneAsincronaWorkers()
{
    m_worker.start();
}

OperazioneAsincronaWorkers::~OperazioneAsincronaWorkers()
{
    m_worker.quit();
    m_worker.wait();
}
