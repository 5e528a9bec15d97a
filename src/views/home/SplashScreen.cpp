#include "views/home/SplashScreen.h"

#include "common/OperazioniPianificate.h"
#include "common/eccezioni/GestoreEccezioni.h"
#include "common/file/HelperFile.h"
#include "common/preferenze/Preferenze.h"
#include "control/account/Modalita.h"
#include "themes/ZelvoTheme.h"
#include "views/StackScreenNavigatorCatalogo.h"
#include "views/ponte/Rotazione.h"

#include <QFile>
#include <QImageReader>

#include <future>

using namespace Qt::StringLiterals;
using D = Definizioni;
using Navigatore = StackScreenNavigatorCatalogo;

namespace {
/// The pictures in the order in which they load.
constexpr std::pair<SplashScreen::Figura, Chiave> FIGURE[] = {
    {SplashScreen::Logo, u"logo"},
    {SplashScreen::Titolo, u"title"},
    {SplashScreen::Velmora, u"velmora"},
};

/// The file of a picture: a custom one wins.
QString getFile(Chiave nome)
{
    const QString file = HelperFile::getFileAssets(nome);
    const QString proprio = file + u"Custom.png"_s;
    return QFile::exists(proprio) ? proprio : file + u".png"_s;
}

bool isFiguraLeggibile(const QString &file)
{
    // Asked for any format, Qt loads all its plugins, and the pages' libraries wait behind them.
    QImageReader png(file, "png");
    png.setAutoDetectImageFormat(false);
    return !png.read().isNull() || !QImage(file).isNull();
}

/// A file that can't be read ends it: the built-in pictures take its place and that of the files after it.
QList<QUrl> scegliFigure(const QStringList &file)
{
    QList<QUrl> figure(file.size());
    bool isLeggibile = true;
    for (qsizetype i = 0; i < file.size(); ++i) {
        const auto &[figura, nome] = FIGURE[i];
        isLeggibile = isLeggibile && isFiguraLeggibile(file[i]);
        figure[figura] = isLeggibile ? QUrl::fromLocalFile(file[i]) : QUrl(u"qrc:/avvio/"_s + nome + u".svg"_s);
    }
    return figure;
}

std::future<QList<QUrl>> s_figureSplash;

/// The welcome is for a device that is new, and held as it is meant to be.
bool isPrimoAvvio()
{
    return Preferenze::getPreferenzaGlobale(D::IS_FIRSTRUN) != "0"_L1
           && Preferenze::getPreferenzaBoolean(D::IS_FIRSTRUN) && Rotazione::getCorrente() == "default"_L1;
}

QString getPrimaSchermata()
{
    if (isPrimoAvvio()) {
        Preferenze::setPreferenzaGlobale(D::IS_FIRSTRUN, u"0"_s);
        return Navigatore::WELCOME_VIEW;
    }
    return Modalita::isModalitaAgente() ? Navigatore::HOME_VIEW : Navigatore::HOME_CLIENTI_VIEW;
}
} // namespace

void SplashScreen::cercaFigure()
{
    QStringList file;
    for (const auto &[figura, nome] : FIGURE)
        file += getFile(nome);
    s_figureSplash = std::async(std::launch::async, &scegliFigure, file);
}

void SplashScreen::carica()
{
    if (!s_figureSplash.valid())
        cercaFigure();
    m_figure = s_figureSplash.get();
    QMetaObject::invokeMethod(this, &SplashScreen::pronta, Qt::QueuedConnection);
}

void SplashScreen::start()
{
    try {
        OperazioniPianificate::getInstance().avvioApplicazione();
        ZelvoTheme::getInstance().ricarica();
        Navigatore::getInstance().avvia(getPrimaSchermata());
        Q_EMIT avviata();
    } catch (const std::exception &errore) {
        m_errore = Errore::da(errore).messaggio();
        Q_EMIT fallita();
        GestoreEccezioni::gestisciEccezioneNascosta(errore);
    }
}
