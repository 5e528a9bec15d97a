/*
 * Gives compile-time constants only: nothing here reads or writes a setting. The class builds on
 * DefinizioniCodici, so that a code can serve as a default by its bare name. Some entries belong
 * to one feature and are best changed with an eye on each other, such as the flag
 * AVVISO_SYNC_VECCHIA_DEFAULT and the two times that go with it.
 */
#pragma once

#include "common/preferenze/DefinizioniCodici.h"

/// Defaults of settings that have a name of their own, after their key's. The key tables refer to them, and hold all
/// other defaults themselves.
class DefinizioniPredefiniti : public DefinizioniCodici
{
public:
    // Flags that start on
    static constexpr bool AGENTE_CIFRA_CODICE_DEFAULT = true;
    static constexpr bool ARTICOLI_PULSANTE_RESET_DEFAULT = true;
    static constexpr bool CORRELATI_ABILITATI_DEFAULT = true;
    static constexpr bool DETTAGLI_SCHEDA_DEFAULT = true;
    // FIRMA_OBBLIGATORIA_DEFAULT starts off, so by default a signature is possible but not
    // demanded.
    static constexpr bool FIRMA_ABILITATA_DEFAULT = true;
    static constexpr bool IMMAGINI_AGGIUNTIVE_ANTEPRIMA_DEFAULT = true;
    static constexpr bool IMMAGINI_WORKER_DEFAULT = true;
    static constexpr bool INVIOVIEW2_DEFAULT = true;
    static constexpr bool INVIO_IGNORA_ERRORE_MAIL_DEFAULT = true;
    static constexpr bool NASCONDI_ACTIONBARS_DEFAULT = true;
    static constexpr bool ORDINE_APRI_POPUP_CLIENTI_DEFAULT = true;
    static constexpr bool ORDINE_INVIATO_BLOCCATO_DEFAULT = true;
    static constexpr bool ORDINI_CONDIVIDI_DEFAULT = true;
    static constexpr bool PAN_ABILITATO_DEFAULT = true;
    // The three line settings start on although RAPPORTI_ABILITATO_DEFAULT is off: they are the
    // look that applies once the reports are switched on.
    static constexpr bool RAPPORTI_LINEA_DEFAULT = true;
    static constexpr bool RAPPORTI_LINEE_ORIZZONTALI_DEFAULT = true;
    static constexpr bool RAPPORTI_LINEE_VERTICALI_DEFAULT = true;
    static constexpr bool RICERCA_AUTOMATICA_SEARCH_INPUT_DEFAULT = true;
    // This and the percentage below both start on, so the two forms of discount are not
    // alternatives.
    static constexpr bool SCONTO_IMPORTO_DEFAULT = true;
    static constexpr bool SCONTO_PERCENTUALE_DEFAULT = true;
    static constexpr bool STORICO_ARTICOLO_ABILITATO_DEFAULT = true;
    static constexpr bool USA_DISSOLVENZA_FADE_DEFAULT = true;
    static constexpr bool USA_IMMAGINI_AGGIUNTIVE_DEFAULT = true;
    static constexpr bool USA_SFUMATURA_ARTICOLI_DEFAULT = true;

    // Flags that start off
    static constexpr bool APP_NOSTRA_DEFAULT = false;
    static constexpr bool ARTICOLI_CATEGORIE_GRAFICHE_ABILITATE_DEFAULT = false;
    static constexpr bool ARTICOLI_INVIA_SCHEDA_DEFAULT = false;
    static constexpr bool ARTICOLI_LIMITA_VELOCITA_SCORRIMENTO_DEFAULT = false;
    static constexpr bool AVVISO_SYNC_VECCHIA_DEFAULT = false;
    static constexpr bool CATEGORIA_1_DA_ARTICOLO_DEFAULT = false;
    static constexpr bool CATEGORIE_BLOCCATE_DEFAULT = false;
    static constexpr bool ESTRATTI_CONTO_ABILITATI_DEFAULT = false;
    static constexpr bool FIRMA_OBBLIGATORIA_DEFAULT = false;
    static constexpr bool GIRO_VISITE_ABILITATO_DEFAULT = false;
    static constexpr bool IS_FIRSTRUN_DEFAULT = false;
    static constexpr bool IS_LOGOUT_POSSIBILE_DEFAULT = false;
    static constexpr bool ORDINA_ARTICOLI_PREZZO_ZERO_DEFAULT = false;
    static constexpr bool ORDINA_INTERA_CATEGORIA_2_DEFAULT = false;
    static constexpr bool ORDINE_SECONDA_FIRMA_DEFAULT = false;
    static constexpr bool ORDINE_VIEW_IMMAGINE_DEFAULT = false;
    static constexpr bool RAPPORTI_ABILITATO_DEFAULT = false;
    static constexpr bool RAPPORTI_PALLINO_DEFAULT = false;
    static constexpr bool RESET_CATEGORIE_DEFAULT = false;
    static constexpr bool SEDI_ABILITATE_DEFAULT = false;
    static constexpr bool SELEZIONA_PRIMA_CATEGORIA_DEFAULT = false;
    static constexpr bool SYNC_STORICO_ABILITATO_DEFAULT = false;
    static constexpr bool TAGLIE_COLORI_ALLINEAMENTO_SINISTRA_DEFAULT = false;
    static constexpr bool TAGLIE_COLORI_COPIA_INCOLLA_ABILITATO = false; // of TAGLIE_COLORI_COPIA_INCOLLA
    static constexpr bool TRE_COLONNE_DEFAULT = false;

    // Times in milliseconds
    static constexpr int AUTENTICAZIONE_OGNI_DEFAULT = 1000 * 60 * 60;
    // Three days, 259,200,000 ms. The product is worked out from the left, so the u on the first
    // factor makes all of it unsigned. A uint holds about 49 days in milliseconds, an int about
    // 24.
    static constexpr uint AVVISO_SYNC_VECCHIA_TIMEOUT_DEFAULT = 1000u * 60 * 60 * 24 * 3;
    // Four hours, 14,400,000 ms.
    static constexpr uint AVVISO_SYNC_VECCHIA_DISTANZA_AVVISI_DEFAULT = 1000u * 60 * 60 * 4;

    // Colours
    static constexpr uint COLORE_SFONDO_DEFAULT = 0xFFFFFF;
    // Red 0, green 168, blue 255. The top byte, where Qt's QRgb keeps the alpha value, is zero in
    // these colours.
    static constexpr uint COLORE_TESTO_ITEM_RENDERER_DEFAULT = 0x00A8FF;
    static constexpr uint COLORE_TESTO_ITEM_RENDERER_ORDINATI_DEFAULT = 0x06FF00;

    // Other numbers
    static constexpr double ALIQUOTA_IVA_DEFAULT = 22;
    static constexpr int ARTICOLI_LIMITE_VELOCITA_MASSIMA_DEFAULT = 7;
    static constexpr int DIMENSIONE_TESTO_DEFAULT = DIMENSIONE_TESTO_TRE;
    // A fraction, hence a double: on a screen 1000 wide the picture gets 600. The two sizes below
    // are whole numbers and no such share.
    static constexpr double PRODUCT_VIEW_DIMENSIONE_IMMAGINE_DEFAULT = 0.6; // of the screen's width
    static constexpr int PRODUCT_VIEW_DIMENSIONE_IMMAGINE_AGGIUNTIVA_DEFAULT = 60;
    static constexpr int PRODUCT_VIEW_DIMENSIONE_CORRELATO_DEFAULT = 130;
    // A divisor: a width of 1200 gives a height of 1200 / 1.5 = 800, and a greater value makes the
    // chart lower.
    static constexpr double RIDUZIONE_ALTEZZA_GRAFICO_DEFAULT = 1.5; // the screen's width by the chart's height

    // Texts
    CHIAVE_COME(AUTENTICAZIONE_FILE_DEFAULT, "auth.xml");
    CHIAVE_COME(DESCRIZIONE_CONFEZIONE_DEFAULT, "CF");
    CHIAVE_COME(INFO_FAX_1_DESCRIZIONE_DEFAULT, "Fax:");
    CHIAVE_COME(INFO_FAX_2_DESCRIZIONE_DEFAULT, "Fax:");
    CHIAVE_COME(INFO_NOME_AZIENDA_DEFAULT, "Nome azienda");
    // Refers to the code instead of repeating its text, so the two can't drift apart.
    static constexpr Chiave ITEM_RENDERER_ARTICOLI_DEFAULT = LAYOUT_IMMAGINE2;
    // A list of three types, parted by commas without spaces.
    CHIAVE_COME(ORDINE_MINIMO_IMPONIBILE_DEROGA_TIPI_DEFAULT, "FI,DD,NC");
    CHIAVE_COME(PREFISSOFILEREMOTO_DEFAULT, "catalogo");
    CHIAVE_COME(SUFFISSOFILEPUBBLICO_DEFAULT, "");
    // A character outside ASCII, so the file has to keep its encoding.
    CHIAVE_COME(VALUTA_DEFAULT, "€");

    // Discount kinds, one letter each
    CHIAVE_COME(SCONTI_COMPATIBILI_FISSO_DEFAULT, "M");
    // F excludes A, C, Q and S; A excludes C, Q and S; R excludes S. A pair is written once, under
    // one of its kinds: C has no entry of its own, although A excludes it.
    CHIAVE_COME(SCONTI_INCOMPATIBILI_DEFAULT, "FACQS,ACQS,RS"); // each entry: a kind, then those that it excludes
    // The position of a letter is its rank, from D as the first to M as the last.
    CHIAVE_COME(SCONTI_ORDINAMENTO_DEFAULT, "DCQUXABIOPSM");
    // Two kinds, M and X, not one with a name of two letters.
    CHIAVE_COME(SCONTI_TIPI_MODIFICABILI_DEFAULT, "MX");
};
