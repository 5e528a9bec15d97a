#pragma once

#include "control/clienti/ComparatoreClienti.h"

/// Matches customers by code, then by VAT number or, where the settings allow it, by tax code. Only one that is matched
/// by his code counts as found.
class ComparatoreClientiCodicePiva : public ComparatoreClienti
{
public:
    void aggiungi(const std::shared_ptr<Soggetto> &cliente) override;
    std::shared_ptr<Soggetto> getCliente(const QString &codice, const QString &codiceFiscale, const QString &partitaIva,
                                         const QString &denominazione) override;

private:
    void svuota() override;

    QHash<QString, std::shared_ptr<Soggetto>> m_perPartitaIva;
    QHash<QString, std::shared_ptr<Soggetto>> m_perCodiceFiscale;
};
