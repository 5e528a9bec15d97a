#pragma once

#include <QString>

class Sospeso;

/// The texts about an open item of a customer's statement, and about a commission, which is a record of the same kind.
class DescrizioniSospesi
{
public:
    static QString interpretaSospesoPattern(const Sospeso &sospeso, const QString &modello);

    // The columns of a statement's row
    static QString interpretaSospesoData(const Sospeso &sospeso);
    static QString interpretaSospesoDare(const Sospeso &sospeso);
    static QString interpretaSospesoAvere(const Sospeso &sospeso);
    static QString interpretaSospesoSaldo(const Sospeso &sospeso);
    static QString interpretaSospesoRiferimento(const Sospeso &sospeso);

    // The three lines and the amount of a commission's row
    static QString interpretaProvvigione1(const Sospeso &provvigione);
    static QString interpretaProvvigione2(const Sospeso &provvigione);
    static QString interpretaProvvigione3(const Sospeso &provvigione);
    static QString interpretaProvvigioneImporto(const Sospeso &provvigione);
    /// The title over the commissions. Its template knows only the currency and these amounts.
    static QString interpretaProvvigioniTotali(double totale, double maturate, double imponibile, double documenti,
                                               double daIncassare);
};
