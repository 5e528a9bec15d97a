#pragma once

#include "database/DBObject.h"
#include "views/elenco/ModelloElenco.h"

class Sospeso;

/// The rows of an account statement, and which of them the user has chosen to collect.
class RigheSospesi : public ModelloElenco
{
    Q_OBJECT

public:
    enum Ruolo { Scadenza = Qt::UserRole, Riferimento, Dare, Avere, Saldo, IsScaduto, IsSceglibile, IsScelto };

    /// None of them is chosen.
    void setSospesi(const ListaDi<Sospeso> &sospesi);
    /// Chooses a row, or lets it go again. False for one that can't be collected.
    bool scegli(int riga);
    /// In the order in which they were chosen.
    const ListaDi<Sospeso> &getScelti() const { return m_scelti; }

    QHash<int, QByteArray> roleNames() const override;

private:
    int getNumeroRighe() const noexcept override { return int(m_sospesi.size()); }
    QVariant getDato(int riga, int ruolo) const override;

    ListaDi<Sospeso> m_sospesi;
    ListaDi<Sospeso> m_scelti;
};
