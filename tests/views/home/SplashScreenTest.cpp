#include "views/home/SplashScreen.h"
#include "Prova.h"
#include "common/file/HelperFile.h"
#include "control/CicloProva.h"
#include "control/account/Modalita.h"
#include "themes/ZelvoTheme.h"
#include "views/SchermataProva.h"
#include "views/home/WelcomeView.h"

#include <QSignalSpy>
#include <QTemporaryDir>

using namespace Qt::StringLiterals;
using D = Definizioni;

namespace {
class CicloGuasto : public CicloProva
{
public:
    static CicloGuasto &getInstance() { return getIstanza<CicloGuasto>(); }

    void avvioApplicazione() override
    {
        if (!guasto.isEmpty())
            throw EccezioneUtente(guasto);
        CicloProva::avvioApplicazione();
    }

    QString guasto;
};
} // namespace

class SplashScreenTest : public QObject
{
    Q_OBJECT

private Q_SLOTS:
    void initTestCase()
    {
        CicloGuasto::getInstance();
        for (const char *classe : {"WelcomeView", "CatalogoHomeView", "ClientiHomeView"})
            SchermataProva::sostituisci(classe);
    }

    void filesReplaceThePictures_data()
    {
        QTest::addColumn<QStringList>("file");
        QTest::addColumn<QStringList>("figure"); // title, logo and the maker's logo
        QTest::newRow("none") << QStringList() << QStringList{u"title.svg"_s, u"logo.svg"_s, u"velmora.svg"_s};
        QTest::newRow("a custom one wins")
            << QStringList{u"logo.png"_s, u"title.png"_s, u"titleCustom.png"_s, u"velmora.png"_s}
            << QStringList{u"titleCustom.png"_s, u"logo.png"_s, u"velmora.png"_s};
        QTest::newRow("a broken logo ends it") << QStringList{u"-logo.png"_s, u"title.png"_s, u"velmora.png"_s}
                                               << QStringList{u"title.svg"_s, u"logo.svg"_s, u"velmora.svg"_s};
        QTest::newRow("what came before a broken one stays")
            << QStringList{u"logo.png"_s, u"title.png"_s, u"-velmora.png"_s}
            << QStringList{u"title.png"_s, u"logo.png"_s, u"velmora.svg"_s};
    }
    void filesReplaceThePictures()
    {
        QFETCH(QStringList, file);
        QFETCH(QStringList, figure);
        const QTemporaryDir cartella;
        QVERIFY(QDir(cartella.path()).mkdir(u"assets"_s));
        QImage immagine(4, 4, QImage::Format_RGB32);
        immagine.fill(Qt::red);
        for (const QString &nome : file) {
            const bool isRotto = nome.startsWith(u'-');
            const QString percorso = cartella.filePath(u"assets/"_s + nome.mid(isRotto));
            QVERIFY(immagine.save(percorso));
            if (isRotto)
                QVERIFY(QFile::resize(percorso, 20));
        }
        const QString vera = HelperFile::getCartellaApp();
        HelperFile::setCartellaApp(cartella.path());
        SplashScreen splash;
        QSignalSpy pronta(&splash, &SplashScreen::pronta);
        splash.carica();
        QTRY_COMPARE(pronta.size(), 1);
        HelperFile::setCartellaApp(vera);
        QStringList nomi;
        for (const QUrl &url : splash.getFigure())
            nomi.append(url.fileName());
        QCOMPARE(nomi, figure);
    }

    void aFailedStartSaysWhy()
    {
        CicloGuasto::getInstance().guasto = u"Disco pieno"_s;
        SplashScreen splash;
        QSignalSpy avviata(&splash, &SplashScreen::avviata);
        splash.start();
        CicloGuasto::getInstance().guasto.clear();
        QCOMPARE(splash.getErrore(), u"Disco pieno"_s);
        QCOMPARE(avviata.size(), 0);
        QCOMPARE(StackScreenNavigatorCatalogo::getInstance().getActiveView(), nullptr);
    }

    /// Each row is a later start of the same device.
    void eachStartHasItsFirstScreen_data()
    {
        QTest::addColumn<QString>("modalita");
        QTest::addColumn<QString>("schermata");
        QTest::newRow("a new device") << u""_s << u"welcomeView"_s;
        QTest::newRow("agent") << u"agente"_s << u"homeView"_s;
        QTest::newRow("owner") << u"titolare"_s << u"homeView"_s;
        QTest::newRow("customer") << u"cliente"_s << u"homeClientiView"_s;
        QTest::newRow("public") << u"pubblico"_s << u"homeClientiView"_s;
    }
    void eachStartHasItsFirstScreen()
    {
        QFETCH(QString, modalita);
        QFETCH(QString, schermata);
        if (!modalita.isEmpty())
            Modalita::setModalita(modalita);
        Preferenze::setPreferenzaUInt(Preferenze::FOREGROUND, 0x123456);
        SplashScreen splash;
        splash.start();
        QCOMPARE(StackScreenNavigatorCatalogo::getInstance().getActiveScreenID(), schermata);
        QCOMPARE(ZelvoTheme::getInstance().getFirstColor(), 0x123456U);

        // The welcome leads to the same home.
        WelcomeView benvenuto;
        QSignalSpy eventi(&benvenuto, &WelcomeView::evento);
        benvenuto.ok();
        QCOMPARE(eventi.first().first().toString(), Modalita::isModalitaAgente() ? u"goHome"_s : u"goHomeClienti"_s);
    }
};

PROVA(SplashScreenTest);
#include "SplashScreenTest.moc"
