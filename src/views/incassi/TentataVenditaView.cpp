#include "views/incassi/TentataVenditaView.h"

#include "control/ordini/TentataVendita.h"
#include "views/Schermate.h"
#include "views/popups/PopupSiNo.h"

SCHERMATA(TentataVenditaView, "TentataVenditaPage");

void TentataVenditaView::inizializza()
{
    setChiudibile(TentataVendita::isGiornataChiudibile());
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
    if (!m_isChiudibile)
        return;
    setChiudibile(false);
    TentataVendita::chiudiGiornata(ascolta([this] { setChiudibile(true); }));
}

ProgressListenerPtr TentataVenditaView::ascolta(const std::function<void()> &dopoErrore)
{
    return m_lavoro.inizia(dopoErrore).richiedi([](const QString &domanda, const ProgressListener::Risposta &risposta) {
        PopupSiNo::apriPopupSiNo(domanda, risposta);
    });
}

void TentataVenditaView::setChiudibile(bool chiudibile)
{
    m_isChiudibile = chiudibile;
    Q_EMIT chiudibileChanged();
}
