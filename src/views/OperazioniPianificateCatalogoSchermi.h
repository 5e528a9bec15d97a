#pragma once

#include "control/ciclo/OperazioniPianificateCatalogo.h"

/// The lifecycle object as the screens know it: it gives the controllers their bridge, and accounts their looks.
class OperazioniPianificateCatalogoSchermi : public OperazioniPianificateCatalogo
{
public:
    static OperazioniPianificateCatalogoSchermi &getInstance()
    {
        return getIstanza<OperazioniPianificateCatalogoSchermi>();
    }

    void avvioApplicazione() override;
    void dopoAperturaGUI(QObject *navigatore) override;
    void setPreferenzeBloccate() override;
};
