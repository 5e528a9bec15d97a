#include "views/clienti/SediAggiuntiveView.h"

#include "common/preferenze/Preferenze.h"
#include "common/preferenze/PreferenzeStatiche.h"
#include "common/testi/MCatalogo.h"
#include "control/clienti/Clienti.h"
#include "control/descrizioni/GestoreDescrizioni.h"
#include "control/ordini/Ordini.h"
#include "objects/clienti/Soggetto.h"
#include "views/Schermate.h"
#include "views/clienti/PopupNuovaSede.h"
#include "views/common/SeVive.h"
#include "views/common/TentaGui.h"
#include "views/popups/GestorePopup.h"
#include "views/popups/PopupSiNo.h"

using namespace Qt::StringLiterals;

SCHERMATA(SediAggiuntiveView, "SediAggiuntivePage");

namespace {
QString inUnaRiga(QStringList parole)
{
    parole.removeAll(QString());
    return parole.join(u' ');
}
} // namespace

SediAggiuntiveView::SediAggiuntiveView()
    : m_ricerca({
        .cercaHandler = [this] { mostra(); },
        .xHandler = [this] { mostra(); },
        .xEnabled = true,
    }),
      m_righe({
          {"titolo",
           [](const Soggetto &sede) {
               return inUnaRiga({sede.getDenominazione(), sede.getIndirizzo()});
           }},
          {"sottotitolo",
           [](const Soggetto &sede) {
               return inUnaRiga({sede.getCap(), sede.getComune(), sede.getProvincia()});
           }},
      })
{ }

bool SediAggiuntiveView::isModificabile() const
{
    return m_cliente && PreferenzeStatiche::isSediModificabili;
}

void SediAggiuntiveView::inizializza()
{
    m_cliente = data().get<std::shared_ptr<Soggetto>>(NavigatorData::CLIENTE);
    m_isOrdineAperto = Ordini::getOrdine() != nullptr;
    if (!m_cliente)
        return;
    m_elenco = Clienti::getSedi(*m_cliente, false);
    const bool isSenzaNessuna =
        !m_elenco.isEmpty() && Preferenze::getPreferenzaBoolean(Definizioni::SEDI_NASCONDI_NULLA);
    if (m_isOrdineAperto && !isSenzaNessuna) {
        m_nessuna = creaNessuna();
        m_elenco.append(m_nessuna);
    }
    mostra();
}

std::shared_ptr<Soggetto> SediAggiuntiveView::creaNessuna() const
{
    const auto nessuna = std::make_shared<Soggetto>();
    nessuna->setDenominazione(M::m(MCatalogo::SEDE_NESSUNA));
    nessuna->setComune(GestoreDescrizioni::interpretaSoggetto(
        *m_cliente, Preferenze::getPreferenzaString(Definizioni::SEDI_NULLA_RIGA2)));
    return nessuna;
}

/// Shows what the search leaves. Who is choosing a branch can always choose none.
void SediAggiuntiveView::mostra()
{
    const QString &testo = m_ricerca.getText();
    if (testo.isEmpty())
        return m_righe.setRighe(m_elenco);
    ListaDi<Soggetto> sedi = m_elenco;
    sedi.removeAll(m_nessuna);
    sedi = Clienti::cercaSedi(testo, sedi);
    if (m_nessuna)
        sedi.append(m_nessuna);
    m_righe.setRighe(sedi);
}

void SediAggiuntiveView::scegli(int riga)
{
    const std::shared_ptr<Soggetto> sede = m_righe.getRiga(riga);
    if (!sede || !m_isOrdineAperto)
        return;
    const bool isNessuna = sede->getDenominazione() == M::m(MCatalogo::SEDE_NESSUNA);
    Ordini::setSede(isNessuna ? nullptr : sede);
    dispatchEvent(COMPLETE);
}

void SediAggiuntiveView::apriNuovaSede()
{
    if (isModificabile())
        GestorePopup::apri<PopupNuovaSede>(this, m_bozza);
}

void SediAggiuntiveView::chiediElimina(int riga)
{
    const std::shared_ptr<Soggetto> sede = m_righe.getRiga(riga);
    if (!sede || !isEliminabile())
        return;
    const auto risposta = seVive(this, [this, sede](bool si) {
        if (si)
            tentaGui(this, [&] { eliminaSede(sede); });
    });
    PopupSiNo::apriPericolo(M::m(MCatalogo::SEDI_AGGIUNTIVE_CONFERMA_ELIMINAZIONE), risposta);
}

void SediAggiuntiveView::aggiungiSede(const std::shared_ptr<Soggetto> &sede)
{
    Clienti::controllaSedeValida(*sede);
    salva(Clienti::getSedi(*m_cliente) + ListaDi<Soggetto>{sede});
    m_elenco.append(sede);
    m_ricerca.mostra(u""_s); // or the new one might not be seen
    mostra();
}

void SediAggiuntiveView::eliminaSede(const std::shared_ptr<Soggetto> &sede)
{
    ListaDi<Soggetto> sedi = Clienti::getSedi(*m_cliente);
    sedi.removeIf([&sede](const std::shared_ptr<Soggetto> &salvata) { return salvata->equals(sede.get()); });
    salva(sedi);
    m_elenco.removeAll(sede);
    mostra();
}

/// A download may have changed the customer and his branches since the screen opened: nothing of that is undone.
void SediAggiuntiveView::salva(const ListaDi<Soggetto> &sedi) const
{
    const std::shared_ptr<Soggetto> salvato = Clienti::getFromId(m_cliente->getId());
    Clienti::setSedi(salvato ? *salvato : *m_cliente, sedi);
}
