#include "views/impostazioni/TemiView.h"

#include "common/Colors.h"
#include "views/StackScreenNavigatorCatalogo.h"
#include "views/home/HelperButtons.h"
#include "views/impostazioni/FumettoColori.h"
#include "views/impostazioni/VociImpostazioni.h"

using namespace vociimpostazioni;

namespace {
constexpr VoceModulo VOCI_TEMA[] = {
    campo(u"foreground", M::TEMI_COLORE_PULSANTI,
          {.chiave = Preferenze::FOREGROUND, .mostrata = intero<Preferenze::FOREGROUND, Colors::LIGHT_BLUE>},
          FumettoColori::PRIMARIO),
    campo(u"background", M::TEMI_COLORE_SFONDO,
          {.chiave = Preferenze::BACKGROUND, .mostrata = intero<Preferenze::BACKGROUND, Colors::MEDIUM_GREY>},
          FumettoColori::SFONDO),
};
} // namespace

TemiView::TemiView() : m_modulo(VOCI_TEMA)
{
    connect(&m_modulo, &Modulo::modificato, this, &TemiView::cambiato);
    connect(&m_modulo.getCampo(u"foreground"), &CampoModulo::modificato, this,
            [this] { StackScreenNavigatorCatalogo::getInstance().setColoreSfondo(getPrimo()); });
}

void TemiView::inizializza()
{
    m_modulo.leggiImpostazioni();
    m_isRotondi = Preferenze::getPreferenzaBoolean(D::BOTTONI_ROTONDI, Preferenze::BOTTONI_ROTONDI_DEFAULT);
}

void TemiView::salva()
{
    const Preferenze::Gruppo insieme;
    m_modulo.scriviImpostazioni();
    Preferenze::setPreferenzaBoolean(D::BOTTONI_ROTONDI, m_isRotondi);
    HelperButtons::styleName.reset();
    ZelvoTheme::getInstance().ricarica();
    dispatchEvent(COMPLETE);
}

SCHERMATA(TemiView, "TemiPage");
