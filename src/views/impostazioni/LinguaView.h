#pragma once

#include "views/impostazioni/ImpostazioniModuloView.h"

/// The choice of the language. A touch takes it and leads back.
class LinguaView : public ImpostazioniModuloView
{
    Q_OBJECT

public:
    LinguaView();

protected:
    void carica() override;
};
