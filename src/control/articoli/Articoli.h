#pragma once

#include "common/processi/ProgressListener.h"
#include "control/articoli/DatiArticolo.h"
#include "control/articoli/ElencoArticoli.h"
#include "control/prezzi/PrezziEffettivi.h"
#include "control/prezzi/StoricoAcquisti.h"

#include <QStringList>

/// The catalogue as the user has it before him: the chosen categories, the search text and the list that they give. The
/// screens hear of every new list through their bridge.
class Articoli : public DatiArticolo, public PrezziEffettivi, public StoricoAcquisti
{
public:
    using RispostaLista = std::function<void(double gettone, const ElencoArticoliPtr &lista)>;

    /// A fresh visit: no search, every selector on its preset or on all. Opens the database when it is not open.
    static void inizializza(bool ignoraPreselezioni = false);
    /// Forgets the list and all that is kept about prices, categories and captions. False keeps what does not depend on
    /// the open order.
    static void svuotaCache(bool tutto = true);
    /// Offers end at midnight, also those that are shown. An order that holds goods keeps its own.
    static void dimenticaIeri();

    // What is chosen. Selectors count from 0 here.
    static QString getTesto();
    static void setTestoSenzaAggiornareArticoli(const QString &testo);
    static QString getCategoria(int indice);
    static void setCategoriaSenzaAggiornareArticoliZero(const QString &valore, int indice);
    /// Stands for the first level in the next reading of the selection, whatever happens to the selectors until then.
    static void setCategoriaGraficaUnaTantum(const QString &categoria);
    /// The selection as a query takes it: "" for all.
    static QStringList getCategorieSelezionateInterno();
    /// Follows a reload of the settings: the choice stays, unless the selectors are others now.
    static void inizializzaCategorieSelezionate();
    /// Whether the list is that of the open order's articles.
    static bool isMostraInOrdine();
    static void setMostraInOrdine(bool mostra);

    // Loading
    /// The next load answers Enter, the search button or a scanned code: a single hit may go into the order.
    static void setRicercaEsplicita(bool esplicita);
    /// The next load asks the database even though the choice is the same.
    static void setListaSuperata();
    /// Asks the database when the choice has changed. A failure leaves an empty list and is thrown.
    static void caricaArticoli();
    /// The same a moment later, so that a screen can show that it waits. The answer comes in any case, with the
    /// caller's token; the listener then hears completato, or errore.
    static void caricaArticoliAsincrono(double gettone, const RispostaLista &risposta,
                                        const ProgressListenerPtr &listener = {});
    /// Hears of the loads that the selectors start.
    static void setListenerAsincrono(const ProgressListenerPtr &listener);
    static ProgressListenerPtr getListenerAsincrono();
    /// Whether a screen that comes into view has to load.
    static bool getCaricaLista();
    static void setCaricaLista(bool carica);
    /// The list went with the caches, as after a save or a download, and nobody has loaded it since.
    static bool isListaSvuotata();

    // The list
    static ElencoArticoliPtr getArticoli(); ///< never none
    /// False too while the list waits for a choice.
    static bool isEmpty();
    static Chiave getMotivoListaVuota(); ///< the key of its text
    static int getNumeroArticoliTotali();
    /// A tile is in sight: those after it are read ahead.
    static void ping(int indice);
    static void addArticoliCaricati(const ImageDescriptor &tessera);

    // Stepping from the opened tile. An empty list answers none.
    static int getIndice();
    static void setIndice(int indice);
    static bool hasNext();
    static bool hasPrevious();
    static std::shared_ptr<ImageDescriptor> getNext();
    static std::shared_ptr<ImageDescriptor> getPrevious();

    // How far the list is scrolled; NaN for a position that means nothing
    static void setFunzioniPosizione(const std::function<double()> &leggi, const std::function<void(double)> &scrivi);
    static double getUltimaPosizioneSalvata();
    static double getUltimaPosizioneSalvataResetta();
    static void setUltimaPosizioneSalvata(double posizione);
};
