#include "app/OperazioniPianificateZelvoCatalog.h"

#include "control/GanciCatalogo.h"
#include "control/ciclo/PreferenzeProdotto.h"
#include "export/fogli/HelperExcel.h"
#include "export/formati/FormatiFile.h"
#include "export/pdf/OrdinePDF.h"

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

void OperazioniPianificateZelvoCatalog::installaGanci()
{
    OperazioniPianificateCatalogoSchermi::installaGanci();
    GanciCatalogo::get().scriviFoglio = &HelperExcel::scriviFoglio;
    GanciCatalogo::get().creaPDFOrdine = &OrdinePDF::crea;
}

std::shared_ptr<FornitoreFile> OperazioniPianificateZelvoCatalog::creaFornitoreFile(QStringView classe, int indice)
{
    return FormatiFile::crea(classe, indice);
}
