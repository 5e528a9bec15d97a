#include "views/prodotto/OrdinaArticoloView.h"

#include "common/eccezioni/Tenta.h"
#include "common/preferenze/Preferenze.h"
#include "common/testi/MCatalogo.h"
#include "control/account/Modalita.h"
#include "control/aggiunta/AggiuntaOrdine.h"
#include "control/articoli/Articoli.h"
#include "control/descrizioni/GestoreDescrizioni.h"
#include "control/immagini/GestoreImmaginiArticoli.h"
#include "control/ordini/HelperDisponibilita.h"
#include "control/ordini/Ordini.h"
#include "invio/FornitoreInvioMail2.h"
#include "objects/articoli/ArticoloOrdinabile.h"
#include "objects/articoli/ImageDescriptor.h"
#include "objects/clienti/Soggetto.h"
#include "views/Schermate.h"
#include "views/common/SeVive.h"
#include "views/common/TentaGui.h"
#include "views/ponte/PonteGUISchermi.h"
#include "views/popups/PopupOk.h"
#include "views/popups/PopupSiNo.h"

using namespace Qt::StringLiterals;

SCHERMATA(OrdinaArticoloView, "OrdinaArticoloPage");

OrdinaArticoloView::OrdinaArticoloView()
{
    connect(&m_righe, &RigheUnita::modificate, &m_condizioni, &CondizioniArticolo::aggiornaLabelPrezzi);
    connect(&m_condizioni, &CondizioniArticolo::prezziChanged, &m_righe, &RigheUnita::aggiorna);
    connect(&m_varianti, &SceltaVariante::composta, this, [this](const QStringList &valori) {
        tentaGui(this, [&] { aggiungiUnita([&] { return AggiuntaOrdine::aggiungiVariante(valori); }); });
    });
    // The day's offers end at midnight, and an Update brings others: what is shown is what the line will cost.
    const auto suAltraLista = [this] {
        if (m_imgDesc && !m_isUscita)
            tentaGui(this, [this] {
                AggiuntaOrdine::mostraTermini();
                m_condizioni.aggiornaLabelPrezzi();
            });
    };
    if (const PonteGUISchermi *ponte = PonteGUISchermi::getInstallato())
        connect(ponte, &PonteGUISchermi::articoliChanged, this, suAltraLista, Qt::QueuedConnection);
}

void OrdinaArticoloView::inizializza()
{
    const auto articolo = data().get<std::shared_ptr<ImageDescriptor>>(NavigatorData::IMAGE_DESCRIPTOR);
    if (!articolo)
        return;
    AggiuntaOrdine::setImageDescriptorCorrente(articolo, Definizioni::ORIGINE_ORDINA_ARTICOLO);
    m_imgDesc = articolo;
    PopupOk::apriSeDetto(std::exchange(articolo->messaggio, u""_s));

    if (PreferenzeStatiche::isVariantiOnDemand)
        m_varianti.inizializza(*articolo);
    descriviArticolo();
    m_condizioni.inizializza(*articolo);
    m_conScheda = Preferenze::getPreferenzaBoolean(Definizioni::ARTICOLI_INVIA_SCHEDA);
    m_conDoublePlus = m_righe.rowCount() > 1 && AggiuntaOrdine::isDoublePlus();
    m_conOmaggio = PreferenzeStatiche::isOmaggi && Modalita::isModalitaAgente();
    PopupOk::apriSeDetto(AggiuntaOrdine::getAvviso());
}

void OrdinaArticoloView::descriviArticolo()
{
    m_immagine = GestoreImmaginiArticoli::getUrlImmaginePrincipale(*m_imgDesc, true);
    m_descrizione = m_imgDesc->getDescrizione();
    m_codice = GestoreDescrizioni::interpretaArticoliOrdinabili(
        Preferenze::getPreferenzaString(Definizioni::DESCRIZIONE_ORDINAARTICOLO_CODICE),
        AggiuntaOrdine::getArticoliOrdinabiliCorrenti());

    m_dettagli = GestoreDescrizioni::interpretaDettagli(*m_imgDesc).replace("\\n"_L1, "\n"_L1);
    const QString nascondi = Preferenze::getPreferenzaString(Definizioni::ORDINA_ARTICOLI_NASCONDI_CAMPO_.toString()
                                                             + MCatalogo::ORDINA_ARTICOLO_DETTAGLI.toString());
    m_conDettagli = nascondi.isEmpty() ? !m_dettagli.isEmpty() : nascondi != u"1";

    m_conDisponibilita = HelperDisponibilita::isMostraDisponibilita();
    if (m_conDisponibilita)
        m_disponibilita = Articoli::getDescrizioneDisponibilita(*m_imgDesc);
    m_conVerifica = !Preferenze::getPreferenzaString(Definizioni::DISPONIBILITA_TEMPO_REALE_URL).isEmpty();
}

void OrdinaArticoloView::prosegui(int riga)
{
    m_digitazione.applica();
    const bool isRifiutata = m_digitazione.isRifiutato() && riga >= 0;
    if (const int prossima = m_righe.getProssima(riga); prossima >= 0 && !isRifiutata)
        Q_EMIT raggiunta(prossima);
}

void OrdinaArticoloView::omaggio()
{
    if (PreferenzeStatiche::isOmaggiGestioneNuova)
        m_righe.aggiungiOmaggi();
    else
        aggiungiUnita(&AggiuntaOrdine::aggiungiOmaggio);
}

void OrdinaArticoloView::aggiungiUnita(const std::function<std::shared_ptr<ArticoloOrdinabile>()> &aggiunta)
{
    m_digitazione.applica();
    const std::shared_ptr<ArticoloOrdinabile> nuova = aggiunta();
    m_condizioni.aggiornaLabelPrezzi();
    if (nuova)
        Q_EMIT rigaAggiunta();
}

void OrdinaArticoloView::aggiornaDisponibilita()
{
    if (!m_conVerifica || m_verifica.isInCorso())
        return;
    const auto verificata = seVive(this, [this] {
        m_disponibilita =
            Articoli::getDescrizioneDisponibilita(*m_imgDesc) + u' ' + M::m(MCatalogo::DISPONIBILITA_VERIFICATA);
        Q_EMIT disponibilitaChanged();
    });
    const ProgressListenerPtr listener = m_verifica.iniziaOvunque().completato(verificata);
    tenta(listener, [&] { HelperDisponibilita::aggiornaDisponibilita(listener); });
}

void OrdinaArticoloView::inviaScheda()
{
    if (m_invio.isInCorso())
        return;
    const std::shared_ptr<Soggetto> cliente = Ordini::getCliente();
    if (!cliente || cliente->getEmail().isEmpty())
        return PopupOk::apriPopupOk(M::m(MCatalogo::ORDINE_CLIENTE_MANCANTE));
    const ProgressListenerPtr listener = m_invio.iniziaOvunque().completato(
        [] { PopupOk::apriPopupOk(M::m(MCatalogo::INVIO_SCHEDA_ARTICOLO_COMPLETATO)); });
    tenta(listener, [&] {
        const auto posta = std::make_shared<FornitoreInvioMail2>();
        posta->setListener(listener);
        posta->inviaSchedaArticolo(m_imgDesc.get(), cliente->getEmail());
    });
}

void OrdinaArticoloView::salva()
{
    if (m_isUscita)
        return;
    if (!m_imgDesc || !Ordini::getOrdine()) // nothing can be written, which must not keep the user here
        return CatalogoView::goBack();
    m_digitazione.applica();
    if (AggiuntaOrdine::isQuantitaMinimaEsatta()
        || Preferenze::getPreferenzaBoolean(Definizioni::ORDINA_ARTICOLI_IGNORA_CONFEZIONI))
        return inserisciRighe(false);

    const QString ostacolo = AggiuntaOrdine::isQuantitaMinimaArrotondabile();
    if (ostacolo.isEmpty()) {
        const auto isRegalata = [](const std::shared_ptr<ArticoloOrdinabile> &unita) {
            return unita->getQuantitaOmaggio() != 0 || (unita->isOmaggio() && unita->getQuantitaAggiunta() != 0);
        };
        QString domanda = M::m(MCatalogo::ORDINA_ARTICOLO_ALLINEA_VALORI_CONFEZIONI);
        if (std::ranges::any_of(AggiuntaOrdine::getArticoliOrdinabiliCorrenti(), isRegalata))
            domanda += u' ' + M::m(MCatalogo::ORDINA_ARTICOLO_ALLINEA_VALORI_OMAGGI);
        PopupSiNo::apriSenzaInvio(domanda, seVive(this, [this](bool si) { inserisciRighe(si); }));
    } else if (ostacolo == Definizioni::ARROTONDABILE_NO_ECCEDE_DISPONIBILITA) {
        const auto risposta = seVive(this, [this](bool si) {
            if (si)
                inserisciRighe(false);
        });
        PopupSiNo::apriPopupSiNo(M::m(MCatalogo::ORDINA_ARTICOLO_ALLINEA_VALORI_IMPOSSIBILE), risposta);
    } else {
        Digitazione::rifiutaConfezioni();
    }
}

void OrdinaArticoloView::inserisciRighe(bool isArrotonda)
{
    if (m_isUscita)
        return;
    m_condizioni.inserisciRighe(isArrotonda);
    AggiuntaOrdine::setImageDescriptorCorrente(m_imgDesc); // its tile tells nothing of a list that was only tried
    AggiuntaOrdine::avvisaModificato(m_imgDesc);
    m_isUscita = true;
    CatalogoView::goBack();
}
