#pragma once

#include "views/impostazioni/ImpostazioniModuloView.h"

/// The switches of the full-screen picture viewer.
class ImpostazioniImmagineView : public ImpostazioniModuloView
{
    Q_OBJECT

public:
    ImpostazioniImmagineView();
};
