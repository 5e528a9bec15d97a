#include "views/login/LoginMultiAziendaView.h"

#include "common/preferenze/Preferenze.h"
#include "common/testi/MCatalogo.h"
#include "control/account/GestoreAccount.h"
#include "control/account/Modalita.h"
#include "control/ciclo/OperazioniPianificateCatalogo.h"
#include "themes/ZelvoTheme.h"
#include "views/Schermate.h"
#include "views/common/SeVive.h"
#include "views/common/TentaGui.h"
#include "views/login/LoginGroup.h"
#include "views/popups/PopupOk.h"
#include "views/popups/PopupSiNo.h"

using namespace Qt::StringLiterals;

SCHERMATA(LoginMultiAziendaView, "LoginMultiAziendaPage");

void LoginMultiAziendaView::mostrata()
{
    if (GestoreAccount::isAccountLegacy())
        PopupOk::apriPopupOk(M::m(MCatalogo::LOGIN_LEGACY_SUGGERIMENTO));
}

void LoginMultiAziendaView::goBack()
{
    ZelvoTheme::getInstance().ricarica();
    dispatchEvent(Modalita::isModalitaAgente() ? GO_HOME_AGENTE : GO_HOME_CLIENTE);
}

QVariantList LoginMultiAziendaView::getLogins() const
{
    QVariantList righe;
    for (const Account &account : m_logins)
        righe.append(QVariantMap{{u"descrizione"_s, account.descrizione}, {u"logo"_s, account.logo}});
    return righe;
}

int LoginMultiAziendaView::getSelezionato() const
{
    const auto corrente = std::ranges::find_if(m_logins, &Account::selezionato);
    return corrente == m_logins.end() ? -1 : int(corrente - m_logins.begin());
}

void LoginMultiAziendaView::aggiornaLista()
{
    m_logins = GestoreAccount::getLoginEsistenti();
    Q_EMIT loginsChanged();
}

void LoginMultiAziendaView::seleziona(int riga)
{
    if (riga < 0 || riga >= m_logins.size())
        return;
    if (m_logins.at(riga).selezionato) {
        // A restored backup brings no password, and a system can lose its store of secrets.
        const bool isConUtente = !Preferenze::getPreferenzaString(Definizioni::LOGIN_NOME_UTENTE).isEmpty();
        if (isConUtente && Preferenze::getPreferenzaString(Definizioni::LOGIN_PASSWORD).isEmpty())
            aggiungiLogin();
        return;
    }
    tentaGui(this, [this, riga] {
        GestoreAccount::cambiaAccount(m_logins.at(riga));
        OperazioniPianificateCatalogo::getInstance()->cambiatoAccountGui();
    });
    aggiornaLista();
}

void LoginMultiAziendaView::aggiungiLogin()
{
    // A login that failed may have ended in another account than it began with: the list is read again in any case.
    LoginGroup::apriPopup(seVive(this, [this](const QString &) { aggiornaLista(); }), true);
}

void LoginMultiAziendaView::eliminaLogin(int riga)
{
    if (riga < 0 || riga >= m_logins.size())
        return;
    const auto elimina = seVive(this, [this, account = m_logins.at(riga)](bool si) {
        if (!si)
            return;
        tentaGui(this, [&] { GestoreAccount::eliminaAccount(account); });
        aggiornaLista();
    });
    PopupSiNo::apriPericolo(M::m(MCatalogo::LOGIN_CONFERMA_ELIMINAZIONE), elimina);
}
