#pragma once

#include "database/DBObject.h"

#include <QHash>

class Soggetto;

/// Finds the stored customer that an incoming one updates, and knows at the end which never came. It hands back the
/// very records that it was given.
class ComparatoreClienti
{
public:
    virtual ~ComparatoreClienti() = default;

    /// Starts afresh with these stored customers.
    void inizializza(const ListaDi<Soggetto> &clienti);
    /// One more; of two with the same key the later one is found.
    virtual void aggiungi(const std::shared_ptr<Soggetto> &cliente) = 0;
    /// None for a new customer. Throws, with the name in its text, for one that can't be imported.
    virtual std::shared_ptr<Soggetto> getCliente(const QString &codice, const QString &codiceFiscale,
                                                 const QString &partitaIva, const QString &denominazione) = 0;
    ListaDi<Soggetto> getSoggettiNonTrovati() const;

protected:
    virtual void svuota();
    /// An empty key names nobody.
    void attendi(const QString &chiave, const std::shared_ptr<Soggetto> &cliente);
    /// Finds a customer once.
    std::shared_ptr<Soggetto> prendi(const QString &chiave);
    [[noreturn]] static void rifiuta(Chiave motivo, const QString &denominazione);

private:
    QHash<QString, qsizetype> m_posizioni;
    ListaDi<Soggetto> m_attesi; ///< in the order of their keys; none for one that has come
};
