#pragma once

#include "views/impostazioni/ImpostazioniModuloView.h"

/// How orders leave the device: through the service, or by one of two mail servers.
class ImpostazioniInvioView : public ImpostazioniModuloView
{
    Q_OBJECT

public:
    ImpostazioniInvioView();

protected:
    void carica() override;

private:
    /// Mail servers matter only while nothing goes by HTTP.
    void nascondiSMTP();
};
