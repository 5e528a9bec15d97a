#include "views/home/SelezionaAziendaView.h"

#include "control/articoli/GestoreCategorie.h"
#include "control/articoli/GestoreIngressoCatalogo.h"
#include "control/ordini/Ordini.h"
#include "views/Schermate.h"
#include "views/common/TentaGui.h"

SCHERMATA(SelezionaAziendaView, "SelezionaAziendaPage");

void SelezionaAziendaView::inizializza()
{
    m_aziende = GestoreCategorie::getAziendePossibili();
}

void SelezionaAziendaView::scegli(const QString &azienda)
{
    tentaGui(this, [&] {
        GestoreIngressoCatalogo::setEventoSelezionataArticoli(GO_ARTICOLI);
        GestoreIngressoCatalogo::setEventoSelezionataOrdine(GO_ORDINE);
        Ordini::setAziendaPreselezionata(azienda);
        dispatchEvent(GestoreIngressoCatalogo::getEventoSelezionataAzienda());
    });
}
