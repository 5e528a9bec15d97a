/*
 * Holds texts that mix fixed words with tags, where a tag such as [desc] gives way to a value of
 * the record being shown. A tag may carry options after a semicolon: regexs is the pattern to look
 * for, regexr what takes its place, and regexend closes them. The record decides what a code
 * stands for, so a text can't move freely between the groups: [codf] goes with the article's
 * description in DESCRIZIONE_ORDINATO1_DEFAULT, but with the CODICEFISCALE tag in
 * DESCRIZIONE_PDF_CLI4_DEFAULT. No entry refers to another, so their order has no meaning.
 */
#pragma once

#include "common/preferenze/Chiave.h"

/// The description templates that count while a company has set none: a text with tags in square brackets, rendered for
/// one record. Each bears the name of the key that it stands in for; the two others name a second default of their key.
class DefinizioniModelli
{
public:
    // For the catalogue tiles and the product screen: a grid item
    CHIAVE_COME(DESCRIZIONE_CATALOGO1_DEFAULT, "[desc]");
    CHIAVE_COME(DESCRIZIONE_CATALOGO1_ELENCO_DEFAULT, "[code]: [desc]");
    CHIAVE_COME(DESCRIZIONE_CATALOGO1SCHEDA_DEFAULT, "[desc]");
    CHIAVE_COME(DESCRIZIONE_CATALOGO1CODICE_DEFAULT, "[m_IMAGE_DESCRIPTOR_CODICE]: [code]");
    CHIAVE_COME(DESCRIZIONE_CATALOGO1PREZZO_DEFAULT, "[pric]");
    // One space, not an empty text: nothing visible is shown, yet the template has a length of
    // one.
    CHIAVE_COME(DESCRIZIONE_CATALOGO2_DEFAULT, " ");
    // No separator stands between the two tags, so a gap between them has to come from the values.
    CHIAVE_COME(DESCRIZIONE_CATALOGO2ORDINE_DEFAULT, "[qtyo][avas]");
    CHIAVE_COME(DESCRIZIONE_CATALOGO3SCHEDA_DEFAULT, "[not2]");
    CHIAVE_COME(DESCRIZIONE_ZOOM1_DEFAULT, "[code]: [desc]");
    CHIAVE_COME(DESCRIZIONE_ZOOM1INORDINE_DEFAULT, "[prir][curr] - [code] [desc]");
    CHIAVE_COME(DESCRIZIONE_ZOOM2_DEFAULT, "[avai]");
    CHIAVE_COME(DESCRIZIONE_ZOOM2INORDINE_DEFAULT, "[qtyo][avas]");
    CHIAVE_COME(DESCRIZIONE_CORRELATO_TESTO_DEFAULT, "[desc]");
    CHIAVE_COME(DESCRIZIONE_DISPONIBILITA_DEFAULT, "[avai]");
    CHIAVE_COME(DESCRIZIONE_DISPONIBILITA_STIMATA_DEFAULT, "[avar] ([m_ORDINA_ARTICOLO_DISPONIBILITA_STIMATA] [avai])");
    CHIAVE_COME(DESCRIZIONE_DETTAGLI_DEFAULT, "[note]");
    CHIAVE_COME(DESCRIZIONE_PREZZO_MANUALE_DEFAULT, "[aops] [aopp]");
    CHIAVE_COME(DESCRIZIONE_TAGLIECOLORI_DEFAULT, "[code] [m_POPUP_TAGLIE_COLORI_TITLE]");
    // Blanks a quantity of zero: the pattern takes 0, 0,0 and 0,00 and puts one space in their
    // place. The anchors ^ and $ hold it to the whole value, so 10 and 0,50 stay as they are;
    // without them the zero in 10 would match too.
    CHIAVE_COME(DESCRIZIONE_QUANTITA_TASTIERA_DEFAULT, "[qtyo;regexs=^0(,(0+))?$;regexr= ;regexend]");

    // For the order-article screen: an orderable unit
    CHIAVE_COME(DESCRIZIONE_LABELAO_DEFAULT, "[codf][vars] [prel][curr]/[unit] [conf]");
    CHIAVE_COME(DESCRIZIONE_QUANTITAAO_DEFAULT, "[qtyo]");
    CHIAVE_COME(DESCRIZIONE_OMAGGIOAO_DEFAULT, "[omag]");
    CHIAVE_COME(DESCRIZIONE_LABELOMAGGIAO_DEFAULT, "[m_ORDINA_ARTICOLO_DI_CUI_OMAGGIO]");
    CHIAVE_COME(DESCRIZIONE_ORDINATOTAGLIECOLORI_DEFAULT, "[qtyo]");
    CHIAVE_COME(DESCRIZIONE_ORDINAARTICOLO_CODICE_DEFAULT, "[cods]");

    // For price lists and past sales: their own rows
    CHIAVE_COME(DESCRIZIONE_LISTINO_DEFAULT, "[desc]: [prir] [curr]");
    CHIAVE_COME(DESCRIZIONE_STORICO_ARTICOLO_DEFAULT, "[data] doc [nume], [curr][pric], sc. [scos], [qtyo] [unit]");

    // For customers and the map: a customer or branch
    CHIAVE_COME(DESCRIZIONE_CLIENTE_DEFAULT, "[deno]");
    CHIAVE_COME(DESCRIZIONE_CLIENTE_ORDINA_CITTA_DEFAULT, "[citt] - [deno]");
    CHIAVE_COME(DESCRIZIONE_CLIENTE_ORDINA_CAP_DEFAULT, "[cap] - [deno]");
    CHIAVE_COME(DESCRIZIONE_CLIENTE_ORDINA_FATTURATO_DEFAULT, "[deno] ([m_CLIENTI_FATTURATO_PREFISSO] [fatt])");
    CHIAVE_COME(DESCRIZIONE_CLIENTE2_DEFAULT, "[indi] - [citt]");
    CHIAVE_COME(DESCRIZIONE_SOGGETTO_POPUP_DEFAULT, "[deno]");
    // [denv] touches [indi], so a separator has to be part of its value. In return, a record with
    // an empty [denv] starts with [indi] and has no stray gap.
    CHIAVE_COME(DESCRIZIONE_SEDE_DEFAULT, "[denv][indi] - [citt]");
    CHIAVE_COME(DESCRIZIONE_MAPPA_TITOLO_DEFAULT, "[deno]");
    CHIAVE_COME(DESCRIZIONE_MAPPA_CORPO_DEFAULT, "[indi] - [citt], E/C: [sosc], Ultima visita: [ulto]");

    // For orders and their sending: an order; "ORDINATO": an order line
    CHIAVE_COME(DESCRIZIONE_ORDINI_DEFAULT, "[stap] [type] [numo], [cust] [azie]");
    // Adds two values just when they are there: (.+) needs at least one character, so an empty
    // [sta3] adds no hyphen and an empty [st3t] no round brackets. A [sta3] of B gives -B. The
    // literal is cut inside the [st3t] tag; the compiler joins the halves with nothing in between,
    // so a space added at the cut would end up in the tag.
    CHIAVE_COME(DESCRIZIONE_ORDINI_STATO3_DEFAULT, "[stat][sta3;regexs=(.+);regexr=-$1;regexend][st3t;regexs=(.+);"
                                                   "regexr= ($1);regexend] - [type] [numo] del [data], [cust] [azie]");
    CHIAVE_COME(DESCRIZIONE_INVIARE_ORDINE_DEFAULT, "[type] [numo]/[cagc] [m_ORDINEPDF_DEL] [data]");
    // C++ needs each backslash doubled; the pattern itself reads (\d+)(,)?(\d*). From 25,5 it
    // takes 25 as $1 and 5 as $3, which gives (25,5%). The comma in the result is written out in
    // the replacement, not taken from $2.
    CHIAVE_COME(DESCRIZIONE_MARGINE_DEFAULT, "[marg] [marp;regexs=(\\d+)(,)?(\\d*);regexr=($1,$3%);regexm=1;regexend]");
    CHIAVE_COME(DESCRIZIONE_TORNA_ORDINE_NO_PARZIALE_DEFAULT, "[m_ORDINI_TORNA_ORDINE]");
    CHIAVE_COME(DESCRIZIONE_ORDINATO1_DEFAULT, "[codf] [desc]");
    CHIAVE_COME(DESCRIZIONE_ORDINATO2_DEFAULT, "[qtyo], [priu][curr]/[unit], Tot: [prit][curr]");

    // For the order PDF: the order, its customer, its branch or a line
    CHIAVE_COME(DESCRIZIONE_PDF_NUMERO_DEFAULT, "[numo] [m_ORDINEPDF_DEL] [data]");
    // The space and the round brackets belong to the replacement, so an empty [agee] leaves [agen]
    // alone.
    CHIAVE_COME(DESCRIZIONE_PDF_AGENTE_DEFAULT, "[agen][agee;regexs=(.+);regexr= ($1);regexend]");
    CHIAVE_COME(DESCRIZIONE_PDF_AGENTE_B2B_DEFAULT, "[cags]");
    CHIAVE_COME(DESCRIZIONE_PDF_CLI1_DEFAULT, "[m_ORDINEPDF_CLIENTE] [codp]: [deno]");
    CHIAVE_COME(DESCRIZIONE_PDF_CLI2_DEFAULT, "[indi]");
    CHIAVE_COME(DESCRIZIONE_PDF_CLI3_DEFAULT, "[citc]");
    // The colons and hyphens are fixed text outside the tags, with no pattern to drop them, so
    // they stay when a value is empty.
    CHIAVE_COME(DESCRIZIONE_PDF_CLI4_DEFAULT,
                "[m_ORDINEPDF_CODICEFISCALE]: [codf] - [m_ORDINEPDF_PIVA]: [piva] - [m_ORDINEPDF_CELL]: [cell]");
    CHIAVE_COME(DESCRIZIONE_PDF_CLI5_DEFAULT,
                "[m_ORDINEPDF_TELEFONO]: [tel] - [m_ORDINEPDF_FAX]: [fax] - [m_ORDINEPDF_EMAIL]: [emai]");
    CHIAVE_COME(DESCRIZIONE_PDF_CLI6_DEFAULT, "[m_ORDINEPDF_CODICEFATTURA]: [cfel] - [m_ORDINEPDF_PEC]: [pec]");
    CHIAVE_COME(DESCRIZIONE_PDF_DEN1_DEFAULT, "[m_ORDINEPDF_DESTINAZIONE] [deno]");
    CHIAVE_COME(DESCRIZIONE_PDF_DEN2_DEFAULT, "[indi]");
    CHIAVE_COME(DESCRIZIONE_PDF_DEN3_DEFAULT, "[citc]");
    CHIAVE_COME(DESCRIZIONE_PDF_CODICE_DEFAULT, "[codf]");
    CHIAVE_COME(DESCRIZIONE_PDF_DESCRIZIONE_DEFAULT, "[desc]");
    CHIAVE_COME(DESCRIZIONE_PDF_NOTA_DEFAULT, "[note]");

    // For export files: an order
    CHIAVE_COME(DESCRIZIONE_FATTURAPA_NOMEFILE_DEFAULT, "[dtsr]-[cagf]-[numo].xml");
    CHIAVE_COME(DESCRIZIONE_FATTURAPA_MODELLO_DEFAULT, "[typc]");
    // Five values at fixed places. An empty one leaves two slashes in a row, and the others keep
    // their position.
    CHIAVE_COME(DESCRIZIONE_ID_DOCUMENTO_DEFAULT, "[typc]/[numa]/[numn]/[modb]/[cagc]");

    // For open items and commissions: the item
    CHIAVE_COME(DESCRIZIONE_SOSPESO_DATA_DEFAULT, "[datt]");
    CHIAVE_COME(DESCRIZIONE_SOSPESO_DARE_DEFAULT, "[curr] [dare]");
    CHIAVE_COME(DESCRIZIONE_SOSPESO_AVERE_DEFAULT, "[curr] [aver]");
    CHIAVE_COME(DESCRIZIONE_SOSPESO_SALDO_DEFAULT, "[curr] [sald]");
    CHIAVE_COME(DESCRIZIONE_SOSPESO_RIFERIMENTO_DEFAULT, "[desc] ([datn])");
    CHIAVE_COME(DESCRIZIONE_PROVVIGIONE1_DEFAULT, "[desc] ([curr] [totd])");
    CHIAVE_COME(DESCRIZIONE_PROVVIGIONE2_DEFAULT, "[dare] su imponibile [impo]");
    CHIAVE_COME(DESCRIZIONE_PROVVIGIONE3_DEFAULT, "[deno]");
    CHIAVE_COME(DESCRIZIONE_PROVVIGIONEIMPORTO_DEFAULT, "[curr] [prom]");
    // [dare] and [aver] also serve the open items above, but here they follow the words Totale and
    // maturate.
    CHIAVE_COME(DESCRIZIONE_PROVVIGIONETOTALE_DEFAULT,
                "Totale: [curr] [dare], maturate: [curr] [aver], documenti: [curr] [totd]");

    // For visits: the visit
    CHIAVE_COME(DESCRIZIONE_VISITA_DEFAULT, "[type] [data] [accv] [sogd] [sedd]");
    // In DESCRIZIONE_VISITA_DEFAULT a space stands before [sedd] in any case; here it comes with
    // the replacement. A visit with an empty [sedd] so ends right after [sogd], while a value of
    // Roma adds a space and (Roma).
    CHIAVE_COME(DESCRIZIONE_INVIARE_VISITA_DEFAULT,
                "[type] [m_ORDINEPDF_DEL] [data] [accv] [sogd][sedd;regexs=^(.+)$;regexr= ($1);regexend]");
    CHIAVE_COME(DESCRIZIONE_VISITA_DATA_DEFAULT, "[data]");
    CHIAVE_COME(DESCRIZIONE_VISITA_GRUPPO_DEFAULT, "[sogd] [sedd] [note]");
    CHIAVE_COME(DESCRIZIONE_VISITA_IMPORTO_DEFAULT, "[accv]");
};
