#pragma once

#include <QString>

class RigaOrdine;

/// What the user has given an article in an order. It is kept with its lines, and their prices follow from it anew each
/// time: no amount has to tell where it came from.
struct Accordo
{
    enum class Tipo {
        Niente, ///< the rules alone
        Prezzo, ///< no more than the article cost
        PrezzoNetto, ///< more than that, or forced
        SenzaSconti, ///< the price was emptied: whatever the article costs, without discounts
        Sconto, ///< beside those of the rules
        ScontoUnico, ///< the same for all lines of the order, in place of the rules'
        PrezzoQuantita, ///< that of a quantity discount, from its quantity on
        Acquisto, ///< the price of an earlier purchase, with its discounts
    };

    Tipo tipo = Tipo::Niente;
    double prezzo = 0;
    QString sconti = {}; ///< values without letters
    QString genere = QStringLiteral("M"); ///< the kind of discount that leads to it
    bool isAlMassimo = false; ///< more was given, and cut to what is allowed
    double digitato = 0; ///< a price as it stood in its field: with VAT, or for one of the article's measures
    double minimo = 0; ///< from this quantity on
    bool isOfferto = false; ///< chosen from those that the company offers, and so never refused
    bool isDaSolo = false; ///< net without being forced: above the article's price, or one for several sizes
    bool isDiUna = false; ///< of one unit alone, in place of the article's
    bool isProprio = false; ///< not for other articles of the same picture or group
    QString listino = {}; ///< chosen by hand before it; it stays when something else is given
    double prezzoListino = 0; ///< the article's in that list or in the order's, for as long as they have none

    // When it was given
    bool isInAttesa = false; ///< before any quantity: it counts as given at the one that the article is left with
    double quantita = 0; ///< that counted for the rules
    double pezzi = 0; ///< of the unit itself
    double daSole = 0; ///< what the rules alone gave a piece

    // When the line was last priced
    QString risultato = {}; ///< its discounts. One for the whole order may stand in their place on the line.
    double scaglione = 0; ///< what the article cost with its list's price break, 0 without one
    double prima = 0; ///< what its typed discount came off: the customer's last price may hold that discount by now

    QString getGenere() const; ///< as the discount text names it
    /// Whether it leaves the price to the rules once they have become cheaper.
    bool isCedevole() const;
    double getPrimaDelloSconto() const { return prima != 0 ? prima : daSole; }
    bool isDigitato() const; ///< a price or a discount that nobody offered
    bool isLoStesso(const Accordo &altro) const; ///< whenever they were given

    QString getTesto() const; ///< never empty
    /// The line's. One from before, or from the history, tells it by its discounts; it is then still to be measured.
    static Accordo di(const RigaOrdine &riga, const QString &listinoOrdine);
};
