#pragma once

#include "common/processi/ProgressListener.h"
#include "control/articoli/GestoreCategorieInterface.h"
#include "objects/catalogo/CategoriaVirtuale.h"

class Categoria;
class OrdineElenco;

/// The catalogue's category selectors and its provider of articles. Levels count from 1; the virtual categories go on
/// after the last one.
class GestoreCategorie
{
public:
    static GestoreCategorieInterface &getInstance();
    /// Holds until the caches are emptied.
    static void setInstance(std::shared_ptr<GestoreCategorieInterface> istanza);
    static void svuotaCache(bool tutto);

    // Articles
    /// The provider's list; a short result of a search is followed by what the extended search finds.
    static ElencoArticoliPtr getImageDescriptor(const QStringList &selezione = {}, const QString &testo = {});
    /// The provider's list a moment later: an ElencoArticoliPtr for the listener's setDati.
    static void getImageDescriptorAsync(const ProgressListenerPtr &listener, const QStringList &selezione = {},
                                        const QString &testo = {});
    static ElencoArticoliPtr getCorrelati(const QString &idArticolo) { return getInstance().getCorrelati(idArticolo); }
    /// A tile for each article that meets a condition on the table "articoli", at the open order's prices, whatever
    /// the catalogue hides. The condition takes its values as "?".
    static ListaDi<ImageDescriptor> getTessere(const QString &condizione, const Valori &valori);
    static QString getUltimaQuery() { return getInstance().getUltimaQuery(); }

    // What the selectors offer
    static QStringList getCategorie(int livello = 1, const QStringList &selezione = {});
    /// The entry for all, and on the first level the special categories that make sense now.
    static QStringList getCategorieSpeciali(int livello);
    static QStringList getCategorieTutte(int livello = 1, const QStringList &selezione = {});
    /// The caption of a level's entry for all.
    static QString getDescrizioneCategoria1(int livello);
    static int getNumeroCategorie(); ///< levels and virtual categories
    static QList<CategoriaVirtuale> getCategorieVirtuali(bool forza = false);
    static std::optional<CategoriaVirtuale> getCategoriaVirtuale(int livello);

    // The selectors
    /// All of them, brought up to date. They stay this class's own and live as long as the application.
    static QList<CategoriaDescriptor *> getCategorieDescriptors() { return getInstance().getCategorieDescriptors(); }
    static CategoriaDescriptor &getSelettore(int livello);
    /// Filters by a value, takes the levels that depend on this one back to all, and loads the articles.
    static void selezionaCategoriaUno(const QString &valore, int livello);
    static QList<int> getCategorieGenitrici(int livello);
    static QList<int> getCategorieDipendenti(int livello);
    static bool isIndipendente(int livello) { return getCategorieGenitrici(livello).isEmpty(); }

    /// Starts to order the shown list. None when the listener has been told why not.
    static std::shared_ptr<OrdineElenco> ordinaInteraVisualizzazione(const QString &quantita,
                                                                     const ProgressListenerPtr &listener);
    static std::shared_ptr<OrdineElenco> ordinaInteraCategoria(int livello, const QString &categoria,
                                                               const QString &quantita,
                                                               const ProgressListenerPtr &listener);

    /// Exchanges the levels of an article's categories, as entries such as "1=2" say.
    static void scambiaCategorie(const QStringList &scambi, const ListaDi<Categoria> &categorie);
    /// The companies whose articles are shown, where a catalogue holds several: they stand in the categories' place.
    static QStringList getAziendePossibili();
};
