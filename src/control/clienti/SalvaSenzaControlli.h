#pragma once

#include "objects/clienti/Soggetto.h"

/// Changes and saves a customer without its checks, for what a user does not type into the customer's form. When the
/// save fails the customer is as it was.
template<class Modifica>
void salvaSenzaControlli(Soggetto &cliente, const Modifica &modifica)
{
    const Soggetto prima = cliente;
    try {
        modifica(cliente);
        cliente.setIgnoraControlli(true);
        cliente.salva();
    } catch (...) {
        cliente = prima;
        throw;
    }
}
