#include "views/incassi/TentataVenditaView.h"

#include "control/ordini/TentataVendita.h"
#include "views/Schermate.h"
#include "views/popups/PopupSiNo.h"

SCHERMATA(TentataVenditaView, "TentataVenditaPage");

TentataVenditaView::TentataVenditaView()
{
    connect(&m_lavoro, &Lavoro::inCorsoChanged, this, &TentataVenditaView::chiudibileChanged);
}

bool TentataVenditaView::isChiudibile() const
{
    return !m_lavoro.isInCorso() && TentataVendita::isGiornataChiudibile();
}

void TentataVenditaView::stampaDocumenti()
{
    TentataVendita::stampaDocumentiGiornata(ascolta());
}

void TentataVenditaView::stampaIncassi()
{
    TentataVendita::stampaIncassiGiornata(ascolta());
}

void TentataVenditaView::chiudi()
{
    if (isChiudibile())
        TentataVendita::chiudiGiornata(ascolta());
}

ProgressListenerPtr TentataVenditaView::ascolta()
{
    return m_lavoro.inizia().richiedi([](const QString &domanda, const ProgressListener::Risposta &risposta) {
        PopupSiNo::apriPopupSiNo(domanda, risposta);
    });
}
