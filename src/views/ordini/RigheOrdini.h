#pragma once

#include "views/elenco/RighePerId.h"

#include <QHash>

/// The orders that a load found. Of those that were read only the caption and the picture are kept: the first line of
/// the caption is the row's title.
class RigheOrdini : public RighePerId
{
    Q_OBJECT

public:
    enum Ruolo { ID = Qt::UserRole, TITOLO, DETTAGLIO, ICONA };

    void setOrdini(const QStringList &id);
    /// Shows the same orders as they are now.
    void rinfresca();

    QHash<int, QByteArray> roleNames() const override;

private:
    struct Aspetto
    {
        QString testo;
        QString icona;
    };

    QVariant getDato(int riga, int ruolo) const override;
    Aspetto leggi(const QString &id) const;

    mutable QHash<QString, Aspetto> m_letti; ///< by id
};
