#include "views/ordine/OrdineView.h"

#include "common/eccezioni/GestoreEccezioni.h"
#include "common/testi/MCatalogo.h"
#include "control/articoli/Articoli.h"
#include "control/clienti/Clienti.h"
#include "control/ordini/AntiCRASH.h"
#include "control/ordini/Ordini.h"
#include "objects/clienti/Soggetto.h"
#include "objects/ordini/ControlliOrdine.h"
#include "objects/ordini/Ordine.h"
#include "views/ordine/PopupDatiMancanti.h"
#include "views/ordine/PopupSalvaOrdine.h"
#include "views/popups/GestorePopup.h"
#include "views/popups/PopupBivio.h"
#include "views/popups/PopupOk.h"

#include <QScopeGuard>

using D = Definizioni;
using T = MCatalogo;

void OrdineView::salvaHandler()
{
    if (isOccupata() || !scriviScheda())
        return;
    const QList<DatoMancante> dati =
        Clienti::getDatiMancanti(m_ordine->getCliente().get(), !Ordini::isEmailPresente(m_ordine.get()));
    if (dati.isEmpty())
        return continuaSalvaHandler();
    PopupDatiMancanti::apriPopupDatiMancanti(dati, [vista = QPointer(this)](const QList<DatoMancante> &risposte) {
        if (!vista)
            return true;
        try {
            if (const std::shared_ptr<Soggetto> cliente = vista->m_ordine->getCliente())
                Clienti::setDatiMancanti(*cliente, risposte);
        } catch (const std::exception &errore) {
            PopupOk::apriErrore(errore);
            return false;
        }
        vista->continuaSalvaHandler();
        return true;
    });
    attendiRisposta();
}

void OrdineView::continuaSalvaHandler()
{
    const Rifiuto rifiuto = controlla(Controllo::Completo);
    if (rifiuto.testo.isEmpty() && D::ORDINE_STATO_BOZZA != m_ordine->getStato())
        return salvaEChiudi(m_ordine->getStato());

    if (rifiuto.testo.isEmpty()) {
        PopupSalvaCompletato::apriPopupSalvaOrdine(sulloStato([this](bool isCompletato) {
            salvaEChiudi(isCompletato ? D::ORDINE_STATO_COMPLETATO : D::ORDINE_STATO_BOZZA);
        }));
    } else if (rifiuto.isNumeroOccupato || !m_ordine->isModificabile()) {
        PopupOk::apriPopupOk(rifiuto.testo);
    } else {
        const auto risposta = [salva = sulloStato([this](bool) { salvaEChiudi(D::ORDINE_STATO_BOZZA); })](bool si) {
            if (si)
                salva(si);
        };
        PopupSalvaBozza::apriPopupSalvaOrdine(rifiuto.testo + u'\n' + M::m(T::ORDINE_SALVO_COME_BOZZA),
                                              finoAllUscita(risposta));
    }
    attendiRisposta();
}

std::function<void(bool si)> OrdineView::sulloStato(const std::function<void(bool si)> &passo)
{
    return finoAllUscita([this, passo, stato = m_ordine->getStato()](bool si) {
        if (m_ordine->getStato() == stato)
            passo(si);
        else
            salvaHandler();
    });
}

void OrdineView::salvaEChiudi(const QString &stato)
{
    try {
        // After a failure the order has the state that the form shows, so that the next save asks again.
        auto comEra = qScopeGuard([this, precedente = m_ordine->getStato()] { m_ordine->setStato(precedente); });
        m_ordine->setStato(stato);
        m_ordine->salvaInterno(true);
        comEra.dismiss();
        AntiCRASH::eliminaOrdineTemporaneo();
        Ordini::inviaOrdineNascosto(this, m_ordine);
    } catch (const std::exception &errore) {
        GestoreEccezioni::gestisciEccezioneNascosta(errore);
        return PopupOk::apriErrore(errore);
    }
    popView();
}

void OrdineView::goBack()
{
    if (!m_scheda.getModulo()) // the order could not even be shown
        return popView();
    if (isOccupata())
        return;
    const auto chiedi = [this](const QString &domanda, const PopupSiNo::Callback &risposta) {
        const auto rispondi = [this, risposta](bool si) {
            if (!si)
                ritiraRifiutato();
            risposta(si);
        };
        PopupBivio::apri(domanda, finoAllUscita(rispondi), [] {}); // the back key has just asked this question
        attendiRisposta();
    };
    m_scheda.annota();
    Ordini::guiIndietro(
        *m_ordine, [this] { popView(); }, chiedi, [this] { salvaHandler(); },
        m_isConservata || m_scheda.isSceltaInSospeso() || m_ordine->getTsRighe() != m_tsRighe);
}

void OrdineView::ritiraRifiutato()
{
    const std::optional<Ordine::Avvisi> &accettati = m_ordine->getSalvatoDaSolo();
    const std::shared_ptr<Ordine> salvato = accettati ? Ordini::getFromId(m_ordine->getId()) : nullptr;
    if (!salvato || !Ordini::isDaInviare(*salvato))
        return;
    salvato->setAvvisi(*accettati);
    salvato->ricalcola(false, true); // the company's promotions may refuse it too
    ControlliOrdine controlli(*salvato, false);
    controlli.setObblighiSospesi(getObblighiImpossibili());
    if (!controlli.getRifiuto().isEmpty())
        Ordini::setBozza(*salvato);
}

void OrdineView::popView()
{
    // A field that loses the focus as the page goes has nothing more to tell the order.
    if (Modulo *modulo = m_scheda.getModulo())
        modulo->blockSignals(true);
    Articoli::inizializza();
    Ordini::setOrdine(nullptr);
    m_isLasciata = true;
    dispatchEvent(COMPLETE);
}
