#pragma once

/// Fills the account's database with invented records, for trying a device. All of them are stored, or none and it
/// throws.
class DatiDiProva
{
public:
    /// Every 50 articles share their categories.
    static void creaArticoli(int numero, int categorie, int listini);
    /// Drafts from number 10000 on, of the customers and articles that there are.
    static void creaOrdini(int numero, int righe);
};
