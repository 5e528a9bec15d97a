#pragma once

#include <QStringList>

#include <optional>

class Ordine;
class Soggetto;

/// What a draft goes by when the company has renamed its price list or given it up, or knows its customer under a new
/// code.
class ListinoSparito
{
public:
    /// Whoever comes under a new code is somebody new, but drafts of the old one go on in the price list that he has
    /// now. He is known by his VAT number with his name and address: a chain's shops differ in that alone. Where only
    /// others of that number have a list with prices, it is the one that resembles him most. Private persons share
    /// their number: they need a tax code, too, or an address.
    static void seguiNuovoCodice(const Soggetto &vecchio);
    /// Whether the company has given up an order's price list, in which some of what is added would cost 0. Then it has
    /// no prices left; or, where nobody chose it, a few that were forgotten: no customer has it any more, and it lacks
    /// some of his own list's. Of several that stand in for each other, one is enough. His own is "" if he can choose.
    static bool isSparito(const Ordine &ordine, const QString &suo, const std::optional<QStringList> &consentiti);
};
