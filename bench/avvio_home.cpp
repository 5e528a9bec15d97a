// The time from the start of the process to the first frame of the home, for a device with a stored account, beside
// that of an empty window with the same controls. The splash screen's animation is left out and printed apart, as is
// the work that is done during its last, still second.
#include "CasaProva.h"
#include "Misura.h"
#include "app/BootstrapCatalogo.h"
#include "app/OperazioniPianificateZelvoCatalog.h"
#include "common/preferenze/Preferenze.h"
#include "objects/ResolverCatalogo.h"
#include "views/StackScreenNavigatorCatalogo.h"
#include "views/home/SplashScreen.h"

#include <QElapsedTimer>
#include <QGuiApplication>
#include <QProcess>
#include <QQuickWindow>

#include <cstdio>

using namespace Qt::StringLiterals;

namespace {
constexpr int VOLTE = 15;
const QString PREPARA = u"prepara"_s;
const QString HOME = u"home"_s;

/// From the moment when the splash screen has its pictures to the one when it is over.
QElapsedTimer animazione;
double durataAnimazione = 0;
double lavoroCoperto = 0;

/// What a login leaves on the device.
void prepara()
{
    OperazioniPianificateZelvoCatalog::getInstance().avvioApplicazione();
    Preferenze::setPreferenzaGlobale(Definizioni::IS_FIRSTRUN, u"0"_s);
    Preferenze::setPreferenzaString(Definizioni::CIFRATURA_ID_AZIENDA, u"acme"_s);
    Preferenze::setPreferenzaString(Definizioni::LOGIN_NOME_UTENTE, u"mario"_s);
    ResolverCatalogo::getInstance().inizializza();
}

QQuickWindow *getFinestra()
{
    return qobject_cast<QQuickWindow *>(QGuiApplication::allWindows().value(0));
}

/// Tells the first frame that holds the home, and how long the animation took.
void aspettaHome()
{
    static std::atomic_bool isPronta = false; // the frame under way may be older than the home
    const QQuickWindow *finestra = getFinestra();
    const auto disegnata = [] {
        if (!isPronta)
            return;
        std::printf("%.1f %.1f\n", durataAnimazione, lavoroCoperto);
        std::fflush(stdout);
    };
    QObject::connect(
        finestra, &QQuickWindow::afterSynchronizing, finestra, [] { isPronta = true; }, Qt::DirectConnection);
    QObject::connect(finestra, &QQuickWindow::frameSwapped, finestra, disegnata, Qt::DirectConnection);
}

void seguiSplash()
{
    const auto *splash = getFinestra()->findChild<SplashScreen *>();
    QObject::connect(splash, &SplashScreen::pronta, splash, [] { animazione.start(); });
}

/// Connected before any page is, so that what they do when the splash screen is over counts.
void seguiPalco()
{
    lavoroCoperto = getLavoro() - lavoroCoperto;
    if (StackScreenNavigatorCatalogo::getInstance().isCoperto())
        return;
    durataAnimazione = getMillisecondi(animazione);
    aspettaHome();
}

struct Misura
{
    double durata; ///< from the start of the process to the frame, without the animation
    double animazione;
    double coperto;
};

Misura misura(const QString &programma, const QStringList &argomenti = {})
{
    QProcess processo;
    processo.setProcessChannelMode(QProcess::ForwardedErrorChannel);
    QElapsedTimer orologio;
    orologio.start();
    processo.start(programma, argomenti);
    if (!processo.waitForReadyRead())
        qFatal("%s draws nothing", qPrintable(programma));
    const double durata = getMillisecondi(orologio);
    const QByteArrayList cifre = processo.readLine().trimmed().split(' ');
    processo.kill();
    processo.waitForFinished();
    return {durata - cifre.first().toDouble(), cifre.first().toDouble(), cifre.last().toDouble()};
}

void confronta()
{
    const CasaProva casa;
    if (qEnvironmentVariableIsEmpty("DISPLAY") && qEnvironmentVariableIsEmpty("WAYLAND_DISPLAY"))
        disegnaInMemoria();
    const QString nostro = QCoreApplication::applicationFilePath();
    const QString vuota = QCoreApplication::applicationDirPath() + u"/finestra_vuota"_s;
    QProcess::execute(nostro, {PREPARA});
    misura(vuota); // what the disk has to read, it reads now
    misura(nostro, {HOME});

    QList<double> finestre;
    QList<double> home;
    QList<double> animazioni;
    QList<double> coperti;
    for (int i = 0; i < VOLTE; ++i) {
        finestre += misura(vuota).durata;
        const Misura nostra = misura(nostro, {HOME});
        home += nostra.durata;
        animazioni += nostra.animazione;
        coperti += nostra.coperto;
    }
    Cifra("from the start to the home's first frame", getQuantile(home))
        .accanto("an empty window", getQuantile(finestre))
        .entroVolte(1.5);
    Cifra("  not counted: the splash screen's animation", getQuantile(animazioni));
    Cifra("  work during its still second", getQuantile(coperti)).entro(1000);
}
} // namespace

int main(int argc, char **argv)
{
    const QString parte = QString::fromLocal8Bit(argc > 1 ? argv[1] : "");
    if (parte.isEmpty()) {
        const QCoreApplication applicazione(argc, argv);
        confronta();
        return 0;
    }
    QCoreApplication::setAttribute(Qt::AA_ShareOpenGLContexts);
    const QGuiApplication applicazione(argc, argv);
    QGuiApplication::setApplicationName(u"ZelvoCatalog"_s);
    if (parte == PREPARA) {
        prepara();
        return 0;
    }
    const BootstrapApp avvio;
    auto &navigatore = StackScreenNavigatorCatalogo::getInstance();
    QObject::connect(&navigatore, &StackScreenNavigatorCatalogo::copertoChanged, qApp, &seguiPalco);
    QMetaObject::invokeMethod(qApp, &seguiSplash, Qt::QueuedConnection); // when the window is there
    return QGuiApplication::exec();
}
