/*
 * Checks how long values kept per account survive a reload. Three holders with different durations
 * are filled, inizializza() runs with one reason, and the test looks at which of them still have a
 * value.
 */
#include "common/preferenze/DellAccount.h"
#include "Prova.h"
#include "common/preferenze/PreferenzeStatiche.h"

class DellAccountTest : public QObject
{
    Q_OBJECT
    using P = PreferenzeStatiche;

private Q_SLOTS:
    void lastsAsLongAsItSays_data()
    {
        QTest::addColumn<uint>("motivo");
        QTest::addColumn<QList<bool>>("rimasti");
        // The flags stand for sempre, scaricato and letto, in this order.
        QTest::newRow("download") << P::MOTIVO_SYNC << QList{true, false, false};
        QTest::newRow("mode") << P::MOTIVO_CAMBIO_MODALITA << QList{true, true, false};
        QTest::newRow("document type") << P::MOTIVO_TIPO_DOCUMENTO << QList{true, true, true};
        QTest::newRow("another account") << P::MOTIVO_CAMBIO_ACCOUNT << QList{false, false, false};
    }
    void lastsAsLongAsItSays()
    {
        QFETCH(uint, motivo);
        DellAccount<std::optional<int>> sempre;
        // finoA() names the reasons that end the value, ricarica() those that it survives. A
        // change of account clears both, even though letto names it.
        DellAccount<std::optional<int>> scaricato(Durata::finoA({P::MOTIVO_SYNC}));
        DellAccount<std::optional<int>> letto(Durata::ricarica({P::MOTIVO_TIPO_DOCUMENTO, P::MOTIVO_CAMBIO_ACCOUNT}));
        sempre = 1;
        scaricato = 2;
        letto = 3;
        P::inizializza(motivo);
        QTEST((QList{sempre.has_value(), scaricato.has_value(), letto.has_value()}), "rimasti");
    }
};

PROVA(DellAccountTest);
#include "DellAccountTest.moc"
