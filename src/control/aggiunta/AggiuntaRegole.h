#pragma once

class ArticoloOrdinabile;
class RigaOrdine;

/// What the company's rules give the article that is being ordered: at first, and after each change of its quantity.
class AggiuntaRegole
{
public:
    /// As the open order's lines of the article have it; by the rules when there are none.
    static void calcolaScontoIniziale();
    static void calcolaScontoInizialeIgnoraRighe();
    /// The entry takes the price, discounts and price list of one line.
    static void riprendiTermini(const ArticoloOrdinabile &unita, const RigaOrdine &riga);
    static void cambiataQuantitaArticoli(ArticoloOrdinabile &unita);
    /// Where each unit has the price break of its own quantity: also those whose quantity was not touched.
    static void applicaScaglioni();
    /// For a price that the user chooses in their place.
    static void togliScaglioni();
};
