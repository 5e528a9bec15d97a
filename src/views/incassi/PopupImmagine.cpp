#include "views/incassi/PopupImmagine.h"

#include "views/popups/GestorePopup.h"

void PopupImmagine::apri(const QImage &immagine)
{
    GestorePopup::apri<PopupImmagine>(immagine);
}

PopupImmagine::PopupImmagine(const QImage &immagine) : Popup(QStringLiteral("PopupImmaginePage")), m_immagine(immagine)
{ }
