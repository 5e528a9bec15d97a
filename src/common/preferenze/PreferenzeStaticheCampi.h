// The fields of PreferenzeStatiche that mirror one setting: type, name and key, and a default where the key has none of
// its own, such as a field that stands above. Whoever includes this says with CAMPO what becomes of a row. Where a row
// does not tell all, the rest stands in PreferenzeStaticheCampi.cpp.

// Prices and VAT
CAMPO(bool, isPrezziIvati, PREZZI_IVATI, false);
CAMPO(bool, isAliquotaDifferenziataCliente, ALIQUOTA_DIFFERENZIATA_CLIENTE, true); // a customer's own rate wins
CAMPO(bool, isVisualizzaPrezzoIvato, PREZZO_VISUALIZZA_CON_IVA, false);
CAMPO(QString, valuta, VALUTA, D::VALUTA_DEFAULT);
CAMPO(bool, isLabelPrezzo, PREZZO_VISIBILE, true);
CAMPO(bool, isArticoliNascondiPrezzoZero, ARTICOLI_NASCONDI_PREZZO_ZERO, false);
CAMPO(bool, isMostraPrezzoOrdinato, ARTICOLI_MOSTRA_PREZZO_ORDINATO, false);
CAMPO(bool, isPrezzoRiferimentoMaggiore, LISTINO_RIFERIMENTO_MAGGIORE, true);
CAMPO(bool, isPrezzoManualeDinamico, PREZZO_MANUALE_DINAMICO, false);
CAMPO(bool, isPrezzoManualeProibito, PREZZO_MANUALE_PROIBITO, false);
CAMPO(uint, moltiplicatorePrezzoManuale, PREZZO_MANUALE_MOLTIPLICATORE, 0); // 0: a manual price is not scaled

// Price lists
CAMPO(bool, isListiniAbilitatiNascosti, LISTINI_ABILITATI_NASCOSTI, false); // in use, but not shown
CAMPO(bool, isListiniBloccati, LISTINI_BLOCCATI, false);
CAMPO(bool, isListiniAbilitati, LISTINI_ABILITATI, false);
CAMPO(bool, isListiniMostraScontiQuantita, LISTINI_MOSTRA_SCONTI_QUANTITA, false);
CAMPO(bool, isListiniMultipliCliente, LISTINI_MULTIPLI_CLIENTE, false);
CAMPO(bool, isListiniMultipliFallback, LISTINI_MULTIPLI_FALLBACK, false);
CAMPO(bool, isListiniProponiUltimoPrezzo, LISTINI_PROPONI_ULTIMO_PREZZO, false);
CAMPO(bool, isListiniSvuotaXML, LISTINI_SVUOTA_XML, true);
CAMPO(bool, isVariantiListini, VARIANTI_LISTINI, false);
CAMPO(QString, listinoDefault, LISTINO_DEFAULT, u""_s);
CAMPO(QString, listinoRiferimento, LISTINO_RIFERIMENTO, u""_s);

// Discounts; the texts hold kinds of discount, one letter each
CAMPO(bool, isScontiAbilitati, SCONTI_ABILITATI, false);
CAMPO(bool, isScontiArticoloSingolo, SCONTI_ARTICOLO_SINGOLO, false);
CAMPO(bool, isScontiCategorie, SCONTI_CATEGORIE, false);
CAMPO(bool, isScontiCategorieNegativi, SCONTI_CATEGORIE_NEGATIVI, false);
CAMPO(bool, isScontiCategorieQuantita, SCONTI_CATEGORIE_QUANTITA, false);
CAMPO(bool, isScontiCategorieModificabili, SCONTI_CATEGORIE_MODIFICABILI, false);
CAMPO(bool, isCategoriaSconti, CATEGORIA_SCONTI, isScontiAbilitati);
CAMPO(bool, isScontiEsclusioni, SCONTI_ESCLUSIONI, false); // a rule's note may list customers that don't get it
CAMPO(bool, isScontiGruppiClienti, SCONTI_GRUPPI_CLIENTI, false);
CAMPO(bool, isScontiListiniSenzaQuantita, SCONTI_LISTINI_SENZA_QUANTITA, false);
CAMPO(bool, isScontiPagamento, SCONTI_PAGAMENTO, false);
CAMPO(bool, isScontiScarta001, SCONTI_SCARTA_001, false); // a discount of 0.01 is none
CAMPO(bool, isScontoImporto, SCONTO_IMPORTO, D::SCONTO_IMPORTO_DEFAULT);
CAMPO(bool, isScontoPercentuale, SCONTO_PERCENTUALE, D::SCONTO_PERCENTUALE_DEFAULT);
CAMPO(bool, isScontoProibito, SCONTO_PROIBITO, false);
CAMPO(bool, isScontoClienteModificabile, SCONTO_CLIENTE_MODIFICABILE, true);
CAMPO(bool, isScontoManualeImpedisceRicalcolo, SCONTO_MANUALE_IMPEDISCE_RICALCOLO, false);
CAMPO(bool, isIgnoraScontomax, SCONTOMAX_IGNORA, false);
CAMPO(double, scontoMassimoAgente, SCONTO_MAX_AGENTE, 100);
CAMPO(QString, ordinamentoSconti, SCONTI_ORDINAMENTO, D::SCONTI_ORDINAMENTO_DEFAULT);
CAMPO(QString, scontiCompatibiliFisso, SCONTI_COMPATIBILI_FISSO, D::SCONTI_COMPATIBILI_FISSO_DEFAULT);
CAMPO(QString, scontiIncompatibili, SCONTI_INCOMPATIBILI, D::SCONTI_INCOMPATIBILI_DEFAULT);
CAMPO(QString, scontiIncompatibiliCustom, SCONTI_INCOMPATIBILI_CUSTOM, u""_s);
CAMPO(QString, scontiModificabili, SCONTI_TIPI_MODIFICABILI, D::SCONTI_TIPI_MODIFICABILI_DEFAULT);
CAMPO(QString, scontiMassimoEsclusivo, SCONTI_MASSIMO_ESCLUSIVO, u""_s); // of these only the greatest counts
CAMPO(QString, scontiSoloGiaPresenti, SCONTI_SOLO_GIA_PRESENTI, u""_s);
CAMPO(QString, scontiPrezzoScontoCompatibile, SCONTI_PREZZO_SCONTO_COMPATIBILE, u""_s); // beside a manual price
CAMPO(QString, scontiRicaricoSuListino, SCONTI_RICARICO_SU_LISTINO, u""_s); // a price list's code
CAMPO(QString, scontiDatiOpzionali, SCONTI_DATI_OPZIONALI, u""_s); // parted by ";"
CAMPO(QString, scontiCategorieIgnora, SCONTI_CATEGORIE_IGNORA, u""_s); // categories, parted by ","
CAMPO(QString, scontiCategorieMultiple, SCONTI_CATEGORIE_MULTIPLE, u""_s); // categories, parted by ","
CAMPO(QString, scontiPredefinitiCliente, SCONTO_PREDEFINITO_CLIENTE, u""_s); // of a new customer
CAMPO(uint, numeroVarianteDettagliSconto, SCONTI_DETTAGLI_IN_VARIANTE, 0);

// Free goods
CAMPO(bool, isOmaggi, OMAGGI_ABILITATI, false);
CAMPO(bool, isOmaggiGestioneNuova, OMAGGI_GESTIONE_NUOVA, false); // by the types that follow
CAMPO(QString, sTipiOmaggi, OMAGGI_TIPI, u""_s); // JSON
CAMPO(QString, omaggiLegacyForzaCodice, OMAGGI_LEGACY_FORZA_CODICE, u""_s);

// Quantities, packs and steps
CAMPO(bool, isOrdinaMinimo, ORDINA_MINIMO_INCREMENTO, false); // first a whole pack, then single pieces
CAMPO(bool, isStepMinimo, QUANTITA_PER_CONFEZIONI_MINIMA, false);
CAMPO(bool, isConfezioniVarianti, QUANTITA_PER_CONFEZIONI_VARIANTI, false);
CAMPO(bool, isIgnoraConfezioni, QUANTITA_PER_CONFEZIONI_IGNORA, false);
CAMPO(bool, isArticoliStepMultipli, ARTICOLI_STEP_MULTIPLI, false);
CAMPO(bool, isArticoliStepMultipliEsclusivi, ARTICOLI_STEP_MULTIPLI_ESCLUSIVI, false);
CAMPO(bool, isArticoliStepMultipliForzato, ARTICOLI_STEP_MULTIPLI_FORZATO, true);
CAMPO(uint, articoliStepNumerico, ARTICOLI_STEP_NUMERICO, 0); // the article's numeric field that holds its step
CAMPO(bool, isArticoloOrdinabileStep1, ARTICOLO_ORDINABILE_STEP_1, false);
CAMPO(bool, isQuantitaNegativa, QUANTITA_NEGATIVA, false);
CAMPO(bool, isCalcoloQuantita, CALCOLA_QUANTITA, true);
CAMPO(bool, isPacchetto, ARTICOLI_PACCHETTO, false);
CAMPO(uint, articoliAvvisoCampo, ARTICOLI_AVVISO_CAMPO, 0); // the article's free field that holds a notice

// Availability
CAMPO(bool, isMostraDisponibilitaAgente, DISPONIBILITA_MOSTRA, true);
CAMPO(bool, isMostraDisponibilitaTitolare, DISPONIBILITA_MOSTRA_TITOLARE, isMostraDisponibilitaAgente);
CAMPO(bool, isMostraDisponibilitaCliente, DISPONIBILITA_MOSTRA_CLIENTE, isMostraDisponibilitaAgente);
CAMPO(double, disponibilitaMostrataMassima, DISPONIBILITA_MOSTRATA_MASSIMA, std::numeric_limits<double>::max());
CAMPO(bool, isDisponibilitaStimata, DISPONIBILITA_STIMATA, false);
CAMPO(bool, isDisponibilitaCodiceAgente, DISPONIBILITA_CODICE_AGENTE, false); // each agent has a stock of his own
CAMPO(QString, codiceAgente, CODICE_AGENTE_DANEA, u""_s);
CAMPO(uint, disponibilitaSedeCampo, DISPONIBILITA_SEDE_CAMPO, 0);
CAMPO(bool, isPallinoDisponibilita, DISPONIBILITA_PALLINO, false);
CAMPO(bool, isPallinoDisponibilitaVarianti, DISPONIBILITA_PALLINO_VARIANTI, false);
CAMPO(bool, isPallinoDisponibilitaViola, DISPONIBILITA_PALLINO_VIOLA, false);
CAMPO(bool, isPallinoBassoDestra, DISPONIBILITA_PALLINO_BASSO_DESTRA, false);
CAMPO(uint, isPallinoDisponibilitaCampoScorta, DISPONIBILITA_PALLINO_CAMPO_SCORTA, 0); // 1, 2, 101 or 102
CAMPO(QString, pallinoColoriNascosti, DISPONIBILITA_PALLINO_NASCOSTI, u""_s);

// The catalogue's categories
CAMPO(uint, categorieAbilitate, CATEGORIE_ABILITATE, 1); // how many levels
CAMPO(bool, isCategoriaDaArticolo, CATEGORIA_1_DA_ARTICOLO, D::CATEGORIA_1_DA_ARTICOLO_DEFAULT);
CAMPO(bool, isImagedescriptorCategorie, IMAGEDESCRIPTOR_CATEGORIE, false); // grid items carry their categories
CAMPO(bool, isCategoriaInOrdine, CATEGORIA_INORDINE, true);
CAMPO(bool, isCategoriaCanvass, CATEGORIA_CANVASS, false);
CAMPO(bool, isCategoriaNovita, CATEGORIA_NOVITA, false);
CAMPO(bool, isCategoriaPromozione, CATEGORIA_PROMOZIONE, false);
CAMPO(bool, isCategoriaRecenti, CATEGORIA_RECENTI, true);
CAMPO(bool, isCategorieGrafiche, ARTICOLI_CATEGORIE_GRAFICHE_ABILITATE,
      D::ARTICOLI_CATEGORIE_GRAFICHE_ABILITATE_DEFAULT);
CAMPO(bool, isCategorieGraficheOrizzontale, ARTICOLI_CATEGORIE_GRAFICHE_ORIZZONTALE, false);

// The catalogue's list, its search and its order
CAMPO(bool, isCatalogoAsincrono, CATALOGO_ASINCRONO, false);
CAMPO(bool, isListaCompletaVuota, ARTICOLI_LISTA_COMPLETA_VUOTA, false); // empty until something is searched
CAMPO(bool, isSeparatoreListaVuota, SEPARATORE_LISTA_VUOTA, false);
CAMPO(bool, isMostraNascostiSempre, ARTICOLI_MOSTRA_NASCOSTI_SEMPRE, false);
CAMPO(bool, isMostraNascostiModifica, ARTICOLI_MOSTRA_NASCOSTI_MODIFICA, true);
CAMPO(bool, isNascondiPromozione, ARTICOLI_PROMOZIONE_NASCONDI, false);
CAMPO(bool, isNascondiPromozioneSempre, ARTICOLI_PROMOZIONE_NASCONDI_SEMPRE, false);
CAMPO(bool, isCampiLiberi, IMAGEDESCRIPTOR_CAMPILIBERI, false); // grid items carry their free fields
CAMPO(bool, isGruppoImageDescriptor, IMAGEDESCRIPTOR_GRUPPO, isPacchetto); // grid items carry their group
CAMPO(bool, isRaggruppaImmagini, RAGGRUPPA_ARTICOLI_PER_IMMAGINE, false);
CAMPO(bool, isBarcodeImageDescriptor, ARTICOLI_MOSTRA_BARCODE, true);
CAMPO(bool, isCalcolaOrdinatiPerID, CALCOLA_ORDINATI_ID, false);
CAMPO(bool, isCorrelatiAbilitati, CORRELATI_ABILITATI, D::CORRELATI_ABILITATI_DEFAULT);
CAMPO(bool, isCodiceLike, ARTICOLI_CODICE_LIKE, true); // a part of a code is enough
CAMPO(bool, isBarcodeLike, ARTICOLI_BARCODE_LIKE, false);
CAMPO(bool, isBarcodeMultipli, BARCODE_MULTIPLI, false);
CAMPO(bool, isCercaDettagli, ARTICOLI_CERCA_DETTAGLI, false);
CAMPO(bool, isRicercheConservate, RICERCA_ULTIME_CONSERVA, false);
CAMPO(bool, isOrdinaCodice, ARTICOLI_ORDINA_CODICE, false);
CAMPO(bool, isOrdinaDescrizione, ARTICOLI_ORDINA_DESCRIZIONE, false);
CAMPO(bool, isOrdinaCategoria, ARTICOLI_ORDINA_CATEGORIA, false);
CAMPO(QString, campoOrdinaCustom, ARTICOLI_ORDINA_CUSTOM, u""_s);
CAMPO(bool, isAggiungiDirettamenteCarrello, ARTICOLI_AGGIUNGI_DIRETTAMENTE, false); // orders a single result
CAMPO(bool, isArticoliFocusRicerca, ARTICOLI_FOCUS_RICERCA, false);
CAMPO(bool, isTestoEsciCarrello, ARTICOLI_TESTO_ESCI_CARRELLO, false); // the search is cleared by ordering
CAMPO(bool, isTestoEsciSempre, ARTICOLI_TESTO_ESCI_SEMPRE, false);

// Article tiles: marks and gestures
CAMPO(bool, isOrdineVeloce, ORDINE_VELOCE, false);
CAMPO(bool, isTriangoloCarrello, ARTICOLI_TRIANGOLO_CARRELLO, false);
CAMPO(bool, isTriangoloOfferta, ARTICOLI_TRIANGOLO_OFFERTA, false);
CAMPO(double, triangoloAlpha, ARTICOLI_TRIANGOLO_ALPHA, 0.6);
CAMPO(uint, triangoloColore1, ARTICOLI_COLORE_TRIANGOLO_OFFERTA1, COLORE_ASSENTE);
CAMPO(uint, triangoloColore2, ARTICOLI_COLORE_TRIANGOLO_OFFERTA2, COLORE_ASSENTE);
CAMPO(uint, triangoloColore3, ARTICOLI_COLORE_TRIANGOLO_OFFERTA3, COLORE_ASSENTE);
CAMPO(uint, triangoloNumeroPercentuale, ARTICOLI_TRIANGOLO_NUMERO_PERCENTUALE, 1); // offers drawn as a percentage
CAMPO(uint, triangoloNumeroPercentuale2, ARTICOLI_TRIANGOLO_NUMERO_PERCENTUALE2, 3);
CAMPO(uint, triangoloNumeroNew, ARTICOLI_TRIANGOLO_NUMERO_NEW, 2);
CAMPO(bool, isBottoniGrandiTablet, BOTTONI_GRANDI_TABLET, false);
CAMPO(bool, isHitTestSoloImmagine, HIT_TEST_SOLO_IMMAGINE, false);
CAMPO(bool, isLabelDettagli, DETTAGLI_SCHEDA, D::DETTAGLI_SCHEDA_DEFAULT);
CAMPO(double, dragThresold, DRAG_THRESOLD, 3);
CAMPO(QString, scaleModeSchermi, SCALE_MODE, u"showAll"_s);

// Variants, sizes and colours
CAMPO(bool, isVariantiTabella, VARIANTI_TABELLA, false);
CAMPO(bool, isVariantiGruppo, VARIANTI_GRUPPO, false);
CAMPO(bool, isVariantiOnDemand, VARIANTI_ON_DEMAND, false);
CAMPO(bool, isVariantiForzaCodice, VARIANTI_FORZA_CODICE, false); // order lines bear the variant's code
CAMPO(bool, isVariante1Trattino, VARIANTE_1_TRATTINO, true); // "-" is a value too
CAMPO(bool, isOrdinamentoTaglie, VARIANTE1_TAGLIA, true);
CAMPO(QString, separatoreVariantiTesto, VARIANTI_TESTO_SEPARATORE, u", "_s);
CAMPO(QString, variantiSimboliSplit, VARIANTI_SIMBOLI_SPLIT, u""_s); // a variant's value ends before this text
CAMPO(uint, larghezzaImmaginiVarianti, VARIANTI_IMMAGINI_LARGHEZZA, 55);
CAMPO(bool, isImmaginiVariantiDaPrincipale, VARIANTI_IMMAGINI_DA_PRINCIPALE, false);
CAMPO(bool, isTaglieColoriPopup, TAGLIE_COLORI_POPUP, false);
CAMPO(bool, isTaglieColoriAggiungiAutomaticamente, TAGLIE_COLORI_AGGIUNGI_AUTOMATICAMENTE, false);
CAMPO(int, larghezzaTaglieColori, TAGLIE_COLORI_POPUP_LARGHEZZA, 80);
CAMPO(bool, isArticoloOrdinabileRendererVerticale, ARTICOLO_ORDINABILE_RENDERER_VERTICALE, false);
CAMPO(bool, isArticoloOrdinabileBloccatoVisibile, ARTICOLO_ORDINABILE_BLOCCATO_VISIBILE, false);
CAMPO(bool, isArticoloOrdinabileScontoPercentuale, ARTICOLO_ORDINABILE_SCONTO_PERCENTUALE, false);

// Pictures
CAMPO(bool, isImmaginiRemote, IMMAGINI_REMOTE, false);
CAMPO(bool, isImmaginiWorker, IMMAGINI_WORKER, D::IMMAGINI_WORKER_DEFAULT);
CAMPO(bool, isImmaginiAggiuntivePrincipale, IMMAGINI_AGGIUNTIVE_PRINCIPALE, true);
CAMPO(bool, isControllaImmaginiZero, IMMAGINI_CONTROLLA_ZERO_BYTE, false); // an empty file is a missing one
CAMPO(uint, numeroTentativiImmagini, IMMAGINI_TENTATIVI_DOWNLOAD, 4);
CAMPO(QString, immagineDefault, IMMAGINE_DEFAULT, u""_s); // a file of the picture folder

// Orders and documents
CAMPO(bool, isMultiazienda, MULTIAZIENDA_ABILITATO, false);
CAMPO(bool, isSelezionaAzienda, IS_SELEZIONA_AZIENDA, false);
CAMPO(bool, isApriSempreOrdine, ORDINE_APRI_SEMPRE, false);
CAMPO(bool, isClienteObbligato, CLIENTEOBBLIGATO, false);
CAMPO(bool, isOrdineInviaDirettamente, INVIO_AUTOMATICO_SALVATAGGIO, false);
CAMPO(bool, isOrdineInviatoBloccato, ORDINE_INVIATO_BLOCCATO, D::ORDINE_INVIATO_BLOCCATO_DEFAULT);
CAMPO(bool, isDuplicaOrdini, ORDINI_COPIA_ORDINE, true);
CAMPO(bool, isEliminaOrdini, ORDINI_ELIMINABILI, true);
CAMPO(bool, isRicalcoloOpzionalePossibile, ORDINI_RICALCOLO_OPZIONALE, false);
CAMPO(bool, isStatoOrdiniAbilitato, STATO_ORDINI_ABILITATO, false);
CAMPO(bool, isTracking, ORDINE_TRACKING_ABILITATO, false);
CAMPO(bool, isAnticrashAbilitato, ANTICRASH_ABILITATO, true);
CAMPO(double, anticrashTimer, ANTICRASH_TIMER, 3000); // milliseconds
CAMPO(bool, isStampaAbilitata, ORDINE_STAMPA, false);
CAMPO(bool, isFirmaAbilitata, FIRMA_ABILITATA, D::FIRMA_ABILITATA_DEFAULT);
CAMPO(bool, isConservazioneOrdini, CONSERVAZIONE_ORDINI, false);
CAMPO(bool, isConservazioneCifrata, CONSERVAZIONE_CIFRATA, true);
CAMPO(bool, tipiDocumentoAbilita, TIPI_DOCUMENTO_ABILITA, false);
CAMPO(QString, tipoDocumentoPredefinito, TIPODOCUMENTO_PREDEFINITO, u""_s);
CAMPO(bool, isPagamentiAbilitati, PAGAMENTI_ABILITATI, false);
CAMPO(QString, tipiPagamentoLista, PAGAMENTI_LISTA, u""_s);
CAMPO(bool, isSpedizioniAbilitate, SPEDIZIONI_ABILITATE, false);
CAMPO(bool, isTentataVendita, TENTATA_VENDITA_ABILITATA, false);
CAMPO(int, lunghezzaNotaOrdine, ORDINE_NOTA_MAX, 2000);

// Customers and branches
CAMPO(bool, isSediAbilitate, SEDI_ABILITATE, D::SEDI_ABILITATE_DEFAULT);
CAMPO(bool, isSediComparaDati, SEDI_COMPARA_DATI, true);
CAMPO(bool, isSediComparaDenominazione, SEDI_COMPARA_DENOMINAZIONE, true);
CAMPO(bool, isSediModificabili, SEDI_MODIFICABILI, true);
CAMPO(bool, isCaricaSempreSospesi, CLIENTI_CARICA_SEMPRE_SOSPESI, false);
CAMPO(bool, isColoreSospesiClienti, CLIENTI_COLORE_SOSPESI_CLIENTI, true);
CAMPO(bool, isClientiNascondiSeElimina, CLIENTI_NASCONDI_SE_ELIMINA, false);
CAMPO(bool, isConfrontaClientiCodice, SYNC_CONFRONTA_CLIENTI_CODICE, true);
CAMPO(bool, isConfrontaClientiCF, SYNC_CONFRONTA_CLIENTI_CF, false);
CAMPO(bool, isSaltaControlloSoggettiSync, SYNC_SALTA_CONTROLLO_SOGGETTI, true);
CAMPO(bool, isLimitaCampiDatabase, LIMITA_CAMPI_DATABASE, false);
CAMPO(bool, isSoggettoEspanso, GIRO_VISITA_SOGGETTO_ESPANSO, false);
CAMPO(bool, isSoggettoNotaVisita, SOGGETTO_NOTA_VISITA, false);
CAMPO(bool, isSoggettoRiga2, SOGGETTO_RIGA2, true);
CAMPO(bool, isTabelleGeneriche, TABELLE_GENERICHE_ABILITATE, false);
CAMPO(bool, isLoginMultiplo, LOGIN_MULTIPLO, false);

// Visits, statements and the map
CAMPO(bool, isNotificaAppuntamenti, NOTIFICA_APPUNTAMENTI, false);
CAMPO(bool, isGiroVisite, GIRO_VISITE_ABILITATO, D::GIRO_VISITE_ABILITATO_DEFAULT);
CAMPO(bool, isVisiteEliminabili, VISITE_ELIMINABILI, true);
CAMPO(bool, isVisiteInviabili, VISITE_INVIA, false);
CAMPO(bool, isCartellaVisiteInterna, VISITE_CARTELLA_INTERNA, true);
CAMPO(bool, isIncassi, INCASSI_ABILITATI, false);
CAMPO(bool, isEstrattiContoAbilitati, ESTRATTI_CONTO_ABILITATI, D::ESTRATTI_CONTO_ABILITATI_DEFAULT);
CAMPO(bool, isEstrattiContoInviabili, ESTRATTI_CONTO_INVIABILI, true);
CAMPO(bool, isSospesoDataRiferimento, ESTRATTI_CONTO_DATAINRIFERIMENTO, true); // an item's reference tells its date
CAMPO(bool, isGeolocalizzazione, GEO_ABILITATA, false);
CAMPO(bool, isGeolocalizzazioneColoreSospesi, GEO_COLORE_SOSPESI, false);

// Reports, history and commissions
CAMPO(bool, isRapporti, RAPPORTI_ABILITATO, D::RAPPORTI_ABILITATO_DEFAULT);
CAMPO(bool, isLinea, RAPPORTI_LINEA, D::RAPPORTI_LINEA_DEFAULT);
CAMPO(bool, isLineeVerticali, RAPPORTI_LINEE_VERTICALI, D::RAPPORTI_LINEE_VERTICALI_DEFAULT);
CAMPO(bool, isLineeOrizzontali, RAPPORTI_LINEE_ORIZZONTALI, D::RAPPORTI_LINEE_ORIZZONTALI_DEFAULT);
CAMPO(bool, isPallinoStatistiche, RAPPORTI_PALLINO, D::RAPPORTI_PALLINO_DEFAULT);
CAMPO(uint, livelloCategoriaRapporti, RAPPORTI_CATEGORIE_LIVELLO, 1);
CAMPO(bool, isStoricoArticoloGestionale, STORICO_ARTICOLO_DA_GESTIONALE, true);
CAMPO(bool, isStoricoAppSede, STORICO_ARTICOLO_APP_SEDE, false);
CAMPO(bool, isProvvigioni, PROVVIGIONI_ABILITATE, false);

// The order PDF
CAMPO(bool, isImmaginiPDF, PDF_IMMAGINI_PRODOTTI, false);
CAMPO(bool, isPdfBarcodeGrafico, PDF_BARCODE_GRAFICO, false);
CAMPO(bool, isPdfAbbigliamentoInverti, PDF_ABBIGLIAMENTO_INVERTI, false);
CAMPO(QString, pdfAbbigliamentoAngolo, PDF_ABBIGLIAMENTO_ANGOLO, u""_s); // the corner cell of sizes and colours
CAMPO(double, pdfMoltiplicatoreFoto, PDF_MOLTIPLICATORE_FOTO, 11.8); // picture pixels for one unit of the page

// Sizes on the screen, and lengths at which texts are cut
CAMPO(uint, altezzaDettaglioOrdinaArticolo, ORDINA_ARTICOLI_ALTEZZA_DETTAGLI, 80);
CAMPO(uint, altezzaStoricoArticolo, ORDINA_ARTICOLI_ALTEZZA_STORICO, 80);
CAMPO(uint, categorieGraficheAltezzaRenderer, ARTICOLI_CATEGORIE_GRAFICHE_ALTEZZA_RENDERER, 120);
CAMPO(uint, categorieGraficheAltezzaVerticale, ARTICOLI_CATEGORIE_GRAFICHE_ALTEZZA_VERTICALE, 200);
CAMPO(uint, categorieGraficheLarghezza, ARTICOLI_CATEGORIE_GRAFICHE_LARGHEZZA, 90);
CAMPO(int, lunghezzaDescrizioneArticolo, ARTICOLI_DESCRIZIONE_MAX, 255);
CAMPO(int, lunghezzaUnitaMisura, ARTICOLI_LUNGHEZZA_UM, 5);

// The customers' home
CAMPO(bool, isBannerB2B, BANNER_B2B, false);

// Description templates: the catalogue and the product screen
CAMPO(QString, descrizioneScheda, DESCRIZIONE_CATALOGO1SCHEDA, D::DESCRIZIONE_CATALOGO1SCHEDA_DEFAULT);
CAMPO(QString, descrizioneCatalogo1prezzo, DESCRIZIONE_CATALOGO1PREZZO, D::DESCRIZIONE_CATALOGO1PREZZO_DEFAULT);
CAMPO(QString, descrizioneCatalogo2, DESCRIZIONE_CATALOGO2, D::DESCRIZIONE_CATALOGO2_DEFAULT);
CAMPO(QString, descrizioneCatalogo2ordine, DESCRIZIONE_CATALOGO2ORDINE, D::DESCRIZIONE_CATALOGO2ORDINE_DEFAULT);
CAMPO(QString, descrizioneCatalogo2aggiunto, DESCRIZIONE_CATALOGO2AGGIUNTO, descrizioneCatalogo2ordine);
CAMPO(QString, descrizioneCatalogo3scheda, DESCRIZIONE_CATALOGO3SCHEDA, D::DESCRIZIONE_CATALOGO3SCHEDA_DEFAULT);
CAMPO(QString, descrizioneProduct2, DESCRIZIONE_PRODUCT2, descrizioneCatalogo3scheda);
CAMPO(QString, descrizioneProductPrezzo, DESCRIZIONE_PRODUCTPREZZO, descrizioneCatalogo1prezzo);
CAMPO(QString, descrizioneCorrelatoPrezzo, DESCRIZIONE_CORRELATO_PREZZO, D::DESCRIZIONE_CATALOGO1PREZZO_DEFAULT);
CAMPO(QString, descrizioneCorrelatoTesto, DESCRIZIONE_CORRELATO_TESTO, D::DESCRIZIONE_CORRELATO_TESTO_DEFAULT);

// Description templates: ordering an article
CAMPO(QString, descrizioneDettagli, DESCRIZIONE_DETTAGLI, D::DESCRIZIONE_DETTAGLI_DEFAULT);
CAMPO(QString, descrizioneDisponibilita, DESCRIZIONE_DISPONIBILITA, D::DESCRIZIONE_DISPONIBILITA_DEFAULT);
CAMPO(QString, descrizioneDisponibilitaStimata, DESCRIZIONE_DISPONIBILITA_STIMATA,
      D::DESCRIZIONE_DISPONIBILITA_STIMATA_DEFAULT);
CAMPO(QString, descrizionePrezzoManuale, DESCRIZIONE_PREZZO_MANUALE, D::DESCRIZIONE_PREZZO_MANUALE_DEFAULT);
CAMPO(QString, descrizioneLabelAO, DESCRIZIONE_LABELAO, D::DESCRIZIONE_LABELAO_DEFAULT);
CAMPO(QString, descrizioneLabelOmaggiAO, DESCRIZIONE_LABELOMAGGIAO, D::DESCRIZIONE_LABELOMAGGIAO_DEFAULT);
CAMPO(QString, descrizioneQuantitaAO, DESCRIZIONE_QUANTITAAO, D::DESCRIZIONE_QUANTITAAO_DEFAULT);
CAMPO(QString, descrizioneOmaggioAO, DESCRIZIONE_OMAGGIOAO, D::DESCRIZIONE_OMAGGIOAO_DEFAULT);
CAMPO(QString, descrizioneQuantitaTastiera, DESCRIZIONE_QUANTITA_TASTIERA, D::DESCRIZIONE_QUANTITA_TASTIERA_DEFAULT);
CAMPO(QString, descrizioneOrdinatoTaglieColori, DESCRIZIONE_ORDINATOTAGLIECOLORI,
      D::DESCRIZIONE_ORDINATOTAGLIECOLORI_DEFAULT);
CAMPO(QString, descrizioneStoricoArticolo, DESCRIZIONE_STORICO_ARTICOLO, D::DESCRIZIONE_STORICO_ARTICOLO_DEFAULT);
CAMPO(QString, descrizioneListino, DESCRIZIONE_LISTINO, D::DESCRIZIONE_LISTINO_DEFAULT);
CAMPO(QString, descrizioneConfezione, DESCRIZIONE_CONFEZIONE, D::DESCRIZIONE_CONFEZIONE_DEFAULT); // plain text

// Description templates: customers and the map
CAMPO(QString, descrizioneCliente, DESCRIZIONE_CLIENTE, D::DESCRIZIONE_CLIENTE_DEFAULT);
CAMPO(QString, descrizioneClienteOrdinaCitta, DESCRIZIONE_CLIENTE_ORDINA_CITTA,
      D::DESCRIZIONE_CLIENTE_ORDINA_CITTA_DEFAULT);
CAMPO(QString, descrizioneClienteOrdinaCap, DESCRIZIONE_CLIENTE_ORDINA_CAP, D::DESCRIZIONE_CLIENTE_ORDINA_CAP_DEFAULT);
CAMPO(QString, descrizioneClienteOrdinaFatturato, DESCRIZIONE_CLIENTE_ORDINA_FATTURATO,
      D::DESCRIZIONE_CLIENTE_ORDINA_FATTURATO_DEFAULT);
CAMPO(QString, descrizioneSoggetto2, DESCRIZIONE_CLIENTE2, D::DESCRIZIONE_CLIENTE2_DEFAULT);
CAMPO(QString, descrizioneSoggettoPopup, DESCRIZIONE_SOGGETTO_POPUP, D::DESCRIZIONE_SOGGETTO_POPUP_DEFAULT);
CAMPO(QString, descrizioneMappaTitolo, DESCRIZIONE_MAPPA_TITOLO, D::DESCRIZIONE_MAPPA_TITOLO_DEFAULT);
CAMPO(QString, descrizioneMappaCorpo, DESCRIZIONE_MAPPA_CORPO, D::DESCRIZIONE_MAPPA_CORPO_DEFAULT);

// Description templates: open items and commissions
CAMPO(QString, descrizioneSospesoData, DESCRIZIONE_SOSPESO_DATA, D::DESCRIZIONE_SOSPESO_DATA_DEFAULT);
CAMPO(QString, descrizioneSospesoDare, DESCRIZIONE_SOSPESO_DARE, D::DESCRIZIONE_SOSPESO_DARE_DEFAULT);
CAMPO(QString, descrizioneSospesoAvere, DESCRIZIONE_SOSPESO_AVERE, D::DESCRIZIONE_SOSPESO_AVERE_DEFAULT);
CAMPO(QString, descrizioneSospesoSaldo, DESCRIZIONE_SOSPESO_SALDO, D::DESCRIZIONE_SOSPESO_SALDO_DEFAULT);
CAMPO(QString, descrizioneSospesoRiferimento, DESCRIZIONE_SOSPESO_RIFERIMENTO,
      D::DESCRIZIONE_SOSPESO_RIFERIMENTO_DEFAULT);
CAMPO(QString, descrizioneProvvigione1, DESCRIZIONE_PROVVIGIONE1, D::DESCRIZIONE_PROVVIGIONE1_DEFAULT);
CAMPO(QString, descrizioneProvvigione2, DESCRIZIONE_PROVVIGIONE2, D::DESCRIZIONE_PROVVIGIONE2_DEFAULT);
CAMPO(QString, descrizioneProvvigione3, DESCRIZIONE_PROVVIGIONE3, D::DESCRIZIONE_PROVVIGIONE3_DEFAULT);
CAMPO(QString, descrizioneProvvigioneImporto, DESCRIZIONE_PROVVIGIONEIMPORTO,
      D::DESCRIZIONE_PROVVIGIONEIMPORTO_DEFAULT);
CAMPO(QString, descrizioneProvvigioniTotali, DESCRIZIONE_PROVVIGIONETOTALE, D::DESCRIZIONE_PROVVIGIONETOTALE_DEFAULT);

// Description templates: orders, visits and their sending
CAMPO(QString, descrizioneOrdini, DESCRIZIONE_ORDINI,
      isStatoOrdiniAbilitato ? D::DESCRIZIONE_ORDINI_STATO3_DEFAULT : D::DESCRIZIONE_ORDINI_DEFAULT);
CAMPO(QString, descrizioneOrdinato1, DESCRIZIONE_ORDINATO1, D::DESCRIZIONE_ORDINATO1_DEFAULT);
CAMPO(QString, descrizioneOrdinato2, DESCRIZIONE_ORDINATO2, D::DESCRIZIONE_ORDINATO2_DEFAULT);
CAMPO(QString, descrizioneTornaOrdine, DESCRIZIONE_TORNA_ORDINE, u""_s);
CAMPO(QString, descrizioneTornaOrdineNoParziale, DESCRIZIONE_TORNA_ORDINE_NO_PARZIALE,
      D::DESCRIZIONE_TORNA_ORDINE_NO_PARZIALE_DEFAULT);
CAMPO(QString, descrizioneInviareOrdine, DESCRIZIONE_INVIARE_ORDINE, D::DESCRIZIONE_INVIARE_ORDINE_DEFAULT);
CAMPO(QString, descrizioneInviareVisita, DESCRIZIONE_INVIARE_VISITA, D::DESCRIZIONE_INVIARE_VISITA_DEFAULT);
CAMPO(QString, descrizioneVisita, DESCRIZIONE_VISITA, D::DESCRIZIONE_VISITA_DEFAULT);
CAMPO(QString, descrizioneVisitaData, DESCRIZIONE_VISITA_DATA, D::DESCRIZIONE_VISITA_DATA_DEFAULT);
CAMPO(QString, descrizioneVisitaGruppo, DESCRIZIONE_VISITA_GRUPPO, D::DESCRIZIONE_VISITA_GRUPPO_DEFAULT);
CAMPO(QString, descrizioneVisitaImporto, DESCRIZIONE_VISITA_IMPORTO, D::DESCRIZIONE_VISITA_IMPORTO_DEFAULT);

// Description templates: documents
CAMPO(QString, descrizionePdfAgente, DESCRIZIONE_PDF_AGENTE, D::DESCRIZIONE_PDF_AGENTE_DEFAULT);
CAMPO(QString, descrizionePdfAgenteB2B, DESCRIZIONE_PDF_AGENTE_B2B, D::DESCRIZIONE_PDF_AGENTE_B2B_DEFAULT);
CAMPO(QString, descrizionePdfNumero, DESCRIZIONE_PDF_NUMERO, D::DESCRIZIONE_PDF_NUMERO_DEFAULT);
CAMPO(QString, descrizionePdfCodice, DESCRIZIONE_PDF_CODICE, D::DESCRIZIONE_PDF_CODICE_DEFAULT);
CAMPO(QString, descrizionePdfDescrizione, DESCRIZIONE_PDF_DESCRIZIONE, D::DESCRIZIONE_PDF_DESCRIZIONE_DEFAULT);
CAMPO(QString, descrizioneFatturaPANomeFile, DESCRIZIONE_FATTURAPA_NOMEFILE, D::DESCRIZIONE_FATTURAPA_NOMEFILE_DEFAULT);
