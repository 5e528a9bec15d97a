#pragma once

#include "export/pdf/CampoRigaPDF.h"
#include "export/pdf/CodiceABarre.h"
#include "export/pdf/FoglioOrdine.h"

#include <QSet>

/// The body of the order's PDF in the ordinary layout: a row for each line.
class RigheOrdinePDF
{
public:
    explicit RigheOrdinePDF(FoglioOrdine &foglio);

    /// From a new page on. Answers the y at which the body ends.
    double disegna();
    double getTotaleProvvigioni() const { return m_provvigioni; }

private:
    using Colonna = FoglioOrdine::Colonna;
    /// A row before it is placed, when its height must be known.
    struct Riga
    {
        /// One line of text, so far below the top of the row.
        struct Cella
        {
            QString testo;
            Colonna colonna;
            double y;
        };
        QList<Cella> celle;
        CodiceABarre codice;
        double altezza = 5;

        /// Answers the y below the last piece.
        double aggiungi(const QStringList &pezzi, const Colonna &colonna, double y, double passo);
    };

    bool isVariantiInDescrizione() const;
    double getProvvigione(const RigaOrdine &riga);
    QString getDescrizione(const CampoRigaPDF::Dati &dati) const;
    QString getNotaSeparata(const RigaOrdine &riga);
    Riga componi(const RigaOrdine &riga);
    void disegnaFigure(const RigaOrdine &riga, const CodiceABarre &codice);
    void disegnaRiga(const RigaOrdine &riga);
    void voltaPagina();

    FoglioOrdine &m_foglio;
    const std::optional<Colonna> m_descrizione;
    QList<std::pair<Colonna, const CampoRigaPDF *>> m_campi; ///< those that are printed

    const bool m_isMultiriga;
    const double m_passo;
    const bool m_isLinea;
    const bool m_isVarianti;
    const bool m_isNota;
    const bool m_isDettagli;
    const QString m_suffissoOmaggio;
    const bool m_isNotaSeparata;
    const bool m_isSpazioFoto;
    double m_larghezzaFoto; ///< no photo reaches the bar code or the first column
    double m_altezzaFoto;

    double m_y = 0;
    double m_provvigioni = 0;
    QSet<QString> m_articoliVisti;
};
