#include "Prova.h"

#include "common/eccezioni/Errore.h"
#include "common/processi/ProcessoTimer.h"

using namespace Qt::StringLiterals;

class ProcessoTimerTest : public QObject
{
    Q_OBJECT

    struct Processo : ProcessoTimer
    {
        using ProcessoTimer::inizializzaTimer;
        std::function<void()> passo;
        int passi = 0;
        void run() override
        {
            ++passi;
            if (passo)
                passo();
        }
    };

private Q_SLOTS:
    void repeatsUntilToldNotTo()
    {
        const auto processo = std::make_shared<Processo>();
        processo->passo = [&] { processo->setContinua(processo->passi < 3); };
        processo->inizializzaTimer(1);
        QTRY_COMPARE(processo->passi, 3);
        QTest::qWait(20);
        QCOMPARE(processo->passi, 3);
    }

    void collapsesArmingsOfOneDelay()
    {
        const auto processo = std::make_shared<Processo>();
        processo->setContinua(false);
        for (int i = 0; i < 3; ++i)
            processo->inizializzaTimer(5);
        QTRY_COMPARE(processo->passi, 1);
        QTest::qWait(40);
        QCOMPARE(processo->passi, 1);
    }

    void keepsAnotherDelayWhenArmingsCollapse()
    {
        const auto processo = std::make_shared<Processo>();
        processo->setContinua(false);
        for (const int millisecondi : {1, 30, 1})
            processo->inizializzaTimer(millisecondi);
        QTRY_COMPARE(processo->passi, 2);
    }

    void stopsWhenItsStepDropsIt()
    {
        auto processo = std::make_shared<Processo>();
        const std::weak_ptr<Processo> traccia = processo;
        processo->passo = [&] { processo.reset(); };
        processo->inizializzaTimer(1);
        QTRY_VERIFY(traccia.expired());
    }

    void stopsWhenAStepThrows()
    {
        const auto processo = std::make_shared<Processo>();
        processo->passo = [] { throw Errore(u"rotto"_s); };
        processo->inizializzaTimer(1);
        QTRY_COMPARE(processo->passi, 1);
        QTest::qWait(20);
        QCOMPARE(processo->passi, 1);
    }

    void waitsForTheLatestFunctionOnly()
    {
        QStringList chiamate;
        ProcessoTimer::attendi(1, [&] { chiamate << u"prima"_s; });
        ProcessoTimer::attendi(5, [&] {
            chiamate << u"seconda"_s;
            ProcessoTimer::attendi(1, [&] { chiamate << u"terza"_s; });
        });
        QTRY_COMPARE(chiamate, QStringList({u"seconda"_s, u"terza"_s}));
    }
};

PROVA(ProcessoTimerTest);
#include "ProcessoTimerTest.moc"
