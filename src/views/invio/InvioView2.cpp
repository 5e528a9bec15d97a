#include "views/invio/InvioView2.h"

#include "common/eccezioni/Tenta.h"
#include "common/preferenze/Preferenze.h"
#include "common/processi/Esito.h"
#include "control/ordini/HelperDisponibilita.h"
#include "invio/GestoreInvio3.h"
#include "views/Schermate.h"
#include "views/common/TentaGui.h"
#include "views/invio/PopupRegistroInvio.h"
#include "views/popups/GestorePopup.h"
#include "views/popups/PopupOk.h"

#include <QTimer>

using D = Definizioni;

SCHERMATA(InvioView2, "Invio2Page");

InvioView2::InvioView2() : SchermataInvio(51)
{ }

void InvioView2::inizializza()
{
    mostraElenco();
    if (Preferenze::getPreferenzaBoolean(D::INVIO_RICHIEDI_DISPONIBILITA)
        || Preferenze::getPreferenzaBoolean(D::INVIO_AVVISA_DISPONIBILITA))
        controllaDisponibilita();
}

void InvioView2::controllaDisponibilita()
{
    const auto imposta = [this](Disponibilita disponibilita) {
        m_disponibilita = disponibilita;
        Q_EMIT statoChanged();
    };
    const auto mancante = [this, imposta](const Errore &errore) {
        registra(errore.messaggio());
        PopupOk::apriErrore(errore);
        const bool isSoloAvviso = Preferenze::getPreferenzaBoolean(D::INVIO_AVVISA_DISPONIBILITA);
        imposta(isSoloAvviso ? Disponibilita::Bastante : Disponibilita::Mancante);
    };
    imposta(Disponibilita::Richiesta);
    const ProgressListenerPtr esito =
        Esito(this).completato([imposta] { imposta(Disponibilita::Bastante); }).errore(mancante);
    tenta(esito, [&esito] { HelperDisponibilita::controllaDisponibilita(esito); });
}

void InvioView2::invia()
{
    if (!isInviabile() || avvisaDemo(s_numeroTentativi))
        return;
    setPercentuale(0);
    setFase(InCorso);

    constexpr int RITARDO_CERCHIO = 50;
    const auto scrivi = [this](const QString &riga) { registra(riga); };
    const ProgressListenerPtr schermata =
        Esito(this)
            .info(scrivi)
            .popupOk(scrivi)
            .completato([this] { setFase(Completato); })
            .percentuale([this](uint fatto) {
                QTimer::singleShot(RITARDO_CERCHIO, this, [this, fatto] { setPercentuale(int(fatto)); });
            });
    const ProgressListenerPtr esito = Esito().errore(getSuErrore()).inoltra(schermata);
    tenta(esito, [&] { GestoreInvio3().inviaSelezionati(m_righe.getScelti(), esito); });
}

void InvioView2::fallito(const Errore &errore)
{
    registra(errore.messaggio());
    const auto *popup = GestorePopup::apri<PopupOk>(errore.messaggio(), PopupOk::Handler());
    // However it is closed, the back key too.
    connect(popup, &Popup::chiuso, this, [this] { tentaGui(this, [this] { mostraElenco(); }); });
}

void InvioView2::apriRegistro()
{
    GestorePopup::apri<PopupRegistroInvio>(this);
}

void InvioView2::mostraElenco()
{
    setFase(Scelta);
    m_righe.setOggetti(GestoreInvio3::getOggettiDaInviare());
}

void InvioView2::setFase(Fase fase)
{
    m_fase = fase;
    Q_EMIT statoChanged();
}

void InvioView2::setPercentuale(int percentuale)
{
    m_percentuale = percentuale;
    Q_EMIT percentualeChanged();
}
