#include "views/home/SelezionaAziendaView.h"

#include "control/articoli/GestoreCategorie.h"
#include "control/articoli/GestoreIngressoCatalogo.h"
#include "control/ordini/AntiCRASH.h"
#include "control/ordini/Ordini.h"
#include "views/Schermate.h"

SCHERMATA(SelezionaAziendaView, "SelezionaAziendaPage");

void SelezionaAziendaView::inizializza()
{
    m_aziende = GestoreCategorie::getAziendePossibili();
}

/// The new order that waited for its company goes: open behind the home, it would swallow what is ordered there.
void SelezionaAziendaView::goBack()
{
    if (getEvento() == GO_ORDINE) {
        AntiCRASH::dopoUscitaSenzaModifiche();
        Ordini::setOrdine(nullptr);
    }
    CatalogoView::goBack();
}

void SelezionaAziendaView::scegli(const QString &azienda)
{
    Ordini::setAziendaPreselezionata(azienda);
    // The choice was for this one order: once that is closed, a second one would open a form without any.
    if (const QString evento = getEvento(); evento == GO_ORDINE)
        esciCon(evento);
    else
        dispatchEvent(evento);
}

QString SelezionaAziendaView::getEvento()
{
    GestoreIngressoCatalogo::setEventoSelezionataArticoli(GO_ARTICOLI);
    GestoreIngressoCatalogo::setEventoSelezionataOrdine(GO_ORDINE);
    return GestoreIngressoCatalogo::getEventoSelezionataAzienda();
}
