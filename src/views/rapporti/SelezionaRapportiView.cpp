#include "views/rapporti/SelezionaRapportiView.h"

#include "control/rapporti/HelperRapporti.h"
#include "views/Schermate.h"

SCHERMATA(SelezionaRapportiView, "SelezionaRapportiPage");

void SelezionaRapportiView::inizializza()
{
    m_statistiche = HelperRapporti::getStatistiche();
}

QStringList SelezionaRapportiView::getTitoli() const
{
    QStringList titoli;
    for (const std::shared_ptr<Statistica> &statistica : m_statistiche)
        titoli.append(statistica->codice);
    return titoli;
}

void SelezionaRapportiView::scegli(int riga)
{
    HelperRapporti::selezionaStatistica(m_statistiche.value(riga));
    dispatchEvent(GO_RAPPORTI);
}
