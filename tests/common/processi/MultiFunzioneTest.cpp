#include "Prova.h"

#include "common/processi/MultiFunzione.h"
#include "common/processi/ProgressListenerVuoto.h"

using namespace Qt::StringLiterals;

class MultiFunzioneTest : public QObject
{
    Q_OBJECT

private Q_SLOTS:
    void spreadsTheBarByWeights_data()
    {
        QTest::addColumn<QList<uint>>("pesi");
        QTest::addColumn<uint>("inizio");
        QTest::addColumn<uint>("fine");
        QTest::addColumn<QList<uint>>("confini");
        QTest::newRow("sevenths") << QList<uint>{2, 2, 3} << 0U << 100U << QList<uint>{0, 28, 28, 56, 56, 98};
        QTest::newRow("a part of the bar") << QList<uint>{1, 1, 1} << 10U << 60U << QList<uint>{10, 26, 26, 42, 42, 58};
        QTest::newRow("up to the first without weight")
            << QList<uint>{1, 0, 3} << 0U << 100U << QList<uint>{0, 25, 5, 95, 5, 95};
        QTest::newRow("no weights") << QList<uint>{0, 0} << 0U << 100U << QList<uint>{5, 95, 5, 95};
    }
    void spreadsTheBarByWeights()
    {
        QFETCH(QList<uint>, pesi);
        QFETCH(uint, inizio);
        QFETCH(uint, fine);
        MultiFunzione passi;
        QList<uint> confini;
        for (const uint peso : pesi) {
            passi.aggiungiFunzione([&] { confini << passi.getPercentualeInizio() << passi.getPercentualeFine(); }, 5,
                                   95, peso);
        }
        passi.ricalcolaPercentuali(inizio, fine);
        for (int i = 0; i < pesi.size(); ++i)
            passi.prossimaFunzione();
        QTEST(confini, "confini");
    }

    void runsItsStepsInTurn()
    {
        QStringList eventi;
        const auto listener = std::make_shared<ProgressListenerVuoto>();
        listener->setFunctionPercentuale([&](uint valore) { eventi << QString::number(valore); });
        listener->setFunctionCompletato([&] { eventi << u"completato"_s; });

        auto passi = std::make_unique<MultiFunzione>();
        passi->setListener(listener);
        passi->aggiungiFunzione(
            [&] {
                eventi << u"uno"_s;
                QCOMPARE(passi->convertiPercentuale(50), 35U);
                passi->aggiungiFunzione([&] { eventi << u"due"_s; }, 60, 100);
            },
            10, 60);
        passi->setFunzioneFinale([&] {
            passi.reset();
            eventi << u"finale"_s;
        });

        QCOMPARE(passi->getPercentualeInizio(), 0U);
        QCOMPARE(passi->getPercentualeFine(), 100U);
        for (int i = 0; i < 3; ++i)
            passi->prossimaFunzione();
        QCOMPARE(eventi, QStringList({u"10"_s, u"uno"_s, u"60"_s, u"due"_s, u"finale"_s}));
    }

    void reachesTheEndOfAStep()
    {
        MultiFunzione passi;
        passi.aggiungiFunzione([] {}, 0, 29);
        passi.prossimaFunzione();
        QCOMPARE(passi.convertiPercentuale(100), 29U);
    }
};

PROVA(MultiFunzioneTest);
#include "MultiFunzioneTest.moc"
