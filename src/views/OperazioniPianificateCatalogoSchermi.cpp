#include "views/OperazioniPianificateCatalogoSchermi.h"

#include "common/Colors.h"
#include "common/eccezioni/Tenta.h"
#include "common/preferenze/Preferenze.h"
#include "common/preferenze/PreferenzeStatiche.h"
#include "common/processi/Esito.h"
#include "control/account/Modalita.h"
#include "geo/Geolocalizzazione.h"
#include "views/articoli/scanner/PopupScanner.h"
#include "views/console/TestCatalogo.h"
#include "views/ponte/PonteGUISchermi.h"

using namespace Qt::StringLiterals;
using D = Definizioni;

namespace {
/// Pictures are shown whole or fill their place. Older accounts know other words for it.
void normalizzaScala()
{
    const QString scala = Preferenze::getPreferenzaString(D::SCALE_MODE);
    if (scala == "showAll"_L1 || scala == "noBorder"_L1)
        return;
    PreferenzeStatiche::scaleModeSchermi = scala == "zoom"_L1 ? u"noBorder"_s : u"showAll"_s;
    Preferenze::setPreferenzaString(D::SCALE_MODE, PreferenzeStatiche::scaleModeSchermi);
}
} // namespace

void OperazioniPianificateCatalogoSchermi::avvioApplicazione()
{
    PonteGUI::setInstance(std::make_shared<PonteGUISchermi>());
    PopupScanner::installa();
    OperazioniPianificateCatalogo::avvioApplicazione();
}

void OperazioniPianificateCatalogoSchermi::dopoAperturaGUI(QObject *navigatore)
{
    const bool isAvvio = !isEseguitoAperturaGUI();
    if (isAvvio && Preferenze::getPreferenzaBoolean(D::SCREENSHOT)) {
        TestCatalogo::getInstance().setStage(PonteGUI::getInstance().getWindow(navigatore));
        TestCatalogo::getInstance().screenshot();
    }
    OperazioniPianificateCatalogo::dopoAperturaGUI(navigatore);
    // So that the position is known by the time the agent looks for customers near it.
    if (isAvvio && Modalita::isModalitaAgente() && Preferenze::getPreferenzaBoolean(D::GEO_AVVIO))
        tenta([] { Geolocalizzazione::getCoordinateAttuali(Esito(), true); });
}

void OperazioniPianificateCatalogoSchermi::setPreferenzeBloccate()
{
    OperazioniPianificateCatalogo::setPreferenzeBloccate();
    const std::pair<Chiave, QString> seVuote[] = {
        {D::ALIQUOTA_IVA, u"22"_s},     {Preferenze::BACKGROUND, QString::number(Colors::BACKGROUND_1)},
        {D::BARCODE_ABILITATO, u"1"_s}, {D::BOTTONI_ROTONDI, u"1"_s},
        {D::FIRMA_ABILITATA, u"1"_s},   {Preferenze::FOREGROUND, QString::number(Colors::LIGHT_BLUE)},
        {D::LOGO_PDF, u"1"_s},          {D::STATISTICHE_ATTIVE, u"1"_s},
        {D::VARIANTE1, u"Taglia"_s},    {D::VARIANTE2, u"Colore"_s},
    };
    for (const auto &[chiave, valore] : seVuote)
        Preferenze::setPreferenzaVuota(chiave, valore);
    normalizzaScala();
}
