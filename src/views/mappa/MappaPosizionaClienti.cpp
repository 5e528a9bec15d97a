#include "views/mappa/MappaPosizionaClienti.h"

#include "common/processi/Esito.h"
#include "common/testi/MCatalogo.h"
#include "geo/Geolocalizzazione.h"
#include "views/Schermate.h"
#include "views/common/TentaGui.h"
#include "views/popups/GestorePopup.h"
#include "views/popups/PopupInput.h"
#include "views/popups/PopupOk.h"

using namespace Qt::StringLiterals;

void MappaPosizionaClienti::inizializza()
{
    m_fornitore.setDestinazione(&m_web);
    m_scorrimento.setInterval(DURATA_SCORRIMENTO);
    connect(&m_scorrimento, &QTimer::timeout, this, [this] { tentaGui(this, [this] { scorri(); }); });
    Geolocalizzazione::inizializzaGeocoding();
}

void MappaPosizionaClienti::transizioneCompletata()
{
    if (m_fase != Inattiva)
        return;
    mostraCliente();
    setFase(Ferma);
}

void MappaPosizionaClienti::goBack()
{
    m_scorrimento.stop();
    m_web.svuota();
    setFase(Inattiva);
    CatalogoView::goBack();
}

void MappaPosizionaClienti::conferma()
{
    rispondi([this] { m_fornitore.impostaCoordinateAttuali(); });
}

void MappaPosizionaClienti::salta()
{
    rispondi(&Geolocalizzazione::saltaSoggettoAttuale);
}

void MappaPosizionaClienti::rispondi(const std::function<void()> &salva)
{
    if (m_fase != Ferma)
        return;
    m_fornitore.setListener(nullptr); // what this page still has to say concerns nobody
    try {
        salva();
    } catch (const std::exception &errore) {
        PopupOk::apriErrore(errore);
        nascondiSottoIlPopup();
    }
    if (Geolocalizzazione::getContatore() + 1 < int(Geolocalizzazione::getNumeroGeocoding())) {
        setFase(Uscita);
        m_scorrimento.start();
        return;
    }
    Geolocalizzazione::next(); // past the last one
    PopupOk::apriPopupOk(M::m(MCatalogo::GEO_GEOCODING_COMPLETATO));
    goBack();
}

void MappaPosizionaClienti::scorri()
{
    if (m_fase != Uscita) {
        m_scorrimento.stop();
        setFase(Ferma);
        return;
    }
    // The old answer goes before its customer does, whatever fails from here on.
    m_web.svuota();
    setFase(Entrata);
    Geolocalizzazione::next();
    mostraCliente();
}

void MappaPosizionaClienti::mostraCliente()
{
    cerca();
    m_denominazione = Geolocalizzazione::getDescrizioneProssimoSoggetto();
    m_indirizzo = Geolocalizzazione::getDescrizioneIndirizzo();
    m_avanzamento =
        u"%1 / %2"_s.arg(Geolocalizzazione::getContatore() + 1).arg(Geolocalizzazione::getNumeroGeocoding());
    Q_EMIT cambiata();
}

void MappaPosizionaClienti::cerca(const QString &indirizzo)
{
    m_fornitore.setListener(Esito(this).errore([this](const Errore &errore) {
        if (errore.messaggio() == "ZERO_RESULTS"_L1 || errore.messaggio() == M::m(MCatalogo::GEO_ERRORE_GEOCODING))
            chiediAltroIndirizzo();
    }));
    m_fornitore.mostraMappaSoggettoAttuale(indirizzo);
    if (m_popupAperti > 0)
        m_fornitore.chiudi();
}

void MappaPosizionaClienti::chiediAltroIndirizzo()
{
    m_fornitore.chiudi();
    PopupInput::apriPopupInput(M::m(MCatalogo::GEO_ERRORE_CAMBIA_INDIRIZZO),
                               Esito(this).dati<QString>([this](const QString &indirizzo) { cerca(indirizzo); }));
}

void MappaPosizionaClienti::nascondiSottoIlPopup()
{
    ++m_popupAperti;
    m_fornitore.chiudi();
    connect(GestorePopup::getInstance().getUltimo(), &Popup::chiuso, this,
            [this] { m_web.setVisibile(--m_popupAperti == 0); });
}

void MappaPosizionaClienti::setFase(Fase fase)
{
    m_fase = fase;
    Q_EMIT cambiata();
}

SCHERMATA(MappaPosizionaClienti, "MappaPosizionaPage");
