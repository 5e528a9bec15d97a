#include "views/mappa/PopupMappaProva.h"

#include "views/popups/GestorePopup.h"

void PopupMappaProva::apri()
{
    GestorePopup::apri<PopupMappaProva>();
}

PopupMappaProva::PopupMappaProva() : Popup(QStringLiteral("PopupMappaProvaPage"))
{
    m_fornitore.setDestinazione(&m_web);
    m_fornitore.test();
    connect(this, &Popup::chiuso, this, [this] { m_fornitore.chiudi(); });
}
