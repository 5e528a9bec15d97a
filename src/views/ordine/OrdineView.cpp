#include "views/ordine/OrdineView.h"

#include "common/preferenze/Preferenze.h"
#include "common/preferenze/PreferenzeStatiche.h"
#include "common/testi/MCatalogo.h"
#include "control/account/Modalita.h"
#include "control/articoli/Articoli.h"
#include "control/clienti/Clienti.h"
#include "control/ordini/Ordini.h"
#include "objects/clienti/Soggetto.h"
#include "objects/ordini/ControlliOrdine.h"
#include "objects/ordini/Ordine.h"
#include "views/Schermate.h"
#include "views/StackScreenNavigatorCatalogo.h"
#include "views/common/SeVive.h"
#include "views/common/TentaGui.h"
#include "views/ordine/CampiOrdine.h"
#include "views/popups/GestorePopup.h"
#include "views/popups/PopupOk.h"
#include "views/popups/PopupSiNo.h"

#include <QGuiApplication>
#include <QInputMethod>

using namespace Qt::StringLiterals;
using C = CampiOrdine;
using D = Definizioni;
using PS = PreferenzeStatiche;
using T = MCatalogo;

SCHERMATA(OrdineView, "OrdinePage");

namespace {
/// The customer who orders for himself on this device.
std::shared_ptr<Soggetto> getClienteDelDispositivo()
{
    if (std::shared_ptr<Soggetto> profilo = Clienti::getFromId(u"1"_s))
        return profilo;
    return ResolverGenerico::getInstance()
        .getLista<Soggetto>("SELECT * FROM soggetti WHERE "_L1 + QLatin1StringView(Soggetto::IN_ELENCO)
                            + " ORDER BY rowid LIMIT 1"_L1)
        .value(0);
}
} // namespace

OrdineView::OrdineView() : m_scelte(m_scheda)
{
    m_scheda.setParent(this);
    connect(&m_scheda, &SchedaOrdine::moduloChanged, this, [this] {
        m_scheda.getCampo(C::CLIENTE).setScelta([this](QObject *) { cercaCliente(); });
        m_scheda.getCampo(C::SEDE).setScelta([this](QObject *) { scegliSede(); });
        connect(&m_scheda.getCampo(C::SOSTITUISCI_SCONTO), &CampoModulo::azionato, this,
                [this] { tentaGui(this, [this] { sostituisciSconti(); }); });
    });
    // The lists of the free fields go by the type of the document, the buttons by its state too.
    connect(&m_scheda, &SchedaOrdine::riempita, this, [this] {
        m_scelte.collega();
        aggiornaAzioni();
    });
    connect(&m_anteprima, &Lavoro::inCorsoChanged, this, [this] { tentaGui(this, [this] { aggiornaAzioni(); }); });
    // A phone may end an application that is out of sight. Whoever only looks at another window goes on typing.
    connect(qGuiApp, &QGuiApplication::applicationStateChanged, this, [this](Qt::ApplicationState stato) {
        if (stato == Qt::ApplicationHidden || stato == Qt::ApplicationSuspended)
            tentaGui(this, [this] { annota(); });
    });
    connect(qGuiApp, &QCoreApplication::aboutToQuit, this, [this] { tentaGui(this, [this] { annota(); }); });
}

/// The application may be ended: the copy of the order gets what is still being typed, at once.
void OrdineView::annota()
{
    if (isOccupata() || StackScreenNavigatorCatalogo::getInstance().getActiveView() != this)
        return;
    QGuiApplication::inputMethod()->commit();
    m_scheda.annota();
}

void OrdineView::inizializza()
{
    apri();
    m_tsRighe = m_ordine->getTsRighe();
    if (isClienteDaChiedere())
        GestorePopup::getInstance().annuncia(this);
}

void OrdineView::mostrata()
{
    if (std::exchange(m_isMostrata, true))
        apri();
    PopupOk::apriSeDetto(Ordini::getMessaggioTornaOrdine());
}

void OrdineView::transizioneCompletata()
{
    if (!isClienteDaChiedere())
        return;
    data().set(NavigatorData::SELEZIONA_CLIENTE, false);
    GestorePopup::getInstance().apriAnnunciato([this] { m_scheda.getCampo(C::CLIENTE).scegli(nullptr); });
}

bool OrdineView::isClienteDaChiedere()
{
    return data().get<bool>(NavigatorData::SELEZIONA_CLIENTE)
           && Preferenze::getPreferenzaBoolean(D::ORDINE_APRI_POPUP_CLIENTI);
}

/// Also on coming back: the screens that were opened from here have changed the order.
void OrdineView::apri()
{
    if (const std::shared_ptr<Ordine> corrente = Ordini::getOrdine())
        m_ordine = corrente;
    else if (!m_ordine)
        m_ordine = std::make_shared<Ordine>();
    if (Modalita::isModalitaCliente() && m_ordine->isModificabile() && !m_ordine->getCliente()) {
        if (const std::shared_ptr<Soggetto> cliente = getClienteDelDispositivo())
            Ordini::setCliente(*cliente);
    }
    m_isTrasformabile = Ordini::isTrasformabile();
    m_isTrasformato = m_isMostratoAvvisoRicarico = false;
    m_scheda.apri(m_ordine);
}

QString OrdineView::getTitolo() const
{
    return M::m(PS::tipiDocumentoAbilita ? T::ORDINE_TITLE_DOCUMENTI : T::ORDINE_TITLE);
}

void OrdineView::vai(const QString &evento)
{
    m_scheda.salvaCampi();
    dispatchEvent(evento);
}

void OrdineView::aggiungiArticoli()
{
    if (isOccupata() || isInAnteprima())
        return;
    m_scheda.salvaCampi();
    if (const QString rifiuto = Ordini::isAggiungiArticoliPossibile(getObblighiImpossibili()); !rifiuto.isEmpty()) {
        if (Ordini::getCodiceListinoCorrente().isEmpty()) // it may ask for the one that the form still names
            m_scheda.getCampo(C::LISTINO).inizia(u""_s);
        return PopupOk::apriPopupOk(rifiuto);
    }
    dispatchEvent(PS::isCategorieGrafiche && !Articoli::isMostraInOrdine() ? GO_CATEGORIE_GRAFICHE : GO_ARTICOLI);
}

void OrdineView::modificaArticoli()
{
    Articoli::setMostraInOrdine(true);
    aggiungiArticoli();
}

void OrdineView::cercaCliente()
{
    if (isOccupata())
        return;
    m_scheda.salvaCampi();
    const bool isNuovoPossibile = Preferenze::getPreferenzaBoolean(D::CLIENTI_CREAZIONE_PERMESSA);
    PopupRicercaClienti::apri(this,
                              isNuovoPossibile ? PopupRicercaClienti::NESSUNA : PopupRicercaClienti::SOLO_LETTURA);
    attendiRisposta();
}

void OrdineView::setCliente(const std::shared_ptr<Soggetto> &cliente)
{
    Ordini::setCliente(*cliente);
    m_scheda.riempiCampi();
    PopupOk::apriSeDetto(cliente->isBloccato() ? M::m(T::CLIENTE_BLOCCATO) : cliente->getAvviso());
}

void OrdineView::pushNuovoClienteView()
{
    data().set(NavigatorData::ID_CLIENTE, u""_s);
    vai(GO_CLIENTE);
}

void OrdineView::scegliSede()
{
    if (isOccupata())
        return;
    const std::shared_ptr<Soggetto> cliente = Ordini::getCliente();
    if (!cliente)
        return PopupOk::apriPopupOk(M::m(T::ORDINE_CLIENTE_MANCANTE));
    data().set(NavigatorData::CLIENTE, cliente);
    vai(GO_SEDI);
}

QStringList OrdineView::getObblighiImpossibili() const
{
    const auto conCampo = [this](QStringView nome) { return m_scheda.getCampo(nome).isPresente(); };
    const std::pair<Chiave, bool> obblighi[] = {
        {D::DATACONSEGNAOBBLIGATA, conCampo(C::DATA_CONSEGNA)},
        {D::ORDINE_PAGAMENTO_OBBLIGATORIO, conCampo(C::PAGAMENTO)},
        {D::ORDINE_SPEDIZIONE_OBBLIGATORIA, conCampo(C::SPEDIZIONE)},
        {D::SEDE_OBBLIGATORIA, conCampo(C::SEDE)},
        {D::ORDINE_LUOGO_OBBLIGATORIO, conCampo(C::LUOGO_CONSEGNA)},
        {D::FIRMA_OBBLIGATORIA, isOfferto(u"btnFirma")},
        {D::FIRMA2_OBBLIGATORIA, isOfferto(u"btnFirma") && Preferenze::getPreferenzaBoolean(D::ORDINE_SECONDA_FIRMA)},
        {D::ORDINE_FOTO_OBBLIGATORIA, isOfferto(u"btnFoto")},
        {D::ORDINE_ALLEGATO_OBBLIGATORIO, isOfferto(u"btnFoto")},
    };
    QStringList impossibili;
    for (const auto &[obbligo, isPossibile] : obblighi) {
        if (!isPossibile)
            impossibili += obbligo.toString();
    }
    for (int numero = 1; numero <= C::CAMPI_LIBERI; ++numero) {
        if (!conCampo(C::CAMPO_ + numero))
            impossibili += D::ORDINE_CAMPO_LIBERO_OBBLIGATORIO_ + numero;
    }
    return impossibili;
}

OrdineView::Rifiuto OrdineView::controlla(Controllo controllo)
{
    if (controllo == Controllo::Nessuno)
        return {};
    ControlliOrdine controlli(*m_ordine, controllo == Controllo::Anteprima);
    controlli.setObblighiSospesi(getObblighiImpossibili());
    const QString testo =
        controllo == Controllo::SoloNumero ? controlli.controllaNumeroLibero() : controlli.getRifiuto();
    if (controlli.isNumeroOccupato())
        m_scheda.riempiCampi(); // the order has another by now
    return {testo, controlli.isNumeroOccupato()};
}

bool OrdineView::scriviScheda()
{
    m_scheda.salvaCampi();
    const QString rifiuto = m_scheda.controllaImporti();
    PopupOk::apriSeDetto(rifiuto);
    return rifiuto.isEmpty();
}

bool OrdineView::isAmmesso(Controllo controllo)
{
    if (!scriviScheda())
        return false;
    const QString rifiuto = controlla(controllo).testo;
    PopupOk::apriSeDetto(rifiuto);
    return rifiuto.isEmpty();
}

bool OrdineView::isConservabile(Controllo altrimenti)
{
    return isAmmesso(D::ORDINE_STATO_COMPLETATO == m_scheda.getStato() ? Controllo::Completo : altrimenti);
}

/// Stores the order on its way to something else. Who leaves is then asked all the same: an order goes out at once,
/// where the settings want that, only when it is saved by its button.
void OrdineView::conserva()
{
    m_isConservata |= Ordini::isNecessarioSalvataggio(*m_ordine);
    m_ordine->salvaInterno(false);
    m_ordine->setSalvatoDaSolo(std::nullopt);
    m_scheda.riempiCampi();
}

std::function<void(bool si)> OrdineView::finoAllUscita(const std::function<void(bool si)> &passo)
{
    return seVive(this, [this, passo](bool si) {
        if (m_isLasciata)
            return;
        m_domanda = nullptr;
        passo(si);
    });
}

void OrdineView::chiediConferma(const QString &domanda, const std::function<void()> &seSi)
{
    PopupSiNo::apriPopupSiNo(domanda, finoAllUscita([seSi](bool si) {
                                 if (si)
                                     seSi();
                             }));
    attendiRisposta();
}

void OrdineView::attendiRisposta()
{
    m_domanda = GestorePopup::getInstance().getUltimo();
}
