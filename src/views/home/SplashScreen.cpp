#include "views/home/SplashScreen.h"

#include "common/OperazioniPianificate.h"
#include "common/file/HelperFile.h"
#include "common/immagini/HelperImmagini.h"
#include "common/preferenze/Preferenze.h"
#include "common/processi/Esito.h"
#include "control/account/Modalita.h"
#include "themes/ZelvoTheme.h"
#include "views/StackScreenNavigatorCatalogo.h"
#include "views/ponte/Rotazione.h"

#include <QFile>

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

/// The welcome is for a device that is new, and held as it is meant to be.
bool isPrimoAvvio()
{
    return Preferenze::getPreferenzaGlobale(D::IS_FIRSTRUN) != "0"_L1
           && Preferenze::getPreferenzaBoolean(D::IS_FIRSTRUN, D::IS_FIRSTRUN_DEFAULT)
           && Rotazione::getCorrente() == "default"_L1;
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

void SplashScreen::carica()
{
    m_figure = {{}, {}, {}};
    for (const auto &[figura, nome] : FIGURE)
        m_figure[figura] = QUrl(u"qrc:/avvio/"_s + nome + u".svg"_s);
    caricaProssima(0);
}

/// One after the other. A picture that can't be read ends it: the built-in ones take the place of those that are
/// missing.
void SplashScreen::caricaProssima(qsizetype numero)
{
    if (numero == std::ssize(FIGURE)) {
        Q_EMIT pronta();
        return;
    }
    const auto &[figura, nome] = FIGURE[numero];
    const QString file = getFile(nome);
    const auto caricata = [this, figura = figura, file, numero](const std::any &) {
        m_figure[figura] = QUrl::fromLocalFile(file);
        caricaProssima(numero + 1);
    };
    HelperImmagini::loadBitmapData(
        file, Esito(this).datiQualsiasi(caricata).errore([this](const Errore &) { Q_EMIT pronta(); }));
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
