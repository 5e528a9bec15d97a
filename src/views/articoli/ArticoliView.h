#pragma once

#include "views/articoli/CatalogoView.h"

/// The older article list, for accounts that keep it: the catalogue with a geometry of its own, whose layout is chosen
/// in the settings.
class ArticoliView : public views::articoli::CatalogoView
{
    Q_OBJECT

public:
    ArticoliView();
    bool isRenderers() const override { return false; }
};
