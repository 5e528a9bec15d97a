#pragma once

#include "database/DBObject.h"

#include <QHash>

class Soggetto;

/// The customers that a load found, in their order. Each is read when it is first asked for, and whole: a row of the
/// list can be changed and saved.
class ListaClienti
{
public:
    explicit ListaClienti(const QStringList &id) : m_id(id) { }

    qsizetype size() const { return m_id.size(); }
    const QStringList &getId() const { return m_id; }
    std::shared_ptr<Soggetto> getCliente(qsizetype posizione) { return getCliente(m_id.at(posizione)); }
    /// None when its row is gone since.
    std::shared_ptr<Soggetto> getCliente(const QString &id);

private:
    QStringList m_id;
    QHash<QString, std::shared_ptr<Soggetto>> m_letti;
};
