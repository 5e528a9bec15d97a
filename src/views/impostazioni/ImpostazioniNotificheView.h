#pragma once

#include "views/impostazioni/ImpostazioniModuloView.h"

/// Whether the device gets push messages, and the renewal of its registration.
class ImpostazioniNotificheView : public ImpostazioniModuloView
{
    Q_OBJECT

public:
    ImpostazioniNotificheView();

protected:
    void carica() override;

private:
    static void confermaSpegnimento(CampoModulo &globale);
};
