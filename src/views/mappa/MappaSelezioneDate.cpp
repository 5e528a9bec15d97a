#include "views/mappa/MappaSelezioneDate.h"

#include "common/HelperDate.h"
#include "geo/Geolocalizzazione.h"
#include "views/Schermate.h"
#include "views/common/SeVive.h"
#include "views/mappa/MappaClientiView.h"
#include "views/mappa/OpzioniRicercaMappa.h"
#include "views/popups/PopupData.h"

QString MappaSelezioneDate::getDataInizio() const
{
    return HelperDate::getDMY(m_inizio);
}

QString MappaSelezioneDate::getDataFine() const
{
    return HelperDate::getDMY(m_fine);
}

void MappaSelezioneDate::setInizio(qint64 data)
{
    m_inizio = data;
    m_fine = std::max(m_fine, data);
    Q_EMIT dateChanged();
}

void MappaSelezioneDate::setFine(qint64 data)
{
    m_fine = data;
    m_inizio = std::min(m_inizio, data);
    Q_EMIT dateChanged();
}

void MappaSelezioneDate::scegli(QObject *origine, qint64 data, void (MappaSelezioneDate::*imposta)(qint64))
{
    const auto scelta = seVive(this, [this, imposta] { (this->*imposta)(PopupData::value); });
    PopupData::apriPopupData(origine, scelta, data);
}

void MappaSelezioneDate::cerca()
{
    const SoggettiMappa trovati = Geolocalizzazione::getSoggettiAppuntamenti(HelperDate::getDataMinOrario(m_inizio),
                                                                             HelperDate::getDataMaxOrario(m_fine));
    if (OpzioniRicercaMappa::impostaSeTrovati(OpzioniRicercaMappa::APPUNTAMENTI, trovati))
        dispatchEvent(MappaClientiView::GO_MAPPA);
}

SCHERMATA(MappaSelezioneDate, "MappaDatePage");
