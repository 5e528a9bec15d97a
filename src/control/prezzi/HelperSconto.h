#pragma once

#include "objects/prezzi/Sconto.h"

class RigaOrdine;

/// Reads and writes discount texts: terms joined by "+", each a letter for its kind and a percentage, as in S10+Q5+M3.
/// Every term applies to the price that those before it leave. What can't be read counts as 0.
class HelperSconto
{
public:
    // The kinds of discount
    CHIAVE_COME(SCONTO_ARTICOLO_IMPORTO, "A"); ///< rule of an article, with a net price
    CHIAVE_COME(SCONTO_ARTICOLO_PERCENTUALE, "B");
    CHIAVE_COME(SCONTO_CATEGORIA, "C");
    CHIAVE_COME(SCONTO_SOGGETTO_ARTICOLO, "D"); ///< a customer's rule for one article
    CHIAVE_COME(SCONTO_GESTORE_RIGHE, "E"); ///< given to all lines of an order
    CHIAVE_COME(SCONTO_FISSO, "F"); ///< marks a fixed price, carries no value
    CHIAVE_COME(SCONTO_GESTIONALE_G, "G"); ///< from the company's accounting software
    CHIAVE_COME(SCONTO_GESTIONALE_H, "H");
    CHIAVE_COME(SCONTO_ORDINE_IMPORTO, "I"); ///< the order's amount, spread onto its lines
    CHIAVE_COME(SCONTO_RICARICO_SU_LISTINO, "J");
    CHIAVE_COME(SCONTO_LISTINO_SENZA_QUANTITA, "K");
    CHIAVE_COME(SCONTO_QUANTITA_LISTINI, "L");
    CHIAVE_COME(SCONTO_MANUALE, "M"); ///< typed by the user, and every term without a letter
    CHIAVE_COME(SCONTO_NETTO, "N"); ///< "N0": the price was typed, no discount applies
    CHIAVE_COME(SCONTO_ORDINE_PERCENTUALE, "O");
    CHIAVE_COME(SCONTO_PAGAMENTO, "P");
    CHIAVE_COME(SCONTO_QUANTITA, "Q");
    CHIAVE_COME(SCONTO_PREDEFINITO_RIGHE, "R");
    CHIAVE_COME(SCONTO_SOGGETTO, "S"); ///< the customer's own
    CHIAVE_COME(SCONTO_GRUPPO_ARTICOLO, "T"); ///< a customer group's rule for one article
    CHIAVE_COME(SCONTO_ULTIMO, "U"); ///< leads to the last price that the customer paid
    CHIAVE_COME(SCONTO_QUANTITA_VARIANTI, "V");
    CHIAVE_COME(SCONTO_GRUPPO_GLOBALE, "W"); ///< a customer's or group's rule for every article
    CHIAVE_COME(SCONTO_MASSIMO, "X"); ///< stands in for greater ones

    /// Where a discount text is shown; each place has its own settings.
    enum Forma { TIPO_ORDINE, TIPO_PDF, TIPO_EXPORT };

    /// Whether the kind depends on the quantity.
    static bool isQuantita(QStringView tipo);
    /// Whether a term of the kind stays in the text when its value is 0.
    static bool isZeroIgnorabile(QStringView tipo);

    // The whole as one percentage
    static double getSconto(const QString &sconti);
    static double getScontoSpecifico(const QString &sconti, QStringView tipo);
    static double getScontoDaVector(const ListaDi<Sconto> &regole);
    static double getPrezzoScontato(double prezzo, const QString &sconti);
    static double getScontoApplicato(double prezzoListino, double prezzoNetto);
    /// The rounded percentage that leads from one price to another; 0 where none does.
    static double getScontoTra(double prezzoIniziale, double prezzoFinale);

    // Its terms
    static QString getScontiSpecifici(const QString &sconti, QStringView tipo);
    /// Each term with its letter and rounded value, without those that say nothing; or with all decimals.
    static QStringList getScontiNormalizzati(const QString &sconti, bool virgola, bool soloValori = false,
                                             bool isIntero = false);
    static QString getTipiSconti(const QString &sconti);
    /// The value at a position from 1 on.
    static double getScontoLivello(const QString &sconti, int livello, bool mantieniZero = false);
    /// The values alone, as in 10+5; "0" for no text.
    static QString parse(const QString &sconti);
    static QStringList getVectorScontiValidi(const QString &sconti, const QString &separatore);

    // New texts
    /// Replaces the terms of a kind by these values; no values remove them.
    static QString setSconto(const QString &sconti, const QString &valori, QStringView tipo, bool mantieniZero = false);
    static void setScontoRiga(RigaOrdine *riga, const QString &valori, QStringView tipo);
    static QString getScontiTesto(const QStringList &termini) { return termini.join(u'+'); }
    static QString getScontiDaVector(const ListaDi<Sconto> &regole);

    // For the user
    static QString rappresenta(const QString &sconti, Forma forma, bool mostraZero = false);
    static QStringList getLegenda(const QString &sconti);
    /// -1, 0 or 1: the order in which the settings show the kinds of two terms.
    static int ordinaScontiInterno(const QString &a, const QString &b);

    /// For the service console: edits a sample text, and shows and stores nothing.
    static void test();
};
