#include "views/incassi/EstrattiContoView.h"

#include "common/HelperNumber.h"
#include "common/testi/MCatalogo.h"
#include "control/clienti/Clienti.h"
#include "control/clienti/RipartoIncasso.h"
#include "control/clienti/SospesoOverlay.h"
#include "control/descrizioni/GestoreDescrizioni.h"
#include "objects/clienti/Soggetto.h"
#include "objects/clienti/Sospeso.h"
#include "views/Schermate.h"
#include "views/popups/PopupOk.h"

SCHERMATA(EstrattiContoView, "EstrattiContoPage");

namespace {
bool isDaIncassare(const Sospeso &sospeso)
{
    return PreferenzeStatiche::isIncassi && sospeso.getSaldo() != 0;
}
} // namespace

EstrattiContoView::EstrattiContoView()
    : m_righe({
        {"scadenza", GestoreDescrizioni::interpretaSospesoData},
        {"riferimento",
         [](const Sospeso &voce) { return GestoreDescrizioni::interpretaSospesoRiferimento(voce).trimmed(); }},
        {"dare", GestoreDescrizioni::interpretaSospesoDare},
        {"avere", GestoreDescrizioni::interpretaSospesoAvere},
        {"saldo", GestoreDescrizioni::interpretaSospesoSaldo},
        {"isScaduto", &Sospeso::isScaduto},
        {"isSceglibile", isDaIncassare},
        {"isScelto",
         [this](const Sospeso &voce) {
             return std::ranges::find(m_scelti, &voce, &std::shared_ptr<Sospeso>::get) != m_scelti.end();
         }},
    })
{ }

void EstrattiContoView::inizializza()
{
    m_cliente = data().get<std::shared_ptr<Soggetto>>(NavigatorData::CLIENTE);
}

/// The screens that were opened from here add and delete collections.
void EstrattiContoView::mostrata()
{
    SospesoOverlay estratto;
    estratto.inizializza(m_cliente.get());
    m_scelti.clear();
    m_righe.setRighe(estratto.getSospesi());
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

QString EstrattiContoView::getTestoIncasso() const
{
    const QString testo = M::m(MCatalogo::ESTRATTICONTO_INCASSO);
    if (!m_isSceltaIniziata)
        return testo;
    return testo + u' ' + HelperNumber::rappresentaTotale(RipartoIncasso::getSaldo(m_scelti))
           + PreferenzeStatiche::valuta;
}

void EstrattiContoView::scegli(int riga)
{
    const std::shared_ptr<Sospeso> sospeso = m_righe.getRiga(riga);
    if (!sospeso || !isDaIncassare(*sospeso))
        return;
    if (!m_scelti.removeOne(sospeso))
        m_scelti.append(sospeso);
    m_righe.rinfresca(riga);
    m_isSceltaIniziata = true;
    Q_EMIT cambiato();
}

void EstrattiContoView::incassa()
{
    if (m_scelti.isEmpty() && Preferenze::getPreferenzaBoolean(Definizioni::INCASSI_SOLO_COLLEGATI))
        return PopupOk::apriPopupOk(M::m(MCatalogo::INCASSI_SOLO_COLLEGATI));
    data().set(NavigatorData::SOSPESI_SELEZIONATI, m_isSceltaIniziata ? std::optional(m_scelti) : std::nullopt);
    dispatchEvent(GO_INCASSO);
}

void EstrattiContoView::invia()
{
    if (m_lavoro.isInCorso())
        return;
    const auto inviato = [] { PopupOk::apriPopupOk(M::m(MCatalogo::INVIO_SCHEDA_COMPLETATO)); };
    Clienti::inviaEstrattoConto(m_cliente.get(), m_lavoro.inizia().completato(inviato));
}
