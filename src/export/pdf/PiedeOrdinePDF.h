#pragma once

#include "export/pdf/FoglioOrdine.h"

/// The end of the order's PDF: its note, its details on the left and its totals on the right, the company's notes and
/// the customer's signature.
class PiedeOrdinePDF
{
public:
    PiedeOrdinePDF(FoglioOrdine &foglio, double totaleProvvigioni);

    /// At its own height on the page where the body ends; higher or on a new page where it would not fit.
    void disegna(double fineCorpo);

private:
    struct Voce
    {
        QString titolo;
        QString valore;
        bool isEvidenziata = false;
    };
    /// A part of the footer that no page break goes through, so far below the footer's top.
    struct Striscia
    {
        double y;
        double altezza;
        std::function<void(double y)> disegna;
    };

    bool isVisibile(const QString &campo, bool isNascostoSenzaImpostazione = false,
                    const QString &tipoDocumento = {}) const;
    QString getPagamento() const;
    QList<Voce> getDettagli() const;
    QList<Voce> getTotali() const;
    void aggiungiNota();
    void aggiungiColonne();
    void aggiungiChiusura();

    FoglioOrdine &m_foglio;
    const Ordine &m_ordine;
    const double m_provvigioni;
    FoglioOrdine::Colonna m_titoliSinistra;
    FoglioOrdine::Colonna m_valoriSinistra;
    FoglioOrdine::Colonna m_titoliDestra;
    FoglioOrdine::Colonna m_valoriDestra;
    QList<Striscia> m_strisce;
    double m_y = 0;
};
