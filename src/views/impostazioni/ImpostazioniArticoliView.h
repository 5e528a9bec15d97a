#pragma once

#include "views/impostazioni/ImpostazioniModuloView.h"

/// The settings of the older article list, which stands in for the catalogue where a company asks for it.
class ImpostazioniArticoliView : public ImpostazioniModuloView
{
    Q_OBJECT

public:
    ImpostazioniArticoliView();

protected:
    void salva() override;
};
