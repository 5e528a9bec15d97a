#include "views/ordine/CampiOrdine.h"

#include "common/HelperDate.h"
#include "common/NumeroDigitato.h"
#include "common/preferenze/Preferenze.h"
#include "common/preferenze/PreferenzeStatiche.h"
#include "common/testi/MCatalogo.h"
#include "control/account/Modalita.h"
#include "control/ordini/GestoreDocumenti.h"
#include "control/ordini/Ordini.h"
#include "objects/catalogo/TabellaGenerica.h"
#include "objects/clienti/Visita.h"
#include "objects/ordini/Ordine.h"
#include "objects/ordini/Spedizione.h"
#include "objects/ordini/TipoPagamento.h"
#include "themes/AppAssets.h"
#include "views/prodotto/Digitazione.h"

#include <QDateTime>

using namespace Qt::StringLiterals;
using C = CampiOrdine;
using D = Definizioni;
using G = GenereCampo;
using O = Ordine;
using PS = PreferenzeStatiche;
using T = MCatalogo;

namespace {
template<const auto &chiave, bool predefinita = false>
bool conPreferenza()
{
    return Preferenze::getPreferenzaBoolean(chiave, predefinita);
}

/// The company hides a field by the key of its caption, for all documents or for those of one type.
bool nascondiCampo(Chiave campo, bool predefinito)
{
    return Preferenze::getPreferenzaBoolean(D::ORDINE_CAMPO_DISABILITATO_ + campo, predefinito, false,
                                            Ordini::getTipoDocumentoCorrente());
}

template<const auto &campo>
bool isRichiesto()
{
    return !nascondiCampo(campo, true);
}

bool isSospesoPresente()
{
    return PS::isEstrattiContoAbilitati && !conPreferenza<D::ORDINE_SOSPESI_NASCONDI>()
           && conPreferenza<D::ESTRATTI_CONTO_ORDINE, true>();
}

constexpr GenereCampo GIORNO{.mostra = [](const QString &valore) { return C::getDataString(valore.toLongLong()); }};
constexpr GenereCampo TIPI{.mostra = &GestoreDocumenti::getDescrizione};
constexpr GenereCampo PAGAMENTI{.mostra = [](const QString &valore) {
    const auto tipo = conPreferenza<D::PAGAMENTI_TESTO_LIBERO>() ? nullptr : TipoPagamento::getTipoPagamento(valore);
    return tipo ? tipo->getDescrizione() : valore;
}};
constexpr GenereCampo SPEDIZIONI{.mostra = [](const QString &valore) {
    if (valore.isEmpty() || conPreferenza<D::SPEDIZIONI_TESTO_LIBERO>())
        return valore;
    return Spedizione::getDescrizione(valore, Spedizione::getSpedizioni(Ordini::getCodiceListinoCorrente()));
}};
constexpr GenereCampo IMPORTO{
    .mostra = [](const QString &valore) { return HelperNumber::rappresentaIntermedio(HelperNumber::parse(valore)); },
    .interpreta = [](const QString &testo) { return HelperNumber::getTesto(HelperNumber::parse(testo)); },
    .isFrainteso =
        [](const QString &testo) {
            return NumeroDigitato::isFrainteso(testo, PreferenzeStaticheCommon::decimaliIntermedi);
        },
    .tastiera = Qt::ImhFormattedNumbersOnly,
};
bool isPercentualeFraintesa(const QString &testo)
{
    return std::ranges::any_of(QString(testo).remove(u'%').split(u'+'), [](const QString &termine) {
        return NumeroDigitato::isCodice(termine)
               || NumeroDigitato::isLettoMale(termine, PreferenzeStaticheCommon::decimaliSconto,
                                              HelperNumber::parse(termine));
    });
}
/// One percentage or a chain of them, "10+5": its keyboard needs the plus.
constexpr GenereCampo PERCENTUALE{
    .mostra = [](const QString &valore) { return HelperNumber::rappresentaSconto(HelperNumber::parse(valore)); },
    .interpreta =
        [](const QString &testo) {
            return HelperNumber::getTesto(HelperNumber::parseSconto(QString(testo).remove(u'%')));
        },
    .isFrainteso = isPercentualeFraintesa,
    .tastiera = Qt::ImhPreferNumbers,
};
/// Emptied, it means no discount; a text that is empty would bring the customer's back.
constexpr GenereCampo SCONTI_RIGHE{
    .interpreta = [](const QString &testo) { return testo.isEmpty() ? u"0"_s : testo; },
    .isFrainteso = [](const QString &testo) { return !Digitazione::isSconto(testo); },
    .tastiera = Qt::ImhPreferNumbers,
};
template<int numero>
constexpr GenereCampo LIBERO{.mostra = [](const QString &valore) {
    const QString tabella = C::getTabellaGenerica(numero);
    return tabella.isEmpty() ? valore : TabellaGenerica::getDescrizione(tabella, valore);
}};

/// A value that is read as any other, and stored by a rule of its own.
template<auto lettore, void (*scrittore)(Ordine &, const QString &)>
constexpr ValoreCampo valoreConRegola()
{
    return {valore<lettore>().leggi,
            [](DBObject &record, const QString &testo) { scrittore(static_cast<Ordine &>(record), testo); }};
}
void scriviAzienda(Ordine &, const QString &azienda)
{
    Ordini::setAzienda(azienda);
}
void scriviTipoDocumento(Ordine &ordine, const QString &tipo)
{
    ordine.setTipoDocumento(tipo);
}
void scriviAcconto(Ordine &ordine, const QString &importo)
{
    ordine.getVisita()->setAcconto(HelperNumber::parse(importo));
}
void scriviPagamento(Ordine &ordine, const QString &codice)
{
    Ordini::setPagamentoSconto(ordine, codice);
}
/// One that was picked is in the order by now, with its cost.
void scriviSpedizione(Ordine &ordine, const QString &codice)
{
    if (codice != ordine.getSpedizione())
        ordine.cambiaSpedizione(codice, false);
}
/// From here on no shipping rule changes it.
void scriviSpeseSpedizione(Ordine &ordine, const QString &importo)
{
    ordine.setSpeseSpedizione(HelperNumber::parse(importo), true);
    ordine.setSpeseSpedizioneManuali(true);
}

constexpr VoceModulo SCHEDA[] = {
    voce(C::CLIENTE, T::ORDINE_CLIENTE, {}, {.isLargo = true, .gruppo = u""}),
    voce(C::SEDE, T::ORDINI_SEDE, {}, {.isPresente = [] { return PS::isSediAbilitate; }, .isLargo = true}),
    voce(C::AZIENDA, T::ORDINE_AZIENDA, valoreConRegola<&O::getAzienda, scriviAzienda>(),
         {.isPresente = [] { return PS::isMultiazienda; }, .isLargo = true}),
    voce(C::SOSPESO, T::ORDINE_SOSPESO, {}, {.genere = G::LETTURA, .isPresente = isSospesoPresente}),
    voce(C::REINVIA, T::ORDINE_REINVIA, valore<&O::isReinvia, &O::setReinvia>(), {.genere = G::INTERRUTTORE}),

    voce(C::SCONTO_PERCENTUALE, T::ORDINE_SCONTO_PERCENTUALE,
         valore<&O::getScontoPercentuale, &O::setScontoPercentuale>(),
         {.genere = PERCENTUALE,
          .isPresente = [] { return PS::isScontoPercentuale && !Modalita::isModalitaCliente(); },
          .isCorto = true,
          .gruppo = T::ORDINE_GRUPPO_PAGAMENTO}),
    voce(C::SCONTO_IMPORTO, T::ORDINE_SCONTO_IMPORTO, valore<&O::getScontoImporto, &O::setScontoImporto>(),
         {.genere = IMPORTO,
          .isPresente = [] { return PS::isScontoImporto && !Modalita::isModalitaCliente(); },
          .isCorto = true}),
    voce(C::PAGAMENTO, T::ORDINE_TIPO_PAGAMENTO, valoreConRegola<&O::getTipoPagamento, scriviPagamento>(),
         {.genere = PAGAMENTI, .isPresente = [] { return PS::isPagamentiAbilitati; }}),
    voce(C::SPESE_PAGAMENTO, T::ORDINE_SPESE_INCASSO, valore<&O::getSpesePagamento, &O::setSpesePagamento>(),
         {.genere = G::TOTALE,
          .isPresente = [] { return PS::isPagamentiAbilitati || conPreferenza<D::SPESE_PAGAMENTO_ABILITATE>(); }}),
    voce(C::ACCONTO, T::ORDINE_ACCONTO_RICEVUTO, valoreConRegola<&O::getAcconto, scriviAcconto>(),
         {.genere = G::TOTALE, .isPresente = conPreferenza<D::ACCONTO_DURANTE_ORDINE>}),
    voce(C::SCONTO_PREDEFINITO, T::ORDINE_SCONTO_PREDEFINITO,
         valore<&O::getScontiPredefinitiRighe, &O::setScontiPredefinitiRighe>(),
         {.genere = SCONTI_RIGHE, .isPresente = conPreferenza<D::ORDINE_SCONTO_PREDEFINITO_VISIBILE>}),
    voce(C::SOSTITUISCI_SCONTO, T::ORDINE_SCONTO_SOSTITUISCI, {},
         {.genere = G::AZIONE,
          .isPresente = conPreferenza<D::ORDINE_SCONTO_PREDEFINITO_VISIBILE>,
          .azione = {AppAssets::SCONTO}}),
    voce(u"ignorasconti", T::ORDINE_IGNORA_SCONTI, valore<&O::isIgnoraSconti, &O::setIgnoraSconti>(),
         {.genere = G::INTERRUTTORE, .isPresente = isRichiesto<T::ORDINE_IGNORA_SCONTI>}),
    voce(C::SOSPESO_ACCONTO, T::ORDINE_SOSPESO_ACCONTO, {},
         {.genere = G::LETTURA,
          .isPresente = [] { return isSospesoPresente() && conPreferenza<D::ACCONTO_DURANTE_ORDINE>(); }}),
    voce(C::MARGINE, T::ORDINE_MARGINE, {},
         {.genere = G::LETTURA,
          .isPresente = [] { return isRichiesto<T::ORDINE_MARGINE>() && !Modalita::isModalitaCliente(); }}),

    voce(C::DATA_CONSEGNA, T::ORDINE_DATA_CONSEGNA, valore<&O::getDataPrevista, &O::setDataPrevistaGui>(),
         {.genere = GIORNO,
          .isPresente = [] { return !nascondiCampo(T::ORDINE_DATA_CONSEGNA, false); },
          .gruppo = T::ORDINE_GRUPPO_CONSEGNA}),
    voce(C::LUOGO_CONSEGNA, T::ORDINE_LUOGO_CONSEGNA, valore<&O::getLuogoConsegna, &O::setLuogoConsegna>(),
         {.isPresente = [] { return !nascondiCampo(T::ORDINE_LUOGO_CONSEGNA, PS::isSediAbilitate); }}),
    voce(C::SPEDIZIONE, T::ORDINE_SPEDIZIONE, valoreConRegola<&O::getSpedizione, scriviSpedizione>(),
         {.genere = SPEDIZIONI, .isPresente = [] { return PS::isSpedizioniAbilitate; }}),
    voce(C::SPESE_SPEDIZIONE, T::ORDINE_SPESE_SPEDIZIONE,
         valoreConRegola<&O::getSpeseSpedizione, scriviSpeseSpedizione>(),
         {.genere = G::TOTALE, .isPresente = conPreferenza<D::SPESE_SPEDIZIONE_ABILITATE>}),

    voce(C::TIPO_DOCUMENTO, T::ORDINE_TIPO_DOCUMENTO, valoreConRegola<&O::getTipoDocumento, scriviTipoDocumento>(),
         {.genere = TIPI, .isPresente = [] { return PS::tipiDocumentoAbilita; }, .gruppo = T::ORDINE_TITLE_DOCUMENTI}),
    voce(C::NUMERO, T::ORDINE_NUMERO_ORDINE, valore<&O::getNumeroOrdine, &O::setNumeroOrdine>(), {.genere = G::INTERO}),
    voce(u"suffisso", T::ORDINE_SUFFISSO, valore<&O::getAgente>(),
         {.isPresente = conPreferenza<D::ORDINE_SUFFISSO_ABILITATO>}),
    voce(C::DATA_ORDINE, T::ORDINE_DATA, valore<&O::getData, &O::setData>(), {.genere = GIORNO}),
    voce(C::DATA_FINE, T::ORDINE_DATA_FINE, valore<&O::getDataFine, &O::setDataFine>(),
         {.genere = GIORNO, .isPresente = conPreferenza<D::ORDINE_DATA_FINE_ABILITATA>}),
    voce(C::LISTINO, T::ORDINE_LISTINO, valore<&O::getListino, &O::setListino>(),
         {.isPresente = [] { return PS::isListiniAbilitati && !PS::isListiniAbilitatiNascosti; }}),
    voce(u"campo1", T::ORDINE_CAMPO1, valore<&O::getCampo1, &O::setCampo1>(),
         {.genere = LIBERO<1>, .isPresente = isRichiesto<T::ORDINE_CAMPO1>}),
    voce(u"campo2", T::ORDINE_CAMPO2, valore<&O::getCampo2, &O::setCampo2>(),
         {.genere = LIBERO<2>, .isPresente = isRichiesto<T::ORDINE_CAMPO2>}),
    voce(u"campo3", T::ORDINE_CAMPO3, valore<&O::getCampo3, &O::setCampo3>(),
         {.genere = LIBERO<3>, .isPresente = isRichiesto<T::ORDINE_CAMPO3>}),
    voce(u"campo4", T::ORDINE_CAMPO4, valore<&O::getCampo4, &O::setCampo4>(),
         {.genere = LIBERO<4>, .isPresente = isRichiesto<T::ORDINE_CAMPO4>}),
    voce(C::NOTA, T::ORDINE_NOTE, valore<&O::getNota, &O::setNota>(), {.genere = G::NOTA}),
    voce(u"inviamailcliente", T::ORDINI_INVIAMAILCLIENTE, valore<&O::isInviaMailCliente, &O::setInviaMailCliente>(),
         {.genere = G::INTERRUTTORE, .nascondi = {D::EMAIL_IGNORA_CLIENTE}}),
    voce(C::STEP_NUMERICO, T::ORDINE_STEP_NUMERICO, {},
         {.genere = G::INTERRUTTORE,
          .isPresente = [] { return Preferenze::getPreferenzaUInt(D::ARTICOLI_STEP_NUMERICO_MANUALE) != 0; }}),
};
} // namespace

std::span<const VoceModulo> CampiOrdine::getScheda()
{
    return SCHEDA;
}

QString CampiOrdine::getTabellaGenerica(int campo)
{
    static constexpr Chiave chiavi[CAMPI_LIBERI] = {D::TABELLE_GENERICHE_ORDINE1, D::TABELLE_GENERICHE_ORDINE2,
                                                    D::TABELLE_GENERICHE_ORDINE3, D::TABELLE_GENERICHE_ORDINE4};
    if (!PS::isTabelleGeneriche)
        return u""_s;
    return Preferenze::getPreferenzaString(chiavi[campo - 1], {}, false, Ordini::getTipoDocumentoCorrente());
}

QString CampiOrdine::getDataString(qint64 data)
{
    if (!HelperDate::isInitialized(data))
        return u""_s;
    if (!conPreferenza<D::ORDINE_DATA_SETTIMANA, true>())
        return HelperDate::dateToString(data);
    return HelperDate::getGiornoSettimana(QDateTime::fromMSecsSinceEpoch(data).date().dayOfWeek() % 7) + u' '
           + HelperDate::dateToString(data);
}
