#pragma once

#include "database/DBObject.h"

class Soggetto;

/// The customers that a load found, in their order. Each is read when it is first asked for, and whole: a row of the
/// list can be changed and saved.
class ListaClienti
{
public:
    explicit ListaClienti(const QStringList &id);

    qsizetype size() const { return m_voci.size(); }
    const QString &getId(qsizetype posizione) const { return m_voci.at(posizione).id; }
    /// None when its row is gone since.
    std::shared_ptr<Soggetto> getCliente(qsizetype posizione);
    void rimuovi(qsizetype posizione) { m_voci.removeAt(posizione); }

private:
    struct Voce
    {
        QString id;
        std::shared_ptr<Soggetto> cliente = {};
    };
    QList<Voce> m_voci;
};
