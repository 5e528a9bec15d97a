#include "views/articoli/ArticoliView.h"

#include "views/Schermate.h"
#include "views/articoli/renderers/ImageDescriptorMeasures.h"

ArticoliView::ArticoliView() : CatalogoView(&ImageDescriptorMeasures::calcola)
{ }

SCHERMATA(ArticoliView, "CatalogoPage");
