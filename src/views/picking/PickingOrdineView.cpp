#include "views/picking/PickingOrdineView.h"

#include "objects/ordini/Ordine.h"
#include "objects/ordini/RigaOrdine.h"
#include "views/Schermate.h"
#include "views/picking/PopupArticoloPicking.h"
#include "views/popups/GestorePopup.h"

SCHERMATA(PickingOrdineView, "PickingOrdinePage");

PickingOrdineView::PickingOrdineView()
    : m_righe({
        {"testo", &RigaOrdine::getDescrizioneArticolo},
        {"foto", &RigaOrdine::caricaImmagineUrl},
        {"isPresa", [this](const RigaOrdine &riga) { return m_prese.contains(&riga); }},
    })
{ }

void PickingOrdineView::inizializza()
{
    m_ordine = data().get<std::shared_ptr<Ordine>>(NavigatorData::ORDINE_PICKING);
    if (m_ordine)
        m_righe.setRighe(m_ordine->getRigheTutte());
}

void PickingOrdineView::setPresa(int riga, bool isPresa)
{
    const std::shared_ptr<RigaOrdine> scelta = m_righe.getRiga(riga);
    if (!scelta)
        return;
    if (isPresa)
        m_prese.insert(scelta.get());
    else
        m_prese.remove(scelta.get());
    m_righe.rinfresca(riga);
}

void PickingOrdineView::modifica(int riga)
{
    if (const std::shared_ptr<RigaOrdine> scelta = m_righe.getRiga(riga))
        GestorePopup::apri<PopupArticoloPicking>(*scelta);
}
