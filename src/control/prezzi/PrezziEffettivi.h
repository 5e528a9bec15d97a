#pragma once

#include <QHash>
#include <QString>

#include <memory>

class ArticoloOrdinabile;
class ImageDescriptor;
class RigaOrdine;

/// The price and the discounts that the catalogue shows for an article: those of its line in the open order, else what
/// the rules would give.
class PrezziEffettivi
{
public:
    /// What tells an article from others here, as its lines do: its code, or its id when it has none.
    static QString getChiave(const ImageDescriptor &articolo);
    /// By the article's key, and by a unit's code and variant values joined by "|".
    static const QHash<QString, std::shared_ptr<RigaOrdine>> &getMappaPrezziEffettivi();
    /// The open order has other lines.
    static void rileggiPrezziEffettivi();
    /// Takes note of one line more, until they are read again.
    static void setPrezzoEffettivo(const ImageDescriptor &articolo, const std::shared_ptr<RigaOrdine> &riga,
                                   const ArticoloOrdinabile *unita = nullptr);
    /// Of the unit, or else of the article. None too while nothing has asked for the map.
    static std::shared_ptr<RigaOrdine> getRigaEffettiva(const ImageDescriptor *articolo,
                                                        const ArticoloOrdinabile *unita = nullptr);

    static double getPrezzoEffettivo(const ImageDescriptor &articolo);
    static double getScontoEffettivo(const ImageDescriptor &articolo);
    static QString getTipiScontiEffettivi(const ImageDescriptor &articolo);
    /// By their keys, for the articles whose maximum is below 100.
    static const QHash<QString, double> &getMappaScontoMax();

    static void svuotaPrezziEffettivi();
};
