#pragma once

#include <QString>

/// Who gave an order its note, its price list, its payment, its percentage and its shipping cost: each goes with what
/// brought it, and the values alone don't tell. It is stored in the text of the order's totals, as a member of its own.
struct OriginiOrdine
{
    static OriginiOrdine da(const QString &cacheTotali);
    /// The text with these in place of those that it holds.
    QString scrivi(const QString &cacheTotali) const;

    bool isNotaDelCliente = false;
    bool isListinoDelCliente = false; ///< it came along with him: nobody chose another one
    bool isPagamentoProposto = false; ///< it came along with the customer or the company: nobody picked it
    bool isScontoDelPagamento = false;
    bool isSpedizioneScelta = false; ///< from the list of methods, not typed

    /// Whose the shipping cost is.
    enum class Spese { Proprie, Regola, Promozione };
    Spese spese = Spese::Proprie;
    // The order's own cost holds again when that of the rule or of the promotion ends.
    double proprie = 0;
    bool isProprieDigitate = false;
    bool isProprieDelMetodo = false;
};
