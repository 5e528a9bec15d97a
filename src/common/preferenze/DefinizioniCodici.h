#pragma once

#include "common/preferenze/Chiave.h"

/// The codes that travel in the database, in settings and to the server, and the limits that many share.
class DefinizioniCodici
{
public:
    // Record types
    static constexpr int SOGGETTO = 1;
    static constexpr int ORDINE = 32;
    static constexpr int RIGAORDINE = 33;
    static constexpr int RICARICA = 200;
    static constexpr int SOGGETTODESCRIPTOR = 201;
    static constexpr int ARTICOLO = 202;
    static constexpr int ARTICOLOORDINABILE = 203;
    static constexpr int IMAGEDESCRIPTOR = 204;
    static constexpr int CATEGORIA = 205;
    static constexpr int LISTINO = 206;
    static constexpr int SINCRONIZZAZIONE = 207;
    static constexpr int IMMAGINEAGGIUNTIVA = 208;
    static constexpr int TIPOPAGAMENTO = 209;
    static constexpr int SPEDIZIONE = 210;
    static constexpr int ORDINAZIONEARTICOLO = 211;
    static constexpr int AGENTE = 212;
    static constexpr int VARIANTE = 213;
    static constexpr int SOSPESO = 214;
    static constexpr int VISITA = 215;
    static constexpr int PROVVIGIONE = 216;
    static constexpr int SCONTO = 217;
    static constexpr int STORICO_ARTICOLO = 218;
    static constexpr int TABELLA_GENERICA = 219;

    // Tables
    CHIAVE_COME(TABELLASOGGETTI, "soggetti");
    CHIAVE_COME(TABELLAORDINI, "ordini");
    CHIAVE_COME(TABELLARIGHE, "righe");
    CHIAVE_COME(TABELLAARTICOLI, "articoli");
    CHIAVE_COME(TABELLAVARIANTI, "varianti");
    CHIAVE_COME(TABELLALISTINI, "listini");
    CHIAVE_COME(TABELLASCONTI, "sconti");
    CHIAVE_COME(TABELLACATEGORIE, "categorie");
    CHIAVE_COME(TABELLAIMMAGINIAGGIUNTIVE, "immaginiaggiuntive");
    CHIAVE_COME(TABELLATIPIPAGAMENTI, "tipipagamenti");
    CHIAVE_COME(TABELLASPEDIZIONI, "spedizioni");
    CHIAVE_COME(TABELLASOSPESI, "sospesi");
    CHIAVE_COME(TABELLAVISITE, "visite");
    CHIAVE_COME(TABELLATABELLE, "tabelle");
    CHIAVE_COME(TABELLASINCRONIZZAZIONI, "sincronizzazioni");

    // Document types; an order without one is an order
    CHIAVE_COME(TIPODOCUMENTO_ORDINE, "OR");
    CHIAVE_COME(TIPODOCUMENTO_FATTURAIMMEDIATA, "FI");
    CHIAVE_COME(TIPODOCUMENTO_FATTURAPROFORMA, "FP");
    CHIAVE_COME(TIPODOCUMENTO_PREVENTIVO, "PR");
    CHIAVE_COME(TIPODOCUMENTO_DDT, "DD");
    CHIAVE_COME(TIPODOCUMENTO_DDT_RESO, "DR");
    CHIAVE_COME(TIPODOCUMENTO_NOTACREDITO, "NC");
    CHIAVE_COME(TIPODOCUMENTO_RAPPORTO, "RA");

    // Order states
    CHIAVE_COME(ORDINE_STATO_TUTTI, ""); // a filter, never stored
    CHIAVE_COME(ORDINE_STATO_BOZZA, "B");
    CHIAVE_COME(ORDINE_STATO_COMPLETATO, "C");
    CHIAVE_COME(ORDINE_STATO_INVIATO, "I");
    CHIAVE_COME(ORDINE_STATO_PARZIALMENTE_EVASO, "P");
    CHIAVE_COME(ORDINE_STATO_TOTALMENTE_EVASO, "E");
    CHIAVE_COME(ORDINE_STATO_STORICO, "S");
    CHIAVE_COME(ORDINE_STATO_ELIMINATO, "X");
    CHIAVE_COME(ORDINE_STATO_ATTESA, "W");
    CHIAVE_COME(ORDINE_STATO_APPROVATO, "A");
    CHIAVE_COME(ORDINE_STATO_ELIMINAZIONE_REMOTA, "Z"); // only ever comes from the server

    // Members of an order's remote state
    CHIAVE_COME(ORDINE_STATO3_STATO, "s");
    CHIAVE_COME(ORDINE_STATO3_TRACKING, "t");
    CHIAVE_COME(ORDINE_STATO3_DESCRIZIONE, "d");
    CHIAVE_COME(ORDINE_STATO3_GIORNATA, "tvg");

    // Operating systems, as suffixes of keys
    CHIAVE_COME(OS_ANDROID, "and");
    CHIAVE_COME(OS_IOS, "ios");
    CHIAVE_COME(OS_WINDOWS, "win"); // and every other desktop

    // Kinds of item that can be sent
    CHIAVE(OGGETTO_INVIABILE_ORDINE);
    CHIAVE(OGGETTO_INVIABILE_VISITA);
    CHIAVE(OGGETTO_INVIABILE_INCASSO);

    // Why a quantity can't be rounded up to whole packs; "" when it can
    CHIAVE_COME(ARROTONDABILE_NO_VARIANTI, "V");
    CHIAVE_COME(ARROTONDABILE_NO_VINCOLA, "Q");
    CHIAVE_COME(ARROTONDABILE_NO_ECCEDE_DISPONIBILITA, "D");

    // Layouts of the article tiles; any other value is LAYOUT_TESTO
    CHIAVE_COME(LAYOUT_IMMAGINE1, "Immagine1");
    CHIAVE_COME(LAYOUT_IMMAGINE2, "Immagine");
    CHIAVE_COME(LAYOUT_IMMAGINE3, "Immagine3");
    CHIAVE_COME(LAYOUT_SCHEDA, "Scheda");
    CHIAVE_COME(LAYOUT_RIGA, "Riga");
    CHIAVE_COME(LAYOUT_TESTO, "Testo");

    // Text sizes of the article tiles, in points
    static constexpr uint DIMENSIONE_TESTO_UNO = 8;
    static constexpr uint DIMENSIONE_TESTO_DUE = 11;
    static constexpr uint DIMENSIONE_TESTO_TRE = 14;
    static constexpr uint DIMENSIONE_TESTO_QUATTRO = 18;
    static constexpr uint DIMENSIONE_TESTO_CINQUE = 22;

    // Values of FORNITORE_FILE_DIRETTO
    CHIAVE(FORNITORE_FILE_DANEA);
    CHIAVE(FORNITORE_FILE_ORCHESTRA);
    CHIAVE(FORNITORE_FILE_PIPE);
    CHIAVE(FORNITORE_FILE_READYPRO);
    CHIAVE(FORNITORE_FILE_SICILWARE);
    CHIAVE(FORNITORE_FILE_XML);
    CHIAVE(FORNITORE_FILE_FATTURAPA);

    // Values of FORNITORE_LOGIN_MULTI1 and FORNITORE_LOGIN_MULTI2
    CHIAVE(FORNITORE_LOGIN_DEMO);
    CHIAVE(FORNITORE_LOGIN_AUTENTICAZIONE);
    CHIAVE(FORNITORE_LOGIN_RAVIK);

    // Values of FORNITORE_OGGETTI
    CHIAVE(FORNITORE_OGGETTI_RAVIK);
    CHIAVE(FORNITORE_OGGETTI_INCREMENTALE);

    // Values of NUMERAZIONE
    CHIAVE(NUMERAZIONE_N);
    CHIAVE(NUMERAZIONE_YYYYNNNNN);

    // Values of GEO_FORNITORE
    CHIAVE(GEO_FORNITORE_NATIVO);

    // Values of SPEDIZIONE_GESTORE; "SPEDIZIONE_GESTORE_MULTIAZIENDA" is a key too and stands there
    CHIAVE(SPEDIZIONE_GESTORE_IMPORTO);
    CHIAVE(SPEDIZIONE_GESTORE_PERCENTUALE);
    CHIAVE(SPEDIZIONE_GESTORE_CAMPO);

    // Values of GESTORE_SCONTO_RIGA; "GESTORE_SCONTO_RIGA_CAMPO" is a key too and stands there
    CHIAVE(GESTORE_SCONTO_RIGA_LISTINO);
    CHIAVE(GESTORE_SCONTO_RIGA_PEZZI_MARCATI);
    CHIAVE(GESTORE_SCONTO_RIGA_CANVASS);

    // Values of GESTORE_RICARICO
    CHIAVE(GESTORE_RICARICO_FISSO);

    // Values of PROVVIGIONI_METODO; the last three are completed
    CHIAVE(PROVVIGIONI_METODO_META_SCONTOMAX_1);
    CHIAVE(PROVVIGIONI_METODO_SCONTO_LISTINO);
    CHIAVE(PROVVIGIONI_METODO_LISTINO);
    CHIAVE(PROVVIGIONI_META_DIFFERENZA_LISTINO_);
    CHIAVE(PROVVIGIONI_METODO_CAMPO_NUMERICO_);
    CHIAVE(PROVVIGIONI_METODO_CAMPO_CLIENTE_);

    // Limits
    static constexpr int NUMERO_MASSIMO_CATEGORIE = 8;
    static constexpr uint VARIANTI_MAX = 6;
    static constexpr int RISOLUZIONE_MODIFICA_MIN = -3;
    static constexpr int RISOLUZIONE_MODIFICA_MAX = 3;

    // Cells of the order PDF
    CHIAVE_COME(STAMPA_ALIGN_LEFT, "L");
    CHIAVE_COME(STAMPA_ALIGN_RIGHT, "R");
    CHIAVE_COME(STAMPA_ALIGN_CENTER, "C");
    CHIAVE_COME(STAMPA_ALIGN_JUSTIFIED, "J");

    // Markers and fixed names
    CHIAVE_COME(LISTINI_MULTIPLI_FALLBACK_SEPARATORE, ",");
    CHIAVE(SEPARATORE); // an article whose code holds it is a separator of the grid
    CHIAVE(MAPPA_CODICI_DA_ID);
    CHIAVE(ORIGINE_ORDINA_ARTICOLO);
    CHIAVE_COME(PREFERENZE_LOGIN, "settings_login"); // the company's settings file: this, the account's suffix, ".xml"
    CHIAVE_COME(SUGGERIMENTI_RUNTIME_OBSOLETA, "32"); // the newest runtime for which an update is suggested
};
