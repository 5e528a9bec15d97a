#include "views/popups/PopupInput.h"

#include "views/common/TentaGui.h"
#include "views/popups/GestorePopup.h"

using namespace Qt::StringLiterals;

void PopupInput::apriPopupInput(const QString &message, ProgressListenerPtr listener, const QString &defaultText)
{
    GestorePopup::apri<PopupInput>(message, std::move(listener), defaultText);
}

void PopupInput::apriPopupNumero(const QString &message, ProgressListenerPtr listener, const QString &proposto)
{
    auto popup = std::make_unique<PopupInput>(message, std::move(listener), proposto);
    popup->m_isNumero = true;
    GestorePopup::getInstance().apri(std::move(popup));
}

PopupInput::PopupInput(const QString &message, ProgressListenerPtr listener, const QString &defaultText)
    : Popup(u"PopupInputPage"_s), m_text(message), m_listener(std::move(listener)), m_defaultText(defaultText)
{ }

void PopupInput::ok(const QString &testo)
{
    if (close() && m_listener)
        tentaGui(this, [&] { m_listener->setDati(testo); });
}
