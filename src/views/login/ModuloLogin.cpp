#include "views/login/ModuloLogin.h"

#include "common/eccezioni/Tenta.h"
#include "common/processi/Esito.h"
#include "common/rete/HelperURL.h"
#include "common/testi/MCatalogo.h"
#include "control/account/FornitoreLogin.h"
#include "control/account/GestoreAccount.h"
#include "control/ciclo/OperazioniPianificateCatalogo.h"
#include "views/popups/PopupOk.h"

using namespace Qt::StringLiterals;

void ModuloLogin::setNome(const QString &nome)
{
    if (std::exchange(m_nome, nome) != nome)
        Q_EMIT cambiato();
}

void ModuloLogin::setPassword(const QString &password)
{
    if (std::exchange(m_password, password) != password)
        Q_EMIT cambiato();
}

void ModuloLogin::abilitaPulsanti(bool attivi)
{
    m_isAttivo = attivi;
    Q_EMIT cambiato();
}

bool ModuloLogin::inizia(bool isAziendaObbligatoria)
{
    if (!m_isAttivo)
        return false;
    setNome(m_nome.trimmed()); // an on-screen keyboard adds a blank
    const QString ostacolo = checkCampi(isAziendaObbligatoria);
    m_eraDemo = !OperazioniPianificateCatalogo::getInstance()->isApplicazioneAttiva(true);
    if (ostacolo.isEmpty())
        abilitaPulsanti(false);
    else
        PopupOk::apriPopupOk(ostacolo);
    return ostacolo.isEmpty();
}

QString ModuloLogin::checkCampi(bool isAziendaObbligatoria) const
{
    if (m_password.isEmpty())
        return M::m(MCatalogo::LOGIN_INSERISCI_PASSWORD);
    if (m_nome.isEmpty())
        return M::m(MCatalogo::LOGIN_INSERISCI_NOME_UTENTE);
    if (isAziendaObbligatoria && !m_nome.contains(u'@'))
        return M::m(MCatalogo::LOGIN_IDENTIFICATIVO_AZIENDA_MANCANTE);
    try {
        GestoreAccount::controllaLibero(); // a login can lead to another company, with one account too
    } catch (const Errore &errore) {
        return errore.messaggio();
    }
    return u""_s;
}

ProgressListenerPtr ModuloLogin::ascolta(const std::shared_ptr<FornitoreLogin> &fornitore,
                                         std::function<void()> seguito)
{
    const auto riuscito = [this, fornitore, seguito = std::move(seguito)] {
        if (fornitore) {
            for (const auto &oggetto : fornitore->getOggettiLogin())
                oggetto->salva();
        }
        PopupOk::apriPopupOk(M::m(MCatalogo::LOGIN_ACCESSO_EFFETTUATO));
        auto &ciclo = *OperazioniPianificateCatalogo::getInstance();
        if (m_eraDemo && ciclo.isApplicazioneAttiva(true))
            tenta([&ciclo] { ciclo.chiediAutorizzazione(); });
        seguito();
    };
    return Esito(this).completato(riuscito).errore([this](const Errore &errore) { fallisci(errore); });
}

void ModuloLogin::fallisci(const Errore &errore)
{
    abilitaPulsanti(true);
    QString messaggio = errore.messaggio();
    // The service answers 404 to a company that it doesn't know.
    if (errore.numero() == FornitoreLogin::RIFIUTATO || HelperURL::isAssente(errore))
        messaggio += u'\n' + M::m(MCatalogo::LOGIN_ERRORE_DATI);
    PopupOk::apriPopupOk(messaggio);
}
