#pragma once

#include "database/DBObject.h"
#include "views/elenco/ModelloElenco.h"

class Ordine;

/// The orders that a load found. The caption of one is rendered when its row comes into view: the first line of it is
/// the row's title.
class RigheOrdini : public ModelloElenco
{
    Q_OBJECT

public:
    enum Ruolo { ID = Qt::UserRole, TITOLO, DETTAGLIO, ICONA };

    void setOrdini(const ListaDi<Ordine> &ordini);
    const ListaDi<Ordine> &getOrdini() const { return m_ordini; }
    void rimuovi(const QString &id);
    /// Shows the same orders as they are now.
    void rinfresca();

    QHash<int, QByteArray> roleNames() const override;

private:
    int getNumeroRighe() const noexcept override { return int(m_ordini.size()); }
    QVariant getDato(int riga, int ruolo) const override;

    ListaDi<Ordine> m_ordini;
    mutable QHash<QString, QString> m_testi; ///< by id
};
