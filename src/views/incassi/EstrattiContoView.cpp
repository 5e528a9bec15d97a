#include "views/incassi/EstrattiContoView.h"

#include "common/HelperNumber.h"
#include "common/eccezioni/Tenta.h"
#include "common/preferenze/Preferenze.h"
#include "common/preferenze/PreferenzeStatiche.h"
#include "common/testi/M.h"
#include "common/testi/MCatalogo.h"
#include "control/clienti/Clienti.h"
#include "control/clienti/RipartoIncasso.h"
#include "control/clienti/SospesoOverlay.h"
#include "objects/clienti/Soggetto.h"
#include "views/Schermate.h"
#include "views/popups/PopupOk.h"

SCHERMATA(EstrattiContoView, "EstrattiContoPage");

void EstrattiContoView::inizializza()
{
    m_cliente = data().get<std::shared_ptr<Soggetto>>(NavigatorData::CLIENTE);
}

/// The screens that were opened from here add and delete collections.
void EstrattiContoView::mostrata()
{
    SospesoOverlay estratto;
    estratto.inizializza(m_cliente.get());
    m_righe.setSospesi(estratto.getSospesi());
    m_isSceltaIniziata = false;
    m_dare = HelperNumber::rappresentaTotale(estratto.getTotaleDare());
    m_avere = HelperNumber::rappresentaTotale(estratto.getTotaleAvere());
    m_saldo = HelperNumber::rappresentaTotale(estratto.getTotaleSaldo());
    Q_EMIT cambiato();
}

QString EstrattiContoView::getCliente() const
{
    return m_cliente ? m_cliente->getDenominazione() : QString();
}

bool EstrattiContoView::isInviabile()
{
    return PreferenzeStatiche::isEstrattiContoInviabili;
}

bool EstrattiContoView::isIncassi()
{
    return PreferenzeStatiche::isIncassi;
}

bool EstrattiContoView::isListaIncassi()
{
    return isIncassi() && Preferenze::getPreferenzaBoolean(Definizioni::INCASSI_LISTA);
}

QString EstrattiContoView::getTestoIncasso() const
{
    const QString testo = M::m(MCatalogo::ESTRATTICONTO_INCASSO);
    if (!m_isSceltaIniziata)
        return testo;
    return testo + u' ' + HelperNumber::rappresentaTotale(RipartoIncasso::getSaldo(m_righe.getScelti()))
           + PreferenzeStatiche::valuta;
}

void EstrattiContoView::scegli(int riga)
{
    if (!m_righe.scegli(riga))
        return;
    m_isSceltaIniziata = true;
    Q_EMIT cambiato();
}

void EstrattiContoView::incassa()
{
    const ListaDi<Sospeso> &scelti = m_righe.getScelti();
    if (scelti.isEmpty() && Preferenze::getPreferenzaBoolean(Definizioni::INCASSI_SOLO_COLLEGATI))
        return PopupOk::apriPopupOk(M::m(MCatalogo::INCASSI_SOLO_COLLEGATI));
    data().set(NavigatorData::SOSPESI_SELEZIONATI, m_isSceltaIniziata ? std::optional(scelti) : std::nullopt);
    dispatchEvent(GO_INCASSO);
}

void EstrattiContoView::invia()
{
    if (m_lavoro.isInCorso())
        return;
    const ProgressListenerPtr listener =
        m_lavoro.inizia().completato([] { PopupOk::apriPopupOk(M::m(MCatalogo::INVIO_SCHEDA_COMPLETATO)); });
    tenta(listener, [&] { Clienti::inviaEstrattoConto(m_cliente.get(), listener); });
}
