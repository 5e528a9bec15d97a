#include "Prova.h"

#include "common/dispositivo/Properties.h"
#include "common/eccezioni/Errore.h"

#include <cmath>

using namespace Qt::StringLiterals;

namespace {
/// A device with the screen that a test gives it.
class Dispositivo : public Properties
{
public:
    Dispositivo(QSizeF pixel, double dpi) : m_schermo{pixel, dpi} { }
    void aggiornaRisoluzione() override { ++aggiornamenti; }
    int aggiornamenti = 0;

protected:
    Schermo getSchermo() const override { return m_schermo; }

private:
    Schermo m_schermo;
};
} // namespace

class PropertiesTest : public QObject
{
    Q_OBJECT

private Q_SLOTS:
    void aDesktopIsNoPhone()
    {
        Properties dispositivo;
        QVERIFY(!dispositivo.isAndroid() && !dispositivo.isIos());
        QVERIFY(dispositivo.getPiattaforma().startsWith(u"desktop"));
    }

    void tellsSystemsApart_data()
    {
        QTest::addColumn<QString>("testo");
        QTest::addColumn<QString>("sistemi");
        QTest::addColumn<QString>("piattaforma");
        QTest::addColumn<int>("tacca");
        QTest::newRow("Android") << u"LINUX 5.10"_s << u"A"_s << u"Android linux 5.10"_s << 0;
        QTest::newRow("iPhone with a notch")
            << u"iPhone OS 15.1 iPhone10,3"_s << u"I"_s << u"iOS iphone os 15.1 iphone10,3"_s << 30;
        QTest::newRow("iPhone without") << u"iPhone OS 15.1 iPhone12,8"_s << u"I"_s
                                        << u"iOS iphone os 15.1 iphone12,8"_s << 0;
        QTest::newRow("Windows") << u"Windows 11"_s << u"W"_s << u"Windows windows 11"_s << 0;
        QTest::newRow("another") << u"Desktop Debian 12"_s << u""_s << u"desktop debian 12"_s << 0;
    }
    void tellsSystemsApart()
    {
        QFETCH(QString, testo);
        const auto prima = std::exchange(Properties::testoSistema, [testo] { return testo; });
        Properties dispositivo;
        QString sistemi;
        if (dispositivo.isAndroid())
            sistemi += u'A';
        if (dispositivo.isIos())
            sistemi += u'I';
        if (dispositivo.isWindows())
            sistemi += u'W';
        QTEST(sistemi, "sistemi");
        QTEST(dispositivo.getPiattaforma(), "piattaforma");
        QTEST(dispositivo.getNotch(), "tacca");
        QCOMPARE(dispositivo.getOs(), testo.toLower());
        Properties::testoSistema = prima;
    }

    void measuresTheScreen_data()
    {
        QTest::addColumn<QSizeF>("pixel");
        QTest::addColumn<double>("dpi");
        QTest::addColumn<double>("pollici");
        QTest::addColumn<bool>("tablet");
        QTest::addColumn<bool>("verticale");
        QTest::newRow("tablet") << QSizeF(1024, 768) << 132.0 << 9.5 << true << false;
        QTest::newRow("six inches") << QSizeF(360, 480) << 100.0 << 6.0 << false << true;
        QTest::newRow("square") << QSizeF(600, 600) << 100.0 << 8.0 << true << false;
    }
    void measuresTheScreen()
    {
        QFETCH(QSizeF, pixel);
        QFETCH(double, dpi);
        const auto dispositivo = std::make_shared<Dispositivo>(pixel, dpi);
        Properties::setInstance(dispositivo);
        QVERIFY(std::isnan(dispositivo->getInches()));
        QTEST(Properties::getInstance()->isTablet(), "tablet");
        QTEST(dispositivo->getInches(), "pollici");
        QTEST(Properties::getInstance()->isPortrait(), "verticale");
        QCOMPARE(dispositivo->aggiornamenti, 1);
        Properties::setInstance({});
    }

    void theBaseLacksTheStage()
    {
        Properties dispositivo;
        QVERIFY_THROWS_EXCEPTION(Errore, dispositivo.getScaleFactor());
        QVERIFY_THROWS_EXCEPTION(Errore, dispositivo.getStageWidth());
        dispositivo.isTablet(); // the test's own screen answers, whatever it is
        QVERIFY(!std::isnan(dispositivo.getInches()));
    }
};

PROVA(PropertiesTest);
#include "PropertiesTest.moc"
