#include "invio/email/GestoreEmail.h"

#include "common/eccezioni/Tenta.h"
#include "common/preferenze/Installazione.h"
#include "common/processi/Esito.h"
#include "common/processi/Sfondo.h"
#include "common/testi/M.h"
#include "invio/email/MessaggioEmail.h"

using namespace Qt::StringLiterals;

namespace {
void riferisci(const ClientSMTP::Risultato &risultato, ProgressListener &listener, bool isVerbose)
{
    using enum ClientSMTP::Fine;
    if (risultato.isAutenticato)
        listener.info(M::m(M::GESTOREEMAIL_AUTENTICAZIONE_RIUSCITA));
    if (risultato.isDatiRichiesti)
        listener.info(M::m(M::GESTOREEMAIL_DATI_ACCETTATI));
    const QString motivo = ": "_L1 + risultato.descrizione;
    switch (risultato.fine) {
    case Accettato:
        return listener.completato();
    case AccessoNegato:
        return listener.errore(Errore(M::m(M::GESTOREEMAIL_ERRORE_AUTENTICAZIONE)));
    case ComandoRifiutato:
        return listener.errore(
            Errore(M::m(M::GESTOREEMAIL_ERRORE_COMANDO_SMTP) + motivo
                   + (risultato.rifiutato.isEmpty() ? QString() : " ("_L1 + risultato.rifiutato + u')')));
    case SenzaSaluto:
        return listener.errore(Errore(M::m(M::EMAIL_CONNESSIONE_NON_RIUSCITA) + motivo));
    case Interrotto:
        if (isVerbose)
            listener.info(risultato.descrizione);
        return listener.errore(Errore(M::m(M::EMAIL_CONNESSIONE_NON_RIUSCITA)));
    }
}
} // namespace

GestoreEmail::GestoreEmail() : m_mittente(u"Applicazioni Velmora"_s, u""_s)
{
    m_mittente.setEmail(Installazione::EMAIL_APPLICAZIONI);
}

void GestoreEmail::inviaEmail(const QList<SoggettoEmail> &destinatari, const QString &oggetto, const QString &testo,
                              const QStringList &allegati, const QList<SoggettoEmail> &nascosti) const
{
    const ProgressListenerPtr listener = Esito().inoltra(m_listener);
    if (destinatari.isEmpty())
        return listener->errore(Errore(M::m(M::GESTOREEMAIL_DESTINATARI_MANCANTI)));
    if (!tenta(listener, &ClientSMTP::prepara))
        return;
    if (m_server.isTLS && !ClientSMTP::isTLSDisponibile())
        return listener->errore(Errore(M::m(M::SSL_UNSUPPORTED)));

    const MessaggioEmail messaggio(m_mittente, destinatari, nascosti, oggetto, testo, allegati);
    Sfondo::esegui(
        [server = m_server, messaggio] {
            // It only waits, and must not keep the pool from those who compute.
            QThreadPool::globalInstance()->releaseThread();
            const auto ripresa = qScopeGuard([] { QThreadPool::globalInstance()->reserveThread(); });
            return ClientSMTP::spedisci(server, messaggio);
        },
        [listener, isVerbose = m_isVerbose](const ClientSMTP::Risultato &risultato) {
            riferisci(risultato, *listener, isVerbose);
        });
}
