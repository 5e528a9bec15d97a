/*
 * Fills the static fields of PreferenzeStatiche from the stored settings. A table of rows is
 * included twice under different CAMPO macros, first to define the fields with their defaults,
 * then to read each one from the store. leggiCampi gathers the context of use, reads the table and
 * then runs one function per area, which corrects raw values or reads fields that the table does
 * not hold. The table has to come first: it overwrites every field it lists, so the corrections
 * start from fresh values and do not pile up when the settings are read again.
 */
#include "common/Ganci.h"
#include "common/HelperNumber.h"
#include "common/dispositivo/Properties.h"
#include "common/eccezioni/Tenta.h"
#include "common/preferenze/Preferenze.h"
#include "common/preferenze/PreferenzeStatiche.h"
#include "common/testi/MCatalogo.h"

using namespace Qt::StringLiterals;
using D = Definizioni;
using P = Preferenze;

/// The default of a field: its own, or that of its setting.
template<typename Tipo, typename Valore>
static Tipo predefinito(const Impostazione<Valore> &impostazione)
{
    return Tipo(impostazione.predefinito);
}

// Taken by rows that name a default. The key is ignored and accepted only so that the macro can
// pass on a row's arguments unchanged.
template<typename Tipo>
static Tipo predefinito(Chiave, const Tipo &valore)
{
    return valore;
}

// These definitions are initialised from top to bottom, so a default that names another field
// needs that field's row above its own. D:: lands on the first argument alone; a default that
// needs it must write it itself.
#define CAMPO(tipo, nome, ...) tipo PreferenzeStatiche::nome = predefinito<tipo>(D::__VA_ARGS__)
#include "common/preferenze/PreferenzeStaticheCampi.h"
#undef CAMPO

/// What the rules ask about besides the settings.
struct PreferenzeStatiche::Contesto
{
    bool titolare = false;
    bool agente = false; ///< the owner is an agent too
    bool cliente = false;
    bool applicazioneAttiva = false;
    QString tipoDocumento;

    // Every value is set before the call that may replace it. Where a lambda assigns nothing, the
    // context stays at Pubblico with no role, an inactive application and no document type.
    Contesto()
    {
        const Ganci &ganci = Ganci::get();
        ModalitaOperativa modalita = ModalitaOperativa::Pubblico;
        tenta([&] { modalita = ganci.modalita(); });
        titolare = modalita == ModalitaOperativa::Titolare;
        // The owner counts as an agent, so rules that ask for agente let Titolare through as well.
        agente = titolare || modalita == ModalitaOperativa::Agente;
        cliente = modalita == ModalitaOperativa::Cliente;
        tenta([&] { applicazioneAttiva = ganci.isApplicazioneAttiva(false); });
        tenta([&] { tipoDocumento = ganci.tipoDocumentoCorrente(); });
    }
};

// The field's type picks the overload. The reference binds to an exact match only, so a row of a
// type without its own leggi does not compile.
static void leggi(bool &campo, QStringView chiave, bool predefinito)
{
    campo = P::getPreferenzaBoolean(chiave, predefinito);
}

static void leggi(uint &campo, QStringView chiave, uint predefinito)
{
    campo = P::getPreferenzaUInt(chiave, predefinito);
}

static void leggi(int &campo, QStringView chiave, uint predefinito)
{
    campo = int(P::getPreferenzaUInt(chiave, predefinito));
}

static void leggi(double &campo, QStringView chiave, double predefinito)
{
    campo = P::getPreferenzaNumber(chiave, predefinito);
}

static void leggi(QString &campo, QStringView chiave, const QString &predefinito)
{
    campo = P::getPreferenzaString(chiave, predefinito);
}

// Any text counts, "0" included: this asks whether something is set, not whether it is on.
static bool haTesto(QStringView chiave)
{
    return !P::getPreferenzaString(chiave).isEmpty();
}

void PreferenzeStatiche::leggiTabella()
{
// On this pass a default that names another field takes the value just read, not the initial one,
// as long as that field's row stands above.
#define CAMPO(tipo, nome, ...) leggi(nome, D::PRIMO(__VA_ARGS__, ), predefinito<tipo>(D::__VA_ARGS__))
// Picks the key from a row with or without a default. The trailing comma in the call leaves
// something for the dots even when the key stands alone.
#define PRIMO(chiave, ...) chiave
#include "common/preferenze/PreferenzeStaticheCampi.h"
#undef CAMPO
}

void PreferenzeStatiche::leggiCampi()
{
    const Contesto contesto;
    tenta([] { isTablet = Properties::getInstance()->isTablet(); });
    leggiTabella();
    leggiPrezzi(contesto);
    leggiSconti(contesto);
    leggiCatalogo(contesto);
    leggiImmagini(contesto);
    leggiOrdini(contesto);
    leggiClienti(contesto);
    leggiTesti();
}

void PreferenzeStatiche::leggiPrezzi(const Contesto &contesto)
{
    aliquotaIvaDefault = P::getPreferenzaUInt(D::ALIQUOTA_IVA, uint(D::ALIQUOTA_IVA_DEFAULT));
    // Three cases: "1" hides prices, any other text shows them, and no text leaves
    // isNascondiPrezzo as it was.
    const QString nascosti = P::getPreferenzaString(D::PREZZI_NASCONDI_AVVIO);
    if (!nascosti.isEmpty())
        isNascondiPrezzo = nascosti == u"1";
    s_prezziNascostiDaImpostazione = !nascosti.isEmpty();
    if (contesto.cliente) {
        isPrezzoManualeDinamico = false;
        isPrezzoManualeProibito = true;
    }

    if (isListiniAbilitatiNascosti || isListiniBloccati)
        isListiniAbilitati = true;
    else if (!isListiniAbilitati && contesto.titolare)
        isListiniAbilitati = P::getPreferenzaBoolean(D::LISTINI_ABILITATI_TITOLARI);
    // Needs the settled isListiniAbilitati, so it has to follow the block above.
    if (contesto.cliente && isListiniAbilitati && !P::getPreferenzaBoolean(D::LISTINI_VISIBILI_CLIENTE))
        isListiniAbilitatiNascosti = true;
    isListiniProponiUltimoPrezzo = isListiniProponiUltimoPrezzo && isListiniAbilitati && contesto.agente;
    if (isListiniAbilitati) {
        isListiniQuantita = P::getPreferenzaBoolean(D::LISTINI_PREZZO_PER_QUANTITA);
        isListiniQuantitaNetto = !P::getPreferenzaBoolean(D::LISTINI_SCONTO_PER_QUANTITA);
        isListiniQuantitaVariante = P::getPreferenzaBoolean(D::LISTINI_PREZZO_PER_QUANTITA_VARIANTE);
        isListiniQuantitaGruppi = P::getPreferenzaBoolean(D::LISTINI_QUANTITA_GRUPPI);
    }
}

void PreferenzeStatiche::leggiSconti(const Contesto &contesto)
{
    if (isScontiCategorie)
        isScontiCategorieUnico = P::getPreferenzaBoolean(D::SCONTI_CATEGORIE_UNICO);
    if (contesto.cliente) {
        isScontoImporto = P::getPreferenzaBoolean(D::SCONTO_IMPORTO_CLIENTE);
        isScontoPercentuale = P::getPreferenzaBoolean(D::SCONTO_PERCENTUALE_CLIENTE);
        isScontoProibito = true;
        // Who orders for himself gives himself nothing.
        isArticoloOrdinabileScontoPercentuale = isScontiCategorieModificabili = isOmaggi = false;
    }
    // "A" and "B" are joined to "A,B"; an empty first list gives just "B", without a leading
    // comma.
    if (!scontiIncompatibiliCustom.isEmpty()) {
        if (!scontiIncompatibili.isEmpty())
            scontiIncompatibili += u',';
        scontiIncompatibili += scontiIncompatibiliCustom;
    }
}

void PreferenzeStatiche::leggiCatalogo(const Contesto &contesto)
{
    // Passes the current document type along with the key, so these four values belong to the type
    // that was current at this read.
    const auto perDocumento = [&contesto](QStringView chiave, bool predefinito) {
        return P::getPreferenzaBoolean(chiave, predefinito, false, contesto.tipoDocumento);
    };
    isOrdinaConfezioni = perDocumento(D::ORDINA_CONFEZIONI, true) && !isOrdinaMinimo;
    isVincolaQuantita = perDocumento(D::VINCOLA_QUANTITA_DISPONIBILE, false);
    isNascondiIndisponibili = perDocumento(D::ARTICOLI_NASCONDI_INDISPONIBILI, false);
    isFiltraInsegna = perDocumento(D::ARTICOLI_FILTRA_INSEGNA, false);

    isMostraDisponibilitaTitolare = isMostraDisponibilitaTitolare || isMostraDisponibilitaAgente;
    isDisponibilitaCodiceAgente = isDisponibilitaCodiceAgente && contesto.agente;

    if (const QString livelli = P::getPreferenzaString(D::CATEGORIE_ABILITATE_TITOLARE); !livelli.isEmpty())
        categorieAbilitate = HelperNumber::parseIntPositivo(livelli);
    // The cap holds for the table's count and for the text that replaces it, and
    // maxOrdinaCategorie gets the capped count as its default.
    categorieAbilitate = std::min(categorieAbilitate, uint(D::NUMERO_MASSIMO_CATEGORIE));
    maxOrdinaCategorie = P::getPreferenzaUInt(D::ARTICOLI_ORDINA_CATEGORIA_MAX, categorieAbilitate);
    const QString colori = P::getPreferenzaString(D::CATEGORIE_COLORI);
    // Splitting an empty text would give a list with one empty entry, hence the separate case.
    coloriCategorieArray = colori.isEmpty() ? QStringList() : colori.split(u';');
    isCategoriaDaArticolo = isCategoriaDaArticolo && !isMultiazienda;
    isImagedescriptorCategorie = isImagedescriptorCategorie || isOrdinaCategoria || isScontiCategorie;
    isCategorieGraficheOrizzontale =
        isCategorieGraficheOrizzontale
        || (isTablet && P::getPreferenzaBoolean(D::ARTICOLI_CATEGORIE_GRAFICHE_ORIZZONTALE_TABLET));

    isCampiLiberi = isCampiLiberi || articoliAvvisoCampo > 0;
    isArticoliCorrelatiCatalogo = haTesto(D::RICERCA_ESTENDI);
    isArticoliGruppoDaComponentiSempre = haTesto(D::ARTICOLI_GRUPPO_DA_COMPONENTI_SEMPRE);
    isOrdinaIgnoraOrdinamento = false;
    if (P::getPreferenzaBoolean(D::RICERCA_BARCODE_CONTINUO)) {
        isAggiungiDirettamenteCarrello = true;
        isArticoliFocusRicerca = true;
        isTestoEsciCarrello = false;
        isTestoEsciSempre = true;
    }

    const uint altezza = P::getPreferenzaUInt(D::VARIANTI_ALTEZZA);
    // 0 stands for no height and becomes NaN. Test for it with std::isnan, since NaN equals
    // nothing, itself included.
    altezzaVarianti = altezza == 0 ? std::numeric_limits<double>::quiet_NaN() : altezza;
    // A tablet uses the shared key, then 110. Other devices try their own key, then the shared
    // one, then 70. With only the shared key set, to 90, both get 90.
    larghezzaQuantitaAO =
        isTablet ? int(P::getPreferenzaUInt(D::ORDINA_ARTICOLI_LARGHEZZA_QUANTITA, 110))
                 : int(P::getPreferenzaUInt(D::ORDINA_ARTICOLI_LARGHEZZA_QUANTITA_CELL,
                                            P::getPreferenzaUInt(D::ORDINA_ARTICOLI_LARGHEZZA_QUANTITA, 70)));
}

void PreferenzeStatiche::leggiImmagini(const Contesto &contesto)
{
    // Written as a negation so that NaN, which fails both comparisons, is caught too.
    if (!(pdfMoltiplicatoreFoto >= 0 && pdfMoltiplicatoreFoto <= 100)) // no number, or photos that no memory holds
        pdfMoltiplicatoreFoto = 11.8;
    isImmaginiRemote = isImmaginiRemote || !contesto.applicazioneAttiva;
    const QString anteprime = P::getPreferenzaString(D::ANTEPRIME);
    // Without a setting this follows isImmaginiWorker. With one, only "1" turns it on, and only
    // while the application is active.
    isAnteprime = anteprime.isEmpty() ? isImmaginiWorker : anteprime == u"1" && contesto.applicazioneAttiva;

    // Emptied first, so that no address of an earlier read survives if the lambda assigns nothing.
    // A hook, where set, wins over the stored setting, and urlImmagini falls back on the result.
    urlBase = u""_s;
    tenta([] {
        const auto &gancio = Ganci::get().urlBase;
        urlBase = gancio ? gancio() : P::getPreferenzaString(D::URLBASE);
    });
    urlImmagini = P::getPreferenzaString(D::URL_IMMAGINI, urlBase);
    urlPatternXML = P::getPreferenzaString(D::URL_PATTERN_XML, D::URL_PATTERN_XML_DEFAULT);
}

void PreferenzeStatiche::leggiOrdini(const Contesto &contesto)
{
    if (contesto.cliente) {
        isApriSempreOrdine = P::getPreferenzaBoolean(D::ORDINE_APRI_SEMPRE_CLIENTE);
        isOrdineInviaDirettamente =
            isOrdineInviaDirettamente || P::getPreferenzaBoolean(D::INVIO_AUTOMATICO_SALVATAGGIO_CLIENTE);
        isOrdineInviatoBloccato = P::getPreferenzaBoolean(D::ORDINE_INVIATO_BLOCCATO_CLIENTE);
    }
    if (isClienteObbligato && contesto.agente)
        isApriSempreOrdine = false;
    if (isMultiazienda)
        isApriSempreOrdine = isSelezionaAzienda;
    tipiDocumentoAbilita = tipiDocumentoAbilita && contesto.agente;
    isProvvigioni = isProvvigioni && contesto.agente;
}

void PreferenzeStatiche::leggiClienti(const Contesto &contesto)
{
    isGiroVisite = isGiroVisite && contesto.agente;
    isGeolocalizzazione = isGeolocalizzazione && contesto.agente;
    isIncassi = isIncassi && !contesto.cliente;
    // Read after isIncassi has its final value: "1" is on, "0" is off, and anything else follows
    // isIncassi.
    const QString visite = P::getPreferenzaString(D::VISITE_VIEW_ABILITATO);
    isVisiteView = visite == u"1" || (visite != u"0" && isIncassi);
    if (contesto.cliente) {
        isEstrattiContoAbilitati =
            P::getPreferenzaBoolean(D::ESTRATTI_CONTO_ABILITATI_CLIENTE, isEstrattiContoAbilitati);
        isEstrattiContoInviabili =
            P::getPreferenzaBoolean(D::ESTRATTI_CONTO_INVIABILI_CLIENTE, isEstrattiContoInviabili);
        scontiPredefinitiCliente = u""_s; // for those whom agents enter
    }
}

void PreferenzeStatiche::leggiTesti()
{
    // Companies of the first days set the title under the product's own name.
    const QString titolo = P::getPreferenzaString(u"Orvesta Zelvo");
    // Carries the old title over to the present key. While the old key has text, that text is also
    // the title in use.
    if (!titolo.isEmpty())
        P::setPreferenzaString(D::TITOLO_HOME_VIEW, titolo);
    titoloHomeView =
        titolo.isEmpty() ? P::getPreferenzaString(D::TITOLO_HOME_VIEW, M::m(MCatalogo::HOME_TITLE)) : titolo;
    isBarraContatti = haTesto(D::CONTATTO1);
    unitaMisuraDefault = M::m(MCatalogo::UNITA_SIGLA);
    descrizioneDisponibileSi = M::m(MCatalogo::DISPONIBILE_SI);
    descrizioneDisponibileNo = M::m(MCatalogo::DISPONIBILE_NO);

    // One key read twice with different defaults. If it is set, comune and elenco are equal; if
    // not, picture and product start from one text, list and plain text from the other.
    const QString comune = P::getPreferenzaString(D::DESCRIZIONE_CATALOGO1, D::DESCRIZIONE_CATALOGO1_DEFAULT);
    const QString elenco = P::getPreferenzaString(D::DESCRIZIONE_CATALOGO1, D::DESCRIZIONE_CATALOGO1_ELENCO_DEFAULT);
    descrizioneImmagine = P::getPreferenzaString(D::DESCRIZIONE_CATALOGO1IMMAGINE, comune);
    descrizioneProduct1 = P::getPreferenzaString(D::DESCRIZIONE_PRODUCT1, comune);
    descrizioneElenco = P::getPreferenzaString(D::DESCRIZIONE_CATALOGO1ELENCO, elenco);
    descrizioneTesto = P::getPreferenzaString(D::DESCRIZIONE_CATALOGO1TESTO, elenco);
}
