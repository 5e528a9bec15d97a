#include "views/Schermate.h"
#include "views/articoli/CatalogoView.h"
#include "views/articoli/renderers/ImageDescriptorMeasures.h"

namespace {
/// The older article list, for accounts that keep it: the catalogue with a geometry of its own, whose layout is chosen
/// in the settings.
class ArticoliView : public views::articoli::CatalogoView
{
public:
    ArticoliView() : CatalogoView(&ImageDescriptorMeasures::calcola) { }

    bool isRenderers() const override { return false; }
};
} // namespace

SCHERMATA(ArticoliView, "CatalogoPage");
