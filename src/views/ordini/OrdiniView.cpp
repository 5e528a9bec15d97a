#include "views/ordini/OrdiniView.h"

#include "common/HelperDate.h"
#include "common/testi/MCatalogo.h"
#include "control/articoli/GestoreIngressoCatalogo.h"
#include "control/ordini/GestoreDocumenti.h"
#include "control/ordini/Ordini.h"
#include "control/ordini/RiepilogoArticoli.h"
#include "control/rapporti/HelperRapporti.h"
#include "objects/clienti/Soggetto.h"
#include "objects/ordini/Ordine.h"
#include "views/StackScreenNavigatorCatalogo.h"
#include "views/common/SeVive.h"
#include "views/info/UrlView.h"
#include "views/ordini/StatoItemRenderer2.h"
#include "views/popups/GestorePopup.h"
#include "views/popups/PopupData.h"
#include "views/popups/PopupListaGenerico.h"
#include "views/popups/PopupOk.h"

using D = Definizioni;
using T = MCatalogo;

SCHERMATA(OrdiniView, "OrdiniPage");

void OrdiniView::pushViewOrdine()
{
    if (auto *vista = qobject_cast<OrdiniView *>(StackScreenNavigatorCatalogo::getInstance().getActiveView())) {
        vista->data().set(NavigatorData::SELEZIONA_CLIENTE, false);
        vista->dispatchEvent(GO_ORDINE);
    }
}

OrdiniView::OrdiniView()
{
    // A sending in the background marks the listed orders and ends with a message: the row under it must agree.
    connect(&GestorePopup::getInstance(), &GestorePopup::aperto, &m_ordini, &RigheOrdini::rinfresca);
    connect(&m_ordini, &RigheOrdini::scomparso, this, &OrdiniView::rimuovi, Qt::QueuedConnection);
    connect(&m_riga, &OrdineItemRenderer::eliminaOrdine, this, &OrdiniView::rimuovi);
    connect(&m_riga.getCondivisione(), &Lavoro::inCorsoChanged, this, &OrdiniView::cambiata);
    connect(&m_riga, &OrdineItemRenderer::tracking, this, [this](const QString &indirizzo) {
        UrlView::url = indirizzo;
        dispatchEvent(GO_URL);
    });
}

void OrdiniView::mostrata()
{
    if (std::exchange(m_isMostrata, true))
        apriElenco();
}

void OrdiniView::goBack()
{
    Ordini::resetFiltri();
    dispatchEvent(COMPLETE);
}

/// The second tap of a double one must not change the order that the first has opened.
bool OrdiniView::isInVista() const
{
    return StackScreenNavigatorCatalogo::getInstance().getActiveView() == this;
}

void OrdiniView::apriElenco()
{
    if (!m_stato.getCodice().isEmpty())
        m_posizione = 0; // it was one in another list
    m_stato = StatoDescriptor({}, M::m(T::ORDINE_FILTRO_TUTTI), 0);
    Ordini::setFiltroStato({});
    carica();
    m_stati = Ordini::getStatiPossibili();
    m_stati.prepend({{}, m_stato.getDescrizione(), uint(m_ordini.rowCount())});
    Q_EMIT aperta();
    m_posizione = 0;
}

void OrdiniView::carica(bool isTotaleChiesto)
{
    m_ordini.setOrdini(Ordini::getIdOrdini()); // a sending may have taken some out of the filter
    m_totale = Ordini::getDescrizioneTotale(isTotaleChiesto);
    m_isVuota = m_ordini.rowCount() == 0 && Ordini::getStatiPossibili().isEmpty();
    Q_EMIT cambiata();
}

void OrdiniView::rimuovi(const QString &id)
{
    m_ordini.rimuovi(id); // the list stays where it is
    carica();
}

int OrdiniView::getAltezzaItemRenderer()
{
    constexpr quint32 PREDEFINITA = 85;
    return int(Preferenze::getPreferenzaUInt(D::ORDINE_ALTEZZA, PREDEFINITA));
}

void OrdiniView::apri(int riga, double posizione)
{
    const QString id = m_ordini.getId(riga);
    if (id.isEmpty() || !isInVista())
        return;
    const std::shared_ptr<Ordine> ordine = Ordini::getFromId(id);
    if (!ordine)
        return rimuovi(id);
    m_posizione = posizione;
    Ordini::setOrdine(ordine);
    pushViewOrdine();
}

void OrdiniView::nuovo()
{
    if (!isInVista())
        return;
    Ordini::controllaOrdinePossibile();
    if (Modalita::isModalitaCliente() || !Preferenze::getPreferenzaBoolean(D::TIPI_DOCUMENTO_CHIEDI_PRIMA))
        return creaOrdine({});
    const QStringList tipi = GestoreDocumenti::getDescrizioni();
    PopupListaGenerico::apri(this, M::m(T::ORDINE_TIPO_DOCUMENTO), tipi, [this, tipi](int indice) {
        if (const QString tipo = GestoreDocumenti::getCodice(tipi.value(indice)); !tipo.isEmpty())
            creaOrdine(tipo);
    });
}

void OrdiniView::creaOrdine(const QString &tipoDocumento)
{
    if (!Ordini::nuovoOrdine(Esito().popupOk(&PopupOk::apriSeDetto), tipoDocumento))
        return;
    data().set(NavigatorData::SELEZIONA_CLIENTE, !m_clienteSelezionato);
    if (m_clienteSelezionato)
        Ordini::setCliente(*m_clienteSelezionato);
    GestoreIngressoCatalogo::setEventoNuovoAzienda(GO_AZIENDA);
    GestoreIngressoCatalogo::setEventoNuovoOrdine(GO_ORDINE);
    dispatchEvent(GestoreIngressoCatalogo::getEventoNuovo());
}

void OrdiniView::apriRapporti()
{
    HelperRapporti::setSoggettiRapporto(HelperRapporti::getValoriOrdiniAnno(Ordini::getOrdini()));
    dispatchEvent(GO_RAPPORTI);
}

void OrdiniView::inviaRiepilogo()
{
    if (m_lavoro.isInCorso())
        return;
    carica(); // what goes out is what the user sees
    const ListaDi<Ordine> ordini = Ordini::getOrdini();
    RiepilogoArticoli riepilogo;
    riepilogo.setListener(m_lavoro.iniziaOvunque());
    riepilogo.inviaRiepilogo(ordini, m_dataInizioSelezionata, m_dataFineSelezionata);
}

QVariantList OrdiniView::getStati() const
{
    QVariantList righe;
    for (const StatoDescriptor &stato : m_stati)
        righe.append(StatoItemRenderer2::getRiga(stato));
    return righe;
}

QString OrdiniView::getIconaStato() const
{
    return StatoItemRenderer2::getTexture(m_stato.getCodice());
}

void OrdiniView::setStato(int indice)
{
    m_stato = m_stati.value(indice, m_stato);
    Ordini::setFiltroStato(m_stato.getCodice());
    carica();
}

QString OrdiniView::getTipo()
{
    const QString descrizione = GestoreDocumenti::getDescrizione(Ordini::getFiltroTipo());
    const bool isScelto =
        !Ordini::getFiltroTipo().isEmpty() && GestoreDocumenti::getDescrizioni().contains(descrizione);
    return isScelto ? descrizione : QString();
}

void OrdiniView::scegliTipo(QObject *origine)
{
    const QStringList tipi = QStringList(M::m(T::ORDINE_FILTRO_TUTTI)) + GestoreDocumenti::getDescrizioni();
    const auto scelta = [this, tipi](int indice) {
        Ordini::setFiltroTipo(GestoreDocumenti::getCodice(tipi.value(indice)));
        carica();
    };
    m_tipi.offri(origine, tipi, scelta, true);
}

void OrdiniView::scegliAzienda()
{
    const auto scegli = seVive(this, [this](const QVariant &azienda) { setAzienda(azienda.toString()); });
    auto lista = std::make_unique<PopupListaGenerico>();
    lista->setLista(Ordini::getAziendeConDocumenti());
    lista->setChangingFacile(scegli);
    lista->setAnnulla([scegli] { scegli(QVariant()); });
    PopupListaGenerico::apri(std::move(lista), M::m(T::ORDINE_AZIENDA));
}

void OrdiniView::setAzienda(const QString &azienda)
{
    m_azienda = azienda;
    Ordini::setFiltroAzienda(azienda);
    carica();
}

QString OrdiniView::getCliente() const
{
    return m_clienteSelezionato ? m_clienteSelezionato->getDenominazione() : QString();
}

void OrdiniView::scegliCliente()
{
    if (isFiltroCliente())
        PopupRicercaClienti::apri(this, PopupRicercaClienti::SOLO_LETTURA);
}

void OrdiniView::setCliente(const std::shared_ptr<Soggetto> &cliente)
{
    m_clienteSelezionato = cliente;
    Ordini::setFiltroSoggetto(cliente.get());
    carica();
}

QString OrdiniView::getDataInizio() const
{
    return m_dataInizioSelezionata != 0 ? HelperDate::getDMY(m_dataInizioSelezionata) : QString();
}

QString OrdiniView::getDataFine() const
{
    return m_dataFineSelezionata != 0 ? HelperDate::getDMY(m_dataFineSelezionata) : QString();
}

void OrdiniView::scegliData(QObject *origine, qint64 OrdiniView::*giorno)
{
    const auto scelta = seVive(this, [this, giorno] {
        this->*giorno = PopupData::value;
        applicaDate();
    });
    PopupData::apriPopupData(origine, scelta, this->*giorno);
}

void OrdiniView::annullaDate()
{
    m_dataInizioSelezionata = m_dataFineSelezionata = 0;
    applicaDate();
}

void OrdiniView::applicaDate()
{
    Ordini::setFiltroDataInizio(m_dataInizioSelezionata);
    Ordini::setFiltroDataFine(m_dataFineSelezionata);
    carica();
}
