#include "views/picking/PickingView.h"

#include "control/ordini/Ordini.h"
#include "views/Schermate.h"

SCHERMATA(PickingView, "PickingPage");

void PickingView::inizializza()
{
    m_ordini.setOrdini(Ordini::getOrdini());
}

void PickingView::apri(int riga)
{
    if (const std::shared_ptr<Ordine> ordine = m_ordini.getOrdini().value(riga)) {
        data().set(NavigatorData::ORDINE_PICKING, ordine);
        dispatchEvent(GO_PICKING_ORDINE);
    }
}
