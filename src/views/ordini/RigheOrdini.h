#pragma once

#include "views/elenco/ModelloElenco.h"

#include <QHash>

/// The orders that a load found. One is read when its row comes into view, and only its caption and its picture are
/// kept: the first line of the caption is the row's title.
class RigheOrdini : public ModelloElenco
{
    Q_OBJECT

public:
    enum Ruolo { ID = Qt::UserRole, TITOLO, DETTAGLIO, ICONA };

    void setOrdini(const QStringList &id);
    QString getId(int riga) const { return m_id.value(riga); }
    void rimuovi(const QString &id);
    /// Shows the same orders as they are now.
    void rinfresca();

    QHash<int, QByteArray> roleNames() const override;

Q_SIGNALS:
    /// The order was deleted after the load. Its row can go as soon as the list is at rest.
    void scomparso(const QString &id) const;

private:
    struct Aspetto
    {
        QString testo;
        QString icona;
    };

    int getNumeroRighe() const noexcept override { return int(m_id.size()); }
    QVariant getDato(int riga, int ruolo) const override;
    Aspetto leggi(const QString &id) const;

    QStringList m_id;
    mutable QHash<QString, Aspetto> m_letti; ///< by id
};
