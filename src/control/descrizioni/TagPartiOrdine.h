#pragma once

#include <QString>

#include <memory>
#include <optional>

class Ordine;
class Soggetto;
class Tag;

/// The tags of an order's customer, delivery address and agent, for the length of one text: each of those records is
/// read once, when a tag first asks for it.
class TagPartiOrdine
{
public:
    explicit TagPartiOrdine(const Ordine &ordine) : m_ordine(ordine) { }

    /// A tag that is none of these stays as it is written.
    QString getValore(const Tag &tag) const;

    const Ordine &getOrdine() const { return m_ordine; }
    const Soggetto *getCliente() const;
    const Soggetto *getSede() const;
    /// An agent's own code; for a customer who orders for himself, that of his agent.
    static QString getAgenteDellUtente(const Ordine *ordine);

private:
    const Ordine &m_ordine;
    mutable std::optional<std::shared_ptr<Soggetto>> m_cliente;
    mutable std::optional<std::shared_ptr<Soggetto>> m_sede;
};
