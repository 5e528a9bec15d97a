#include "views/ordini/PopupFirma2.h"

#include "common/file/HelperFile.h"
#include "common/preferenze/Preferenze.h"
#include "common/preferenze/PreferenzeStatiche.h"
#include "common/testi/MCatalogo.h"
#include "control/ciclo/OperazioniPianificateCatalogo.h"
#include "control/ordini/AntiCRASH.h"
#include "control/ordini/Ordini.h"
#include "objects/ordini/Ordine.h"
#include "views/popups/GestorePopup.h"

#include <QFile>

using namespace Qt::StringLiterals;
using D = Definizioni;
using T = MCatalogo;

PopupFirma2 *PopupFirma2::apri()
{
    return GestorePopup::apri<PopupFirma2>();
}

PopupFirma2::PopupFirma2()
    : Popup(u"PopupFirma2Page"_s),
      m_titolo(M::m(PreferenzeStatiche::tipiDocumentoAbilita ? T::ORDINE_ACCETTA_ORDINE_DOCUMENTO
                                                             : T::ORDINE_ACCETTA_ORDINE)),
      m_isSecondaFirma(Preferenze::getPreferenzaBoolean(D::ORDINE_SECONDA_FIRMA))
{ }

void PopupFirma2::ok()
{
    if (isChiuso())
        return;
    if (const std::shared_ptr<Ordine> ordine = Ordini::getOrdine()) {
        if (m_firma1.isModificata())
            ordine->setFirmaBD(m_firma1.getImmagine(), 1);
        if (m_isSecondaFirma && m_firma2.isModificata())
            ordine->setFirmaBD(m_firma2.getImmagine(), 2);
        AntiCRASH::dopoModificaTestata();
    }
    close();
}

void PopupFirma2::backButton()
{
    if (!m_firma1.isModificata() && !m_firma2.isModificata())
        close();
}

void PopupFirma2::apriCondizioni()
{
    GestorePopup::apri<PopupCondizioniVendita>();
}

PopupCondizioniVendita::PopupCondizioniVendita() : Popup(u"PopupCondizioniVenditaPage"_s)
{
    const QString cartella = OperazioniPianificateCatalogo::getInstance()->getCartellaImmagini();
    const QString file = cartella + "/condizioni.txt"_L1;
    if (!cartella.isEmpty() && QFile::exists(file))
        m_text = HelperFile::getStringaDaFile(file);
}
