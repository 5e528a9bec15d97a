#include "app/BootstrapCatalogo.h"

#include "app/AvvisoAvvio.h"
#include "app/OperazioniPianificateZelvoCatalog.h"
#include "common/eccezioni/Tenta.h"
#include "common/file/HelperFile.h"
#include "common/preferenze/Preferenze.h"
#include "control/ciclo/GestoreNotificheLocali.h"
#include "themes/AppAssets.h"
#include "views/ZelvoScreenDensityScaleFactorManager.h"
#include "views/home/SplashScreen.h"
#include "views/ponte/Rotazione.h"

#include <QFileInfo>
#include <QGuiApplication>
#include <QIcon>
#include <QOpenGLContext>
#include <QQuickWindow>
#include <QSGRendererInterface>
#include <QSslConfiguration>
#include <QThreadPool>
#include <QTimer>

using namespace Qt::StringLiterals;

namespace {
/// Whether a window would be drawn by an OpenGL that doesn't work, which ends the program. Qt has just tried it for the
/// context that main asks for.
bool isOpenGLGuasto()
{
    const QOpenGLContext *comune = QOpenGLContext::globalShareContext();
    return QQuickWindow::graphicsApi() == QSGRendererInterface::OpenGL && comune && !comune->isValid();
}

/// A file beside the application that chooses how it is drawn, for machines whose graphics fail. None: "auto".
QString leggiScelta(const QString &nome)
{
    const QString file = HelperFile::getCartellaApp() + u'/' + nome;
    return QFileInfo::exists(file) ? HelperFile::getStringaDaFile(file) : u"auto"_s;
}
} // namespace

BootstrapCatalogo::BootstrapCatalogo(OperazioniPianificate &)
{
    SplashScreen::cercaFigure();
    ZelvoScreenDensityScaleFactorManager::avvia();
    if (const QString profilo = leggiScelta(u"profile.txt"_s); profilo != "auto"_L1)
        qputenv("QSG_RHI_BACKEND", profilo.toUtf8());
    if (const QString disegno = leggiScelta(u"rendermode.txt"_s); disegno != "auto"_L1)
        QQuickWindow::setSceneGraphBackend(disegno);
    else if (isOpenGLGuasto())
        QQuickWindow::setSceneGraphBackend(u"software"_s);
    QMetaObject::invokeMethod(
        qGuiApp, [this] { complete(); }, Qt::QueuedConnection); // a product is made by then
}

QUrl BootstrapCatalogo::getSplashScreen() const
{
    return QUrl(u"qrc:/Zelvo/FinestraAvvio.qml"_s);
}

void BootstrapCatalogo::complete()
{
    if (std::exchange(m_initialized, true))
        return;
    if (const QString mancante = m_motore.load(getSplashScreen()); !mancante.isEmpty()) {
        AvvisoAvvio::mostra(mancante);
        QCoreApplication::exit(EXIT_FAILURE);
        return;
    }
    tenta(&Rotazione::ripristina);
    GestoreNotificheLocali::inizializzaNotifiche();
    auto *finestra = qobject_cast<QQuickWindow *>(m_motore.rootObjects().value(0));
    if (finestra && Preferenze::getPreferenzaGlobale(Definizioni::FULLSCREEN) == "0"_L1)
        finestra->showNormal();
    // On a display without a window manager nobody else gives it the keyboard.
    if (finestra && QGuiApplication::platformName() == "xcb"_L1)
        finestra->requestActivate();
    // By then the splash screen moves, and there is time for what comes after it.
    QTimer::singleShot(500, qGuiApp, [] {
        QGuiApplication::setWindowIcon(QIcon(HelperFile::getFileAssets(u"logo/logo128.png"_s)));
        AppAssets::instance().loadResources();
        QThreadPool::globalInstance()->start([] { QSslConfiguration::defaultConfiguration(); }); // certificates
    });
}

BootstrapApp::BootstrapApp() : BootstrapCatalogo(OperazioniPianificateZelvoCatalog::getInstance())
{ }
