#include "views/ZelvoScreenDensityScaleFactorManager.h"

#include "common/HelperNumber.h"
#include "common/dispositivo/Properties.h"
#include "common/preferenze/Preferenze.h"

#include <QGuiApplication>
#include <QScreen>

#if defined(Q_OS_ANDROID) || defined(Q_OS_IOS)
#include <QtGui/private/qhighdpiscaling_p.h>
#endif

using Gestore = ZelvoScreenDensityScaleFactorManager;

namespace {
constexpr double DENSITA_TABLET_IOS = 1.23484848484848;
constexpr double PASSO = 0.5; ///< of the scale, for each step of the user's size

constexpr std::pair<int, double> fasce[] = {{120, 0.75}, {160, 1}, {240, 1.5}, {320, 2}, {480, 3}, {640, 4}};

/// Phones that need more than their density tells.
struct Telefono
{
    int dpi;
    QSize nativo;
    int topPadding;
    int variazione;
};
constexpr Telefono telefoni[] = {
    {326, {640, 1136}, 0, -1},
    {458, {1125, 2436}, 25, 0},
    {326, {750, 1624}, 25, 0},
    {401, {1125, 2436}, 25, -2},
};

const Telefono *trovaTelefono(const Gestore::Schermo &schermo)
{
    const auto trovato = std::ranges::find_if(telefoni, [&](const Telefono &telefono) {
        return telefono.dpi == schermo.dpi && telefono.nativo == schermo.nativo;
    });
    return schermo.tipo == Gestore::Schermo::Ios && trovato != std::end(telefoni) ? trovato : nullptr;
}

bool isTablet(const Gestore::Schermo &schermo)
{
    const auto [corto, lungo] = std::minmax({schermo.nativo.width(), schermo.nativo.height()});
    return corto >= 3.5 * schermo.dpi && lungo >= 5.0 * schermo.dpi;
}
} // namespace

Gestore::ZelvoScreenDensityScaleFactorManager(const Schermo &schermo) : m_schermo(schermo)
{
    if (schermo.tipo == Schermo::Desktop)
        return;
    const bool isTabletIos = schermo.tipo == Schermo::Ios && isTablet(schermo);
    m_densita = int(schermo.dpi * (isTabletIos ? DENSITA_TABLET_IOS : 1));
    m_scala = std::ranges::min_element(fasce, [this](const auto &a, const auto &b) {
                  return std::abs(a.first - m_densita) < std::abs(b.first - m_densita);
              })->second;
    m_variazione = getVariazione();
    if (m_variazione != 0)
        m_scala = std::max(1.0, m_scala + m_variazione * PASSO);
}

/// The user's size step. Where none was chosen, that of the phone is stored as if it had been.
int Gestore::getVariazione()
{
    QString testo = Preferenze::getPreferenzaGlobale(Definizioni::RISOLUZIONE_MODIFICA);
    if (const Telefono *telefono = trovaTelefono(m_schermo); telefono && testo.isEmpty()) {
        testo = QString::number(telefono->variazione);
        Preferenze::setPreferenzaGlobale(Definizioni::RISOLUZIONE_MODIFICA, testo);
    }
    return HelperNumber::parseIntEntro(testo, Definizioni::RISOLUZIONE_MODIFICA_MIN,
                                       Definizioni::RISOLUZIONE_MODIFICA_MAX);
}

int Gestore::getTopPadding() const
{
    const QString testo = Preferenze::getPreferenzaGlobale(Definizioni::TOP_PADDING);
    if (!testo.isEmpty())
        return HelperNumber::parseIntPositivo(testo);
    const Telefono *telefono = trovaTelefono(m_schermo);
    if (!telefono)
        return 0;
    Preferenze::setPreferenzaGlobale(Definizioni::TOP_PADDING, QString::number(telefono->topPadding));
    return telefono->topPadding;
}

QStringList Gestore::info() const
{
    return {HelperNumber::getTesto(m_scala),
            QString::number(qRound(m_schermo.dpi / m_scala)),
            QString::number(m_schermo.dpi),
            QString::number(m_densita),
            QString::number(m_variazione),
            QString::number(m_schermo.nativo.width()),
            QString::number(m_schermo.nativo.height())};
}

void Gestore::avvia()
{
    const QScreen *schermo = QGuiApplication::primaryScreen();
    const double scalaQt = schermo->devicePixelRatio();
    Properties &dispositivo = *Properties::getInstance();
    s_istanza = std::make_unique<Gestore>(Schermo{.tipo = dispositivo.isIos()       ? Schermo::Ios
                                                          : dispositivo.isAndroid() ? Schermo::Android
                                                                                    : Schermo::Desktop,
                                                  .dpi = qRound(schermo->physicalDotsPerInch() * scalaQt),
                                                  .nativo = schermo->size() * scalaQt});
#if defined(Q_OS_ANDROID) || defined(Q_OS_IOS)
    // Qt's public way, a variable of the environment, is read before anything is known of the screen.
    QHighDpiScaling::setGlobalFactor(s_istanza->m_scala / scalaQt);
#endif
}
