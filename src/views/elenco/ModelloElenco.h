#pragma once

#include <QAbstractListModel>

/// The base of every list's model. A list on the screen asks for its rows at any time and without a net, so a row that
/// can't be read is reported and comes empty.
class ModelloElenco : public QAbstractListModel
{
    Q_OBJECT

public:
    int rowCount(const QModelIndex &genitore = {}) const final { return genitore.isValid() ? 0 : getNumeroRighe(); }
    QVariant data(const QModelIndex &indice, int ruolo = Qt::DisplayRole) const final;

protected:
    virtual int getNumeroRighe() const noexcept = 0;
    /// The row exists, and the role is one of roleNames(). May throw.
    virtual QVariant getDato(int riga, int ruolo) const = 0;

private:
    mutable QList<int> m_ruoli;
};
