#include "views/mappa/PopupMappaProva.h"

#include "views/popups/GestorePopup.h"

void PopupMappaProva::apri()
{
    auto popup = std::make_unique<PopupMappaProva>();
    popup->m_fornitore.test();
    GestorePopup::getInstance().apri(std::move(popup));
}

PopupMappaProva::PopupMappaProva() : Popup(QStringLiteral("PopupMappaProvaPage"))
{
    m_fornitore.setDestinazione(&m_web);
    connect(this, &Popup::chiuso, this, [this] { m_fornitore.chiudi(); });
}
