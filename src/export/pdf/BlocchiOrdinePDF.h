#pragma once

#include "export/pdf/FoglioOrdine.h"

class VarianteVirtuale;

/// The body of the order's PDF for goods in sizes and colours: a block with a grid for each article and discounted
/// price.
class BlocchiOrdinePDF
{
public:
    explicit BlocchiOrdinePDF(FoglioOrdine &foglio);

    /// From a new page on. Answers the y at which the body ends.
    double disegna();

private:
    using Allineamento = StampaVirtuale::Allineamento;

    /// Of its grid, with those that name the sizes: more of these than fit beside each other go on below.
    double getRighe(const VarianteVirtuale &blocco) const;
    /// What a block covers, without the space that follows it.
    double getAltezza(const VarianteVirtuale &blocco) const;
    double getPasso(const VarianteVirtuale &blocco) const;
    void scriviCella(const QString &testo, double x, double y, double larghezza, Allineamento allineamento,
                     bool isRiempita = true);
    void scriviEtichetteVerticali(const VarianteVirtuale &blocco);
    void scriviEtichetteOrizzontali(const VarianteVirtuale &blocco);
    void scriviGriglia(const VarianteVirtuale &blocco);

    FoglioOrdine &m_foglio;
    const bool m_isOrizzontale;
    const double m_sinistra;
    // The widths of the two columns of labels and of the colours' names
    const double m_l1;
    const double m_l2;
    const double m_l3;
    // The sizes: where they begin, how wide each may be, and how many stand beside each other
    const double m_xTaglie;
    const double m_larghezza;
    const qsizetype m_inFascia;
    double m_y = FoglioOrdine::Y_TITOLI;
};
