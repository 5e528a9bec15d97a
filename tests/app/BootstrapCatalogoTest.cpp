#include "app/BootstrapCatalogo.h"

#include "Prova.h"
#include "common/file/HelperFile.h"

#include <QGuiApplication>
#include <QQuickWindow>
#include <QTemporaryDir>

using namespace Qt::StringLiterals;

class BootstrapCatalogoTest : public QObject
{
    Q_OBJECT

private Q_SLOTS:
    void opensItsWindowOnceAndWithoutPictures()
    {
        const QTemporaryDir cartella;
        HelperFile::setCartellaApp(cartella.path());
        HelperFile::scriviStringaSuFile(cartella.filePath(u"rendermode.txt"_s), u"software"_s);
        BootstrapApp avvio;
        QCOMPARE(QQuickWindow::sceneGraphBackend(), u"software"_s);
        QTRY_COMPARE(QGuiApplication::topLevelWindows().size(), 1);
        avvio.complete();
        QCOMPARE(QGuiApplication::topLevelWindows().size(), 1);
    }
};

PROVA(BootstrapCatalogoTest);
#include "BootstrapCatalogoTest.moc"
