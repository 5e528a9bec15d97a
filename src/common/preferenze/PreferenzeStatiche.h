#pragma once

#include "common/preferenze/PreferenzeStaticheCommon.h"

#include <QHash>

#include <limits>
#include <memory>
#include <optional>

class FornitoreFile;
class FornitoreNumerazione;
class FornitoreOggetti;
class GestoreImmaginiAsincrone;
class GestoreRicarico;
class GestoreSpedizione;
class OrdinazioneArticolo;
class Ordine;
class Visita;

/// The settings of the current account, typed and ready to read, with the caches and providers that depend on them.
/// A value that other code writes into a field lasts until the next reload.
class PreferenzeStatiche
{
public:
    // Why the settings are read again
    static constexpr uint MOTIVO_AVVIO_APPLICAZIONE = 1;
    static constexpr uint MOTIVO_SYNC = 2;
    static constexpr uint MOTIVO_PREFERENZE_AZIENDA = 3;
    static constexpr uint MOTIVO_CAMBIO_ACCOUNT = 4;
    static constexpr uint MOTIVO_PREFERENZA_MANUALE = 5;
    static constexpr uint MOTIVO_CAMBIO_MODALITA = 6;
    static constexpr uint MOTIVO_CAMBIO_SERVER = 7;
    static constexpr uint MOTIVO_TIPO_DOCUMENTO = 8;

    /// Reads every setting again. A part that fails is reported and keeps its default; the others are read all the
    /// same.
    static void inizializza(uint motivo = 0);
    /// Chooses the account's picture folder anew. Never throws.
    static void aggiornaCartellaImmagini();

    static constexpr uint COLORE_ASSENTE = std::numeric_limits<uint>::max();

    // Most fields mirror one setting each and stand in a table.
#define CAMPO(tipo, nome, chiave, predefinito) static tipo nome
#include "common/preferenze/PreferenzeStaticheCampi.h"
#undef CAMPO

    // Prices, price lists and discounts
    static inline double aliquotaIvaDefault = 22;
    static inline bool isNascondiPrezzo = false; ///< the user's choice stays while the setting is empty
    static inline bool isListiniQuantita = false; ///< prices by quantity
    static inline bool isListiniQuantitaNetto = true; ///< they are prices, not discounts
    static inline bool isListiniQuantitaVariante = false;
    static inline bool isListiniQuantitaGruppi = false;
    static inline bool isScontiCategorieUnico = true; ///< only the greatest discount of a category counts

    // What may differ by document type
    static inline bool isOrdinaConfezioni = true; ///< quantities change by whole packs
    static inline bool isVincolaQuantita = false; ///< no more than is available
    static inline bool isNascondiIndisponibili = false;
    static inline bool isFiltraInsegna = false; ///< only articles for the customer's sign

    // The catalogue
    static inline uint maxOrdinaCategorie = 1; ///< levels of categories that count for the order of the list
    static inline QStringList coloriCategorieArray;
    static inline bool isArticoliCorrelatiCatalogo = false; ///< a search finds related articles too
    static inline bool isArticoliGruppoDaComponentiSempre = false;
    static inline bool isOrdinaIgnoraOrdinamento = false; ///< chosen by the user until the next reload
    static inline double altezzaVarianti = std::numeric_limits<double>::quiet_NaN(); ///< NaN: as high as needed

    // Pictures and addresses
    static inline bool isAnteprime = false; ///< thumbnails are made
    static inline QString immagineDefaultEsportatore; ///< the company's picture for articles without one, or null
    static inline QString urlBase; ///< the company's folder
    static inline QString urlImmagini;
    static inline QString urlPatternXML;

    // The screens
    static inline bool isTablet = true;
    static inline int larghezzaQuantitaAO = 110;
    static inline bool isVisiteView = false; ///< the home shows the visits
    static inline bool isBarraContatti = false;
    static inline QString titoloHomeView;
    static inline QString unitaMisuraDefault;
    static inline QString descrizioneDisponibileSi;
    static inline QString descrizioneDisponibileNo;

    // Description templates of an article, by layout and on its own screen
    static inline QString descrizioneImmagine;
    static inline QString descrizioneElenco;
    static inline QString descrizioneTesto;
    static inline QString descrizioneProduct1;

    // Not read from settings: others write these
    static inline bool isDownloadImmagini = true;
    static inline QString nascondiIndisponibiliCampo = QStringLiteral("disponibilita");
    static inline QString tokenPush;
    static inline bool isArticoloOrdinabileScontoPercentuale = false;

    // What settings choose; none until its maker is asked, or where there is none
    static inline std::shared_ptr<FornitoreFile> fornitoreFileDiretto;
    static inline std::shared_ptr<FornitoreNumerazione> fornitoreNumerazione;
    static inline std::shared_ptr<FornitoreOggetti> fornitoreOggetti;
    static inline std::shared_ptr<GestoreImmaginiAsincrone> gestoreImmaginiAsincrone;
    static inline std::shared_ptr<GestoreSpedizione> gestoreSpeseSpedizione;
    static inline std::shared_ptr<GestoreRicarico> gestoreRicarico;

    // Caches, each filled by its user; absent until then
    template<typename Valore>
    using Cache = std::optional<QHash<QString, Valore>>;
    static inline Cache<double> cacheAliquote; ///< article code to VAT rate
    static inline Cache<double> cachePrezzoListino; ///< article code to price in the reference list
    static inline Cache<double> cacheCostoUltimo; ///< article code to last cost
    static inline Cache<QString> cacheCodiciDaId; ///< article id to code
    static inline Cache<std::shared_ptr<Visita>> cacheUltimeVisite; ///< by customer id
    static inline std::optional<QList<std::shared_ptr<OrdinazioneArticolo>>> cacheOrdinazioniArticolo;
    static inline std::optional<QList<std::shared_ptr<OrdinazioneArticolo>>> cacheOrdinazioniVarianti;
    static inline Cache<QString> mappaCodiceCategoriaArticoli;
    static inline Cache<QString> mappaCodiceDescrizioneArticoli;
    static inline Cache<double> mappaIdFatturatoCliente;
    static inline Cache<double> mappaSospesiScaduti; ///< customer id to overdue amount
    static inline Cache<std::shared_ptr<Ordine>> mappaUltimiOrdini; ///< by customer or branch id
    static inline Cache<double> sospesiPrecaricati; ///< customer id to open balance
    static inline std::optional<QStringList> tipiDocumento; ///< each a code and its description, parted by a comma

private:
    struct Contesto;

    static void dimenticaAccount();
    static void svuotaCache(uint motivo);
    static void annunciaCampi(uint motivo);

    static void leggiCampi();
    static void leggiTabella();
    static void leggiPrezzi(const Contesto &contesto);
    static void leggiSconti(const Contesto &contesto);
    static void leggiCatalogo(const Contesto &contesto);
    static void leggiImmagini(const Contesto &contesto);
    static void leggiOrdini(const Contesto &contesto);
    static void leggiClienti(const Contesto &contesto);
    static void leggiTesti();

    static inline bool s_prezziNascostiDaImpostazione = false;
};
