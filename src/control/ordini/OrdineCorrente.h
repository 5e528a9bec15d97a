#pragma once

#include "common/processi/ProgressListener.h"
#include "database/DBObject.h"

class Listino;
class Ordine;
class PaginaAnteprima;
class RigaOrdine;
class Soggetto;
class Spedizione;

/// The one order that the user is working on, and what its customer brings along: branch, price list, discounts,
/// payment and VAT rate. Without an open order the setters do nothing and the answers are empty.
class OrdineCorrente
{
public:
    static std::shared_ptr<Ordine> getOrdine();
    /// None closes it. An order that has a customer takes his VAT rate and allowed price lists again.
    static void setOrdine(std::shared_ptr<Ordine> ordine);
    /// The record of the customer who orders for himself on this device; none in other modes, and before he has one.
    static std::shared_ptr<Soggetto> getUtente();
    /// False, once the listener has heard why, when a customer who orders for himself has no record yet.
    static bool nuovoOrdine(const ProgressListenerPtr &listener, const QString &tipoDocumento = {});

    // Customer, branch and company
    static std::shared_ptr<Soggetto> getCliente();
    static void setCliente(const Soggetto &scelto);
    static void setListino(const QString &codice); ///< in place of the customer's; its lines follow
    /// What is added to an order whose price list the company has given up costs what it does in its customer's. The
    /// order keeps its list, which may be back one day, and its lines their prices, but for those of a draft that had
    /// none. A draft also has today's VAT rates. During a download a list may be on its way, so its end asks again.
    static void lasciaListinoSparito();
    static bool isListinoDaRiscegliere(); ///< it was lost, and the customer has several others to choose from
    static std::shared_ptr<Soggetto> getSede();
    static std::shared_ptr<Soggetto> getSede(const Ordine &ordine);
    /// None: the order goes to the customer itself, and has been asked for its branch.
    static void setSede(const std::shared_ptr<Soggetto> &sede);
    static QString getDescrizioneSede();
    static void setAzienda(const QString &azienda);
    /// For the open order when it has no company, else for the next new one.
    static void setAziendaPreselezionata(const QString &azienda);
    /// The customer's shop sign, when the catalogue is filtered by it.
    static QString getInsegnaSoggetto();

    // Payment, shipping and discounts
    /// The order's payment, or the one to propose for a new order that has none. Changes nothing.
    static QString getPagamento();
    /// The one way in which an order's payment changes. Where payments carry discounts, another one also changes the
    /// order's percentage. What was only proposed goes again with the customer or the company that brought it.
    static void setPagamentoSconto(Ordine &ordine, const QString &codice, bool isProposto = false);
    /// From the list of methods; where the settings say so, with its cost.
    static void setSpedizione(Ordine &ordine, const Spedizione &modo);
    static QString getScontiCliente();
    static double getScontoClienteLegacy(); ///< the same as one percentage
    static QString getScontiPredefinitiRighe();

    // Price lists
    /// The list by which goods are added to an order. None: the open order.
    static QString getCodiceListinoCorrente(const Ordine *ordine = nullptr);
    /// The list that an order's customer has, for an order without one of its own. None: the open order.
    static QString getCodiceListinoNonFissato(const Ordine *ordine = nullptr);
    /// The prices that may be chosen for an article.
    static ListaDi<Listino> filtraListini(const ListaDi<Listino> &listini);
    static QStringList filtraListiniString(const QStringList &codici);

    // Lines
    static ListaDi<RigaOrdine> getRigheAttuali();
    // By the article's code, or by its id where ordered quantities are counted so
    static double getQuantitaOrdinata(const QString &chiave);
    static double getPrezzoArticolo(const QString &chiave);
    static int getTotalePezzi();

    // Document type
    static QString getTipoDocumento(const Ordine *ordine); ///< "" for none
    static QString getTipoDocumentoCorrente();
    /// The settings, and the stock that counts, follow the new type of an order that isn't stored yet.
    static void modificatoTipoDocumento(const QString &tipo);

    /// The pages of the last preview.
    static QList<PaginaAnteprima> &anteprima();
};
