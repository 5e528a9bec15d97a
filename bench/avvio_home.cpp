// The time from the start of the process to the first frame of the home, for a device with a stored account, beside
// that of an empty window with the same controls. The splash screen's animation is left out and printed apart.
#include "CasaProva.h"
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
constexpr int VOLTE = 9;
const QString PREPARA = u"prepara"_s;
const QString HOME = u"home"_s;

/// Runs between the last picture of the splash screen and the start of the services.
QElapsedTimer animazione;
double durataAnimazione = 0;

double getMillisecondi(const QElapsedTimer &orologio)
{
    return double(orologio.nsecsElapsed()) / 1e6;
}

/// The product's lifecycle, which notes when the splash screen is over.
class CicloMisurato : public OperazioniPianificateZelvoCatalog
{
public:
    static CicloMisurato &getInstance() { return getIstanza<CicloMisurato>(); }

    void avvioApplicazione() override
    {
        durataAnimazione = getMillisecondi(animazione);
        OperazioniPianificateZelvoCatalog::avvioApplicazione();
    }
};

class AvvioMisurato : public BootstrapCatalogo
{
public:
    AvvioMisurato() : BootstrapCatalogo(CicloMisurato::getInstance()) { }
};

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

void aspettaFigure()
{
    const auto *splash = getFinestra()->findChild<SplashScreen *>();
    QObject::connect(splash, &SplashScreen::pronta, splash, [] { animazione.start(); });
}

/// Tells the first frame that holds the home, and how long the animation took.
void aspettaHome()
{
    static std::atomic_bool isPronta = false; // the frame under way may be older than the home
    const QQuickWindow *finestra = getFinestra();
    const auto disegnata = [] {
        if (!isPronta)
            return;
        std::printf("%.1f\n", durataAnimazione);
        std::fflush(stdout);
    };
    QObject::connect(
        finestra, &QQuickWindow::afterSynchronizing, finestra, [] { isPronta = true; }, Qt::DirectConnection);
    QObject::connect(finestra, &QQuickWindow::frameSwapped, finestra, disegnata, Qt::DirectConnection);
}

struct Misura
{
    double durata; ///< from the start of the process to the frame, without the animation
    double animazione;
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
    const double animazione = processo.readLine().trimmed().toDouble();
    processo.kill();
    processo.waitForFinished();
    return {durata - animazione, animazione};
}

double mediana(QList<double> valori)
{
    std::sort(valori.begin(), valori.end());
    return valori.at(valori.size() / 2);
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
    for (int i = 0; i < VOLTE; ++i) {
        finestre += misura(vuota).durata;
        const Misura nostra = misura(nostro, {HOME});
        home += nostra.durata;
        animazioni += nostra.animazione;
    }
    std::printf("empty window %.0f ms, home %.0f ms: %.2f times\n", mediana(finestre), mediana(home),
                mediana(home) / mediana(finestre));
    std::printf("not counted, the splash screen's animation: %.0f ms\n", mediana(animazioni));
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
    const AvvioMisurato avvio;
    QMetaObject::invokeMethod(qApp, &aspettaFigure, Qt::QueuedConnection); // when the window is there
    QObject::connect(&StackScreenNavigatorCatalogo::getInstance(), &StackScreenNavigatorCatalogo::aperta, qApp,
                     &aspettaHome);
    return QGuiApplication::exec();
}
