#pragma once

#include "database/DBObject.h"
#include "views/elenco/ModelloElenco.h"

class Sospeso;

/// Commissions as rows of three lines and an amount, and what they add up to.
class RigheProvvigioni : public ModelloElenco
{
    Q_OBJECT

public:
    enum Ruolo { Titolo = Qt::UserRole, Dettagli, Importo };

    void setProvvigioni(const ListaDi<Sospeso> &provvigioni);
    /// A document with several commissions counts once.
    QString getTotali() const;

    QHash<int, QByteArray> roleNames() const override
    {
        return {{Titolo, "titolo"}, {Dettagli, "sottotitolo"}, {Importo, "valore"}};
    }

private:
    int getNumeroRighe() const noexcept override { return int(m_provvigioni.size()); }
    QVariant getDato(int riga, int ruolo) const override;

    ListaDi<Sospeso> m_provvigioni;
};
