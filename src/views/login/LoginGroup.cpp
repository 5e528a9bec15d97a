#include "views/login/LoginGroup.h"

#include "common/preferenze/PreferenzeStatiche.h"
#include "control/account/FornitoreLogin.h"
#include "control/account/GestoreAccount.h"
#include "control/ciclo/OperazioniPianificateCatalogo.h"
#include "themes/ZelvoTheme.h"
#include "views/common/TentaGui.h"
#include "views/popups/GestorePopup.h"

using namespace Qt::StringLiterals;

void LoginGroup::apriPopup(CloseHandler closeHandler, bool isForzaChiusura, bool isAnnullabile)
{
    GestorePopup::apri<LoginGroup>(std::move(closeHandler), isForzaChiusura, isAnnullabile);
}

LoginGroup::LoginGroup(CloseHandler closeHandler, bool isForzaChiusura, bool isAnnullabile)
    : Popup(u"LoginGroupPage"_s), m_closeHandler(std::move(closeHandler)), m_isForzaChiusura(isForzaChiusura),
      m_isAnnullabile(isAnnullabile)
{ }

QString LoginGroup::getNota() const
{
    return OperazioniPianificateCatalogo::getInstance()->getFornitoreLogin()->getDescrizione();
}

void LoginGroup::login()
{
    if (isChiuso())
        return;
    if (!m_modulo.inizia(PreferenzeStatiche::isMultiazienda))
        return;
    // With several accounts the account manager finds or makes the one that logs in.
    const std::shared_ptr<FornitoreLogin> fornitore =
        PreferenzeStatiche::isLoginMultiplo ? nullptr
                                            : OperazioniPianificateCatalogo::getInstance()->getFornitoreLogin();
    const ProgressListenerPtr listener = m_modulo.ascolta(fornitore, [this, isProprio = bool(fornitore)] {
        if (!m_isAnnullabile)
            ZelvoTheme::getInstance().ricarica(); // the home that demanded it stays, in the company's colours
        if (!isProprio || m_isForzaChiusura)
            chiudi(u""_s);
        else
            Q_EMIT complete();
    });
    if (!fornitore)
        return GestoreAccount::nuovoAccount(m_modulo.getNome(), m_modulo.getPassword(), listener);
    fornitore->setListener(listener);
    fornitore->login(m_modulo.getNome(), m_modulo.getPassword());
}

void LoginGroup::annulla()
{
    if (m_isAnnullabile && m_modulo.isAttivo() && !isChiuso())
        chiudi(ANNULLA);
}

void LoginGroup::chiudi(const QString &motivo)
{
    close();
    if (m_closeHandler)
        tentaGui(this, [&] { m_closeHandler(motivo); });
}
