#pragma once

#include "views/elenco/ModelloElenco.h"

/// The rows of stored records that a load found. Only their ids are held, and one is read when its row comes into view.
class RighePerId : public ModelloElenco
{
    Q_OBJECT

public:
    RighePerId();

    QString getId(int riga) const { return m_id.value(riga); }
    void rimuovi(const QString &id);

    QHash<int, QByteArray> roleNames() const override { return {{Qt::UserRole, "voce"}}; }

Q_SIGNALS:
    /// The record was deleted after the load; its row goes as soon as the list is at rest.
    void scomparso(const QString &id) const;

protected:
    const QStringList &getId() const { return m_id; }
    void setId(const QStringList &id);

private:
    int getNumeroRighe() const noexcept override { return int(m_id.size()); }

    QStringList m_id;
};
