#include "views/Schermate.h"
#include "views/impostazioni/ImpostazioniModuloView.h"
#include "views/impostazioni/VociImpostazioni.h"

using namespace vociimpostazioni;

namespace {
constexpr VoceModulo VOCI_IMMAGINE[] = {
    interruttore(u"nascondiBarre", T::IMPOSTAZIONI_GENERALI_NASCONDI_WIDGETS,
                 {D::NASCONDI_ACTIONBARS, acceso(D::NASCONDI_ACTIONBARS_DEFAULT)}),
    interruttore(u"immagineFissa", T::IMPOSTAZIONI_GENERALI_IMMAGINE_FISSA,
                 {.chiave = D::PAN_ABILITATO, .predefinito = acceso(D::PAN_ABILITATO_DEFAULT), .isInversa = true}),
    interruttore(u"immaginiAggiuntive", T::IMPOSTAZIONI_GENERALI_USA_IMMAGINI_AGGIUNTIVE,
                 {D::USA_IMMAGINI_AGGIUNTIVE, acceso(D::USA_IMMAGINI_AGGIUNTIVE_DEFAULT)}),
};

/// The switches of the full-screen picture viewer.
class ImpostazioniImmagineView : public ImpostazioniModuloView
{
public:
    ImpostazioniImmagineView()
        : ImpostazioniModuloView(T::IMPOSTAZIONI_GENERALI_VIEW_IMMAGINE, VOCI_IMMAGINE, Ricarica::No)
    { }
};
} // namespace

SCHERMATA(ImpostazioniImmagineView, "ImpostazioniModuloPage");
