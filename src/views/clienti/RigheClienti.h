#pragma once

#include "control/clienti/ListaClienti.h"
#include "views/elenco/RighePerId.h"

#include <functional>

class Soggetto;

/// The customers that a load found. What a row shows of its customer, the owner of the list says.
class RigheClienti : public RighePerId
{
    Q_OBJECT

public:
    using Mostra = std::function<QVariant(const std::shared_ptr<Soggetto> &cliente)>;

    explicit RigheClienti(Mostra mostra) : m_mostra(std::move(mostra)) { }

    void setClienti(const std::shared_ptr<ListaClienti> &clienti);
    /// None when the customer has gone since.
    std::shared_ptr<Soggetto> getCliente(int riga) const;

private:
    QVariant getDato(int riga, int ruolo) const override;

    Mostra m_mostra;
    std::shared_ptr<ListaClienti> m_clienti;
};
