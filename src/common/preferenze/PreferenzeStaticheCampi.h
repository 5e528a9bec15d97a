// The fields of PreferenzeStatiche that mirror one setting: type, name and key, and a default where the key has none of
// its own, such as a field that stands above. Whoever includes this says with CAMPO what becomes of a row. Where a row
// does not tell all, the rest stands in PreferenzeStaticheCampi.cpp.
#ifndef CAMPO // read on its own, it says nothing
#define CAMPO(...)
#endif

// Prices and VAT
CAMPO(bool, isPrezziIvati, PREZZI_IVATI);
CAMPO(bool, isAliquotaDifferenziataCliente, ALIQUOTA_DIFFERENZIATA_CLIENTE); // a customer's own rate wins
// The third argument is the field's own default, used instead of the one its setting carries. A
// new row, with or without it, also needs a static member of the same type and name declared in
// PreferenzeStatiche.
CAMPO(bool, isVisualizzaPrezzoIvato, PREZZO_VISUALIZZA_CON_IVA, false);
CAMPO(QString, valuta, VALUTA);
CAMPO(bool, isLabelPrezzo, PREZZO_VISIBILE);
CAMPO(bool, isArticoliNascondiPrezzoZero, ARTICOLI_NASCONDI_PREZZO_ZERO);
CAMPO(bool, isMostraPrezzoOrdinato, ARTICOLI_MOSTRA_PREZZO_ORDINATO);
CAMPO(bool, isPrezzoRiferimentoMaggiore, LISTINO_RIFERIMENTO_MAGGIORE);
// For customers leggiPrezzi switches this off after the table is read, whatever the setting says.
CAMPO(bool, isPrezzoManualeDinamico, PREZZO_MANUALE_DINAMICO);
// For customers leggiPrezzi sets this to true; in the other modes the setting decides.
CAMPO(bool, isPrezzoManualeProibito, PREZZO_MANUALE_PROIBITO, false);
CAMPO(uint, moltiplicatorePrezzoManuale, PREZZO_MANUALE_MOLTIPLICATORE); // 0: a manual price is not scaled

// Price lists
CAMPO(bool, isListiniAbilitatiNascosti, LISTINI_ABILITATI_NASCOSTI); // in use, but not shown
// Blocked lists are still lists in use: leggiPrezzi turns isListiniAbilitati on when this is true.
CAMPO(bool, isListiniBloccati, LISTINI_BLOCCATI);
// Only the raw setting. leggiPrezzi turns it on if lists are hidden or blocked, and if all three
// are off it asks LISTINI_ABILITATI_TITOLARI for the owner. The quantity rules of the lists are
// read only when the result is true; otherwise their fields keep what they held.
CAMPO(bool, isListiniAbilitati, LISTINI_ABILITATI);
CAMPO(bool, isListiniMostraScontiQuantita, LISTINI_MOSTRA_SCONTI_QUANTITA);
CAMPO(bool, isListiniMultipliCliente, LISTINI_MULTIPLI_CLIENTE);
CAMPO(bool, isListiniMultipliFallback, LISTINI_MULTIPLI_FALLBACK);
// Stays on only while lists are enabled and the mode is Agente or Titolare. leggiPrezzi tests this
// once isListiniAbilitati has its final value.
CAMPO(bool, isListiniProponiUltimoPrezzo, LISTINI_PROPONI_ULTIMO_PREZZO);
CAMPO(bool, isListiniSvuotaXML, LISTINI_SVUOTA_XML, true);
CAMPO(bool, isVariantiListini, VARIANTI_LISTINI);
CAMPO(QString, listinoDefault, LISTINO_DEFAULT);
CAMPO(QString, listinoRiferimento, LISTINO_RIFERIMENTO);

// Discounts; the texts hold kinds of discount, one letter each
CAMPO(bool, isScontiAbilitati, SCONTI_ABILITATI);
CAMPO(bool, isScontiArticoloSingolo, SCONTI_ARTICOLO_SINGOLO);
// Also makes leggiCatalogo turn isImagedescriptorCategorie on, and only with it does leggiSconti
// read SCONTI_CATEGORIE_UNICO.
CAMPO(bool, isScontiCategorie, SCONTI_CATEGORIE);
CAMPO(bool, isScontiCategorieNegativi, SCONTI_CATEGORIE_NEGATIVI);
CAMPO(bool, isScontiCategorieQuantita, SCONTI_CATEGORIE_QUANTITA);
// Cleared for customers in leggiSconti, together with isOmaggi and
// isArticoloOrdinabileScontoPercentuale.
CAMPO(bool, isScontiCategorieModificabili, SCONTI_CATEGORIE_MODIFICABILI);
// Falls back on isScontiAbilitati, so this row has to stay below that one. With discounts enabled
// and no setting here, the result is true.
CAMPO(bool, isCategoriaSconti, CATEGORIA_SCONTI, isScontiAbilitati);
CAMPO(bool, isScontiEsclusioni, SCONTI_ESCLUSIONI); // a rule's note may list customers that don't get it
CAMPO(bool, isScontiGruppiClienti, SCONTI_GRUPPI_CLIENTI);
CAMPO(bool, isScontiListiniSenzaQuantita, SCONTI_LISTINI_SENZA_QUANTITA);
CAMPO(bool, isScontiPagamento, SCONTI_PAGAMENTO);
CAMPO(bool, isScontiScarta001, SCONTI_SCARTA_001); // a discount of 0.01 is none
// For customers the value read here is dropped: leggiSconti replaces it with
// SCONTO_IMPORTO_CLIENTE.
CAMPO(bool, isScontoImporto, SCONTO_IMPORTO);
// Replaced for customers by SCONTO_PERCENTUALE_CLIENTE, in the same way as the amount above.
CAMPO(bool, isScontoPercentuale, SCONTO_PERCENTUALE);
// Customers get true from leggiSconti even if the setting is false.
CAMPO(bool, isScontoProibito, SCONTO_PROIBITO);
CAMPO(bool, isScontoClienteModificabile, SCONTO_CLIENTE_MODIFICABILE);
CAMPO(bool, isScontoManualeImpedisceRicalcolo, SCONTO_MANUALE_IMPEDISCE_RICALCOLO);
CAMPO(bool, isIgnoraScontomax, SCONTOMAX_IGNORA);
CAMPO(double, scontoMassimoAgente, SCONTO_MAX_AGENTE);
CAMPO(QString, ordinamentoSconti, SCONTI_ORDINAMENTO);
CAMPO(QString, scontiCompatibiliFisso, SCONTI_COMPATIBILI_FISSO);
// Grows after the read, when leggiSconti appends the custom kinds of the next row. The table sets
// it afresh each time, so those kinds are added once however often the settings are read.
CAMPO(QString, scontiIncompatibili, SCONTI_INCOMPATIBILI);
// Stays as read. Its kinds take effect through scontiIncompatibili: "A" above and "B" here make
// "A,B" there.
CAMPO(QString, scontiIncompatibiliCustom, SCONTI_INCOMPATIBILI_CUSTOM);
CAMPO(QString, scontiModificabili, SCONTI_TIPI_MODIFICABILI);
CAMPO(QString, scontiMassimoEsclusivo, SCONTI_MASSIMO_ESCLUSIVO); // of these only the greatest counts
CAMPO(QString, scontiSoloGiaPresenti, SCONTI_SOLO_GIA_PRESENTI);
CAMPO(QString, scontiPrezzoScontoCompatibile, SCONTI_PREZZO_SCONTO_COMPATIBILE); // beside a manual price
CAMPO(QString, scontiRicaricoSuListino, SCONTI_RICARICO_SU_LISTINO); // a price list's code
CAMPO(QString, scontiDatiOpzionali, SCONTI_DATI_OPZIONALI); // parted by ";"
CAMPO(QString, scontiCategorieIgnora, SCONTI_CATEGORIE_IGNORA); // categories, parted by ","
CAMPO(QString, scontiCategorieMultiple, SCONTI_CATEGORIE_MULTIPLE); // categories, parted by ","
// leggiClienti empties this in customer mode.
CAMPO(QString, scontiPredefinitiCliente, SCONTO_PREDEFINITO_CLIENTE); // of a new customer
CAMPO(uint, numeroVarianteDettagliSconto, SCONTI_DETTAGLI_IN_VARIANTE);

// Free goods
CAMPO(bool, isOmaggi, OMAGGI_ABILITATI);
CAMPO(bool, isOmaggiGestioneNuova, OMAGGI_GESTIONE_NUOVA); // by the types that follow
CAMPO(QString, sTipiOmaggi, OMAGGI_TIPI); // JSON
CAMPO(QString, omaggiLegacyForzaCodice, OMAGGI_LEGACY_FORZA_CODICE);

// Quantities, packs and steps
CAMPO(bool, isOrdinaMinimo, ORDINA_MINIMO_INCREMENTO); // first a whole pack, then single pieces
CAMPO(bool, isStepMinimo, QUANTITA_PER_CONFEZIONI_MINIMA);
CAMPO(bool, isConfezioniVarianti, QUANTITA_PER_CONFEZIONI_VARIANTI);
CAMPO(bool, isIgnoraConfezioni, QUANTITA_PER_CONFEZIONI_IGNORA);
CAMPO(bool, isArticoliStepMultipli, ARTICOLI_STEP_MULTIPLI);
CAMPO(bool, isArticoliStepMultipliEsclusivi, ARTICOLI_STEP_MULTIPLI_ESCLUSIVI);
CAMPO(bool, isArticoliStepMultipliForzato, ARTICOLI_STEP_MULTIPLI_FORZATO);
CAMPO(uint, articoliStepNumerico, ARTICOLI_STEP_NUMERICO); // the article's numeric field that holds its step
CAMPO(bool, isArticoloOrdinabileStep1, ARTICOLO_ORDINABILE_STEP_1);
CAMPO(bool, isQuantitaNegativa, QUANTITA_NEGATIVA);
CAMPO(bool, isCalcoloQuantita, CALCOLA_QUANTITA);
CAMPO(bool, isPacchetto, ARTICOLI_PACCHETTO);
// Any value above 0 makes leggiCatalogo turn isCampiLiberi on, because the grid items have to
// carry their free fields for the notice to be at hand.
CAMPO(uint, articoliAvvisoCampo, ARTICOLI_AVVISO_CAMPO); // the article's free field that holds a notice

// Availability
CAMPO(bool, isMostraDisponibilitaAgente, DISPONIBILITA_MOSTRA);
// Follows the agent's value twice: as the default here, and again in leggiCatalogo, which turns it
// on whenever the agent's is on. Agent true and owner false thus end as true, while agent false
// and owner true stay as they are.
CAMPO(bool, isMostraDisponibilitaTitolare, DISPONIBILITA_MOSTRA_TITOLARE, isMostraDisponibilitaAgente);
// Takes the agent's value only as a default, and no later step joins the two. With the agent's
// true and a setting of false here, the result stays false.
CAMPO(bool, isMostraDisponibilitaCliente, DISPONIBILITA_MOSTRA_CLIENTE, isMostraDisponibilitaAgente);
// Without a setting the limit is the largest double, so no finite quantity goes beyond it and code
// that compares needs no special case for a missing limit.
CAMPO(double, disponibilitaMostrataMassima, DISPONIBILITA_MOSTRATA_MASSIMA, std::numeric_limits<double>::max());
CAMPO(bool, isDisponibilitaStimata, DISPONIBILITA_STIMATA);
// leggiCatalogo keeps this only in the Agente and Titolare modes; in the others it ends as false.
CAMPO(bool, isDisponibilitaCodiceAgente, DISPONIBILITA_CODICE_AGENTE); // each agent has a stock of his own
CAMPO(QString, codiceAgente, CODICE_AGENTE_DANEA);
CAMPO(uint, disponibilitaSedeCampo, DISPONIBILITA_SEDE_CAMPO);
CAMPO(bool, isPallinoDisponibilita, DISPONIBILITA_PALLINO);
CAMPO(bool, isPallinoDisponibilitaVarianti, DISPONIBILITA_PALLINO_VARIANTI);
CAMPO(bool, isPallinoDisponibilitaViola, DISPONIBILITA_PALLINO_VIOLA);
CAMPO(bool, isPallinoBassoDestra, DISPONIBILITA_PALLINO_BASSO_DESTRA);
// A number in spite of its name, read by the unsigned leggi. Compare it with the single codes,
// since a test for truth takes them all alike.
CAMPO(uint, isPallinoDisponibilitaCampoScorta, DISPONIBILITA_PALLINO_CAMPO_SCORTA); // 1, 2, 101 or 102
CAMPO(QString, pallinoColoriNascosti, DISPONIBILITA_PALLINO_NASCOSTI);

// The catalogue's categories
CAMPO(uint, categorieAbilitate, CATEGORIE_ABILITATE); // how many levels
// leggiCatalogo clears this when isMultiazienda is on, so the two are not true together once the
// read is over.
CAMPO(bool, isCategoriaDaArticolo, CATEGORIA_1_DA_ARTICOLO);
// Forced on by isOrdinaCategoria or isScontiCategorie. A setting of false counts only when neither
// of them is on.
CAMPO(bool, isImagedescriptorCategorie, IMAGEDESCRIPTOR_CATEGORIE); // grid items carry their categories
CAMPO(bool, isCategoriaInOrdine, CATEGORIA_INORDINE);
CAMPO(bool, isCategoriaCanvass, CATEGORIA_CANVASS);
CAMPO(bool, isCategoriaNovita, CATEGORIA_NOVITA);
CAMPO(bool, isCategoriaPromozione, CATEGORIA_PROMOZIONE);
CAMPO(bool, isCategoriaRecenti, CATEGORIA_RECENTI);
CAMPO(bool, isCategorieGrafiche, ARTICOLI_CATEGORIE_GRAFICHE_ABILITATE);
// On a tablet ARTICOLI_CATEGORIE_GRAFICHE_ORIZZONTALE_TABLET can turn this on as well, but it
// cannot turn it off.
CAMPO(bool, isCategorieGraficheOrizzontale, ARTICOLI_CATEGORIE_GRAFICHE_ORIZZONTALE);

// The catalogue's list, its search and its order
CAMPO(bool, isCatalogoAsincrono, CATALOGO_ASINCRONO);
CAMPO(bool, isListaCompletaVuota, ARTICOLI_LISTA_COMPLETA_VUOTA); // empty until something is searched
CAMPO(bool, isSeparatoreListaVuota, SEPARATORE_LISTA_VUOTA);
CAMPO(bool, isMostraNascostiSempre, ARTICOLI_MOSTRA_NASCOSTI_SEMPRE);
CAMPO(bool, isMostraNascostiModifica, ARTICOLI_MOSTRA_NASCOSTI_MODIFICA);
CAMPO(bool, isNascondiPromozione, ARTICOLI_PROMOZIONE_NASCONDI);
CAMPO(bool, isNascondiPromozioneSempre, ARTICOLI_PROMOZIONE_NASCONDI_SEMPRE);
CAMPO(bool, isCampiLiberi, IMAGEDESCRIPTOR_CAMPILIBERI); // grid items carry their free fields
// Its default is isPacchetto, whose row stands further up among the quantities. If that row moved
// below this one, the default would be the value from before the current read.
CAMPO(bool, isGruppoImageDescriptor, IMAGEDESCRIPTOR_GRUPPO, isPacchetto); // grid items carry their group
CAMPO(bool, isRaggruppaImmagini, RAGGRUPPA_ARTICOLI_PER_IMMAGINE);
CAMPO(bool, isBarcodeImageDescriptor, ARTICOLI_MOSTRA_BARCODE);
CAMPO(bool, isCalcolaOrdinatiPerID, CALCOLA_ORDINATI_ID);
CAMPO(bool, isCorrelatiAbilitati, CORRELATI_ABILITATI);
CAMPO(bool, isCodiceLike, ARTICOLI_CODICE_LIKE); // a part of a code is enough
CAMPO(bool, isBarcodeLike, ARTICOLI_BARCODE_LIKE);
CAMPO(bool, isBarcodeMultipli, BARCODE_MULTIPLI);
CAMPO(bool, isCercaDettagli, ARTICOLI_CERCA_DETTAGLI);
CAMPO(bool, isRicercheConservate, RICERCA_ULTIME_CONSERVA);
CAMPO(bool, isOrdinaCodice, ARTICOLI_ORDINA_CODICE);
// The explicit false applies when no order by description is set, whatever default the setting
// carries.
CAMPO(bool, isOrdinaDescrizione, ARTICOLI_ORDINA_DESCRIZIONE, false);
CAMPO(bool, isOrdinaCategoria, ARTICOLI_ORDINA_CATEGORIA);
CAMPO(QString, campoOrdinaCustom, ARTICOLI_ORDINA_CUSTOM);
// RICERCA_BARCODE_CONTINUO turns this on, together with isArticoliFocusRicerca and
// isTestoEsciSempre, whatever their own rows say.
CAMPO(bool, isAggiungiDirettamenteCarrello, ARTICOLI_AGGIUNGI_DIRETTAMENTE); // orders a single result
CAMPO(bool, isArticoliFocusRicerca, ARTICOLI_FOCUS_RICERCA);
// The one field of this group that RICERCA_BARCODE_CONTINUO turns off; isTestoEsciSempre is turned
// on at the same time.
CAMPO(bool, isTestoEsciCarrello, ARTICOLI_TESTO_ESCI_CARRELLO); // the search is cleared by ordering
CAMPO(bool, isTestoEsciSempre, ARTICOLI_TESTO_ESCI_SEMPRE);

// Article tiles: marks and gestures
CAMPO(bool, isOrdineVeloce, ORDINE_VELOCE);
CAMPO(bool, isTriangoloCarrello, ARTICOLI_TRIANGOLO_CARRELLO);
CAMPO(bool, isTriangoloOfferta, ARTICOLI_TRIANGOLO_OFFERTA);
CAMPO(double, triangoloAlpha, ARTICOLI_TRIANGOLO_ALPHA, 0.6);
// COLORE_ASSENTE is written without D:: and is not looked up there, because the macro puts that
// prefix before the key alone. The next two rows share this default.
CAMPO(uint, triangoloColore1, ARTICOLI_COLORE_TRIANGOLO_OFFERTA1, COLORE_ASSENTE);
CAMPO(uint, triangoloColore2, ARTICOLI_COLORE_TRIANGOLO_OFFERTA2, COLORE_ASSENTE);
CAMPO(uint, triangoloColore3, ARTICOLI_COLORE_TRIANGOLO_OFFERTA3, COLORE_ASSENTE);
CAMPO(uint, triangoloNumeroPercentuale, ARTICOLI_TRIANGOLO_NUMERO_PERCENTUALE); // offers drawn as a percentage
CAMPO(uint, triangoloNumeroPercentuale2, ARTICOLI_TRIANGOLO_NUMERO_PERCENTUALE2);
CAMPO(uint, triangoloNumeroNew, ARTICOLI_TRIANGOLO_NUMERO_NEW);
CAMPO(bool, isBottoniGrandiTablet, BOTTONI_GRANDI_TABLET);
CAMPO(bool, isHitTestSoloImmagine, HIT_TEST_SOLO_IMMAGINE);
CAMPO(bool, isLabelDettagli, DETTAGLI_SCHEDA);
CAMPO(double, dragThresold, DRAG_THRESOLD);
CAMPO(QString, scaleModeSchermi, SCALE_MODE);

// Variants, sizes and colours
CAMPO(bool, isVariantiTabella, VARIANTI_TABELLA);
CAMPO(bool, isVariantiGruppo, VARIANTI_GRUPPO);
CAMPO(bool, isVariantiOnDemand, VARIANTI_ON_DEMAND);
CAMPO(bool, isVariantiForzaCodice, VARIANTI_FORZA_CODICE); // order lines bear the variant's code
CAMPO(bool, isVariante1Trattino, VARIANTE_1_TRATTINO); // "-" is a value too
CAMPO(bool, isOrdinamentoTaglie, VARIANTE1_TAGLIA);
CAMPO(QString, separatoreVariantiTesto, VARIANTI_TESTO_SEPARATORE);
CAMPO(QString, variantiSimboliSplit, VARIANTI_SIMBOLI_SPLIT); // a variant's value ends before this text
CAMPO(uint, larghezzaImmaginiVarianti, VARIANTI_IMMAGINI_LARGHEZZA, 55);
CAMPO(bool, isImmaginiVariantiDaPrincipale, VARIANTI_IMMAGINI_DA_PRINCIPALE);
CAMPO(bool, isTaglieColoriPopup, TAGLIE_COLORI_POPUP);
CAMPO(bool, isTaglieColoriAggiungiAutomaticamente, TAGLIE_COLORI_AGGIUNGI_AUTOMATICAMENTE);
// An int field goes through the unsigned reader and is cast back, so its default and its values
// have to fit both types. The other int rows work alike.
CAMPO(int, larghezzaTaglieColori, TAGLIE_COLORI_POPUP_LARGHEZZA);
CAMPO(bool, isArticoloOrdinabileRendererVerticale, ARTICOLO_ORDINABILE_RENDERER_VERTICALE);
CAMPO(bool, isArticoloOrdinabileBloccatoVisibile, ARTICOLO_ORDINABILE_BLOCCATO_VISIBILE);
// Ends as false for customers, since leggiSconti clears it after the table is read.
CAMPO(bool, isArticoloOrdinabileScontoPercentuale, ARTICOLO_ORDINABILE_SCONTO_PERCENTUALE);

// Pictures
CAMPO(bool, isImmaginiRemote, IMMAGINI_REMOTE);
// Also decides the previews: while ANTEPRIME has no text, isAnteprime takes this value.
CAMPO(bool, isImmaginiWorker, IMMAGINI_WORKER);
CAMPO(bool, isImmaginiAggiuntivePrincipale, IMMAGINI_AGGIUNTIVE_PRINCIPALE);
CAMPO(bool, isControllaImmaginiZero, IMMAGINI_CONTROLLA_ZERO_BYTE); // an empty file is a missing one
CAMPO(uint, numeroTentativiImmagini, IMMAGINI_TENTATIVI_DOWNLOAD);
CAMPO(QString, immagineDefault, IMMAGINE_DEFAULT); // a file of the picture folder

// Orders and documents
CAMPO(bool, isMultiazienda, MULTIAZIENDA_ABILITATO);
// With isMultiazienda on, this value alone decides isApriSempreOrdine.
CAMPO(bool, isSelezionaAzienda, IS_SELEZIONA_AZIENDA);
// Several rules of leggiOrdini may replace this, the later over the earlier: the customers' own
// setting, then false for agents and the owner if isClienteObbligato is on, last
// isSelezionaAzienda if isMultiazienda is on. An agent with both of those flags on and
// isSelezionaAzienda true therefore ends with true.
CAMPO(bool, isApriSempreOrdine, ORDINE_APRI_SEMPRE);
CAMPO(bool, isClienteObbligato, CLIENTEOBBLIGATO);
// For customers INVIO_AUTOMATICO_SALVATAGGIO_CLIENTE is joined to this with "or": it can turn
// sending on, but a true read here stays.
CAMPO(bool, isOrdineInviaDirettamente, INVIO_AUTOMATICO_SALVATAGGIO);
// For customers ORDINE_INVIATO_BLOCCATO_CLIENTE replaces this value, so unlike the row above a
// true read here may end as false.
CAMPO(bool, isOrdineInviatoBloccato, ORDINE_INVIATO_BLOCCATO);
CAMPO(bool, isDuplicaOrdini, ORDINI_COPIA_ORDINE);
CAMPO(bool, isEliminaOrdini, ORDINI_ELIMINABILI);
CAMPO(bool, isRicalcoloOpzionalePossibile, ORDINI_RICALCOLO_OPZIONALE);
// Chooses the default of descrizioneOrdini, so it has to stay above that row: true gives
// DESCRIZIONE_ORDINI_STATO3_DEFAULT, false gives DESCRIZIONE_ORDINI_DEFAULT. A template that is
// set is not affected.
CAMPO(bool, isStatoOrdiniAbilitato, STATO_ORDINI_ABILITATO);
CAMPO(bool, isTracking, ORDINE_TRACKING_ABILITATO);
CAMPO(bool, isAnticrashAbilitato, ANTICRASH_ABILITATO);
CAMPO(double, anticrashTimer, ANTICRASH_TIMER); // milliseconds
CAMPO(bool, isStampaAbilitata, ORDINE_STAMPA);
CAMPO(bool, isFirmaAbilitata, FIRMA_ABILITATA);
CAMPO(bool, isConservazioneOrdini, CONSERVAZIONE_ORDINI);
// The true given here is passed to the reader as the default, so having no setting at all means
// on.
CAMPO(bool, isConservazioneCifrata, CONSERVAZIONE_CIFRATA, true);
// leggiOrdini clears this outside the Agente and Titolare modes.
CAMPO(bool, tipiDocumentoAbilita, TIPI_DOCUMENTO_ABILITA);
CAMPO(QString, tipoDocumentoPredefinito, TIPODOCUMENTO_PREDEFINITO);
CAMPO(bool, isPagamentiAbilitati, PAGAMENTI_ABILITATI);
CAMPO(QString, tipiPagamentoLista, PAGAMENTI_LISTA);
CAMPO(bool, isSpedizioniAbilitate, SPEDIZIONI_ABILITATE);
CAMPO(bool, isTentataVendita, TENTATA_VENDITA_ABILITATA);
CAMPO(int, lunghezzaNotaOrdine, ORDINE_NOTA_MAX);

// Customers and branches
CAMPO(bool, isSediAbilitate, SEDI_ABILITATE);
CAMPO(bool, isSediComparaDati, SEDI_COMPARA_DATI);
CAMPO(bool, isSediComparaDenominazione, SEDI_COMPARA_DENOMINAZIONE);
CAMPO(bool, isSediModificabili, SEDI_MODIFICABILI);
CAMPO(bool, isCaricaSempreSospesi, CLIENTI_CARICA_SEMPRE_SOSPESI);
CAMPO(bool, isColoreSospesiClienti, CLIENTI_COLORE_SOSPESI_CLIENTI);
CAMPO(bool, isClientiNascondiSeElimina, CLIENTI_NASCONDI_SE_ELIMINA);
CAMPO(bool, isConfrontaClientiCodice, SYNC_CONFRONTA_CLIENTI_CODICE);
CAMPO(bool, isConfrontaClientiCF, SYNC_CONFRONTA_CLIENTI_CF);
CAMPO(bool, isSaltaControlloSoggettiSync, SYNC_SALTA_CONTROLLO_SOGGETTI);
CAMPO(bool, isLimitaCampiDatabase, LIMITA_CAMPI_DATABASE);
CAMPO(bool, isSoggettoEspanso, GIRO_VISITA_SOGGETTO_ESPANSO);
CAMPO(bool, isSoggettoNotaVisita, SOGGETTO_NOTA_VISITA);
CAMPO(bool, isSoggettoRiga2, SOGGETTO_RIGA2);
CAMPO(bool, isTabelleGeneriche, TABELLE_GENERICHE_ABILITATE);
CAMPO(bool, isLoginMultiplo, LOGIN_MULTIPLO);

// Visits, statements and the map
CAMPO(bool, isNotificaAppuntamenti, NOTIFICA_APPUNTAMENTI);
// leggiClienti clears this outside the Agente and Titolare modes, so the setting alone does not
// bring visits to customers.
CAMPO(bool, isGiroVisite, GIRO_VISITE_ABILITATO);
CAMPO(bool, isVisiteEliminabili, VISITE_ELIMINABILI);
CAMPO(bool, isVisiteInviabili, VISITE_INVIA);
CAMPO(bool, isCartellaVisiteInterna, VISITE_CARTELLA_INTERNA);
// Cleared for customers only, so unlike isGiroVisite it can stay on in Pubblico mode. isVisiteView
// takes the cleared value when VISITE_VIEW_ABILITATO is neither "1" nor "0".
CAMPO(bool, isIncassi, INCASSI_ABILITATI);
// In customer mode this value is just the default for ESTRATTI_CONTO_ABILITATI_CLIENTE, which has
// the last word.
CAMPO(bool, isEstrattiContoAbilitati, ESTRATTI_CONTO_ABILITATI);
// Handled like the row above, with ESTRATTI_CONTO_INVIABILI_CLIENTE. The two are independent:
// switching statements off does not clear this one.
CAMPO(bool, isEstrattiContoInviabili, ESTRATTI_CONTO_INVIABILI);
CAMPO(bool, isSospesoDataRiferimento, ESTRATTI_CONTO_DATAINRIFERIMENTO); // an item's reference tells its date
// Needs the Agente or Titolare mode. The colour setting below is not cleared along with it, so
// test this field first.
CAMPO(bool, isGeolocalizzazione, GEO_ABILITATA);
CAMPO(bool, isGeolocalizzazioneColoreSospesi, GEO_COLORE_SOSPESI);

// Reports, history and commissions
CAMPO(bool, isRapporti, RAPPORTI_ABILITATO);
CAMPO(bool, isLinea, RAPPORTI_LINEA);
CAMPO(bool, isLineeVerticali, RAPPORTI_LINEE_VERTICALI);
CAMPO(bool, isLineeOrizzontali, RAPPORTI_LINEE_ORIZZONTALI);
CAMPO(bool, isPallinoStatistiche, RAPPORTI_PALLINO);
CAMPO(uint, livelloCategoriaRapporti, RAPPORTI_CATEGORIE_LIVELLO);
CAMPO(bool, isStoricoArticoloGestionale, STORICO_ARTICOLO_DA_GESTIONALE);
CAMPO(bool, isStoricoAppSede, STORICO_ARTICOLO_APP_SEDE);
// Cleared in leggiOrdini outside the Agente and Titolare modes.
CAMPO(bool, isProvvigioni, PROVVIGIONI_ABILITATE);

// The order PDF
CAMPO(bool, isImmaginiPDF, PDF_IMMAGINI_PRODOTTI);
CAMPO(bool, isPdfBarcodeGrafico, PDF_BARCODE_GRAFICO);
CAMPO(bool, isPdfAbbigliamentoInverti, PDF_ABBIGLIAMENTO_INVERTI);
CAMPO(QString, pdfAbbigliamentoAngolo, PDF_ABBIGLIAMENTO_ANGOLO); // the corner cell of sizes and colours
// leggiImmagini accepts 0 to 100, both ends included, and puts 11.8 in place of anything else. At
// 11.8 a picture 50 units wide takes 590 pixels across.
CAMPO(double, pdfMoltiplicatoreFoto, PDF_MOLTIPLICATORE_FOTO); // picture pixels for one unit of the page

// Sizes on the screen, and lengths at which texts are cut
CAMPO(uint, altezzaDettaglioOrdinaArticolo, ORDINA_ARTICOLI_ALTEZZA_DETTAGLI);
CAMPO(uint, altezzaStoricoArticolo, ORDINA_ARTICOLI_ALTEZZA_STORICO);
CAMPO(uint, categorieGraficheAltezzaRenderer, ARTICOLI_CATEGORIE_GRAFICHE_ALTEZZA_RENDERER);
CAMPO(uint, categorieGraficheAltezzaVerticale, ARTICOLI_CATEGORIE_GRAFICHE_ALTEZZA_VERTICALE);
CAMPO(uint, categorieGraficheLarghezza, ARTICOLI_CATEGORIE_GRAFICHE_LARGHEZZA);
CAMPO(int, lunghezzaDescrizioneArticolo, ARTICOLI_DESCRIZIONE_MAX);
CAMPO(int, lunghezzaUnitaMisura, ARTICOLI_LUNGHEZZA_UM);

// The customers' home
CAMPO(bool, isBannerB2B, BANNER_B2B);

// Description templates: the catalogue and the product screen
CAMPO(QString, descrizioneScheda, DESCRIZIONE_CATALOGO1SCHEDA);
// Has to stay above descrizioneProductPrezzo, which falls back on it. The templates that share
// DESCRIZIONE_CATALOGO1 as their fallback are not rows; leggiTesti reads them.
CAMPO(QString, descrizioneCatalogo1prezzo, DESCRIZIONE_CATALOGO1PREZZO);
CAMPO(QString, descrizioneCatalogo2, DESCRIZIONE_CATALOGO2);
CAMPO(QString, descrizioneCatalogo2ordine, DESCRIZIONE_CATALOGO2ORDINE);
// Without a setting of its own it takes what descrizioneCatalogo2ordine holds after its read, so
// setting only that one changes both.
CAMPO(QString, descrizioneCatalogo2aggiunto, DESCRIZIONE_CATALOGO2AGGIUNTO, descrizioneCatalogo2ordine);
CAMPO(QString, descrizioneCatalogo3scheda, DESCRIZIONE_CATALOGO3SCHEDA);
// Falls back on the row above in the same way, so these two have to keep their order.
CAMPO(QString, descrizioneProduct2, DESCRIZIONE_PRODUCT2, descrizioneCatalogo3scheda);
// A price template set for the catalogue serves the product screen too, until this key has a
// setting.
CAMPO(QString, descrizioneProductPrezzo, DESCRIZIONE_PRODUCTPREZZO, descrizioneCatalogo1prezzo);
CAMPO(QString, descrizioneCorrelatoPrezzo, DESCRIZIONE_CORRELATO_PREZZO);
CAMPO(QString, descrizioneCorrelatoTesto, DESCRIZIONE_CORRELATO_TESTO);

// Description templates: ordering an article
CAMPO(QString, descrizioneDettagli, DESCRIZIONE_DETTAGLI);
// The words for available and not available are no settings: leggiTesti takes them from the text
// catalogue.
CAMPO(QString, descrizioneDisponibilita, DESCRIZIONE_DISPONIBILITA);
CAMPO(QString, descrizioneDisponibilitaStimata, DESCRIZIONE_DISPONIBILITA_STIMATA);
CAMPO(QString, descrizionePrezzoManuale, DESCRIZIONE_PREZZO_MANUALE);
CAMPO(QString, descrizioneLabelAO, DESCRIZIONE_LABELAO);
CAMPO(QString, descrizioneLabelOmaggiAO, DESCRIZIONE_LABELOMAGGIAO);
CAMPO(QString, descrizioneQuantitaAO, DESCRIZIONE_QUANTITAAO);
CAMPO(QString, descrizioneOmaggioAO, DESCRIZIONE_OMAGGIOAO);
CAMPO(QString, descrizioneQuantitaTastiera, DESCRIZIONE_QUANTITA_TASTIERA);
CAMPO(QString, descrizioneOrdinatoTaglieColori, DESCRIZIONE_ORDINATOTAGLIECOLORI);
CAMPO(QString, descrizioneStoricoArticolo, DESCRIZIONE_STORICO_ARTICOLO);
CAMPO(QString, descrizioneListino, DESCRIZIONE_LISTINO);
CAMPO(QString, descrizioneConfezione, DESCRIZIONE_CONFEZIONE); // plain text

// Description templates: customers and the map
CAMPO(QString, descrizioneCliente, DESCRIZIONE_CLIENTE);
CAMPO(QString, descrizioneClienteOrdinaCitta, DESCRIZIONE_CLIENTE_ORDINA_CITTA);
CAMPO(QString, descrizioneClienteOrdinaCap, DESCRIZIONE_CLIENTE_ORDINA_CAP);
CAMPO(QString, descrizioneClienteOrdinaFatturato, DESCRIZIONE_CLIENTE_ORDINA_FATTURATO);
CAMPO(QString, descrizioneSoggetto2, DESCRIZIONE_CLIENTE2);
CAMPO(QString, descrizioneSoggettoPopup, DESCRIZIONE_SOGGETTO_POPUP);
CAMPO(QString, descrizioneMappaTitolo, DESCRIZIONE_MAPPA_TITOLO);
CAMPO(QString, descrizioneMappaCorpo, DESCRIZIONE_MAPPA_CORPO);

// Description templates: open items and commissions
CAMPO(QString, descrizioneSospesoData, DESCRIZIONE_SOSPESO_DATA);
CAMPO(QString, descrizioneSospesoDare, DESCRIZIONE_SOSPESO_DARE);
CAMPO(QString, descrizioneSospesoAvere, DESCRIZIONE_SOSPESO_AVERE);
CAMPO(QString, descrizioneSospesoSaldo, DESCRIZIONE_SOSPESO_SALDO);
CAMPO(QString, descrizioneSospesoRiferimento, DESCRIZIONE_SOSPESO_RIFERIMENTO);
CAMPO(QString, descrizioneProvvigione1, DESCRIZIONE_PROVVIGIONE1);
CAMPO(QString, descrizioneProvvigione2, DESCRIZIONE_PROVVIGIONE2);
CAMPO(QString, descrizioneProvvigione3, DESCRIZIONE_PROVVIGIONE3);
CAMPO(QString, descrizioneProvvigioneImporto, DESCRIZIONE_PROVVIGIONEIMPORTO);
CAMPO(QString, descrizioneProvvigioniTotali, DESCRIZIONE_PROVVIGIONETOTALE);

// Description templates: orders, visits and their sending
CAMPO(QString, descrizioneOrdini, DESCRIZIONE_ORDINI,
      isStatoOrdiniAbilitato ? D::DESCRIZIONE_ORDINI_STATO3_DEFAULT : D::DESCRIZIONE_ORDINI_DEFAULT);
CAMPO(QString, descrizioneOrdinato1, DESCRIZIONE_ORDINATO1);
CAMPO(QString, descrizioneOrdinato2, DESCRIZIONE_ORDINATO2);
CAMPO(QString, descrizioneTornaOrdine, DESCRIZIONE_TORNA_ORDINE);
// Does not fall back on descrizioneTornaOrdine: without a setting it takes its own default, so a
// changed text above is not carried over.
CAMPO(QString, descrizioneTornaOrdineNoParziale, DESCRIZIONE_TORNA_ORDINE_NO_PARZIALE);
CAMPO(QString, descrizioneInviareOrdine, DESCRIZIONE_INVIARE_ORDINE);
CAMPO(QString, descrizioneInviareVisita, DESCRIZIONE_INVIARE_VISITA);
CAMPO(QString, descrizioneVisita, DESCRIZIONE_VISITA);
CAMPO(QString, descrizioneVisitaData, DESCRIZIONE_VISITA_DATA);
CAMPO(QString, descrizioneVisitaGruppo, DESCRIZIONE_VISITA_GRUPPO);
CAMPO(QString, descrizioneVisitaImporto, DESCRIZIONE_VISITA_IMPORTO);

// Description templates: documents
CAMPO(QString, descrizionePdfAgente, DESCRIZIONE_PDF_AGENTE);
// Independent of descrizionePdfAgente: a template set there does not reach this one, which has its
// own key and default.
CAMPO(QString, descrizionePdfAgenteB2B, DESCRIZIONE_PDF_AGENTE_B2B);
CAMPO(QString, descrizionePdfNumero, DESCRIZIONE_PDF_NUMERO);
CAMPO(QString, descrizionePdfCodice, DESCRIZIONE_PDF_CODICE);
CAMPO(QString, descrizionePdfDescrizione, DESCRIZIONE_PDF_DESCRIZIONE);
CAMPO(QString, descrizioneFatturaPANomeFile, DESCRIZIONE_FATTURAPA_NOMEFILE);
