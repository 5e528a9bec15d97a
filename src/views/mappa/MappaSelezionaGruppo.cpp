#include "views/mappa/MappaSelezionaGruppo.h"

#include "control/clienti/Clienti.h"
#include "geo/Geolocalizzazione.h"
#include "views/Schermate.h"
#include "views/mappa/MappaClientiView.h"
#include "views/mappa/OpzioniRicercaMappa.h"

void MappaSelezionaGruppo::inizializza()
{
    m_gruppi.setLista(Clienti::getGruppi());
}

void MappaSelezionaGruppo::scegli(const QString &gruppo)
{
    if (OpzioniRicercaMappa::impostaSeTrovati(OpzioniRicercaMappa::GRUPPO,
                                              Geolocalizzazione::getSoggettiGruppo(gruppo)))
        dispatchEvent(MappaClientiView::GO_MAPPA);
}

SCHERMATA(MappaSelezionaGruppo, "MappaGruppoPage");
