#include "views/demo/RichiediDemoView.h"

#include "common/dispositivo/Properties.h"
#include "common/preferenze/Installazione.h"
#include "common/preferenze/Preferenze.h"
#include "common/processi/ProgressListenerVuoto.h"
#include "common/rete/HelperMail.h"
#include "common/testi/M.h"
#include "common/testi/MCatalogo.h"
#include "control/GanciCatalogo.h"
#include "views/Schermate.h"
#include "views/popups/PopupOk.h"

#include <QPointer>

using namespace Qt::StringLiterals;

SCHERMATA(RichiediDemoView, "RichiediDemoPage");

namespace {
// The maker's people read the request: it has no translation.
const QString OGGETTO = u"Richiesta demo da app"_s;
} // namespace

void RichiediDemoView::invia()
{
    if (m_isInvio)
        return;
    try {
        controlla();
    } catch (const Errore &errore) {
        return fallisci(errore.messaggio());
    }
    setInvio(true);
    try {
        const QString indirizzo =
            Preferenze::getPreferenzaString(Definizioni::DEMO_DESTINATARIO, Installazione::EMAIL_INFORMAZIONI);
        const auto destinatario = std::make_shared<SoggettoEmail>(indirizzo, indirizzo);
        GanciCatalogo::get().inviaFileSingolo(ascolta(), {}, OGGETTO, getTesto(), destinatario, false);
    } catch (const std::exception &) {
        fallisci(M::m(MCatalogo::RICHIEDI_DEMO_ERRORE_RICHIESTA));
    }
}

/// Throws what the user has to mend.
void RichiediDemoView::controlla() const
{
    if (nome.isEmpty() || (email.isEmpty() && telefono.isEmpty()))
        throw EccezioneUtente(M::m(MCatalogo::RICHIEDI_DEMO_ERRORE_DATI_MANCANTI));
    if (!email.isEmpty())
        HelperMail::controllaIndirizzoMail(email);
}

QString RichiediDemoView::getTesto() const
{
    const QStringList righe{
        OGGETTO,
        Preferenze::getApplicationId(),
        Properties::testoSistema(),
        isAzienda ? u"Azienda"_s : u"Agente"_s,
        u"Nome: "_s + nome,
        u"Email: "_s + email,
        u"Telefono: "_s + telefono,
    };
    return righe.join(u'\n');
}

ProgressListenerPtr RichiediDemoView::ascolta()
{
    const auto listener = std::make_shared<ProgressListenerVuoto>();
    const QPointer<RichiediDemoView> vista(this);
    listener->setFunctionCompletato([vista] {
        if (!vista)
            return;
        vista->setInvio(false);
        vista->dispatchEvent(GO_GRAZIE);
    });
    listener->setFunctionErrore([vista](const Errore &) {
        if (vista)
            vista->fallisci(M::m(MCatalogo::RICHIEDI_DEMO_ERRORE_RICHIESTA));
    });
    listener->setFunctionPopupOk([](const QString &messaggio) { PopupOk::apriPopupOk(messaggio); });
    return listener;
}

void RichiediDemoView::setInvio(bool invio)
{
    m_isInvio = invio;
    Q_EMIT invioChanged();
}

void RichiediDemoView::fallisci(const QString &messaggio)
{
    setInvio(false);
    PopupOk::apriPopupOk(messaggio);
}
