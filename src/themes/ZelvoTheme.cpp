#include "themes/ZelvoTheme.h"

#include "common/dispositivo/Properties.h"
#include "common/preferenze/Preferenze.h"
#include "themes/Aspetto.h"
#include "themes/Colors.h"
#include "themes/HelperColor.h"

#include <QGuiApplication>

using namespace Qt::StringLiterals;

namespace {
std::unique_ptr<ZelvoTheme> s_istanza;

constexpr quint32 scurisci(quint32 colore)
{
    return HelperColor::subtract(colore, ZelvoTheme::DARKENER);
}
} // namespace

ZelvoTheme::ZelvoTheme(bool isSchermoGrande)
    : m_primoPremuto(scurisci(m_primo)), m_divisore(isSchermoGrande ? 1.2 : 1.5),
      m_atlante(u":/tema"_s, qGuiApp->devicePixelRatio())
{
    for (const RigaTema &riga : getTabellaAspetti())
        m_aspetti.insert({riga.controllo, riga.stile}, new Aspetto(riga, this));
}

ZelvoTheme &ZelvoTheme::getInstance()
{
    if (!s_istanza) {
        Properties &dispositivo = *Properties::getInstance();
        setInstance(std::make_unique<ZelvoTheme>(dispositivo.isTablet() || dispositivo.isWindows()));
    }
    return *s_istanza;
}

void ZelvoTheme::setInstance(std::unique_ptr<ZelvoTheme> istanza)
{
    s_istanza = std::move(istanza);
    QQmlEngine::setObjectOwnership(s_istanza.get(), QQmlEngine::CppOwnership);
}

ZelvoTheme *ZelvoTheme::create(QQmlEngine *, QJSEngine *)
{
    return &getInstance();
}

Aspetto *ZelvoTheme::aspetto(Controllo controllo, Stile stile) const
{
    Aspetto *aspetto = m_aspetti.value({controllo, stile});
    return aspetto ? aspetto : m_aspetti.value({controllo, PREDEFINITO});
}

quint32 ZelvoTheme::getBackgroundColorDown() const
{
    return scurisci(m_sfondo);
}

void ZelvoTheme::setFirstColor(quint32 colore)
{
    m_primo = colore;
    m_primoPremuto = scurisci(colore);
    Q_EMIT coloriChanged();
}

void ZelvoTheme::setBackgroundColor(quint32 colore)
{
    m_sfondo = colore;
    Q_EMIT coloriChanged();
}

void ZelvoTheme::ricarica()
{
    setBackgroundColor(Preferenze::getPreferenzaUInt(Preferenze::BACKGROUND, Colors::DARK_BLUE));
    setFirstColor(Preferenze::getPreferenzaUInt(Preferenze::FOREGROUND, Colors::BACKGROUND_1));
}

void ZelvoTheme::switchColors()
{
    std::swap(m_primo, m_secondo);
    std::swap(m_primoPremuto, m_secondoPremuto);
    m_isPrimo = !m_isPrimo;
    Q_EMIT coloriChanged();
}

void ZelvoTheme::switchToFirstColor()
{
    if (!m_isPrimo)
        switchColors();
}

void ZelvoTheme::switchToSecondColor()
{
    if (m_isPrimo)
        switchColors();
}

int ZelvoTheme::getFontSize(int classe) const
{
    const int base = classe == 5 ? FONT_SIZE_5 : classe == 4 ? FONT_SIZE_4 : classe == 3 ? FONT_SIZE_3 : FONT_SIZE_2;
    return int(base / m_divisore);
}
