#pragma once

#include "control/ciclo/FunzioniNative.h"

/// A phone's screen, which the application may keep on.
struct SchermoProva
{
    SchermoProva()
    {
        FunzioniNative::tieniAcceso = [this](bool acceso) { isTenuto = acceso; };
    }
    ~SchermoProva()
    {
        FunzioniNative::mantieniAttivo(false);
        FunzioniNative::tieniAcceso = {};
    }
    Q_DISABLE_COPY_MOVE(SchermoProva)

    bool isTenuto = false;
};
