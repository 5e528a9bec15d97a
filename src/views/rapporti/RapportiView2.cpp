#include "views/rapporti/RapportiView2.h"

#include "common/preferenze/Preferenze.h"
#include "control/rapporti/HelperRapporti.h"
#include "views/Schermate.h"
#include "views/popups/GestorePopup.h"
#include "views/rapporti/GroupOpzioniRapporto.h"
#include "views/rapporti/PopupDettagliRapporto.h"

SCHERMATA(RapportiView2, "RapportiPage");

void RapportiView2::inizializza()
{
    constexpr double SENZA_GRAFICO = -1;
    constexpr double PREDEFINITA = Definizioni::RIDUZIONE_ALTEZZA_GRAFICO_DEFAULT;
    const double riduzione = Preferenze::getPreferenzaNumber(Definizioni::RIDUZIONE_ALTEZZA_GRAFICO, PREDEFINITA);
    m_titolo = HelperRapporti::getTitolo();
    m_serie.setRighe(HelperRapporti::getSoggettiRapporto());
    m_conGrafico = riduzione != SENZA_GRAFICO && m_serie.rowCount() > 0;
    m_riduzioneAltezza = riduzione > 0 ? riduzione : PREDEFINITA;
}

void RapportiView2::apriDettagli(int riga)
{
    const std::shared_ptr<SoggettoRapporto> serie = m_serie.getRiga(riga);
    if (serie && !serie->graphicValues.isEmpty())
        PopupDettagliRapporto::apriPopupDettagliRapporto(serie->denominazione.trimmed(), serie->graphicValues);
}

void RapportiView2::apriOpzioni(QObject *origine)
{
    auto opzioni = std::make_unique<GroupOpzioniRapporto>(origine);
    connect(opzioni.get(), &GroupOpzioniRapporto::change, &m_serie, &RigheSerie::daRidisegnare);
    GestorePopup::getInstance().apri(std::move(opzioni));
}
