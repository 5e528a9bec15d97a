#include "themes/ZelvoTheme.h"

#include "common/Colors.h"
#include "common/dispositivo/Properties.h"
#include "common/preferenze/Preferenze.h"
#include "common/testi/MCatalogo.h"
#include "themes/AppAssets.h"
#include "themes/Aspetto.h"
#include "themes/HelperColor.h"

#include <QGuiApplication>
#include <QQuickItem>

using namespace Qt::StringLiterals;

namespace {
std::unique_ptr<ZelvoTheme> s_istanza;

constexpr double CONTRASTO_MINIMO = 3;

constexpr std::pair<Chiave, Chiave> DIDASCALIE[] = {
    {AppAssets::BACK, MCatalogo::COMANDO_INDIETRO},
    {AppAssets::INDIETRO, MCatalogo::COMANDO_INDIETRO},
    {AppAssets::AVANTI, MCatalogo::COMANDO_AVANTI},
    {AppAssets::FORWARD, MCatalogo::COMANDO_AVANTI},
    {AppAssets::MENU_PALLINI, MCatalogo::COMANDO_MENU},
    {AppAssets::OPZIONI, MCatalogo::COMANDO_MENU},
    {AppAssets::PLUS, MCatalogo::COMANDO_AGGIUNGI},
    {AppAssets::BTN_PLUS, MCatalogo::COMANDO_AGGIUNGI},
    {AppAssets::MINUS, MCatalogo::COMANDO_TOGLI},
    {AppAssets::BTN_MINUS, MCatalogo::COMANDO_TOGLI},
    {AppAssets::CESTINO, MCatalogo::COMANDO_ELIMINA},
    {AppAssets::EDIT, MCatalogo::COMANDO_MODIFICA},
    {AppAssets::X, MCatalogo::COMANDO_CHIUDI},
    {AppAssets::FILL_X, MCatalogo::COMANDO_SVUOTA},
    {AppAssets::SOTTO, MCatalogo::COMANDO_ESPANDI},
    {AppAssets::SOPRA, MCatalogo::COMANDO_RIDUCI},
    {AppAssets::BARCODE, MCatalogo::COMANDO_BARCODE},
    {AppAssets::QR, MCatalogo::COMANDO_QR},
    {AppAssets::TEL, MCatalogo::COMANDO_CHIAMA},
    {AppAssets::CONTATTO_TELEFONO, MCatalogo::COMANDO_CHIAMA},
    {AppAssets::MAIL, MCatalogo::COMANDO_SCRIVI},
    {AppAssets::CONTATTO_MAIL, MCatalogo::COMANDO_SCRIVI},
    {AppAssets::WEB, MCatalogo::COMANDO_SITO},
    {AppAssets::CONTATTO_SITO, MCatalogo::COMANDO_SITO},
    {AppAssets::DROPDOWN, MCatalogo::CLIENTI_SCEGLI},
    {AppAssets::SCONTO, MCatalogo::COMANDO_SCONTI},
    {AppAssets::CERCA, MCatalogo::CERCA},
    {AppAssets::CONFERMA, M::OK},
    {AppAssets::INFO, M::INFORMAZIONI},
    // Names that are the same in every language are their own text.
    {AppAssets::CONTATTO_FACEBOOK, u"Facebook"},
    {AppAssets::CONTATTO_INSTAGRAM, u"Instagram"},
    {AppAssets::CONTATTO_WHATSAPP, u"WhatsApp"},
    {AppAssets::PDF, u"PDF"},
};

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

Aspetto *ZelvoTheme::aspetto(Controllo controllo, Stile stile) const
{
    Aspetto *aspetto = m_aspetti.value({controllo, stile});
    return aspetto ? aspetto : m_aspetti.value({controllo, PREDEFINITO});
}

quint32 ZelvoTheme::getLeggibile(quint32 testo, quint32 fondo)
{
    if (HelperColor::getContrasto(testo, fondo) >= CONTRASTO_MINIMO)
        return testo;
    return HelperColor::getContrasto(WHITE, fondo) > HelperColor::getContrasto(NEAR_BLACK, fondo) ? WHITE : NEAR_BLACK;
}

QColor ZelvoTheme::leggibile(const QColor &colore, QObject *voce) const
{
    if (!getInchiostri().contains(colore.rgb() & RGB_MASK))
        return colore;
    const QQmlEngine *motore = qmlEngine(voce);
    for (QQuickItem *sotto = qobject_cast<QQuickItem *>(voce); sotto; sotto = sotto->parentItem()) {
        // The binding that asks follows the surface, which may get its colour after the texts on it.
        if (const int indice = sotto->metaObject()->indexOfProperty("fondo"); motore && indice >= 0)
            motore->captureProperty(sotto, sotto->metaObject()->property(indice));
        const auto fondo = sotto->property("fondo").value<QColor>();
        if (fondo.isValid() && fondo.alpha() == 255)
            return getLeggibile(colore.rgb(), fondo.rgb());
    }
    return getLeggibile(colore.rgb(), WHITE);
}

QList<quint32> ZelvoTheme::getInchiostri() const
{
    return {getTextColor(),    getStrongTextColor(), getErrorColor(), getErrorTextColor(),
            getSuccessColor(), getWarningColor(),    m_primo};
}

void ZelvoTheme::annunciaColori()
{
    static int volte = 0;
    const bool isLeggibile = std::ranges::all_of(getInchiostri(), [this](quint32 colore) {
        return getLeggibile(colore, WHITE) == colore && getLeggibile(colore, m_sfondo) == colore;
    });
    m_contrasto = isLeggibile ? 0 : ++volte;
    Q_EMIT coloriChanged();
}

QColor ZelvoTheme::velo(Velo velo) const
{
    constexpr QRgb VELI[] = {0x1A303030, 0x4D303030, 0x99000000, 0xD9101418};
    return QColor::fromRgba(VELI[velo]);
}

QString ZelvoTheme::didascalia(const QString &icona) const
{
    const auto trovata = std::ranges::find_if(DIDASCALIE, [&icona](const auto &voce) { return voce.first == icona; });
    return trovata == std::end(DIDASCALIE) ? QString() : trovata->second;
}

quint32 ZelvoTheme::getFirstColorLight() const
{
    const auto schiarisci = [](int canale) { return 255 - (255 - canale) / 8; };
    return qRgb(schiarisci(qRed(m_primo)), schiarisci(qGreen(m_primo)), schiarisci(qBlue(m_primo))) & RGB_MASK;
}

quint32 ZelvoTheme::getBackgroundColorDown() const
{
    return scurisci(m_sfondo);
}

void ZelvoTheme::setFirstColor(quint32 colore)
{
    m_primo = colore;
    m_primoPremuto = scurisci(colore);
    annunciaColori();
}

void ZelvoTheme::setBackgroundColor(quint32 colore)
{
    m_sfondo = colore;
    annunciaColori();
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
    annunciaColori();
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
