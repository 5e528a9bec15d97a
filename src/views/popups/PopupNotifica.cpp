#include "views/popups/PopupNotifica.h"

#include "views/popups/GestorePopup.h"

using namespace Qt::StringLiterals;

void PopupNotifica::apriPopup(const QString &text)
{
    GestorePopup::apri<PopupNotifica>(text);
}

PopupNotifica::PopupNotifica(const QString &text) : Popup(u"PopupNotificaPage"_s), m_text(text)
{ }
