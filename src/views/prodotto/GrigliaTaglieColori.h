#pragma once

#include "views/elenco/ModelloElenco.h"
#include "views/prodotto/RigaColore.h"

/// The rows of the grid of sizes and colours as its page shows them, and the cells that are selected in them.
class GrigliaTaglieColori : public ModelloElenco
{
    Q_OBJECT

public:
    enum Ruolo { COLORE = Qt::UserRole, CELLE };
    struct Posto
    {
        int riga;
        int colonna;
    };

    explicit GrigliaTaglieColori(const ListaDi<ArticoloOrdinabile> &varianti);

    /// One for each column. Those that only a later row reaches have no text.
    QStringList getIntestazioni() const;
    QStringList getColori() const;
    RigaColore &getRiga(int riga) { return m_righe[riga]; }
    /// Neither a size that the colour lacks nor a pack that another one locks.
    bool isOrdinabile(Posto posto) const;
    /// The nearest such cell that many rows or columns on, in reading order; none past the grid's ends.
    std::optional<Posto> getVicino(Posto posto, int righe, int colonne) const;

    /// By row, then by column.
    QList<Posto> getPostiSelezionati() const;
    ListaDi<ArticoloOrdinabile> getSelezione() const;
    void deseleziona();
    void ridisegna();

    QHash<int, QByteArray> roleNames() const override { return {{COLORE, "colore"}, {CELLE, "celle"}}; }

private:
    int getNumeroRighe() const noexcept override { return int(m_righe.size()); }
    QVariant getDato(int riga, int ruolo) const override;

    QList<RigaColore> m_righe;
};
