#pragma once

#include "common/preferenze/PreferenzeStatiche.h"

#include <QString>

class Sospeso;

/// The texts about an open item of a customer's statement, and about a commission, which is a record of the same kind.
class DescrizioniSospesi
{
    using P = PreferenzeStatiche;
    static QString rendi(const QString &modello, const Sospeso &sospeso);

public:
    static QString interpretaSospesoPattern(const Sospeso &s, const QString &modello) { return rendi(modello, s); }

    // The columns of a statement's row
    static QString interpretaSospesoData(const Sospeso &s) { return rendi(P::descrizioneSospesoData, s); }
    static QString interpretaSospesoDare(const Sospeso &s) { return rendi(P::descrizioneSospesoDare, s); }
    static QString interpretaSospesoAvere(const Sospeso &s) { return rendi(P::descrizioneSospesoAvere, s); }
    static QString interpretaSospesoSaldo(const Sospeso &s) { return rendi(P::descrizioneSospesoSaldo, s); }
    static QString interpretaSospesoRiferimento(const Sospeso &s) { return rendi(P::descrizioneSospesoRiferimento, s); }

    // The three lines and the amount of a commission's row
    static QString interpretaProvvigione1(const Sospeso &s) { return rendi(P::descrizioneProvvigione1, s); }
    static QString interpretaProvvigione2(const Sospeso &s) { return rendi(P::descrizioneProvvigione2, s); }
    static QString interpretaProvvigione3(const Sospeso &s) { return rendi(P::descrizioneProvvigione3, s); }
    static QString interpretaProvvigioneImporto(const Sospeso &s) { return rendi(P::descrizioneProvvigioneImporto, s); }
    /// The title over the commissions. Its template knows only the currency and these amounts.
    static QString interpretaProvvigioniTotali(double totale, double maturate, double imponibile, double documenti,
                                               double daIncassare);
};
