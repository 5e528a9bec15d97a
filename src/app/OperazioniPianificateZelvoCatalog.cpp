#include "app/OperazioniPianificateZelvoCatalog.h"

#include "control/ciclo/PreferenzeProdotto.h"

void OperazioniPianificateZelvoCatalog::setPreferenzeBloccate()
{
    OperazioniPianificateCatalogoSchermi::setPreferenzeBloccate();
    PreferenzeProdotto::setBloccate();
}

void OperazioniPianificateZelvoCatalog::setPreferenzePrimoAvvio()
{
    OperazioniPianificateCatalogoSchermi::setPreferenzePrimoAvvio();
    PreferenzeProdotto::setPrimoAvvio();
}
