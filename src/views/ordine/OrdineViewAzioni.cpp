#include "views/ordine/OrdineView.h"

#include "common/eccezioni/Tenta.h"
#include "common/preferenze/Installazione.h"
#include "common/preferenze/Preferenze.h"
#include "common/preferenze/PreferenzeStatiche.h"
#include "common/processi/Esito.h"
#include "common/testi/MCatalogo.h"
#include "control/account/Modalita.h"
#include "control/aggiunta/AggiuntaOrdine.h"
#include "control/ordini/GestoreStampa.h"
#include "control/ordini/Ordini.h"
#include "control/prezzi/GestoreRicarico.h"
#include "export/pdf/OrdinePDF.h"
#include "export/pdf/StampaVirtualeBD.h"
#include "objects/clienti/Soggetto.h"
#include "objects/ordini/Ordine.h"
#include "themes/AppAssets.h"
#include "views/StackScreenNavigatorCatalogo.h"
#include "views/Toast.h"
#include "views/common/TentaGui.h"
#include "views/info/UrlView.h"
#include "views/ordine/CampiOrdine.h"
#include "views/ordini/PopupFirma2.h"
#include "views/ordini/PopupFoto.h"
#include "views/popups/GestorePopup.h"
#include "views/popups/PopupInput.h"
#include "views/popups/PopupOk.h"

#include <QDir>
#include <QInputMethod>

using namespace Qt::StringLiterals;
using A = AppAssets;
using D = Definizioni;
using PS = PreferenzeStatiche;
using T = MCatalogo;

struct OrdineView::Tasto
{
    Chiave nome;
    Chiave testo;
    Chiave icona;
    void (OrdineView::*esegui)();
    bool (*isPresente)(const OrdineView &vista);
    bool (*isAttivo)(const OrdineView &vista) = nullptr; ///< none: always
};

namespace {
/// A customer who orders for himself has it only where a setting of its own gives it to him.
bool isConcesso(Chiave alCliente)
{
    return !Modalita::isModalitaCliente() || Preferenze::getPreferenzaBoolean(alCliente);
}
} // namespace

std::span<const OrdineView::Tasto> OrdineView::getTasti()
{
    using V = const OrdineView &;
    constexpr auto senzaAnteprima = [](V vista) { return !vista.isInAnteprima(); };
    static constexpr Tasto tasti[] = {
        {u"btnFirma", T::ORDINE_AGGIUNGI_FIRMA, A::FIRMA, &OrdineView::firma, [](V) { return PS::isFirmaAbilitata; },
         [](V vista) { return !vista.m_scheda.isBloccata(); }},
        {u"anteprima", T::ORDINE_ANTEPRIMA_ORDINE, A::VISIBLE_SI, &OrdineView::anteprima, [](V) { return true; },
         senzaAnteprima},
        {u"btnFoto", T::ORDINE_AGGIUNGI_FOTO, A::CAMERA, &OrdineView::foto,
         [](V vista) {
             return Preferenze::getPreferenzaBoolean(D::ORDINE_FOTO_ABILITATA, false, false,
                                                     vista.m_ordine->getTipoDocumento());
         }},
        {u"fuorimagazzino", T::ORDINE_FUORI_MAGAZZINO, A::FUORI_MAGAZZINO, &OrdineView::fuoriMagazzino,
         [](V vista) {
             return Preferenze::getPreferenzaBoolean(D::FUORI_MAGAZZINO) && isConcesso(D::FUORI_MAGAZZINO_CLIENTE)
                    && !vista.m_scheda.isBloccata();
         },
         senzaAnteprima},
        {u"preventivo", T::ORDINE_INVIA_PREVENTIVO, A::MAIL, &OrdineView::preventivo,
         [](V vista) {
             return Preferenze::getPreferenzaBoolean(D::INVIA_PREVENTIVO, false, false,
                                                     vista.m_ordine->getTipoDocumento())
                    && isConcesso(D::INVIA_PREVENTIVO_MODALITA_CLIENTE)
                    && (!vista.m_scheda.isBloccata() || Preferenze::getPreferenzaBoolean(D::INVIA_PREVENTIVO_INVIATI));
         },
         senzaAnteprima},
        {u"stampa", T::ORDINE_STAMPA, A::STAMPA, &OrdineView::stampa, [](V) { return PS::isStampaAbilitata; }},
        {u"trasforma", T::ORDINE_TRASFORMA, A::AGGIORNA, &OrdineView::trasforma,
         [](V vista) { return vista.m_isTrasformabile; }, [](V vista) { return !vista.m_isTrasformato; }},
        {u"tracking", T::ORDINE_TRACKING, A::TENTATA_VENDITA, &OrdineView::tracking,
         [](V vista) { return PS::isTracking && D::ORDINE_STATO_INVIATO == vista.m_ordine->getStato(); }},
    };
    return tasti;
}

bool OrdineView::isOfferto(QStringView tasto) const
{
    return std::ranges::any_of(getTasti(),
                               [&](const Tasto &voce) { return voce.nome == tasto && voce.isPresente(*this); });
}

void OrdineView::aggiornaAzioni()
{
    m_azioni.clear();
    for (const Tasto &tasto : getTasti()) {
        if (tasto.isPresente(*this)) {
            const bool isCambioFirma = tasto.testo == T::ORDINE_AGGIUNGI_FIRMA && m_ordine->isFirmato();
            m_azioni += QVariantMap{{u"nome"_s, tasto.nome.toString()},
                                    {u"testo"_s, M::m(isCambioFirma ? T::ORDINE_CAMBIA_FIRMA : tasto.testo)},
                                    {u"icona"_s, tasto.icona.toString()},
                                    {u"isAttiva"_s, !tasto.isAttivo || tasto.isAttivo(*this)}};
        }
    }
    Q_EMIT azioniChanged();
}

void OrdineView::agisci(const QString &nome)
{
    if (isOccupata())
        return;
    for (const Tasto &tasto : getTasti()) {
        if (tasto.nome == nome && (!tasto.isAttivo || tasto.isAttivo(*this)))
            return (this->*tasto.esegui)();
    }
}

void OrdineView::anteprima()
{
    if (!isAmmesso(Controllo::Anteprima))
        return;
    const std::shared_ptr<GestoreRicarico> &ricarico = PS::gestoreRicarico;
    if (ricarico && ricarico->isRicaricato() && !std::exchange(m_isMostratoAvvisoRicarico, true))
        return PopupOk::apriPopupOk(M::m(T::RICARICO_ANTEPRIMA));

    const auto pronta = [this] {
        // Whoever has gone on to something else meanwhile is not taken away from it.
        const bool isInUnCampo =
            m_scheda.getModulo()->isInScrittura() || QInputMethod::queryFocusObject(Qt::ImEnabled, {}).toBool();
        const bool isInCima = StackScreenNavigatorCatalogo::getInstance().getActiveView() == this
                              && !GestorePopup::getInstance().getUltimo() && !isInUnCampo;
        if (isInCima && !Ordini::anteprima().isEmpty())
            vai(GO_ANTEPRIMA);
    };
    const ProgressListenerPtr listener = m_anteprima.inizia().completato(pronta);
    tenta(listener, [&] {
        OrdinePDF pagine;
        pagine.setStampaVirtuale(std::make_shared<StampaVirtualeBD>());
        pagine.setListener(listener);
        pagine.creaPDFAsincrono(m_ordine, QDir(PreferenzeStaticheCommon::cartellaImmagini).filePath(u"temp.png"_s));
    });
}

void OrdineView::firma()
{
    if (!scriviScheda()) // nobody signs another total than the one that is meant
        return;
    PopupFirma2::apri();
    attendiRisposta();
    // It stores the signatures as it closes.
    connect(
        m_domanda, &Popup::chiuso, this,
        [this] {
            tentaGui(this, [this] {
                m_scheda.mostraTotali();
                aggiornaAzioni();
            });
        },
        Qt::QueuedConnection);
}

void OrdineView::foto()
{
    PopupFoto::apri(m_ordine->getVisita());
    attendiRisposta();
}

void OrdineView::fuoriMagazzino()
{
    vai(GO_FUORI_MAGAZZINO);
}

void OrdineView::preventivo()
{
    if (m_preventivo.isInCorso())
        return Toast::apriToast(M::m(T::INVIO_PREVENTIVO_HTTP));
    if (!isConservabile(Controllo::SoloNumero))
        return;
    Ordini::controllaPreventivo(*m_ordine);
    const std::shared_ptr<Soggetto> cliente = m_ordine->getCliente();
    if ((cliente && !cliente->getEmail().isEmpty())
        || Preferenze::getPreferenzaBoolean(D::INVIA_PREVENTIVO_CHIEDI_MAIL))
        return inviaPreventivo();
    const auto risposta = [this](const QString &indirizzo) {
        Ordini::setEmailClienteThrowsError(m_ordine.get(), indirizzo);
        inviaPreventivo();
    };
    PopupInput::apriPopupInput(M::m(T::CLIENTE_EMAIL_PROPONI),
                               Esito(this).dati<QString>(risposta).errore(&PopupOk::apriErrore));
    attendiRisposta();
}

/// Its outcome is shown wherever the user is by then.
void OrdineView::inviaPreventivo()
{
    const bool isDaChiedere = Preferenze::getPreferenzaBoolean(D::INVIA_PREVENTIVO_CHIEDI_MAIL);
    if (!isDaChiedere)
        conserva();
    const ProgressListenerPtr listener =
        m_preventivo.iniziaOvunque().completato([] { PopupOk::apriPopupOk(M::m(T::INVIO_PREVENTIVO_OK)); });
    Ordini::inviaPreventivo(m_ordine, listener, [this](const auto &risposta) {
        const auto invia = [vista = QPointer(this), risposta](const QString &indirizzo) {
            if (vista && !vista->m_isLasciata && !indirizzo.isEmpty()) // who thinks better of it stores nothing
                vista->conserva();
            risposta(indirizzo);
        };
        PopupInput::apriPopupInput(M::m(T::INVIO_PREVENTIVO_CHIEDI), Esito().dati<QString>(invia));
    });
    if (!isDaChiedere && m_preventivo.isInCorso())
        Toast::apriToast(M::m(T::INVIO_PREVENTIVO_HTTP));
}

void OrdineView::stampa()
{
    if (!isAmmesso(Controllo::Completo))
        return;
    if (!Ordini::isAlmenoCompletato(*m_ordine))
        return PopupOk::apriPopupOk(M::m(T::ORDINE_STAMPA_IMPOSSIBILE));
    if (GestoreStampa::isSupportata())
        conserva();
    GestoreStampa::stampa({m_ordine}, Esito().errore(&PopupOk::apriErrore));
}

void OrdineView::trasforma()
{
    chiediConferma(u"Sicuro di trasformare il documento? L'operazione non è reversibile"_s, [this] {
        if (!isConservabile(Controllo::Nessuno))
            return;
        Ordini::trasforma();
        m_isTrasformato = m_isConservata = true;
        m_ordine->setSalvatoDaSolo(std::nullopt);
        m_scheda.riapri(); // with the fields of its new type
        PopupOk::apriPopupOk(u"Documento trasformato correttamente"_s);
    });
}

void OrdineView::tracking()
{
    UrlView::url = Installazione::SITO_CATALOGO;
    vai(GO_URL_VIEW);
}

void OrdineView::sostituisciSconti()
{
    if (isOccupata() || !scriviScheda())
        return;
    chiediConferma(M::m(T::ORDINE_SCONTO_SOSTITUISCI_CONFERMA), [this] {
        const QString esito =
            AggiuntaOrdine::sostituisciSconti(m_scheda.getCampo(CampiOrdine::SCONTO_PREDEFINITO).getValore());
        m_scheda.mostraTotali();
        PopupOk::apriSeDetto(esito);
    });
}
