#pragma once

#include "objects/prezzi/Sconto.h"

class ImageDescriptor;
class Soggetto;
struct TestoSql;

/// The company's discount rules that hold today for the open order's customer. Each family is read by one query when it
/// is first asked for; after that no article costs a query.
class RegoleSconto
{
public:
    static ListaDi<Sconto> getScontiArticolo(const QString &codice);
    /// None without a customer.
    static ListaDi<Sconto> getScontiCategoria(const QStringList &categorie, double quantita);
    /// The keys under which an article's categories are looked up, the deepest level first.
    static QStringList getStringheCategorie(const ImageDescriptor &articolo);
    static ListaDi<Sconto> getScontiQuantita(const QString &codice, double quantita);
    static ListaDi<Sconto> getScontiQuantitaTutti(const QString &codice);

    // For the catalogue's filters
    static QStringList getCodiciArticoloScontiCliente(const QString &idCliente);
    /// Holds for the rules without a group and for those of the customer's groups. The statement takes its values.
    static QString getCondizioneGruppo(TestoSql &sql, const Soggetto *cliente);

    /// Whether mark-ups on a list are known by their kind, J: else by their minus sign, and then they are surcharges on
    /// what that list doesn't price.
    static bool isRicaricoPerTipo();

    /// For the customer's screen, which edits and saves them.
    static ListaDi<Sconto> getScontiCategorieModificabili(const Soggetto *cliente);
    /// One of those as it is stored now: a download gives rules new ids, and their old ids to others. Unsaved when it
    /// is not there.
    static std::shared_ptr<Sconto> rileggiRegola(const Sconto &letta);

protected:
    /// Those of the customer and of his groups: for one article, and for all.
    static ListaDi<Sconto> getScontiCliente(const QString &codice);
    static ListaDi<Sconto> getScontiClienteGlobali();
    static bool isRegolaRicarico(const Sconto &regola);
    static std::shared_ptr<Sconto> getRicaricoArticolo(const QString &codice);
    static std::shared_ptr<Sconto> getRicaricoCategorie(const QStringList &categorie);
    /// In the price list that is marked up; 0 for none.
    static double getPrezzoDaRicaricare(const QString &codice);
    static std::shared_ptr<Sconto> getScontoListino(const QString &listino, const QString &codice);
    /// Of the open order, without a query for each article; none without one.
    static std::shared_ptr<const Soggetto> getCliente();
    static QString getListinoOrdine();
    static void svuotaRegole(bool isCompleta);
};
