#pragma once

#include "views/impostazioni/ImpostazioniModuloView.h"

/// How the catalogue shows its cards and scrolls.
class ImpostazioniCatalogoView : public ImpostazioniModuloView
{
    Q_OBJECT

public:
    ImpostazioniCatalogoView();

protected:
    void carica() override;
    void salva() override;
};
