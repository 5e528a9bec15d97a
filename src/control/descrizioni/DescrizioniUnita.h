#pragma once

#include "database/DBObject.h"

class ArticoloOrdinabile;
class ImageDescriptor;
class RigaOrdine;

/// The texts about the units of an article that is being ordered, the words for variants, and prices as they are shown.
class DescrizioniUnita
{
public:
    static constexpr int TUTTE_LE_VARIANTI = 6;

    static QString interpretaQuantitaAO(const ArticoloOrdinabile &unita);
    static QString interpretaOmaggioAO(const ArticoloOrdinabile &unita);
    static QString interpretaLabelAO(const ArticoloOrdinabile &unita);
    static QString interpretaLabelOmaggiAO(const ArticoloOrdinabile &unita);
    /// With the free pieces beside the paid ones, as in "5+1", unless the template shows them itself.
    static QString interpretaOrdinatoTaglieColori(const ArticoloOrdinabile &unita);
    /// "[cods]" gives the codes of all; every other tag is about the first.
    static QString interpretaArticoliOrdinabili(const QString &modello, const ListaDi<ArticoloOrdinabile> &unita);
    /// Whether quantities are shown, and so entered, in packs.
    static bool isQuantitaAOConfezione();
    /// Whether the row of a pack counts such packs. Beside other text its quantity is in pieces, as in "12 PZ".
    static bool isQuantitaAOInConfezioni();

    /// As in "Taglia M, Colore Rosso"; the first value always counts.
    static QString getDescrizioneVarianti(const ArticoloOrdinabile &unita,
                                          const QString &separatore = QStringLiteral(", "),
                                          int numero = TUTTE_LE_VARIANTI);
    static QString getDescrizioneVarianti(const RigaOrdine &riga, const QString &separatore = QStringLiteral(", "),
                                          int numero = TUTTE_LE_VARIANTI);
    /// What the picker of a level from 1 says while nothing is chosen.
    static QString getDescrizioneVarianteDefault(const ImageDescriptor *articolo, int livello);

    /// With VAT and mark-up where they are shown; not rounded. The rate is that of the first one given.
    static double prezzo(double netto, const ImageDescriptor *articolo, const ArticoloOrdinabile *unita = nullptr,
                         double aliquota = 0);
};
