#include "views/ordine/ScelteOrdine.h"

#include "common/preferenze/Preferenze.h"
#include "common/testi/MCatalogo.h"
#include "control/articoli/GestoreCategorie.h"
#include "control/ordini/GestoreDocumenti.h"
#include "control/ordini/Ordini.h"
#include "objects/articoli/Listino.h"
#include "objects/catalogo/TabellaGenerica.h"
#include "objects/clienti/Soggetto.h"
#include "objects/ordini/Ordine.h"
#include "objects/ordini/Spedizione.h"
#include "objects/ordini/TipoPagamento.h"
#include "views/modulo/SceltaCampo.h"
#include "views/ordine/CampiOrdine.h"
#include "views/ordine/SchedaOrdine.h"
#include "views/popups/GestorePopup.h"
#include "views/popups/PopupListaGenerico.h"
#include "views/popups/PopupOk.h"

using C = CampiOrdine;
using D = Definizioni;
using T = MCatalogo;

namespace {
template<class R>
QStringList getDescrizioniDi(const ListaDi<R> &record)
{
    QStringList descrizioni;
    for (const std::shared_ptr<R> &voce : record)
        descrizioni += voce->getDescrizione();
    return descrizioni;
}

/// Marks the control for as long as the picker that has just opened stays.
void evidenzia(QObject *origine)
{
    const Popup *popup = GestorePopup::getInstance().getUltimo();
    if (!origine || !popup)
        return;
    const auto segna = [origine](bool attivo) { QMetaObject::invokeMethod(origine, "setActive", Q_ARG(bool, attivo)); };
    segna(true);
    QObject::connect(popup, &Popup::chiuso, origine, [segna] { segna(false); });
}
} // namespace

void ScelteOrdine::collega()
{
    static constexpr struct
    {
        Chiave nome;
        void (ScelteOrdine::*scegli)(CampoModulo &, QObject *);
        PreferenzaCampo testoLibero = {};
    } scelte[] = {
        {C::DATA_ORDINE, &ScelteOrdine::scegliData},
        {C::DATA_FINE, &ScelteOrdine::scegliData},
        {C::DATA_CONSEGNA, &ScelteOrdine::scegliDataConsegna},
        {C::LISTINO, &ScelteOrdine::scegliListino},
        {C::AZIENDA, &ScelteOrdine::scegliAzienda},
        {C::TIPO_DOCUMENTO, &ScelteOrdine::scegliTipoDocumento},
        {C::PAGAMENTO, &ScelteOrdine::scegliPagamento, {D::PAGAMENTI_TESTO_LIBERO}},
        {C::SPEDIZIONE, &ScelteOrdine::scegliSpedizione, {D::SPEDIZIONI_TESTO_LIBERO}},
    };
    for (const auto &scelta : scelte) {
        CampoModulo &campo = m_scheda.getCampo(scelta.nome);
        campo.setScelta(scelta.testoLibero.isAccesa() ? CampoModulo::Scelta()
                                                      : std::bind_front(scelta.scegli, this, std::ref(campo)));
    }
    for (int numero = 1; numero <= C::CAMPI_LIBERI; ++numero) {
        CampoModulo &campo = m_scheda.getCampo(C::CAMPO_ + numero);
        const QString tabella = C::getTabellaGenerica(numero);
        const auto scegli = [this, &campo, tabella](QObject *) { scegliDaTabella(campo, tabella); };
        campo.setScelta(tabella.isEmpty() ? CampoModulo::Scelta() : scegli);
    }
}

void ScelteOrdine::scegliData(CampoModulo &campo, QObject *origine)
{
    SceltaCampo::daGiorno(campo, origine);
    evidenzia(origine);
}

void ScelteOrdine::scegliDataConsegna(CampoModulo &campo, QObject *origine)
{
    if (Preferenze::getPreferenzaBoolean(D::DATA_PREVISTA_DOPO_ARTICOLI) && Ordini::getTotalePezzi() == 0)
        return PopupOk::apriPopupOk(M::m(T::ORDINE_DATA_CONSEGNA_DOPO_ARTICOLI));
    const std::optional<QList<qint64>> date = Ordini::getDateSelezionabili();
    if (!date)
        return scegliData(campo, origine);
    QStringList testi;
    for (const qint64 data : *date)
        testi += C::getDataString(data);
    m_fumetto.offri(
        origine, testi, [&campo, date](int indice) { campo.setValore(QString::number(date->at(indice))); }, true);
    evidenzia(origine);
}

void ScelteOrdine::scegliListino(CampoModulo &campo, QObject *)
{
    const QStringList codici = Ordini::filtraListiniString(Listino::getCodiciListiniGenerici());
    PopupListaGenerico::apri(&campo, M::m(T::LISTINO), codici, [&campo, codici](int indice) {
        // Also the list that the customer has anyway: from now on it is the order's own.
        Ordini::setListino(codici.at(indice));
        campo.setValore(codici.at(indice));
    });
}

void ScelteOrdine::scegliAzienda(CampoModulo &campo, QObject *)
{
    if (!m_aziende)
        m_aziende = GestoreCategorie::getAziendePossibili();
    PopupListaGenerico::apri(
        &campo, {}, *m_aziende, [this, &campo](int indice) { campo.setValore(m_aziende->at(indice)); },
        Preferenze::getPreferenzaBoolean(D::MULTIAZIENDA_RICERCA_ABILITATA));
}

void ScelteOrdine::scegliTipoDocumento(CampoModulo &campo, QObject *origine)
{
    if (m_scheda.getOrdine().isSalvato())
        return PopupOk::apriPopupOk(M::m(T::TIPODOCUMENTO_NON_SOSTITUIBILE));
    const QStringList tipi = GestoreDocumenti::getDescrizioni();
    m_fumetto.offri(
        origine, tipi, [&campo, tipi](int indice) { campo.setValore(GestoreDocumenti::getCodice(tipi.at(indice))); },
        true);
}

void ScelteOrdine::scegliPagamento(CampoModulo &campo, QObject *)
{
    const ListaDi<TipoPagamento> tipi = TipoPagamento::getTipiPagamento(
        Preferenze::getPreferenzaBoolean(D::PAGAMENTI_FILTRA_BLOCCATI), m_scheda.getOrdine().getCliente().get());
    PopupListaGenerico::apri(&campo, {}, getDescrizioniDi(tipi), [this, &campo, tipi](int indice) {
        const TipoPagamento &tipo = *tipi.at(indice);
        // Also the one that the customer has brought: from now on it is the order's own.
        Ordini::setPagamentoSconto(m_scheda.getOrdine(), tipo.getCodice());
        campo.setValore(tipo.getCodice(), tipo.getDescrizione());
    });
}

void ScelteOrdine::scegliSpedizione(CampoModulo &campo, QObject *origine)
{
    const ListaDi<Spedizione> modi = Spedizione::getSpedizioni(Ordini::getCodiceListinoCorrente());
    const auto scelta = [this, &campo, modi](int indice) {
        const Spedizione &modo = *modi.at(indice);
        Ordini::setSpedizione(m_scheda.getOrdine(), modo);
        campo.setValore(modo.getCodice(), modo.getDescrizione());
    };
    m_fumetto.offri(origine, getDescrizioniDi(modi), scelta, true);
}

void ScelteOrdine::scegliDaTabella(CampoModulo &campo, const QString &tabella)
{
    const ListaDi<TabellaGenerica> righe = TabellaGenerica::getTabelleGeneriche(tabella);
    if (righe.isEmpty())
        return PopupOk::apriPopupOk(M::m(T::TABELLA_GENERICA_NESSUN_DATO));
    PopupListaGenerico::apri(
        &campo, campo.getEtichetta(), getDescrizioniDi(righe),
        [&campo, righe](int indice) { campo.setValore(righe.at(indice)->getCodice()); }, true);
}
