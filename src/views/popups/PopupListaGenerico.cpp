#include "views/popups/PopupListaGenerico.h"

#include "views/common/TentaGui.h"
#include "views/popups/GestorePopup.h"

PopupListaGenerico::PopupListaGenerico() : Popup(QStringLiteral("PopupListaGenericoPage"))
{ }

void PopupListaGenerico::setChangingFacile(std::function<void(const QVariant &)> cambio)
{
    m_cambio = [this, cambio = std::move(cambio)](int indice) { cambio(m_righe.getOggetto(indice)); };
}

void PopupListaGenerico::apri(std::unique_ptr<PopupListaGenerico> popup, const QString &titolo)
{
    if (popup->m_righe.isVuota())
        return;
    popup->m_titolo = titolo;
    GestorePopup::getInstance().apri(std::move(popup));
}

void PopupListaGenerico::scegli(int riga)
{
    if (isChiuso())
        return;
    close();
    if (m_cambio)
        tentaGui(this, [&] { m_cambio(m_righe.getPosizione(riga)); });
}

void PopupListaGenerico::annulla()
{
    if (isChiuso())
        return;
    close();
    if (m_annulla)
        tentaGui(this, m_annulla);
}
