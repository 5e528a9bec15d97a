#include "views/ordine/SchedaOrdine.h"

#include "common/HelperNumber.h"
#include "common/NumeroDigitato.h"
#include "common/preferenze/Preferenze.h"
#include "common/preferenze/PreferenzeStatiche.h"
#include "common/testi/MCatalogo.h"
#include "control/account/Modalita.h"
#include "control/aggiunta/AggiuntaOrdine.h"
#include "control/descrizioni/GestoreDescrizioni.h"
#include "control/ordini/AntiCRASH.h"
#include "control/ordini/Ordini.h"
#include "control/prezzi/GestoreSpedizione.h"
#include "objects/clienti/Soggetto.h"
#include "objects/ordini/Ordine.h"
#include "objects/ordini/RigaOrdine.h"
#include "objects/ordini/Spedizione.h"
#include "objects/ordini/TipoPagamento.h"
#include "themes/AppAssets.h"
#include "views/common/TentaGui.h"
#include "views/ordine/CampiOrdine.h"
#include "views/popups/PopupOk.h"

#include <QGuiApplication>
#include <QInputMethod>

using namespace Qt::StringLiterals;
using C = CampiOrdine;
using D = Definizioni;
using PS = PreferenzeStatiche;
using T = MCatalogo;

namespace {
constexpr int LUNGHEZZA_CODICE = 50; // what an order keeps of a payment, a shipping method or a discount text

/// What keeps a field from being changed, also in an order that is open to changes.
struct BloccoCampo
{
    Chiave nome;
    bool (*isBloccato)(const Ordine &ordine);
};

template<const auto &chiave>
bool seAccesa(const Ordine &)
{
    return Preferenze::getPreferenzaBoolean(chiave);
}

template<const auto &chiave>
bool seSpenta(const Ordine &)
{
    return !Preferenze::getPreferenzaBoolean(chiave, true);
}

bool isScontoPredefinitoBloccato(const Ordine &ordine)
{
    return !Modalita::isModalitaAgente() || !seAccesa<D::ORDINE_SCONTO_PREDEFINITO_MODIFICABILE>(ordine);
}

constexpr BloccoCampo BLOCCHI[] = {
    {C::CLIENTE,
     [](const Ordine &ordine) {
         return Modalita::isModalitaCliente()
                || (PS::isClienteObbligato && ordine.getUltimiTotali().pezzi > 0 && ordine.getCliente());
     }},
    {C::AZIENDA,
     [](const Ordine &ordine) {
         return !ordine.getAzienda().isEmpty() && !seSpenta<D::MULTIAZIENDA_OBBLIGATORIO>(ordine)
                && !ordine.getRigheTutte(false).isEmpty();
     }},
    {C::TIPO_DOCUMENTO, seAccesa<D::TIPI_DOCUMENTO_CHIEDI_PRIMA>},
    {C::NUMERO, seAccesa<D::ORDINE_NUMERO_BLOCCATO>},
    {C::DATA_ORDINE, seAccesa<D::ORDINE_DATA_BLOCCATA>},
    {C::LISTINO, seAccesa<D::LISTINI_BLOCCATI>},
    {C::SCONTO_PERCENTUALE, seSpenta<D::SCONTO_PERCENTUALE_MODIFICABILE>},
    {C::SCONTO_PREDEFINITO, isScontoPredefinitoBloccato},
    {C::PAGAMENTO,
     [](const Ordine &ordine) {
         return seAccesa<D::PAGAMENTI_BLOCCATI>(ordine)
                || (!seAccesa<D::PAGAMENTI_TESTO_LIBERO>(ordine) && TipoPagamento::getTipiPagamento().isEmpty());
     }},
    {C::SPEDIZIONE,
     [](const Ordine &ordine) {
         return !seAccesa<D::SPEDIZIONI_TESTO_LIBERO>(ordine)
                && Spedizione::getSpedizioni(Ordini::getCodiceListinoCorrente()).isEmpty();
     }},
    {C::SPESE_SPEDIZIONE,
     [](const Ordine &ordine) {
         return seSpenta<D::SPESE_SPEDIZIONE_MODIFICABILI>(ordine) || GestoreSpedizione::isVincolante();
     }},
    {C::SPESE_PAGAMENTO, [](const Ordine &) { return Modalita::isModalitaCliente(); }},
    {C::ACCONTO, [](const Ordine &) { return Modalita::isModalitaCliente(); }},
};

/// These stay open in an order that is locked.
constexpr Chiave SEMPRE_APERTI[] = {C::REINVIA, C::ACCONTO, C::SCONTO_PREDEFINITO, C::STEP_NUMERICO};

/// The company would pay its customer for taking the goods. Those that come back count like those that go: they may
/// well leave a total below 0.
bool isScontoEccessivo(const CampoModulo &importo, const Ordine &ordine)
{
    const Chiave nome = importo.getVoce().nome;
    const double sconto = HelperNumber::parse(importo.getValore());
    if (nome == C::SCONTO_PERCENTUALE)
        return sconto > 100;
    const ListaDi<RigaOrdine> righe = ordine.getRigheTutte(false);
    if (nome != C::SCONTO_IMPORTO || righe.isEmpty())
        return false;
    double merce = 0;
    for (const std::shared_ptr<RigaOrdine> &riga : righe)
        merce += std::abs(riga->getPrezzoTotaleScontato());
    return HelperNumber::arrotondaTotale(sconto - merce * (1 - ordine.getScontoPercentuale() / 100)) > 0;
}

/// What the totals of an order follow from, beside its lines, which are priced as they change.
QVariantList getCondizioni(const Ordine &ordine)
{
    QVariantList condizioni{ordine.getIdCliente(),       ordine.getAzienda(),           ordine.getTipoDocumento(),
                            ordine.getListino(),         ordine.isIgnoraSconti(),       ordine.getScontoImporto(),
                            ordine.getSpeseSpedizione(), ordine.getScontoPercentuale(), ordine.getSpesePagamento()};
    if (Preferenze::getPreferenzaString(D::GESTORE_SCONTO_RIGA) == D::GESTORE_SCONTO_RIGA_CANVASS)
        condizioni += QVariantList{ordine.getIdSede(), ordine.getDataPrevista()};
    return condizioni;
}

QString getIconaDelloStato(const QString &codice)
{
    const QString testo = Ordini::getStatoTestuale(nullptr, codice);
    return testo == M::m(T::ORDINE_STATO_BOZZA)        ? AppAssets::STATO_BOZZA
           : testo == M::m(T::ORDINE_STATO_COMPLETATO) ? AppAssets::STATO_COMPLETATO
           : testo == M::m(T::ORDINE_STATO_INVIATO)    ? AppAssets::STATO_INVIATO
                                                       : AppAssets::ALL;
}

QStringList getNomiPresenti(const Modulo &modulo)
{
    QStringList nomi;
    for (const QObject *campo : modulo.getCampi())
        nomi += static_cast<const CampoModulo *>(campo)->getNome();
    return nomi;
}
} // namespace

SchedaOrdine::SchedaOrdine()
{
    m_pausa.setSingleShot(true);
    m_pausa.callOnTimeout(this, [this] { tentaGui(parent(), [this] { annota(true); }); });
    // Whoever puts the keyboard away reads the totals. It may also go by itself, and he types on: the fields stay.
    QInputMethod *tastiera = QGuiApplication::inputMethod();
    connect(tastiera, &QInputMethod::visibleChanged, this, [this, tastiera] {
        if (tastiera->isVisible() || !m_modulo)
            return;
        tastiera->commit();
        if (m_modulo->isInScrittura())
            tentaGui(parent(), [this] {
                annota(true);
                mostraTotali();
            });
    });
}

void SchedaOrdine::apri(std::shared_ptr<Ordine> ordine)
{
    if (ordine != m_ordine) {
        for (const VoceModulo &voce : C::getScheda()) {
            if (m_modulo && getCampo(voce.nome).isDaCorreggere()) // it was meant for the other one
                getCampo(voce.nome).inizia(u""_s);
        }
        m_statoScelto.clear();
        m_condizioni = getCondizioni(*ordine);
        if (!ordine->isSalvato() && Preferenze::getPreferenzaBoolean(D::ORDINE_COMPLETATO_DEFAULT))
            ordine->setStato(D::ORDINE_STATO_COMPLETATO);
    }
    m_ordine = std::move(ordine);
    creaModulo();
    riempiCampi();
}

void SchedaOrdine::riapri()
{
    m_condizioni = getCondizioni(*m_ordine);
    apri(m_ordine);
}

/// While the fields are the same the form stays, and with it the place to which the user has scrolled.
void SchedaOrdine::creaModulo()
{
    auto modulo = std::make_unique<Modulo>(C::getScheda());
    if (m_modulo && getNomiPresenti(*m_modulo) == getNomiPresenti(*modulo))
        return;
    modulo->setParent(this);
    Modulo *vecchio = std::exchange(m_modulo, modulo.release());
    for (const VoceModulo &voce : C::getScheda()) {
        CampoModulo &campo = getCampo(voce.nome);
        if (vecchio && campo.isPresente() && vecchio->getCampo(voce.nome).isDaCorreggere()) {
            campo.setTesto(vecchio->getCampo(voce.nome).getTesto());
            campo.conferma();
        }
    }
    getCampo(C::NOTA).setLunghezza(PS::lunghezzaNotaOrdine);
    for (const Chiave nome : {C::PAGAMENTO, C::SPEDIZIONE, C::SCONTO_PREDEFINITO})
        getCampo(nome).setLunghezza(LUNGHEZZA_CODICE);
    if (PS::tipiDocumentoAbilita)
        getCampo(C::SCONTO_IMPORTO).setEtichetta(M::m(T::ORDINE_SCONTO_IMPORTO_DOCUMENTO));
    connect(m_modulo, &Modulo::modificato, this,
            [this](CampoModulo *campo) { tentaGui(parent(), [&] { modificato(campo); }); });
    for (QObject *voce : m_modulo->getCampi()) {
        auto *campo = static_cast<CampoModulo *>(voce);
        connect(campo, &CampoModulo::testoChanged, this, [this, campo] {
            if (campo->isInScrittura())
                m_pausa.start(AntiCRASH::getAttesa());
        });
    }
    Q_EMIT moduloChanged();
    if (vecchio) {
        vecchio->disconnect(this);
        vecchio->deleteLater();
    }
}

bool SchedaOrdine::isBloccata() const
{
    return !m_ordine || !Modalita::isOrdinePossibile() || !m_ordine->isModificabile();
}

void SchedaOrdine::riempiCampi()
{
    if (std::exchange(m_statoNoto, m_ordine->getStato()) != m_ordine->getStato())
        m_statoScelto.clear();
    proponi();
    m_modulo->ricomincia(*m_ordine);
    const std::shared_ptr<Soggetto> cliente = m_ordine->getCliente();
    getCampo(C::CLIENTE).inizia(cliente ? cliente->getDenominazione() : u""_s);
    if (PS::isSediAbilitate)
        getCampo(C::SEDE).inizia(Ordini::getDescrizioneSede());
    getCampo(C::STEP_NUMERICO).inizia(valorecampo::getTesto(PS::articoliStepNumerico > 0));
    mostra(C::SOSPESO, &Ordini::getDescrizioneSospeso);
    mostraTotali();
    applicaBlocchi();
    Q_EMIT statoChanged();
    Q_EMIT riempita();
}

/// What the form shows of its own accord is what the order has. A completed order has had its proposals.
void SchedaOrdine::proponi()
{
    if (m_ordine->isCompletatoSalvato())
        return;
    if (PS::isPagamentiAbilitati && !Preferenze::getPreferenzaBoolean(D::PAGAMENTI_TESTO_LIBERO)) {
        const QString suo = m_ordine->getTipoPagamento();
        QString codice = suo.isEmpty() ? Ordini::getPagamento() : suo;
        if (!Preferenze::getPreferenzaBoolean(D::PAGAMENTI_ACCETTA_NON_VALIDO)
            && !TipoPagamento::getTipoPagamento(codice))
            codice.clear();
        if (codice != suo)
            Ordini::setPagamentoSconto(*m_ordine, codice, true);
    }
    if (getCampo(C::SCONTO_PREDEFINITO).isPresente())
        m_ordine->setScontiPredefinitiRighe(AggiuntaOrdine::getScontiPredefinitiRighe(m_ordine));
}

void SchedaOrdine::applicaBlocchi()
{
    const bool isChiusa = isBloccata();
    for (QObject *voce : m_modulo->getCampi()) {
        auto *campo = static_cast<CampoModulo *>(voce);
        const Chiave nome = campo->getVoce().nome;
        const auto *blocco = std::ranges::find(BLOCCHI, nome, &BloccoCampo::nome);
        campo->setModificabile((!isChiusa || std::ranges::count(SEMPRE_APERTI, nome))
                               && (blocco == std::end(BLOCCHI) || !blocco->isBloccato(*m_ordine)));
    }
    getCampo(C::SOSTITUISCI_SCONTO).setAttivo(!isChiusa && !isScontoPredefinitoBloccato(*m_ordine));
    getCampo(C::REINVIA).setVisibile(D::ORDINE_STATO_INVIATO == m_ordine->getStato());
}

/// A sending that was under way may have ended since the form was filled. A state chosen before would send the order
/// a second time, or make a draft of what the company has.
void SchedaOrdine::seguiStato()
{
    if (m_ordine->getStato() == m_statoNoto)
        return;
    scriviCampi();
    riempiCampi();
}

void SchedaOrdine::modificato(CampoModulo *campo)
{
    const Chiave nome = campo->getVoce().nome;
    if (nome == C::REINVIA) { // a mark that was only ticked is no reason to ask whether to save
        if (campo->isAcceso() && Modalita::isModalitaCliente()) { // he may want the same goods once more
            const QString altro = PS::isDuplicaOrdini ? u' ' + M::m(T::ORDINE_REINVIA_COPIA) : QString();
            PopupOk::apriPopupOk(M::m(T::ORDINE_REINVIA_CLIENTE) + altro);
        }
        return;
    }
    if (nome == C::STEP_NUMERICO) {
        PS::articoliStepNumerico =
            campo->isAcceso() ? Preferenze::getPreferenzaUInt(D::ARTICOLI_STEP_NUMERICO_MANUALE) : 0;
        return;
    }
    seguiStato();
    scriviCampi();
    if (nome == C::TIPO_DOCUMENTO)
        creaModulo(); // the save may ask for a field that only this type has
    if (nome == C::AZIENDA || nome == C::TIPO_DOCUMENTO || nome == C::LISTINO)
        return riempiCampi(); // they bring a number, a payment, discounts or shipping methods along
    if (nome == C::SCONTO_PREDEFINITO)
        rileggi(nome);
    if (nome == C::PAGAMENTO)
        rileggi(C::SCONTO_PERCENTUALE);
    mostraTotali();
}

/// Its text stays as the user typed it.
void SchedaOrdine::scrivi(CampoModulo &campo)
{
    if (!campo.isCambiato())
        return;
    campo.scrivi(*m_ordine);
    campo.segnaScritto();
    AntiCRASH::dopoModificaTestata();
}

void SchedaOrdine::scriviCampi(bool isInPausa)
{
    for (const VoceModulo &voce : C::getScheda()) {
        // A payment that is half typed may be the code of another one, which would replace the percentage.
        const bool isAMeta = isInPausa && voce.nome == C::PAGAMENTO;
        if (voce.nome != C::REINVIA && !isAMeta)
            scrivi(getCampo(voce.nome));
    }
}

void SchedaOrdine::salvaCampi()
{
    seguiStato();
    if (!m_statoScelto.isEmpty())
        m_ordine->setStato(std::exchange(m_statoScelto, {}));
    m_statoNoto = m_ordine->getStato();
    scriviCampi();
    scrivi(getCampo(C::REINVIA));
    if (!m_ordine->isCompletatoSalvato()) {
        if (!PS::isPagamentiAbilitati && !PS::isScontiPagamento) // else it tells where the percentage is from
            m_ordine->setTipoPagamento(u""_s);
        if (PS::isSediAbilitate && !m_ordine->getSede())
            m_ordine->setIdSede({});
    }
    mostraTotali();
    // Whoever read the number meanwhile has drawn a new one, which the user has not seen.
    if (getCampo(C::NUMERO).getValore() == u"0")
        m_ordine->setNumeroOrdine(0);
}

void SchedaOrdine::annota(bool isInPausa)
{
    if (!m_modulo || Ordini::getOrdine() != m_ordine)
        return;
    scriviCampi(isInPausa);
    AntiCRASH::concludi();
}

bool SchedaOrdine::isSceltaInSospeso() const
{
    const bool isStatoScelto = m_ordine->getStato() == m_statoNoto && m_ordine->getStato() != getStato();
    return isStatoScelto || m_modulo->isDaCorreggere()
           || (m_ordine->isModificabile() && getCampo(C::REINVIA).isCambiato());
}

void SchedaOrdine::mostraTotali()
{
    // Whoever only looks at a completed order sees the total that the company gets, whatever today's promotions and
    // shipping costs would make of it.
    const bool isComeSalvato = m_ordine->isCompletatoSalvato() && getCondizioni(*m_ordine) == m_condizioni;
    m_ordine->ricalcola(isComeSalvato || !m_ordine->isModificabile(), false);
    m_ordine->getTotaleIvato(); // the settings may skip such a run, but not the first one
    m_condizioni = getCondizioni(*m_ordine);
    for (const Chiave nome : {C::SPESE_SPEDIZIONE, C::SPESE_PAGAMENTO}) {
        if (!getCampo(nome).isInScrittura())
            rileggi(nome);
    }
    m_totListino = HelperNumber::rappresentaTotale(m_ordine->getCacheTotaleListino());
    m_totScontato = HelperNumber::rappresentaTotale(m_ordine->getCacheTotaleScontato());
    m_totIvato = HelperNumber::rappresentaTotale(m_ordine->getCacheTotaleIvato());
    m_valuta = PS::valuta;
    const double pezzi = m_ordine->getUltimiTotali().pezzi;
    m_pezzi = pezzi == 0 ? u""_s : HelperNumber::rappresentaQuantitaEsatta(pezzi);
    m_isVuota = pezzi == 0 && m_ordine->getRigheTutte(false).isEmpty();
    m_notaFirma = PS::isFirmaAbilitata ? Ordini::getNotaFirma() : u""_s;
    m_isFirmata = PS::isFirmaAbilitata && m_ordine->isFirmato();
    mostra(C::MARGINE, [this] { return getMargine(); });
    mostra(C::SOSPESO_ACCONTO, [this] { return getSospesoAcconto(); });
    Q_EMIT totaliChanged();
}

QString SchedaOrdine::controllaImporti()
{
    for (QObject *voce : m_modulo->getCampi()) {
        auto *campo = static_cast<CampoModulo *>(voce);
        if (campo->isDaCorreggere() || (campo->isModificabile() && isScontoEccessivo(*campo, *m_ordine))) {
            campo->segnala();
            return NumeroDigitato::getRifiuto(campo->getEtichetta());
        }
    }
    return {};
}

void SchedaOrdine::rileggi(QStringView nome)
{
    getCampo(nome).leggi(*m_ordine);
}

/// A text that is only read. It is worked out only where it is shown, and takes no room when it is empty.
void SchedaOrdine::mostra(QStringView nome, const std::function<QString()> &testo)
{
    CampoModulo &campo = getCampo(nome);
    if (!campo.isPresente())
        return;
    campo.inizia(testo());
    campo.setVisibile(!campo.getTesto().isEmpty());
}

QString SchedaOrdine::getMargine() const
{
    try {
        const QString modello = Preferenze::getPreferenzaString(D::DESCRIZIONE_MARGINE);
        // Why there is no margin is said once, not by each of its tags.
        if (modello.contains("[marg"_L1) || modello.contains("[marp"_L1))
            Ordini::calcolaMargine(*m_ordine);
        return GestoreDescrizioni::interpretaOrdineStringa(*m_ordine, modello);
    } catch (const std::exception &errore) {
        return Errore::da(errore).messaggio();
    }
}

/// Only a draft is sure not to be among the customer's open items already.
QString SchedaOrdine::getSospesoAcconto() const
{
    if (D::ORDINE_STATO_BOZZA != m_ordine->getStato())
        return M::m(T::ORDINE_SOSPESO_NONCALCOLABILE);
    return HelperNumber::rappresentaTotale(Ordini::getSospeso() + m_ordine->getTotaleIvato() - m_ordine->getAcconto());
}

QString SchedaOrdine::getStato() const
{
    return m_statoScelto.isEmpty() && m_ordine ? m_ordine->getStato() : m_statoScelto;
}

QString SchedaOrdine::getTestoStato() const
{
    return M::m(PS::tipiDocumentoAbilita ? T::ORDINE_STATO_DOCUMENTO : T::ORDINE_STATO) + ": "_L1
           + Ordini::getStatoTestuale(nullptr, getStato());
}

QString SchedaOrdine::getIconaStato() const
{
    return getIconaDelloStato(getStato());
}

QVariantList SchedaOrdine::getStati() const
{
    QVariantList stati;
    for (const QString codice : {D::ORDINE_STATO_BOZZA, D::ORDINE_STATO_COMPLETATO}) {
        stati += QVariantMap{{u"codice"_s, codice},
                             {u"text"_s, Ordini::getStatoTestuale(nullptr, codice)},
                             {u"thumbnail"_s, getIconaDelloStato(codice)}};
    }
    return stati;
}

void SchedaOrdine::scegliStato(const QString &codice)
{
    seguiStato();
    if (isBloccata())
        return;
    m_statoScelto = codice;
    Q_EMIT statoChanged();
}
