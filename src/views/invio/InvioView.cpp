#include "views/invio/InvioView.h"

#include "common/preferenze/PreferenzeStatiche.h"
#include "common/processi/Esito.h"
#include "common/testi/MCatalogo.h"
#include "control/ciclo/FornitoreInvio.h"
#include "invio/EmailOrdine.h"
#include "invio/GestoreInvio2.h"
#include "views/Schermate.h"
#include "views/popups/PopupOk.h"

using namespace Qt::StringLiterals;
using D = Definizioni;
using T = MCatalogo;

SCHERMATA(InvioView, "InvioPage");

InvioView::InvioView() : SchermataInvio(31)
{ }

void InvioView::inizializza()
{
    isCloud = m_isCloudAbilitato = PreferenzeStatiche::isConservazioneOrdini;
    const qsizetype numero =
        GestoreInvio2::getOggettiDaInviare(Esito(this).info([this](const QString &riga) { registra(riga); })).size();
    if (numero > 0)
        m_numeroOrdini = M::m(T::INVIO_CI_SONO) + u' ' + QString::number(numero);
}

void InvioView::setAlternativa(bool alternativa)
{
    Preferenze::setPreferenzaBoolean(D::EMAIL_IMPOSTAZIONI_ALTERNATIVE, alternativa);
    Q_EMIT statoChanged();
}

void InvioView::invia()
{
    if (m_isInCorso)
        return;
    PreferenzeStatiche::isConservazioneOrdini = isCloud;
    if (avvisaDemo(s_numeroTentativi))
        return;
    setInCorso(true);
    try {
        avvia();
    } catch (const std::exception &errore) {
        svuotaRegistro();
        registra(Errore::da(errore).messaggio());
        setInCorso(false);
    }
}

void InvioView::avvia()
{
    const ProgressListenerPtr esito =
        Esito()
            .errore(getSuErrore())
            .inoltra(
                Esito(this).completato([this] { completato(); }).info([this](const QString &riga) { registra(riga); }));
    if (!FornitoreInvio::getDellAccount())
        return EmailOrdine::inviaTuttiGliOrdini(esito);
    GestoreInvio2 gestore;
    gestore.setVerbose(isVerbose);
    gestore.setListener(esito);
    gestore.inviaTutto();
}

void InvioView::completato()
{
    registra(M::m(T::INVIO_COMPLETATO));
    m_numeroOrdini.clear();
    setInCorso(false);
}

void InvioView::fallito(const Errore &errore)
{
    PopupOk::apriPopupOk(M::m(T::INVIO_ERRORE));
    setInCorso(false);
    registra(u""_s);
    registra(errore.messaggio());
}

void InvioView::setInCorso(bool inCorso)
{
    m_isInCorso = inCorso;
    Q_EMIT statoChanged();
}
