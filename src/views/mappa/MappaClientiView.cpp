#include "views/mappa/MappaClientiView.h"

#include "geo/Geolocalizzazione.h"
#include "views/Schermate.h"
#include "views/mappa/OpzioniRicercaMappa.h"

void MappaClientiView::cerca()
{
    static constexpr Chiave eventi[] = {GO_MAPPA, GO_SELEZIONE_DATE, GO_SELEZIONE_GRUPPO, GO_SELEZIONE_DISTANZA};
    if (m_modo == Tutti)
        OpzioniRicercaMappa::imposta(OpzioniRicercaMappa::MOSTRA_TUTTI, Geolocalizzazione::getSoggettiGeolocalizzati());
    dispatchEvent(eventi[m_modo]);
}

SCHERMATA(MappaClientiView, "MappaClientiPage");
