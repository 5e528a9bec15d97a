#include "views/demo/RichiediDemoView.h"

#include "common/dispositivo/Properties.h"
#include "common/eccezioni/Tenta.h"
#include "common/preferenze/Installazione.h"
#include "common/preferenze/Preferenze.h"
#include "common/processi/Esito.h"
#include "common/rete/HelperMail.h"
#include "common/testi/MCatalogo.h"
#include "invio/FornitoreInvioHTTP2.h"
#include "views/Schermate.h"
#include "views/popups/PopupOk.h"

using namespace Qt::StringLiterals;

SCHERMATA(RichiediDemoView, "RichiediDemoPage");

namespace {
// The maker's people read the request: it has no translation.
const QString OGGETTO = u"Richiesta demo da app"_s;
} // namespace

void RichiediDemoView::invia()
{
    if (m_lavoro.isInCorso())
        return;
    try {
        controlla();
    } catch (const Errore &errore) {
        return PopupOk::apriErrore(errore);
    }
    const auto fallita = [mostra = m_lavoro.iniziaSenzaEsito()](const Errore &) {
        mostra(Errore(M::m(MCatalogo::RICHIEDI_DEMO_ERRORE_RICHIESTA)));
    };
    const ProgressListenerPtr listener =
        Esito(this).completato([this] { dispatchEvent(GO_GRAZIE); }).errore(fallita).popupOk(&PopupOk::apriSeDetto);
    tenta(listener, [&] {
        const QString indirizzo =
            Preferenze::getPreferenzaString(Definizioni::DEMO_DESTINATARIO, Installazione::EMAIL_INFORMAZIONI);
        const auto destinatario = std::make_shared<SoggettoEmail>(indirizzo, indirizzo);
        // To the maker's service, whichever way the account sends its orders.
        const auto fornitore = std::make_shared<FornitoreInvioHTTP2>();
        fornitore->setListener(listener);
        fornitore->inviaFileSingolo({}, OGGETTO, getTesto(), destinatario, false);
    });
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
