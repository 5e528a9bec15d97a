#include "views/home/SelezionaAziendaView.h"

#include "control/articoli/GestoreCategorie.h"
#include "control/articoli/GestoreIngressoCatalogo.h"
#include "control/ordini/Ordini.h"
#include "views/Schermate.h"

SCHERMATA(SelezionaAziendaView, "SelezionaAziendaPage");

void SelezionaAziendaView::inizializza()
{
    m_aziende = GestoreCategorie::getAziendePossibili();
}

void SelezionaAziendaView::scegli(const QString &azienda)
{
    GestoreIngressoCatalogo::setEventoSelezionataArticoli(GO_ARTICOLI);
    GestoreIngressoCatalogo::setEventoSelezionataOrdine(GO_ORDINE);
    Ordini::setAziendaPreselezionata(azienda);
    // The choice was for this one order: once that is closed, a second one would open a form without any.
    if (const QString evento = GestoreIngressoCatalogo::getEventoSelezionataAzienda(); evento == GO_ORDINE)
        esciCon(evento);
    else
        dispatchEvent(evento);
}
