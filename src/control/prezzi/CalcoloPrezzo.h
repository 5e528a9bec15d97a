#pragma once

#include "control/prezzi/Accordo.h"
#include "control/prezzi/SceltaSconti.h"

/// Works out what an article costs in an order, from what the user has given it and from the rules that its customer
/// has. Everything comes with the question: the same one has the same answer, whatever was asked before.
class CalcoloPrezzo
{
public:
    struct Articolo
    {
        double prezzo = 0; ///< before any rule: that of its list, or the unit's own
        bool isProprio = false; ///< of the unit alone, and no rule for the whole article replaces it
        double comune = 0; ///< of which a price break for the whole article is a percentage
        QString listino = {}; ///< the price list that counts for it
    };
    /// The candidates when so many pieces count, so many of them the line's; without anything of the user's.
    using Regole = std::function<ListaDi<Sconto>(double quantita, double pezzi)>;
    struct Impostazioni
    {
        SceltaSconti::Criteri criteri;
        QString prezziCompatibili; ///< kinds whose price says nothing in the text, and counts beside any discount
        double scontoConsentito = 100; ///< to whoever types a price
        int decimaliSconto = 2;
        bool isScaglioniNetti = true; ///< price breaks are prices, not discounts
        bool isPrezzoQuantitaNetto = true;
        bool isListinoConSconti = false; ///< a chosen price list keeps the percentages of the rules
    };
    struct Domanda
    {
        Articolo articolo;
        double quantita = 0; ///< that counts for the rules
        double pezzi = 0; ///< on the line
        Accordo accordo = {};
        Regole regole;
        Impostazioni impostazioni;
    };
    struct Termini
    {
        double prezzo = 0; ///< before the discounts
        QString sconti = {};
        QString listino = {};
        QString tipi = {}; ///< the kinds of the rules that take part, also of those that the text leaves out
        QString nota = {}; ///< of the last rule that has one
        bool isAlMassimo = false; ///< what was given is more than is allowed
        bool isCeduto = false; ///< what was given has left the price to the rules
        double pieno = 0; ///< the article's price, before any rule
        double scaglione = 0; ///< the same with the price break of its list, 0 without one

        bool isNetto() const; ///< the price stands as it is, but for a discount on the whole order
        double getUnitario() const; ///< after the discounts, not rounded
    };

    static Termini calcola(const Domanda &domanda);
    /// What the article would cost if nothing had been given but a price list.
    static Termini getDaSole(const Domanda &domanda);
    static double getPrezzoMinimo(double pieno, double scontoConsentito);
};
