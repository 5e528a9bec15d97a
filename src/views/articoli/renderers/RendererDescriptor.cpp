#include "views/articoli/renderers/RendererDescriptor.h"

#include "common/dispositivo/Properties.h"
#include "common/preferenze/Preferenze.h"
#include "common/testi/MCatalogo.h"
#include "control/descrizioni/DescrizioniCatalogo.h"
#include "themes/AppAssets.h"

namespace {
using D = Definizioni;
using R = RendererDescriptor;

constexpr RendererDescriptor LAYOUT[] = {
    {D::LAYOUT_IMMAGINE1, MCatalogo::IMPOSTAZIONI_GENERALI_FORMATO_IMMAGINE_1, AppAssets::RENDERER_UNA_COLONNA, R::Card,
     1},
    {D::LAYOUT_IMMAGINE2, MCatalogo::IMPOSTAZIONI_GENERALI_FORMATO_IMMAGINE_2, AppAssets::RENDERER_DUE_COLONNE, R::Card,
     2},
    {D::LAYOUT_SCHEDA, MCatalogo::IMPOSTAZIONI_GENERALI_FORMATO_SCHEDA, AppAssets::RENDERER_SCHEDA, R::Scheda, 1},
    {D::LAYOUT_RIGA, MCatalogo::IMPOSTAZIONI_GENERALI_FORMATO_ELENCO, AppAssets::RENDERER_RIGA, R::Riga, 1},
    {D::LAYOUT_TESTO, MCatalogo::IMPOSTAZIONI_GENERALI_FORMATO_TESTO, AppAssets::RENDERER_TESTO, R::Testo, 1},
    {D::LAYOUT_IMMAGINE3, MCatalogo::IMPOSTAZIONI_GENERALI_FORMATO_IMMAGINE_3, AppAssets::RENDERER_TRE_COLONNE, R::Card,
     3},
};
} // namespace

std::span<const RendererDescriptor> RendererDescriptor::getRendererDescriptors()
{
    return std::span(LAYOUT).first(std::size(LAYOUT) - (Properties::getInstance()->isTablet() ? 0 : 1));
}

QString RendererDescriptor::getCodiceSalvato()
{
    const QString codice = Preferenze::getPreferenzaString(D::ITEM_RENDERER_ARTICOLI, {});
    return codice.isEmpty() ? QString(D::ITEM_RENDERER_ARTICOLI_DEFAULT) : codice;
}

const RendererDescriptor &RendererDescriptor::getTipoItemRenderer()
{
    const QString codice = getCodiceSalvato();
    const auto *trovato = std::ranges::find_if(LAYOUT, [&](const R &layout) { return layout.codice == codice; });
    return trovato != std::end(LAYOUT) ? *trovato : *std::ranges::find(LAYOUT, Testo, &R::tipoRenderer);
}

void RendererDescriptor::setTipoRenderer(const RendererDescriptor &descriptor)
{
    Preferenze::setPreferenzaString(D::ITEM_RENDERER_ARTICOLI, descriptor.codice);
    DescrizioniCatalogo::cambiaLayout();
}

int RendererDescriptor::getDimensioneTesto()
{
    return int(std::clamp(Preferenze::getPreferenzaUInt(D::DIMENSIONE_TESTO), 6U, 48U));
}

void RendererDescriptor::salvaDimensioneTesto(int dimensione)
{
    Preferenze::setPreferenzaUInt(D::DIMENSIONE_TESTO, dimensione);
}
