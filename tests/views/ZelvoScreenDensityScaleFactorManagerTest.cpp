/*
 * Checks how the manager turns a screen's kind, density, native size and stored step into a scale
 * and a top padding. The cases share the global preferences, so each one writes the entries it
 * depends on before it builds a manager.
 */
#include "views/ZelvoScreenDensityScaleFactorManager.h"

#include "Prova.h"
#include "common/preferenze/Preferenze.h"

using namespace Qt::StringLiterals;
using Gestore = ZelvoScreenDensityScaleFactorManager;
using Schermo = Gestore::Schermo;

class ZelvoScreenDensityScaleFactorManagerTest : public QObject
{
    Q_OBJECT

private Q_SLOTS:
    void scale_data()
    {
        // The kind travels as a plain int, which needs no metatype, and scale() casts it back to
        // Schermo::Tipo.
        QTest::addColumn<int>("tipo");
        QTest::addColumn<int>("dpi");
        QTest::addColumn<QSize>("nativo");
        QTest::addColumn<QString>("passo");
        QTest::addColumn<double>("scala");
        const QSize telefono(1080, 1920);
        QTest::newRow("a desktop scales by itself") << int(Schermo::Desktop) << 300 << telefono << u"3"_s << 1.0;
        QTest::newRow("phone") << int(Schermo::Android) << 480 << telefono << u""_s << 3.0;
        // 213 / 160 is about 1.33; the nearest density is 1.5 and one step adds 0.5, which gives
        // 2.0.
        QTest::newRow("nearest density, one step up") << int(Schermo::Android) << 213 << telefono << u"1"_s << 2.0;
        QTest::newRow("below one only without a step") << int(Schermo::Android) << 120 << telefono << u""_s << 0.75;
        QTest::newRow("raised to one") << int(Schermo::Android) << 120 << telefono << u"-1"_s << 1.0;
        // 320 / 160 is 2.0 and the result is 3.5, so a step of 9 counts as 3.
        QTest::newRow("steps have bounds") << int(Schermo::Android) << 320 << telefono << u"9"_s << 3.5;
        QTest::newRow("no number, no step") << int(Schermo::Android) << 320 << telefono << u"x"_s << 2.0;
        QTest::newRow("tablet") << int(Schermo::Ios) << 132 << QSize(768, 1024) << u""_s << 1.0;
        QTest::newRow("dense tablet") << int(Schermo::Ios) << 264 << QSize(1536, 2048) << u""_s << 2.0;
        QTest::newRow("a phone of the table") << int(Schermo::Ios) << 326 << QSize(640, 1136) << u""_s << 1.5;
    }
    void scale()
    {
        QFETCH(int, tipo);
        QFETCH(int, dpi);
        QFETCH(QSize, nativo);
        QFETCH(QString, passo);
        // Written even when empty, otherwise the step of the previous row would still apply.
        Preferenze::setPreferenzaGlobale(Definizioni::RISOLUZIONE_MODIFICA, passo);
        const Gestore gestore({Schermo::Tipo(tipo), dpi, nativo});
        QTEST(gestore.getScala(), "scala");
    }

    void whatThePhoneNeedsIsStoredOnce()
    {
        const Schermo schermo{Schermo::Ios, 401, {1125, 2436}};
        Preferenze::setPreferenzaGlobale(Definizioni::RISOLUZIONE_MODIFICA, u""_s);
        QCOMPARE(Gestore(schermo).getTopPadding(), 25);
        QCOMPARE(Preferenze::getPreferenzaGlobale(Definizioni::RISOLUZIONE_MODIFICA), u"-2"_s);
        QCOMPARE(Preferenze::getPreferenzaGlobale(Definizioni::TOP_PADDING), u"25"_s);

        // A step that is already stored must survive: info() reports 2, not the -2 stored above,
        // and a negative padding is read as 0.
        Preferenze::setPreferenzaGlobale(Definizioni::RISOLUZIONE_MODIFICA, u"2"_s);
        Preferenze::setPreferenzaGlobale(Definizioni::TOP_PADDING, u"-5"_s);
        const Gestore scelto(schermo);
        QCOMPARE(scelto.getTopPadding(), 0);
        QCOMPARE(scelto.info(), (QStringList{u"4"_s, u"100"_s, u"401"_s, u"401"_s, u"2"_s, u"1125"_s, u"2436"_s}));
    }
};

PROVA(ZelvoScreenDensityScaleFactorManagerTest);
#include "ZelvoScreenDensityScaleFactorManagerTest.moc"
