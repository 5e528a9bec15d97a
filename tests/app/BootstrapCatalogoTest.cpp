#include "app/BootstrapCatalogo.h"

#include "Prova.h"
#include "common/file/HelperFile.h"
#include "common/preferenze/Preferenze.h"
#include "objects/ResolverCatalogo.h"
#include "views/StackScreenNavigatorCatalogo.h"
#include "views/popups/GestorePopup.h"

#include <QGuiApplication>
#include <QQuickItem>
#include <QQuickWindow>
#include <QScopeGuard>
#include <QTemporaryDir>

using namespace Qt::StringLiterals;

class BootstrapCatalogoTest : public QObject
{
    Q_OBJECT

private Q_SLOTS:
    void opensItsWindowOnceAndWithoutPictures()
    {
        const QTemporaryDir cartella;
        const auto ripristina =
            qScopeGuard([vera = HelperFile::getCartellaApp()] { HelperFile::setCartellaApp(vera); });
        HelperFile::setCartellaApp(cartella.path());
        HelperFile::scriviStringaSuFile(cartella.filePath(u"rendermode.txt"_s), u"software"_s);
        BootstrapApp avvio;
        QCOMPARE(QQuickWindow::sceneGraphBackend(), u"software"_s);
        QTRY_COMPARE(QGuiApplication::topLevelWindows().size(), 1);
        avvio.complete();
        QCOMPARE(QGuiApplication::topLevelWindows().size(), 1);
    }

    void theHomeWaitsBehindTheSplashScreen()
    {
        Preferenze::setPreferenzaGlobale(Definizioni::IS_FIRSTRUN, u"0"_s);
        auto &navigatore = StackScreenNavigatorCatalogo::getInstance();
        const BootstrapApp avvio;
        const auto getPagine = [] {
            return QGuiApplication::topLevelWindows().first()->findChild<QQuickItem *>(u"pagine"_s);
        };
        const auto isDatabase = [] { return QFile::exists(ResolverCatalogo::getInstance().getFileDatabase()); };
        QStringList passi;
        const QObject ascolto;
        connect(&navigatore, &StackScreenNavigatorCatalogo::aperta, &ascolto,
                [&] { passi += getPagine()->isEnabled() ? u"made, open to touches"_s : u"made"_s; });
        connect(&navigatore, &StackScreenNavigatorCatalogo::copertoChanged, &ascolto, [&] {
            passi += navigatore.isCoperto() ? u"covered"_s : isDatabase() ? u"shown late"_s : u"shown"_s;
        });
        QTRY_VERIFY_WITH_TIMEOUT(passi.size() == 3 && isDatabase(), 60'000);
        QCOMPARE(passi, QStringList({u"covered"_s, u"made"_s, u"shown"_s}));
        QVERIFY(getPagine()->isEnabled());
        QTRY_VERIFY(getPagine()->hasActiveFocus() || GestorePopup::getInstance().getUltimo());
    }
};

PROVA(BootstrapCatalogoTest);
#include "BootstrapCatalogoTest.moc"
