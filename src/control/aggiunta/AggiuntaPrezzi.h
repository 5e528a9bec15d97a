#pragma once

#include <QString>

#include <memory>

class ArticoloOrdinabile;
class Listino;
class RigaOrdine;
struct Accordo;

/// The price and the discounts of the article that is being ordered, as the user sets and sees them.
class AggiuntaPrezzi
{
public:
    // What the user types and chooses. A text that comes back is a refusal to show.
    /// The price as the field has it: with VAT, or for one of the article's measures, where the settings say so.
    static QString modificatoPrezzoManualeGUI(const QString &testo, bool isForzato);
    static QString modificatoPrezzoManuale(const QString &testo, bool isForzato);
    static void modificatoSconto(const QString &testo, bool isForzato);
    /// For one unit alone, from 0, until the article gets other terms.
    static void modificatoScontoUnita(qsizetype indice, const QString &testo);
    static void setPrezzoListinoCorrente(const std::shared_ptr<Listino> &scelta);
    /// What the customer bought before, at that price and with those discounts.
    static QString ripetiAcquisto(double prezzo, const QString &sconti);
    static QString ripetiAcquisto(const RigaOrdine &acquisto); ///< without the promotions of its order
    /// Whether the lines take the price as a net one: all that are shown by the user's own choice, else only what he
    /// has typed. What was only proposed is no reason to price them anew.
    static void setForzaPrezzoManuale(bool isForzato, bool isScelta = true);
    static bool getImpostaPrezzoManuale();
    /// Whether the price is a net one only because it is above the article's: nobody has forced it.
    static bool isPrezzoNettoDaSolo();

    // Limits
    static bool isPrezzoManualePossibile();
    /// The article's maximum discount, or the agent's when that is lower and the user is not the owner.
    static double getScontoConsentito(double massimoArticolo);
    static double getPrezzoMinimo(const ArticoloOrdinabile *unita);
    static bool isPrezzoValido(const ArticoloOrdinabile *unita, double prezzo);

    // What is shown
    static std::shared_ptr<ArticoloOrdinabile> getUnitaMostrata(); ///< whose price that is; none without an article
    static std::shared_ptr<Listino> getPrezzoListinoCorrente();
    static QString getCodiceListinoCorrente();
    static double getPrezzoListinoCorrenteValore();
    static QString getPrezzoListinoCorrenteS();
    static double getPrezzoManualeCorrente();
    static double getPrezzoManualeCorrenteGUI(); ///< as the field shows it while it is edited
    static QString getPrezzoManualeCorrenteS(); ///< the field's caption
    static double getPrezzoScontatoCorrente();
    static QString getPrezzoManualeDefault();
    static QString getScontiCorrenti(); ///< the discount text itself
    static QString getScontoCorrenteS();
    static QString getScontoModificabileS(); ///< as the field shows it while it is edited
    static QString getScontoUnitaS(qsizetype indice); ///< "" while a unit, from 0, has the article's
    static double getProvvigioneCorrente();
    static double getProvvigionePercentualeCorrente();

private:
    static QString daiPrezzo(Accordo accordo);
};
