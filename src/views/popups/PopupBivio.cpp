#include "views/popups/PopupBivio.h"

#include "views/popups/GestorePopup.h"

void PopupBivio::apri(const QString &text, Callback callback, Ritirata ritirata)
{
    GestorePopup::apri<PopupBivio>(text, std::move(callback), std::move(ritirata));
}

PopupBivio::PopupBivio(const QString &text, Callback callback, Ritirata ritirata)
    : PopupSiNo(text, std::move(callback)), m_ritirata(std::move(ritirata))
{ }

void PopupBivio::backButton()
{
    m_isRitirata = bool(m_ritirata);
    if (m_isRitirata)
        close();
}

void PopupBivio::closeAnimationComplete()
{
    if (m_isRitirata)
        m_ritirata();
    else
        PopupSiNo::closeAnimationComplete();
}
