#include "views/login/LoginView.h"

#include "common/eccezioni/Tenta.h"
#include "common/preferenze/Installazione.h"
#include "common/preferenze/Preferenze.h"
#include "common/processi/Esito.h"
#include "common/testi/MCatalogo.h"
#include "control/account/FornitoreLogin.h"
#include "control/account/Modalita.h"
#include "control/ciclo/GestoreNotifichePush.h"
#include "control/ciclo/OperazioniPianificateCatalogo.h"
#include "themes/ZelvoTheme.h"
#include "views/Schermate.h"
#include "views/popups/PopupOk.h"

using namespace Qt::StringLiterals;
using D = Definizioni;

SCHERMATA(LoginView, "LoginPage");

void LoginView::inizializza()
{
    m_fornitore = OperazioniPianificateCatalogo::getInstance()->getFornitoreLogin();
    m_isAgente = Modalita::isModalitaAgente();
    m_isLoginPossibile = m_fornitore && m_fornitore->isLoginPossibile();
    m_isLogoutPossibile = Preferenze::getPreferenzaBoolean(D::IS_LOGOUT_POSSIBILE);
    m_isRegistrazionePossibile =
        Modalita::isModalitaPubblico() && Preferenze::getPreferenzaBoolean(D::REGISTRAZIONE_ABILITATA);
    if (m_isLoginPossibile)
        m_nota = m_fornitore->getDescrizione();
    else
        m_testo = M::m(MCatalogo::LOGIN_DATI_LOGIN) + u" ("_s + Preferenze::getPreferenzaString(D::LOGIN_NOME_UTENTE)
                  + u") "_s + M::m(MCatalogo::LOGIN_GIA_MEMORIZZATI);
}

void LoginView::goBack()
{
    if (!m_modulo.isAttivo())
        m_fornitore->annulla();
    CatalogoView::goBack();
}

void LoginView::login()
{
    const QString codice = Installazione::CODICE_INFORMAZIONI;
    if (m_modulo.getNome().isEmpty() && !codice.isEmpty() && m_modulo.getPassword() == codice)
        Preferenze::setPreferenzaBoolean(D::INFO_VELMORA_ABILITATO, true);
    if (!m_isLoginPossibile || !m_modulo.inizia())
        return;
    // The steps of the login are told below the form.
    m_fornitore->setListener(Esito(this)
                                 .info([this](const QString &riga) { mostraInfo(riga); })
                                 .inoltra(m_modulo.ascolta(m_fornitore, [this] { completato(); })));
    m_fornitore->login(m_modulo.getNome(), m_modulo.getPassword());
}

void LoginView::mostraInfo(const QString &riga)
{
    m_testo = riga;
    Q_EMIT testoChanged();
}

void LoginView::completato()
{
    tenta([this] {
        GestoreNotifichePush::loginEffettuato(m_modulo.getNome(),
                                              Preferenze::getPreferenzaString(Definizioni::CIFRATURA_ID_AZIENDA));
    });
    ZelvoTheme::getInstance().ricarica(); // the company has its colours
    const bool isAgente = Modalita::isModalitaAgente();
    dispatchEvent(isAgente == m_isAgente ? COMPLETE : isAgente ? GO_HOME_AGENTE : GO_HOME_CLIENTE);
}

void LoginView::logout()
{
    if (!m_fornitore || !m_modulo.isAttivo())
        return;
    m_fornitore->logout();
    PopupOk::apriPopupOk(M::m(MCatalogo::LOGIN_USCITA_EFFETTUATA));
}

void LoginView::registra()
{
    data().set(NavigatorData::ID_CLIENTE, u""_s);
    dispatchEvent(GO_CLIENTE);
}
