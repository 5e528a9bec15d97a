#include "common/dispositivo/Properties.h"

#include "common/eccezioni/Errore.h"

#include <QGuiApplication>
#include <QScreen>
#include <QSysInfo>

#ifdef Q_OS_IOS
#include <sys/utsname.h>
#endif

#include <cmath>

using namespace Qt::StringLiterals;

namespace {
std::shared_ptr<Properties> istanza;

bool contieneUno(const QString &testo, std::initializer_list<QLatin1StringView> parole)
{
    return std::ranges::any_of(parole, [&testo](auto parola) { return testo.contains(parola); });
}

QString leggiTestoSistema()
{
#if defined(Q_OS_ANDROID)
    return u"Linux "_s + QSysInfo::kernelVersion();
#elif defined(Q_OS_IOS)
    utsname modello{};
    uname(&modello);
    return u"iPhone OS "_s + QSysInfo::productVersion() + u' ' + QString::fromLatin1(modello.machine);
#elif defined(Q_OS_WIN)
    return u"Windows "_s + QSysInfo::productVersion();
#else
    // A name that tells of a phone, of Linux or of Windows would make this desktop pass for one of them.
    QString nome = QSysInfo::productType();
    if (contieneUno(nome.toLower(), {"linux"_L1, "ios"_L1, "windows"_L1, "cyanogen"_L1, "unknown"_L1}))
        return u"Desktop"_s;
    nome[0] = nome[0].toUpper();
    return u"Desktop "_s + nome + u' ' + QSysInfo::productVersion();
#endif
}
} // namespace

std::function<QString()> Properties::testoSistema = leggiTestoSistema;

std::shared_ptr<Properties> Properties::getInstance()
{
    if (!istanza)
        istanza = std::make_shared<Properties>();
    return istanza;
}

void Properties::setInstance(std::shared_ptr<Properties> nuova)
{
    istanza = std::move(nuova);
}

QString Properties::leggiSistema()
{
    m_os = testoSistema().toLower();
    return m_os;
}

bool Properties::isAndroid()
{
    const QString os = leggiSistema();
    return os.startsWith("and"_L1) || contieneUno(os, {"cyanogen"_L1, "linux"_L1});
}

bool Properties::isIos()
{
    return contieneUno(leggiSistema(), {"ios"_L1, "iphone"_L1, "ipad"_L1, "ipod"_L1});
}

bool Properties::isWindows()
{
    return leggiSistema().contains("windows"_L1);
}

QString Properties::getPiattaforma()
{
    const QString nome = isAndroid() ? u"Android "_s : isIos() ? u"iOS "_s : isWindows() ? u"Windows "_s : u""_s;
    return nome + m_os;
}

bool Properties::isNotchIos()
{
    return isIos()
           && contieneUno(m_os, {"iphone10,3"_L1, "iphone10,6"_L1, "iphone11,2"_L1, "iphone11,4"_L1, "iphone11,6"_L1,
                                 "iphone11,8"_L1, "iphone12,1"_L1, "iphone12,3"_L1, "iphone12,5"_L1});
}

bool Properties::isTablet()
{
    if (!m_tabletVerificato) {
        const Schermo schermo = getSchermo();
        const double diagonale = std::hypot(schermo.pixel.width() / schermo.dpi, schermo.pixel.height() / schermo.dpi);
        m_pollici = std::floor(diagonale / 0.5) * 0.5;
        m_tablet = diagonale > 6;
        m_tabletVerificato = true;
    }
    return m_tablet;
}

bool Properties::isPortrait()
{
    getInstance()->aggiornaRisoluzione();
    const QSizeF pixel = getSchermo().pixel;
    return pixel.width() < pixel.height();
}

Properties::Schermo Properties::getSchermo() const
{
    const QScreen *schermo = QGuiApplication::primaryScreen();
    if (!schermo)
        return {};
    // Some screens don't know their size.
    const double fisici = schermo->physicalDotsPerInch();
    const double dpi = std::isnormal(fisici) ? fisici : schermo->logicalDotsPerInch();
    const double scala = schermo->devicePixelRatio();
    return {QSizeF(schermo->size()) * scala, dpi * scala};
}

void Properties::nonImplementato()
{
    throw Errore(u"Non implementato"_s);
}
