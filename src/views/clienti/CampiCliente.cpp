#include "views/clienti/CampiCliente.h"

#include "common/NumeroDigitato.h"
#include "common/preferenze/Preferenze.h"
#include "common/preferenze/PreferenzeStatiche.h"
#include "common/testi/MCatalogo.h"
#include "control/account/Modalita.h"
#include "control/ciclo/FunzioniNative.h"
#include "control/clienti/Clienti.h"
#include "control/prezzi/HelperSconto.h"
#include "objects/clienti/Soggetto.h"
#include "objects/ordini/TipoPagamento.h"
#include "themes/AppAssets.h"
#include "views/prodotto/Digitazione.h"

using namespace Qt::StringLiterals;
using A = AppAssets;
using D = Definizioni;
using G = GenereCampo;
using S = Soggetto;
using T = MCatalogo;

namespace {
QString getCapoverso(const QString &testo)
{
    return QString(testo).replace("\r\n"_L1, " "_L1).replace(u'\n', u' ').replace(u'\r', u' ');
}
/// It wraps over several lines, and is kept without line breaks.
constexpr GenereCampo NOTA{.mostra = getCapoverso, .interpreta = getCapoverso, .pagina = u"RigaNota", .isLargo = true};
/// The percentages, without the letters that tell where they come from.
constexpr GenereCampo SCONTI{
    .mostra = [](const QString &valore) { return HelperSconto::rappresenta(valore, HelperSconto::TIPO_EXPORT); },
    .interpreta = &HelperSconto::parse,
    .isFrainteso = [](const QString &testo) { return !Digitazione::isSconto(testo); },
    .tastiera = Qt::ImhPreferNumbers, // a touch selects the "0" of who has none: a 5 beside it would be 50
};
/// "30 days" would be 0, and nobody visits the customer again.
constexpr GenereCampo GIORNI{
    .interpreta = [](const QString &testo) { return G::INTERO.interpreta(testo); },
    .isFrainteso =
        [](const QString &testo) { return NumeroDigitato::isFrainteso(testo, 0) || G::INTERO.isFrainteso(testo); },
    .tastiera = Qt::ImhFormattedNumbersOnly,
};
/// The description of a payment type; a payment that is none stands for itself.
constexpr GenereCampo PAGAMENTI{.mostra = [](const QString &valore) {
    const std::shared_ptr<TipoPagamento> tipo = TipoPagamento::getTipoPagamento(valore);
    return tipo ? tipo->getDescrizione() : valore;
}};

bool isNonPubblico()
{
    return !Modalita::isModalitaPubblico();
}

/// The company names the free fields that it uses.
template<const auto &etichetta>
bool isNominato()
{
    return M::m(etichetta) != etichetta.toString();
}

constexpr VoceModulo SCHEDA[] = {
    voce(u"codice", T::CLIENTI_CODICE, valore<&S::getCodice>(),
         {.nascondi = {D::CLIENTE_NASCONDI_, u"codice", true},
          .conSpazio = true,
          .gruppo = T::CLIENTE_GRUPPO_ANAGRAFICA}),
    voce(CampiCliente::DENOMINAZIONE, T::CLIENTI_DENOMINAZIONE, valore<&S::getDenominazione, &S::setDenominazione>(),
         {.isLargo = true}),
    voce(u"agente", T::CLIENTI_AGENTE, valore<&S::getAgente>(),
         {.isPresente =
              [] {
                  return Modalita::isModalitaTitolare() && Preferenze::getPreferenzaBoolean(D::CLIENTE_AGENTE_VISIBILE);
              },
          .conSpazio = true}),
    voce(u"partitaiva", T::CLIENTI_PARTITAIVA, valore<&S::getPartitaIva, &S::setPartitaIva>(), {.genere = G::CODICE}),
    voce(u"codicefiscale", T::CLIENTI_CODICEFISCALE, valore<&S::getCodiceFiscale, &S::setCodiceFiscale>(),
         {.genere = G::CODICE}),

    voce(u"indirizzo", T::CLIENTI_INDIRIZZO, valore<&S::getIndirizzo, &S::setIndirizzo>(),
         {.isLargo = true, .gruppo = T::CLIENTE_GRUPPO_SEDE}),
    voce(u"comune", T::CLIENTI_COMUNE, valore<&S::getComune, &S::setComune>(),
         {.tabella = {{D::TABELLE_GENERICHE_COMUNE}, S::XML_COMUNE, T::CLIENTI_COMUNE, true}}),
    voce(u"cap", T::CLIENTI_CAP, valore<&S::getCap, &S::setCap>(), {.genere = G::CODICE, .isCorto = true}),
    voce(u"provincia", T::CLIENTI_PROVINCIA, valore<&S::getProvincia, &S::setProvincia>(),
         {.lunghezza = {D::CLIENTE_LUNGHEZZA_, u"provincia"},
          .tabella = {{D::TABELLE_GENERICHE_PROVINCIA, u"", true}, S::XML_PROVINCIA, T::CLIENTE_SELEZIONA_PROVINCIA},
          .isCorto = true}),
    voce(u"nazione", T::CLIENTI_NAZIONE, valore<&S::getNazione, &S::setNazione>(),
         {.lunghezza = {D::CLIENTE_LUNGHEZZA_, u"nazione"},
          .tabella = {{D::TABELLE_GENERICHE_NAZIONE, u"", true}, S::XML_NAZIONE, T::CLIENTI_NAZIONE}}),

    voce(u"telefono", T::CLIENTI_TELEFONO, valore<&S::getTelefono, &S::setTelefono>(),
         {.genere = G::TELEFONO, .azione = {A::TEL, &FunzioniNative::telefona}, .gruppo = T::CLIENTE_GRUPPO_CONTATTI}),
    voce(u"cellulare", T::CLIENTI_CELLULARE, valore<&S::getCellulare, &S::setCellulare>(),
         {.genere = G::TELEFONO, .azione = {A::TEL, &FunzioniNative::telefona}}),
    voce(u"email", T::CLIENTI_MAIL, valore<&S::getEmail, &S::setEmail>(),
         {.genere = G::EMAIL, .azione = {A::MAIL, &FunzioniNative::email}}),
    voce(u"fax", T::CLIENTI_FAX, valore<&S::getFax, &S::setFax>(),
         {.genere = G::TELEFONO, .nascondi = {D::CLIENTE_NASCONDI_, u"fax"}}),

    voce(u"pec", T::PEC, valore<&S::getPec, &S::setPec>(),
         {.genere = G::EMAIL,
          .isPresente = isNonPubblico,
          .nascondi = {D::CLIENTE_NASCONDI_, u"pec"},
          .tabella = {{D::TABELLE_GENERICHE_PEC}, S::XML_PEC, T::PEC},
          .gruppo = T::CLIENTE_GRUPPO_FATTURAZIONE}),
    voce(u"codicefattura", T::CLIENTI_CODICE_FATTURA, valore<&S::getCodiceFattura, &S::setCodiceFattura>()),
    voce(CampiCliente::PAGAMENTO, T::CLIENTI_PAGAMENTO, valore<&S::getPagamento, &S::setPagamento>(),
         {.genere = PAGAMENTI,
          .isPresente = isNonPubblico,
          .nascondi = {D::CLIENTE_NASCONDI_, u"pagamento"},
          .disabilita = {D::CLIENTE_DISABILITA_, T::CLIENTI_PAGAMENTO}}),
    voce(CampiCliente::LISTINO, T::LISTINO, valore<&S::getListino, &S::setListino>(),
         {.isPresente = [] { return PreferenzeStatiche::isListiniAbilitati && Modalita::isModalitaAgente(); }}),
    voce(CampiCliente::SCONTO, T::CLIENTI_SCONTO_PREDEFINITO, valore<&S::getSconti, &S::setSconti>(),
         {.genere = SCONTI,
          .isPresente = isNonPubblico,
          .nascondi = {D::CLIENTE_NASCONDI_, u"sconto"},
          .azione = {A::SCONTO}}),
    voce(CampiCliente::FIDO, T::CLIENTI_FIDOMAX, valore<&S::getFidomax, &S::setFidomax>(),
         {.genere = G::TOTALE,
          .isPresente =
              [] { return Modalita::isModalitaAgente() && Preferenze::getPreferenzaBoolean(D::FIDO_ABILITATO); }}),
    voce(u"banca", T::CLIENTI_BANCA, valore<&S::getBanca, &S::setBanca>(),
         {.nascondi = {D::CLIENTE_NASCONDI_, u"banca"}}),
    voce(u"iban", T::CLIENTI_IBAN, valore<&S::getIban, &S::setIban>(), {.nascondi = {D::CLIENTE_NASCONDI_, u"iban"}}),

    voce(u"chiusura", T::CLIENTI_GIORNO_CHIUSURA, valore<&S::getChiusura, &S::setChiusura>(),
         {.nascondi = {D::CLIENTE_NASCONDI_, u"chiusura"},
          .posizione = {D::CLIENTE_RIPOSIZIONA_, u"chiusura"},
          .conSpazio = true,
          .gruppo = T::CLIENTE_GRUPPO_ALTRO}),
    voce(u"campo1", T::CLIENTE_CAMPO1, valore<&S::getCampo1, &S::setCampo1>(),
         {.isPresente = isNominato<T::CLIENTE_CAMPO1>,
          .posizione = {D::CLIENTE_RIPOSIZIONA_, u"campo1"},
          .conSpazio = true,
          .tabella = {{D::TABELLE_GENERICHE_CAMPO1}, S::XML_CAMPO1, T::CLIENTE_CAMPO1}}),
    voce(u"campo2", T::CLIENTE_CAMPO2, valore<&S::getCampo2, &S::setCampo2>(),
         {.isPresente = isNominato<T::CLIENTE_CAMPO2>,
          .posizione = {D::CLIENTE_RIPOSIZIONA_, u"campo2"},
          .conSpazio = true,
          .tabella = {{D::TABELLE_GENERICHE_CAMPO2}, S::XML_CAMPO2, T::CLIENTE_CAMPO2}}),
    voce(u"campo3", T::CLIENTE_CAMPO3, valore<&S::getCampo3, &S::setCampo3>(),
         {.isPresente = isNominato<T::CLIENTE_CAMPO3>,
          .posizione = {D::CLIENTE_RIPOSIZIONA_, u"campo3"},
          .tabella = {{D::TABELLE_GENERICHE_CAMPO3}, S::XML_CAMPO3, T::CLIENTE_CAMPO3}}),
    voce(u"note", T::CLIENTI_NOTE, valore<&S::getNote, &S::setNote>(),
         {.genere = NOTA,
          .isPresente = [] { return !Modalita::isModalitaCliente(); },
          .nascondi = {D::CLIENTE_NASCONDI_, u"note"}}),
};

QString getNotaVisita(const DBObject &cliente)
{
    return Clienti::getNotaVisita(static_cast<const Soggetto &>(cliente));
}

constexpr VoceModulo VISITE[] = {
    voce(u"datavisita", T::CLIENTE_PROSSIMA_VISITA, valore<&S::getDataVisita, &S::setDataVisita>(),
         {.genere = G::DATA_ORA, .gruppo = T::CLIENTE_GIRO_VISITE}),
    voce(u"intervallo", T::CLIENTE_INTERVALLO_VISITE, valore<&S::getIntervalloVisita, &S::setIntervalloVisita>(),
         {.genere = GIORNI}),
    voce(u"notifica", T::CLIENTE_NOTIFICA, valore<&S::getDataNotifica>(), {.genere = G::DATA_ORA}),
    voce(u"notavisita", T::CLIENTE_NOTA, {getNotaVisita}, {.genere = G::NOTA}),
    voce(u"gruppo", T::CLIENTE_GRUPPO, valore<&S::getGruppo, &S::setGruppo>(),
         {.isPresente = [] { return Preferenze::getPreferenzaBoolean(D::CLIENTI_GRUPPO_MODIFICABILE); },
          .tabella = {{D::TABELLE_GENERICHE_GRUPPO}, S::XML_GRUPPO, T::CLIENTE_GRUPPO}}),
};
} // namespace

std::span<const VoceModulo> CampiCliente::getScheda()
{
    return SCHEDA;
}

std::span<const VoceModulo> CampiCliente::getVisite()
{
    return VISITE;
}
