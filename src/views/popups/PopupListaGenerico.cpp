#include "views/popups/PopupListaGenerico.h"

#include "views/common/SeVive.h"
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

void PopupListaGenerico::apri(QObject *proprietario, const QString &titolo, const QStringList &testi,
                              const std::function<void(int)> &scelta, bool conRicerca)
{
    auto popup = std::make_unique<PopupListaGenerico>();
    popup->setLista(testi);
    popup->m_isRicerca = conRicerca;
    popup->setChanging(seVive(proprietario, scelta));
    apri(std::move(popup), titolo);
}

void PopupListaGenerico::scegli(int riga)
{
    if (close() && m_cambio)
        tentaGui(this, [&] { m_cambio(m_righe.getPosizione(riga)); });
}

void PopupListaGenerico::annulla()
{
    if (close() && m_annulla)
        tentaGui(this, m_annulla);
}
