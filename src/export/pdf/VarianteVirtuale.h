#pragma once

#include "database/DBObject.h"

#include <QStringList>

class RigaOrdine;

/// The grid of one article at one discounted price: sizes across, colours down, a quantity in each cell.
class VarianteVirtuale
{
public:
    /// The grids of these lines in the order of their first lines, each followed by that of its free goods. One that
    /// none of them fills is left out.
    static QList<VarianteVirtuale> getVariantiVirtuali(const ListaDi<RigaOrdine> &righe);

    const QString &getCodice() const { return m_codice; }
    const QString &getBarcode() const { return m_barcode; }
    const QString &getDescrizione() const { return m_descrizione; }
    const QString &getImmagine() const { return m_immagine; }
    double getTotaleQuantita() const { return m_totaleQuantita; }
    double getPrezzoScontato() const { return m_prezzoScontato; }
    double getTotaleScontato() const { return m_totaleScontato; }
    qsizetype getNumeroVarianti1() const { return m_varianti1.size(); }
    qsizetype getNumeroVarianti2() const { return m_varianti2.size(); }
    /// The corner and the sizes, then a row for each colour with its quantities.
    QList<QStringList> getMatriceString() const;

private:
    struct Taglia
    {
        QString chiave; ///< what it is sorted by
        QString titolo;
        QList<double> quantita; ///< by colour, up to the last that it has
    };

    VarianteVirtuale(const RigaOrdine &riga, bool isOmaggi);
    void aggiungi(const RigaOrdine &riga, double quantita);

    QString m_codice;
    QString m_barcode;
    QString m_descrizione;
    QString m_immagine;
    QList<Taglia> m_varianti1;
    QStringList m_varianti2;
    double m_totaleQuantita = 0;
    double m_prezzoScontato = 0;
    double m_totaleScontato = 0;
};
