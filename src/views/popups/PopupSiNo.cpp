#include "views/popups/PopupSiNo.h"

#include "views/common/TentaGui.h"
#include "views/popups/GestorePopup.h"

void PopupSiNo::apriPopupSiNo(const QString &text, Callback callback)
{
    GestorePopup::apri<PopupSiNo>(text, std::move(callback));
}

void PopupSiNo::apriSenzaInvio(const QString &text, Callback callback)
{
    auto popup = std::make_unique<PopupSiNo>(text, std::move(callback));
    popup->setSenzaInvio();
    GestorePopup::getInstance().apri(std::move(popup));
}

void PopupSiNo::apriPericolo(const QString &text, Callback callback)
{
    auto popup = std::make_unique<PopupSiNo>(text, std::move(callback));
    popup->setPericolo();
    GestorePopup::getInstance().apri(std::move(popup));
}

PopupSiNo::PopupSiNo(const QString &text, Callback callback, const QString &pagina)
    : Popup(pagina), m_text(text), m_callback(std::move(callback))
{ }

void PopupSiNo::triggered(bool si)
{
    if (!isChiuso())
        tentaGui(this, [this, si] { onTriggered(si); });
}

void PopupSiNo::onTriggered(bool si)
{
    m_risposta = si;
    close();
}

void PopupSiNo::closeAnimationComplete()
{
    if (m_callback)
        m_callback(m_risposta);
}

void PopupSiNo::setText(const QString &text)
{
    m_text = text;
    Q_EMIT textChanged();
}
