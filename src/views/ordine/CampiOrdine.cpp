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
    {.nome = C::CLIENTE, .etichetta = T::ORDINE_CLIENTE, .isLargo = true, .gruppo = u""},
    {.nome = C::SEDE, .etichetta = T::ORDINI_SEDE, .isPresente = [] { return PS::isSediAbilitate; }, .isLargo = true},
    {.nome = C::AZIENDA,
     .etichetta = T::ORDINE_AZIENDA,
     .valore = valoreConRegola<&O::getAzienda, scriviAzienda>(),
     .isPresente = [] { return PS::isMultiazienda; },
     .isLargo = true},
    {.nome = C::SOSPESO, .etichetta = T::ORDINE_SOSPESO, .genere = G::LETTURA, .isPresente = isSospesoPresente},
    {.nome = C::REINVIA,
     .etichetta = T::ORDINE_REINVIA,
     .valore = valore<&O::isReinvia, &O::setReinvia>(),
     .genere = G::INTERRUTTORE},

    {.nome = C::SCONTO_PERCENTUALE,
     .etichetta = T::ORDINE_SCONTO_PERCENTUALE,
     .valore = valore<&O::getScontoPercentuale, &O::setScontoPercentuale>(),
     .genere = PERCENTUALE,
     .isPresente = [] { return PS::isScontoPercentuale && !Modalita::isModalitaCliente(); },
     .isCorto = true,
     .gruppo = T::ORDINE_GRUPPO_PAGAMENTO},
    {.nome = C::SCONTO_IMPORTO,
     .etichetta = T::ORDINE_SCONTO_IMPORTO,
     .valore = valore<&O::getScontoImporto, &O::setScontoImporto>(),
     .genere = IMPORTO,
     .isPresente = [] { return PS::isScontoImporto && !Modalita::isModalitaCliente(); },
     .isCorto = true},
    {.nome = C::PAGAMENTO,
     .etichetta = T::ORDINE_TIPO_PAGAMENTO,
     .valore = valoreConRegola<&O::getTipoPagamento, scriviPagamento>(),
     .genere = PAGAMENTI,
     .isPresente = [] { return PS::isPagamentiAbilitati; }},
    {.nome = C::SPESE_PAGAMENTO,
     .etichetta = T::ORDINE_SPESE_INCASSO,
     .valore = valore<&O::getSpesePagamento, &O::setSpesePagamento>(),
     .genere = G::TOTALE,
     .isPresente = [] { return PS::isPagamentiAbilitati || conPreferenza<D::SPESE_PAGAMENTO_ABILITATE>(); }},
    {.nome = C::ACCONTO,
     .etichetta = T::ORDINE_ACCONTO_RICEVUTO,
     .valore = valoreConRegola<&O::getAcconto, scriviAcconto>(),
     .genere = G::TOTALE,
     .isPresente = conPreferenza<D::ACCONTO_DURANTE_ORDINE>},
    {.nome = C::SCONTO_PREDEFINITO,
     .etichetta = T::ORDINE_SCONTO_PREDEFINITO,
     .valore = valore<&O::getScontiPredefinitiRighe, &O::setScontiPredefinitiRighe>(),
     .genere = SCONTI_RIGHE,
     .isPresente = conPreferenza<D::ORDINE_SCONTO_PREDEFINITO_VISIBILE>},
    {.nome = C::SOSTITUISCI_SCONTO,
     .etichetta = T::ORDINE_SCONTO_SOSTITUISCI,
     .genere = G::AZIONE,
     .isPresente = conPreferenza<D::ORDINE_SCONTO_PREDEFINITO_VISIBILE>,
     .azione = {AppAssets::SCONTO}},
    {.nome = u"ignorasconti",
     .etichetta = T::ORDINE_IGNORA_SCONTI,
     .valore = valore<&O::isIgnoraSconti, &O::setIgnoraSconti>(),
     .genere = G::INTERRUTTORE,
     .isPresente = isRichiesto<T::ORDINE_IGNORA_SCONTI>},
    {.nome = C::SOSPESO_ACCONTO,
     .etichetta = T::ORDINE_SOSPESO_ACCONTO,
     .genere = G::LETTURA,
     .isPresente = [] { return isSospesoPresente() && conPreferenza<D::ACCONTO_DURANTE_ORDINE>(); }},
    {.nome = C::MARGINE,
     .etichetta = T::ORDINE_MARGINE,
     .genere = G::LETTURA,
     .isPresente = [] { return isRichiesto<T::ORDINE_MARGINE>() && !Modalita::isModalitaCliente(); }},

    {.nome = C::DATA_CONSEGNA,
     .etichetta = T::ORDINE_DATA_CONSEGNA,
     .valore = valore<&O::getDataPrevista, &O::setDataPrevistaGui>(),
     .genere = GIORNO,
     .isPresente = [] { return !nascondiCampo(T::ORDINE_DATA_CONSEGNA, false); },
     .gruppo = T::ORDINE_GRUPPO_CONSEGNA},
    {.nome = C::LUOGO_CONSEGNA,
     .etichetta = T::ORDINE_LUOGO_CONSEGNA,
     .valore = valore<&O::getLuogoConsegna, &O::setLuogoConsegna>(),
     .isPresente = [] { return !nascondiCampo(T::ORDINE_LUOGO_CONSEGNA, PS::isSediAbilitate); }},
    {.nome = C::SPEDIZIONE,
     .etichetta = T::ORDINE_SPEDIZIONE,
     .valore = valoreConRegola<&O::getSpedizione, scriviSpedizione>(),
     .genere = SPEDIZIONI,
     .isPresente = [] { return PS::isSpedizioniAbilitate; }},
    {.nome = C::SPESE_SPEDIZIONE,
     .etichetta = T::ORDINE_SPESE_SPEDIZIONE,
     .valore = valoreConRegola<&O::getSpeseSpedizione, scriviSpeseSpedizione>(),
     .genere = G::TOTALE,
     .isPresente = conPreferenza<D::SPESE_SPEDIZIONE_ABILITATE>},

    {.nome = C::TIPO_DOCUMENTO,
     .etichetta = T::ORDINE_TIPO_DOCUMENTO,
     .valore = valoreConRegola<&O::getTipoDocumento, scriviTipoDocumento>(),
     .genere = TIPI,
     .isPresente = [] { return PS::tipiDocumentoAbilita; },
     .gruppo = T::ORDINE_TITLE_DOCUMENTI},
    {.nome = C::NUMERO,
     .etichetta = T::ORDINE_NUMERO_ORDINE,
     .valore = valore<&O::getNumeroOrdine, &O::setNumeroOrdine>(),
     .genere = G::INTERO},
    {.nome = u"suffisso",
     .etichetta = T::ORDINE_SUFFISSO,
     .valore = valore<&O::getAgente>(),
     .isPresente = conPreferenza<D::ORDINE_SUFFISSO_ABILITATO>},
    {.nome = C::DATA_ORDINE,
     .etichetta = T::ORDINE_DATA,
     .valore = valore<&O::getData, &O::setData>(),
     .genere = GIORNO},
    {.nome = C::DATA_FINE,
     .etichetta = T::ORDINE_DATA_FINE,
     .valore = valore<&O::getDataFine, &O::setDataFine>(),
     .genere = GIORNO,
     .isPresente = conPreferenza<D::ORDINE_DATA_FINE_ABILITATA>},
    {.nome = C::LISTINO,
     .etichetta = T::ORDINE_LISTINO,
     .valore = valore<&O::getListino, &O::setListino>(),
     .isPresente = [] { return PS::isListiniAbilitati && !PS::isListiniAbilitatiNascosti; }},
    {.nome = u"campo1",
     .etichetta = T::ORDINE_CAMPO1,
     .valore = valore<&O::getCampo1, &O::setCampo1>(),
     .genere = LIBERO<1>,
     .isPresente = isRichiesto<T::ORDINE_CAMPO1>},
    {.nome = u"campo2",
     .etichetta = T::ORDINE_CAMPO2,
     .valore = valore<&O::getCampo2, &O::setCampo2>(),
     .genere = LIBERO<2>,
     .isPresente = isRichiesto<T::ORDINE_CAMPO2>},
    {.nome = u"campo3",
     .etichetta = T::ORDINE_CAMPO3,
     .valore = valore<&O::getCampo3, &O::setCampo3>(),
     .genere = LIBERO<3>,
     .isPresente = isRichiesto<T::ORDINE_CAMPO3>},
    {.nome = u"campo4",
     .etichetta = T::ORDINE_CAMPO4,
     .valore = valore<&O::getCampo4, &O::setCampo4>(),
     .genere = LIBERO<4>,
     .isPresente = isRichiesto<T::ORDINE_CAMPO4>},
    {.nome = C::NOTA, .etichetta = T::ORDINE_NOTE, .valore = valore<&O::getNota, &O::setNota>(), .genere = G::NOTA},
    {.nome = u"inviamailcliente",
     .etichetta = T::ORDINI_INVIAMAILCLIENTE,
     .valore = valore<&O::isInviaMailCliente, &O::setInviaMailCliente>(),
     .genere = G::INTERRUTTORE,
     .nascondi = {D::EMAIL_IGNORA_CLIENTE}},
    {.nome = C::STEP_NUMERICO,
     .etichetta = T::ORDINE_STEP_NUMERICO,
     .genere = G::INTERRUTTORE,
     .isPresente = [] { return Preferenze::getPreferenzaUInt(D::ARTICOLI_STEP_NUMERICO_MANUALE) != 0; }},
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
