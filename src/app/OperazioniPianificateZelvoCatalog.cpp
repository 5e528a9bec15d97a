#include "app/OperazioniPianificateZelvoCatalog.h"

#include "control/GanciCatalogo.h"
#include "control/ciclo/PonteGUI.h"
#include "control/ciclo/PreferenzeProdotto.h"
#include "export/fogli/HelperExcel.h"
#include "export/formati/FormatiFile.h"
#include "export/pdf/OrdinePDF.h"
#include "invio/FornitoriInvio.h"
#include "sync/FornitoreOggettiIncrementale.h"
#include "sync/HelperSync.h"
#include "sync/ravik/FornitoreLoginRavik.h"
#include "sync/ravik/FornitoreOggettiRavik.h"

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

void OperazioniPianificateZelvoCatalog::chiediAutorizzazione()
{
    HelperSync::chiediAutorizzazione(true, [this](const QString &testo, const std::function<void()> &seguito) {
        PonteGUI::getInstance().popupOk(getNavigator(), testo, 0, seguito);
    });
}

void OperazioniPianificateZelvoCatalog::installaGanci()
{
    OperazioniPianificateCatalogoSchermi::installaGanci();
    GanciCatalogo::get().scriviFoglio = &HelperExcel::scriviFoglio;
    GanciCatalogo::get().creaPDFOrdine = &OrdinePDF::crea;
    FornitoriInvio::installaGanci();
}

std::shared_ptr<FornitoreInvio> OperazioniPianificateZelvoCatalog::creaFornitoreInvio(QStringView classe)
{
    return FornitoriInvio::crea(classe);
}

std::shared_ptr<FornitoreFile> OperazioniPianificateZelvoCatalog::creaFornitoreFile(QStringView classe, int indice)
{
    return FormatiFile::crea(classe, indice);
}

std::shared_ptr<FornitoreLogin> OperazioniPianificateZelvoCatalog::creaFornitoreLogin(QStringView classe)
{
    if (classe == Definizioni::FORNITORE_LOGIN_RAVIK)
        return std::make_shared<FornitoreLoginRavik>();
    return nullptr;
}

std::shared_ptr<FornitoreOggetti> OperazioniPianificateZelvoCatalog::creaFornitoreOggetti(QStringView classe)
{
    if (classe == u"FornitoreOggettiIncrementale")
        return std::make_shared<FornitoreOggettiIncrementale>();
    if (classe == u"FornitoreOggettiRavik")
        return std::make_shared<FornitoreOggettiRavik>();
    return nullptr;
}
