#pragma once

#include "common/preferenze/DellAccount.h"
#include "common/preferenze/PreferenzeStaticheCommon.h"

#include <QHash>

#include <limits>
#include <memory>
#include <optional>

class FornitoreFile;
class FornitoreNumerazione;
class FornitoreOggetti;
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
#define CAMPO(tipo, nome, ...) static tipo nome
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

    // How long what was worked out from settings and records may be kept
    static constexpr Durata COME_I_DATI = Durata::ricarica({MOTIVO_TIPO_DOCUMENTO});
    static constexpr Durata COME_LE_SCELTE = Durata::finoA({MOTIVO_AVVIO_APPLICAZIONE, MOTIVO_PREFERENZA_MANUALE});
    static constexpr Durata FINO_AL_SYNC = Durata::finoA({MOTIVO_SYNC});
    static constexpr Durata FINO_ALLA_RICARICA = Durata::ricarica();

    // What settings choose; none until its maker is asked, or where there is none
    static inline DellAccount<std::shared_ptr<FornitoreFile>> fornitoreFileDiretto{COME_LE_SCELTE};
    static inline DellAccount<std::shared_ptr<FornitoreNumerazione>> fornitoreNumerazione{COME_LE_SCELTE};
    static inline DellAccount<std::shared_ptr<FornitoreOggetti>> fornitoreOggetti{COME_LE_SCELTE};
    static inline DellAccount<std::shared_ptr<GestoreSpedizione>> gestoreSpeseSpedizione{FINO_ALLA_RICARICA};
    static inline DellAccount<std::shared_ptr<GestoreRicarico>> gestoreRicarico{FINO_ALLA_RICARICA};

    // Caches, each filled by its user; absent until then
    template<typename Valore>
    using Cache = DellAccount<std::optional<QHash<QString, Valore>>>;
    static inline Cache<double> cacheAliquote{COME_I_DATI}; ///< article code to VAT rate
    static inline Cache<double> cachePrezzoListino{COME_I_DATI}; ///< article code to price in the reference list
    static inline Cache<double> cacheCostoUltimo{COME_I_DATI}; ///< article code to last cost
    static inline Cache<QString> cacheCodiciDaId{COME_I_DATI}; ///< article id to code
    static inline Cache<std::shared_ptr<Visita>> cacheUltimeVisite{COME_I_DATI}; ///< by customer id
    static inline DellAccount<std::optional<QList<std::shared_ptr<OrdinazioneArticolo>>>> cacheOrdinazioniArticolo{
        COME_I_DATI};
    static inline DellAccount<std::optional<QList<std::shared_ptr<OrdinazioneArticolo>>>> cacheOrdinazioniVarianti{
        COME_I_DATI};
    static inline Cache<QString> mappaCodiceCategoriaArticoli{FINO_AL_SYNC};
    static inline Cache<QString> mappaCodiceDescrizioneArticoli{FINO_AL_SYNC};
    static inline Cache<double> mappaIdFatturatoCliente{FINO_AL_SYNC};
    static inline Cache<double> mappaSospesiScaduti{FINO_ALLA_RICARICA}; ///< customer id to overdue amount
    static inline Cache<std::shared_ptr<Ordine>> mappaUltimiOrdini{FINO_ALLA_RICARICA}; ///< by customer or branch id
    /// Each a code and its description, parted by a comma.
    static inline DellAccount<std::optional<QStringList>> tipiDocumento{FINO_ALLA_RICARICA};

private:
    struct Contesto;

    static void dimenticaAccount();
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
