#include "views/clienti/ClientiView.h"

#include "common/preferenze/PreferenzeStatiche.h"
#include "common/testi/MCatalogo.h"
#include "control/clienti/Clienti.h"
#include "control/scarico/RegoleSync.h"
#include "objects/clienti/Soggetto.h"
#include "views/Schermate.h"
#include "views/StackScreenNavigatorCatalogo.h"
#include "views/clienti/SoggettoItemRenderer.h"
#include "views/common/SeVive.h"
#include "views/common/TentaGui.h"
#include "views/ponte/PonteGUISchermi.h"
#include "views/popups/PopupListaGenerico.h"

using namespace Qt::StringLiterals;
using D = Definizioni;
using T = MCatalogo;

SCHERMATA(ClientiView, "ClientiPage");

namespace {
struct Ordinamento
{
    Chiave testo;
    Chiave valore;
};
constexpr Ordinamento ORDINAMENTI[] = {
    {T::CLIENTI_DENOMINAZIONE, Soggetto::XML_DENOMINAZIONE},
    {T::CLIENTI_PROVINCIA, Soggetto::XML_PROVINCIA},
    {T::CLIENTI_COMUNE, Soggetto::XML_COMUNE},
    {T::CLIENTI_CAP, Soggetto::XML_CAP},
    {T::CLIENTI_PARTITAIVA, Soggetto::XML_PARTITAIVA},
    {T::CLIENTI_FATTURATO, T::CLIENTI_FATTURATO},
    {T::CLIENTI_PROSSIMA_VISITA, Soggetto::XML_DATAVISITA}, // last: only the visit round has it
};

QString getTesto(const FiltroClienti &filtro)
{
    return filtro.v.isEmpty() ? filtro.k : filtro.v;
}
} // namespace

ClientiView::ClientiView()
    : m_ricerca({.cercaHandler = [this] { cerca(m_ricerca.getText()); },
                 .xHandler =
                     [this] {
                         if (!Clienti::getTestoRicerca().isEmpty())
                             cerca(u""_s);
                     },
                 .xEnabled = true}),
      m_clienti([this](const auto &cliente) { return QVariant::fromValue(getRiga(cliente)); })
{
    // The first Update may end under the eyes of who waits for its customers.
    if (const PonteGUISchermi *ponte = PonteGUISchermi::getInstallato())
        connect(ponte, &PonteGUISchermi::articoliChanged, this, [this] {
            if (!(m_isVuota || m_isDaScaricare) || StackScreenNavigatorCatalogo::getInstance().getActiveView() != this)
                return;
            tentaGui(this, [this] { carica(); });
            Q_EMIT m_ricerca.cercato(); // other rows stand under a finger that is on its way
        });
}

ClientiView::~ClientiView() = default;

void ClientiView::mostrata()
{
    if (std::exchange(m_isMostrata, true))
        apriElenco();
}

void ClientiView::apriElenco()
{
    m_gruppo = Clienti::getFiltroCorrente().isEmpty() ? M::m(T::CLIENTI_FILTRI) : Clienti::getFiltroCorrente();
    m_agente = Clienti::getAgente().isEmpty() ? M::m(T::CLIENTI_AGENTI) : Clienti::getAgente();
    m_ricerca.mostra(Clienti::getTestoRicerca());
    Clienti::setSoloSospesi(false);
    carica(true);
    Q_EMIT aperta();
}

void ClientiView::goBack()
{
    m_ricerca.mostra(m_ricerca.getText()); // the field searches no more when it loses the focus
    Clienti::setTestoRicerca(u""_s);
    Clienti::setScrollPosition(0);
    dispatchEvent(COMPLETE);
}

void ClientiView::cerca(const QString &testo)
{
    Clienti::setTestoRicerca(testo);
    carica();
}

void ClientiView::carica(bool isAvanzaGiro)
{
    if (isAvanzaGiro) // one visit that can't be moved on must not keep the customers away
        tentaGui(this, [] { Clienti::ricalcolaGiroVisite(); });
    Clienti::caricaClienti();
    m_clienti.setClienti(Clienti::getClienti());
    const bool isFiltrato = !Clienti::getTestoRicerca().isEmpty() || !Clienti::getFiltroCorrente().isEmpty()
                            || !Clienti::getAgente().isEmpty() || Clienti::getSoloSospesi();
    m_isVuota = !isFiltrato && m_clienti.rowCount() == 0;
    m_isDaScaricare = RegoleSync::isDaScaricare();
    Q_EMIT scelteChanged();
}

SoggettoItemRenderer *ClientiView::getRiga(const std::shared_ptr<Soggetto> &cliente)
{
    std::shared_ptr<SoggettoItemRenderer> &riga = m_righe[cliente->getId()];
    if (!riga) {
        riga = std::make_shared<SoggettoItemRenderer>();
        QQmlEngine::setObjectOwnership(riga.get(), QQmlEngine::CppOwnership);
        connect(riga.get(), &SoggettoItemRenderer::eliminaSoggetto, &m_clienti, &RigheClienti::rimuovi);
        riga->setDropDownAperto(PreferenzeStatiche::isGiroVisite && PreferenzeStatiche::isSoggettoEspanso);
    }
    riga->setSoggetto(cliente);
    return riga.get();
}

void ClientiView::apri(int riga, double posizione)
{
    const QString id = m_clienti.getId(riga);
    if (Clienti::getFromId(id))
        apriCliente(id, posizione);
    else // a download took him away since, and his record would open as a new one
        m_clienti.rimuovi(id);
}

void ClientiView::nuovo(double posizione)
{
    apriCliente(u""_s, posizione);
}

void ClientiView::apriCliente(const QString &id, double posizione)
{
    data().set(NavigatorData::ID_CLIENTE, id);
    Clienti::setScrollPosition(posizione);
    dispatchEvent(GO_CLIENTE);
}

double ClientiView::getPosizione() const
{
    return Clienti::getScrollPosition();
}

QStringList ClientiView::getOrdinamenti()
{
    QStringList testi;
    for (const Ordinamento &voce : ORDINAMENTI)
        testi += M::m(voce.testo);
    if (!PreferenzeStatiche::isGiroVisite)
        testi.removeLast();
    return testi;
}

int ClientiView::getOrdinamento()
{
    const auto *const scelto =
        std::ranges::find(ORDINAMENTI, QStringView(Clienti::getOrdinamento()), &Ordinamento::valore);
    return scelto == std::end(ORDINAMENTI) ? 0 : int(scelto - std::begin(ORDINAMENTI));
}

void ClientiView::setOrdinamento(int indice)
{
    Clienti::setOrdinamento(ORDINAMENTI[indice].valore);
    m_ricerca.mostra(Clienti::getTestoRicerca()); // it may have been for the old order
    carica();
}

QString ClientiView::getOrdinaPer()
{
    return M::m(T::CLIENTI_ORDINA_PER) + ": "_L1 + M::m(ORDINAMENTI[getOrdinamento()].testo);
}

void ClientiView::setCercaComeOrdinamento(bool cerca)
{
    tentaGui(this, [&] { Preferenze::setPreferenzaBoolean(D::CLIENTI_CERCA_COME_ORDINAMENTO, cerca); });
    Q_EMIT scelteChanged();
}

bool ClientiView::isSoloSospesi()
{
    return Clienti::getSoloSospesi();
}

void ClientiView::setSoloSospesi(bool soloSospesi)
{
    Clienti::setSoloSospesi(soloSospesi);
    carica();
}

bool ClientiView::isFiltroAgente()
{
    return Preferenze::getPreferenzaBoolean(D::CLIENTI_FILTRO_AGENTI, Modalita::isModalitaTitolare());
}

void ClientiView::scegliGruppo()
{
    scegliFiltro(Clienti::getFiltri(), &Clienti::setFiltro, &ClientiView::m_gruppo);
}

void ClientiView::scegliAgente()
{
    scegliFiltro(Clienti::getAgenti(), &Clienti::setAgente, &ClientiView::m_agente);
}

void ClientiView::scegliFiltro(const QList<FiltroClienti> &filtri, void (*imposta)(const QString &),
                               QString ClientiView::*didascalia)
{
    auto lista = std::make_unique<PopupListaGenerico>();
    lista->setLista(filtri);
    lista->setMostra([](const QVariant &filtro) { return getTesto(filtro.value<FiltroClienti>()); });
    lista->setChangingFacile(seVive(this, [this, imposta, didascalia](const QVariant &scelto) {
        const auto filtro = scelto.value<FiltroClienti>();
        imposta(filtro.k);
        this->*didascalia = getTesto(filtro);
        carica(true);
    }));
    PopupListaGenerico::apri(std::move(lista), {});
}
