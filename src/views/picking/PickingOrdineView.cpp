#include "views/picking/PickingOrdineView.h"

#include "objects/ordini/Ordine.h"
#include "objects/ordini/RigaOrdine.h"
#include "views/Schermate.h"
#include "views/picking/PopupArticoloPicking.h"
#include "views/popups/GestorePopup.h"

SCHERMATA(PickingOrdineView, "PickingOrdinePage");

void RighePicking::setRighe(const ListaDi<RigaOrdine> &righe)
{
    beginResetModel();
    m_righe = righe;
    m_prese.clear();
    endResetModel();
}

void RighePicking::setPresa(int riga, bool isPresa)
{
    if (!hasIndex(riga, 0))
        return;
    m_prese[riga] = isPresa;
    Q_EMIT dataChanged(index(riga), index(riga), {PRESA});
}

QVariant RighePicking::getDato(int riga, int ruolo) const
{
    if (ruolo == PRESA)
        return m_prese.value(riga);
    return ruolo == FOTO ? m_righe.at(riga)->caricaImmagineUrl() : m_righe.at(riga)->getDescrizioneArticolo();
}

void PickingOrdineView::inizializza()
{
    m_ordine = data().get<std::shared_ptr<Ordine>>(NavigatorData::ORDINE_PICKING);
    if (m_ordine)
        m_righe.setRighe(m_ordine->getRigheTutte());
}

void PickingOrdineView::modifica(int riga)
{
    if (const std::shared_ptr<RigaOrdine> scelta = m_righe.getRiga(riga))
        GestorePopup::getInstance().apri(std::make_unique<PopupArticoloPicking>(*scelta));
}
