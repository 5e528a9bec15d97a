#pragma once

#include "control/prezzi/CalcoloPrezzo.h"
#include "control/prezzi/RegoleSconto.h"

/// Collects the discounts that an article could get in the open order, from `RegoleSconto` among others, and the
/// settings by which `CalcoloPrezzo` chooses among them.
class GestoreSconti : public RegoleSconto, public SceltaSconti
{
public:
    GestoreSconti() = delete;

    /// By the rules alone, when so many pieces count and so many of them are of one unit. Kinds that only stay where
    /// they are must stand in the text. Without a price list it is the order's. A tile that is only shown has its price
    /// breaks with it.
    static ListaDi<Sconto> getScontiTuttiNonFiltrati(const ImageDescriptor &articolo, double quantita, double pezzi,
                                                     double prezzo, const QString &sconti = {},
                                                     const QString &listino = {}, bool isMostrata = false);
    /// Without a maximum it is the article's.
    static CalcoloPrezzo::Impostazioni getImpostazioni(const ImageDescriptor &articolo,
                                                       std::optional<double> massimo = {});
    /// A rule's note may say how this customer orders the article, and what its tile tells him.
    static void scriviDatiOpzionali(const ImageDescriptor &articolo, const ListaDi<Sconto> &regole);
    /// The text without the kinds that others in it exclude.
    static QString getScontiCompatibiliTesto(const QString &sconti);

    // An article as the catalogue shows it: as the first press of plus would order it, whatever else the order holds
    static CalcoloPrezzo::Termini getTermini(const ImageDescriptor &articolo);
    static bool isSconto(const ImageDescriptor &articolo);
    static QString getTipiSconti(const ImageDescriptor &articolo);
    static double getScontoEffettivo(const ImageDescriptor &articolo);
    static double getPrezzoScontato(const ImageDescriptor &articolo);

    /// The manual discounts to pick from for the article that is being ordered.
    static QStringList getScontiManualiLista();

    /// Forgets what depends on the order and its customer; when complete, every rule.
    static void svuotaCache(bool isCompleta);

private:
    /// The candidates that are stored rules.
    static ListaDi<Sconto> getRegole(const ImageDescriptor &articolo, double quantita, const QString &listino);
    /// The marked-up price, or none.
    static std::shared_ptr<Sconto> getRicarico(const QString &codice, const QStringList &categorie,
                                               const ListaDi<Sconto> &regoleCategorie);
};
