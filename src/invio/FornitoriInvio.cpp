#include "invio/FornitoriInvio.h"

#include "control/GanciCatalogo.h"
#include "invio/FornitoreInvioHTTP2.h"
#include "invio/FornitoreInvioMail.h"
#include "invio/FornitoreInvioMail2.h"
#include "invio/FornitoreInvioMailFTP.h"
#include "invio/GestoreInvio3.h"

std::shared_ptr<FornitoreInvio> FornitoriInvio::crea(QStringView classe)
{
    if (classe == u"FornitoreInvioHTTP2")
        return std::make_shared<FornitoreInvioHTTP2>();
    if (classe == u"FornitoreInvioMailFTP")
        return std::make_shared<FornitoreInvioMailFTP>();
    if (classe == u"FornitoreInvioMail2")
        return std::make_shared<FornitoreInvioMail2>();
    if (classe == u"FornitoreInvioMail")
        return std::make_shared<FornitoreInvioMail>();
    return nullptr;
}

void FornitoriInvio::installaGanci()
{
    GanciCatalogo &ganci = GanciCatalogo::get();
    ganci.inviaOggetti = std::bind_front(&GestoreInvio3::inviaSelezionati, GestoreInvio3());
    ganci.inviaOrdine = std::bind_front(&GestoreInvio3::inviaOrdine, GestoreInvio3());
}
