#pragma once

#include "control/clienti/ComparatoreClienti.h"

/// Matches customers by one key: the code or, as the settings say, the tax code joined to the VAT number.
class ComparatoreClientiLegacy : public ComparatoreClienti
{
public:
    void aggiungi(const std::shared_ptr<Soggetto> &cliente) override;
    std::shared_ptr<Soggetto> getCliente(const QString &codice, const QString &codiceFiscale, const QString &partitaIva,
                                         const QString &denominazione) override;
};
