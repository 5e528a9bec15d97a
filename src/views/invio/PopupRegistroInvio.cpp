#include "views/invio/PopupRegistroInvio.h"

#include "views/invio/SchermataInvio.h"

using namespace Qt::StringLiterals;

PopupRegistroInvio::PopupRegistroInvio(const SchermataInvio *vista)
    : Popup(u"PopupRegistroInvioPage"_s), m_messaggi(vista->getMessaggi())
{
    connect(vista, &SchermataInvio::messaggiChanged, this, [this, vista] {
        m_messaggi = vista->getMessaggi();
        Q_EMIT messaggiChanged();
    });
}
