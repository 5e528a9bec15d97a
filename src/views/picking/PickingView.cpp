#include "views/picking/PickingView.h"

#include "control/ordini/Ordini.h"
#include "views/Schermate.h"

SCHERMATA(PickingView, "PickingPage");

void PickingView::inizializza()
{
    m_ordini.setOrdini(Ordini::getIdOrdini());
}

void PickingView::apri(int riga)
{
    if (const std::shared_ptr<Ordine> ordine = Ordini::getFromId(m_ordini.getId(riga))) {
        data().set(NavigatorData::ORDINE_PICKING, ordine);
        dispatchEvent(GO_PICKING_ORDINE);
    }
}
