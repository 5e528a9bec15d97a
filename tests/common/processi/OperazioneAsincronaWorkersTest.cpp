#include "Prova.h"

#include "common/processi/OperazioneAsincronaWorkers.h"

class OperazioneAsincronaWorkersTest : public QObject
{
    Q_OBJECT

private Q_SLOTS:
    void startsAThreadAndEndsIt()
    {
        for (int i = 0; i < 50; ++i) {
            OperazioneAsincronaWorkers operazione;
            operazione.esegui();
            QVERIFY(operazione.isAttivo());
        }
    }
};

PROVA(OperazioneAsincronaWorkersTest);
#include "OperazioneAsincronaWorkersTest.moc"
