#include "views/clienti/ClienteView.h"

#include "common/preferenze/Preferenze.h"
#include "common/preferenze/PreferenzeStatiche.h"
#include "common/testi/MCatalogo.h"
#include "control/account/Modalita.h"
#include "control/clienti/Clienti.h"
#include "control/ordini/Ordini.h"
#include "objects/articoli/Listino.h"
#include "objects/clienti/Soggetto.h"
#include "views/Schermate.h"
#include "views/clienti/AzioniCliente.h"
#include "views/clienti/CampiCliente.h"
#include "views/clienti/RegoleCliente.h"
#include "views/clienti/ScelteCliente.h"
#include "views/common/TentaGui.h"
#include "views/popups/PopupOk.h"

#include <algorithm>

using namespace Qt::StringLiterals;

SCHERMATA(ClienteView, "ClientePage");

namespace {
constexpr Chiave ID_PROFILO = u"1"; // of the one record in which a customer keeps himself

/// Price lists as the company writes them, whatever their capitals: else everything would cost 0.
QString comeDellAzienda(const QString &listini)
{
    const QStringList noti = Listino::getCodiciListiniGenerici();
    QStringList codici = listini.split(Listino::LISTINI_MULTIPLI_FALLBACK_SEPARATORE);
    for (QString &codice : codici) {
        const auto isSuo = [cercato = codice.trimmed()](const QString &noto) {
            return noto.compare(cercato, Qt::CaseInsensitive) == 0;
        };
        if (!noti.contains(codice) && std::ranges::count_if(noti, isSuo) == 1)
            codice = *std::ranges::find_if(noti, isSuo);
    }
    if (!Modalita::isModalitaTitolare()) // who alone may sell at what the company pays
        codici.removeAll(Listino::CODICE_COSTO_ULTIMO);
    return codici.join(Listino::LISTINI_MULTIPLI_FALLBACK_SEPARATORE);
}
} // namespace

void ClienteView::inizializza()
{
    m_cliente = trovaCliente();
    creaScheda();
    leggi();
    avvisa();
}

/// The screens that were opened from here may have changed the customer.
void ClienteView::mostrata()
{
    if (!std::exchange(m_isMostrata, true)) {
        // Nobody is made without a name: the form of a new customer begins there, before it has slid in.
        if (m_scheda && !m_cliente->isSalvato())
            Q_EMIT m_scheda->getCampo(CampiCliente::DENOMINAZIONE).fuoco();
        return;
    }
    m_cliente = rileggiCliente();
    leggi();
}

QString ClienteView::getTitolo() const
{
    if (Modalita::isModalitaCliente())
        return M::m(MCatalogo::BOTTONI_PROFILO); // as his home calls it
    const bool isNuovo = m_cliente && !m_cliente->isSalvato() && Modalita::isModalitaAgente();
    return M::m(isNuovo ? MCatalogo::SELEZIONA_CLIENTE_NUOVO : MCatalogo::CLIENTE_TITLE);
}

/// A registration that fails on its way needs the form again.
void ClienteView::goBack()
{
    if (!m_registrazione.isInCorso())
        CatalogoView::goBack();
}

/// The customer whom the screen was opened for, or a new one. An id without a customer counts as none.
std::shared_ptr<Soggetto> ClienteView::trovaCliente()
{
    std::shared_ptr<Soggetto> cliente;
    if (!Modalita::isModalitaPubblico())
        cliente = Clienti::getFromId(data().get<QString>(NavigatorData::ID_CLIENTE));
    if (!cliente && Modalita::isModalitaCliente())
        cliente = Clienti::getFromId(ID_PROFILO);
    if (cliente)
        return cliente;
    cliente = std::make_shared<Soggetto>();
    if (Modalita::isModalitaCliente())
        cliente->setIdProposto(ID_PROFILO);
    return cliente;
}

/// The customer as he is stored by now, or a copy of one who is not.
std::shared_ptr<Soggetto> ClienteView::rileggiCliente() const
{
    const std::shared_ptr<Soggetto> salvato = Clienti::getFromId(m_cliente->getId());
    return salvato ? salvato : std::make_shared<Soggetto>(*m_cliente);
}

void ClienteView::creaScheda()
{
    m_scheda = std::make_unique<Modulo>(CampiCliente::getScheda());
    if (PreferenzeStatiche::isGiroVisite)
        m_visite = std::make_unique<Modulo>(CampiCliente::getVisite());

    CampoModulo &pagamento = m_scheda->getCampo(CampiCliente::PAGAMENTO);
    if (!Preferenze::getPreferenzaBoolean(Definizioni::PAGAMENTI_TESTO_LIBERO))
        pagamento.setScelta([&](QObject *) { ScelteCliente::scegliPagamento(pagamento, *m_cliente); });
    CampoModulo &listino = m_scheda->getCampo(CampiCliente::LISTINO);
    listino.setScelta([&listino](QObject *origine) { ScelteCliente::scegliListino(listino, origine); }, true);
    connect(&m_scheda->getCampo(CampiCliente::SCONTO), &CampoModulo::azionato, this,
            [this] { tentaGui(this, [this] { apriSconti(); }); });
    connect(&m_registrazione, &Lavoro::inCorsoChanged, m_scheda.get(),
            [this] { m_scheda->setModificabile(!m_registrazione.isInCorso()); });
}

void ClienteView::leggi()
{
    const bool isModificabile = RegoleCliente::isModificabile(*m_cliente);
    for (Modulo *modulo : {m_scheda.get(), m_visite.get()}) {
        if (!modulo)
            continue;
        modulo->leggi(*m_cliente);
        modulo->setModificabile(isModificabile);
    }
    for (const VoceModulo &voce : CampiCliente::getScheda()) {
        if (Clienti::isCampoRiservato(voce.etichetta))
            m_scheda->getCampo(voce.nome).setModificabile(false);
    }
    m_scheda->getCampo(CampiCliente::PAGAMENTO).setModificabile(RegoleCliente::isPagamentoModificabile(*m_cliente));
    m_scheda->getCampo(CampiCliente::SCONTO).setModificabile(RegoleCliente::isScontoModificabile(*m_cliente));
    m_scheda->getCampo(CampiCliente::LISTINO).setModificabile(RegoleCliente::isListinoModificabile(*m_cliente));
    if (!m_cliente->isSalvato())
        m_scheda->getCampo(CampiCliente::DENOMINAZIONE).setEtichetta(M::m(MCatalogo::CLIENTI_DENOMINAZIONE) + " *"_L1);
    m_azioni = AzioniCliente::getAzioni(*m_cliente);
    Q_EMIT azioniChanged();
}

void ClienteView::avvisa() const
{
    PopupOk::apriSeDetto(m_cliente->isBloccato() ? M::m(MCatalogo::CLIENTE_BLOCCATO) : m_cliente->getAvviso());
}

void ClienteView::scrivi(Soggetto &cliente) const
{
    if (m_scheda->getCampo(CampiCliente::DENOMINAZIONE).getTesto().isEmpty())
        throw EccezioneCampo(M::m(MCatalogo::CLIENTI_DENOMINAZIONE_NECESSARIA), CampiCliente::DENOMINAZIONE);
    m_scheda->conserva(cliente);
    if (cliente.getListino() != m_cliente->getListino())
        cliente.setListino(comeDellAzienda(cliente.getListino()));
    if (m_visite)
        m_visite->controlla([&] { m_visite->conserva(cliente); });
}

/// What was stored since the form opened stays, and a save that is refused leaves the customer as he was.
std::shared_ptr<Soggetto> ClienteView::getModificato() const
{
    const std::shared_ptr<Soggetto> modificato = rileggiCliente();
    m_scheda->controlla([&] { scrivi(*modificato); });
    return modificato;
}

void ClienteView::conserva()
{
    const std::shared_ptr<Soggetto> modificato = getModificato();
    m_scheda->controlla([&] { modificato->salva(); });
    m_cliente = modificato;
}

void ClienteView::salva()
{
    if (m_registrazione.isInCorso() || !m_scheda) // or the customer could not even be read
        return;
    if (Modalita::isModalitaPubblico())
        return registra(getModificato());
    conserva();
    if (Ordini::getOrdine())
        Ordini::setCliente(*m_cliente);
    dispatchEvent(COMPLETE);
}

/// The company gets the form; nothing is stored here.
void ClienteView::registra(const std::shared_ptr<Soggetto> &cliente)
{
    Clienti::inviaScheda(cliente.get(), {}, m_registrazione.inizia().completato([this] {
        PopupOk::apriPopupOk(M::m(MCatalogo::REGISTRAZIONE_INVIATA));
        dispatchEvent(COMPLETE);
    }));
}
