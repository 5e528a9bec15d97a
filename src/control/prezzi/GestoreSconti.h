#pragma once

#include "control/prezzi/RegoleSconto.h"
#include "control/prezzi/SceltaSconti.h"

class ArticoloOrdinabile;

/// Decides which discounts an article gets in the open order. It collects the candidates, from `RegoleSconto` among
/// others, and lets `SceltaSconti` choose. The optional data in a rule's note are written onto the article's tile.
class GestoreSconti : public RegoleSconto, public SceltaSconti
{
public:
    GestoreSconti() = delete;

    // The two stages
    /// By the rules alone. Kinds that only stay where they are must stand in the text. Without a price list it is the
    /// order's.
    static ListaDi<Sconto> getScontiTuttiNonFiltrati(const ImageDescriptor &articolo, double quantita,
                                                     const ArticoloOrdinabile *unita, double prezzo,
                                                     const QString &sconti = {}, const QString &listino = {});
    /// Without a maximum it is the article's.
    static ListaDi<Sconto> getScontiCompatibili(const ImageDescriptor *articolo, const ListaDi<Sconto> &candidati,
                                                std::optional<double> massimo = {});
    static Criteri getCriteri(const ImageDescriptor *articolo, std::optional<double> massimo = {});
    /// The text without the kinds that others in it exclude.
    static QString getScontiCompatibiliTesto(const QString &sconti);

    // An article as the catalogue shows it, before it is ordered
    static bool isSconto(const ImageDescriptor &articolo);
    static QString getTipiSconti(const ImageDescriptor &articolo);
    static double getScontoEffettivo(const ImageDescriptor &articolo);
    static double getScontoEffettivo(const ListaDi<Sconto> &scelti);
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
