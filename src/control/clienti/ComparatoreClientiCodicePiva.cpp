#include "control/clienti/ComparatoreClientiCodicePiva.h"

#include "common/preferenze/PreferenzeStatiche.h"
#include "common/testi/MCatalogo.h"
#include "objects/clienti/Soggetto.h"

void ComparatoreClientiCodicePiva::aggiungi(const std::shared_ptr<Soggetto> &cliente)
{
    attendi(cliente->getCodice(), cliente);
    if (!cliente->getPartitaIva().isEmpty())
        m_perPartitaIva.insert(cliente->getPartitaIva(), cliente);
    if (!cliente->getCodiceFiscale().isEmpty())
        m_perCodiceFiscale.insert(cliente->getCodiceFiscale(), cliente);
}

std::shared_ptr<Soggetto> ComparatoreClientiCodicePiva::getCliente(const QString &codice, const QString &codiceFiscale,
                                                                   const QString &partitaIva,
                                                                   const QString &denominazione)
{
    if (codice.isEmpty() && partitaIva.isEmpty())
        rifiuta(MCatalogo::SYNC_SOGGETTO_NON_IMPORTABILE, denominazione);
    std::shared_ptr<Soggetto> cliente = prendi(codice);
    if (cliente)
        return cliente;

    if (!partitaIva.isEmpty())
        cliente = m_perPartitaIva.value(Testo<13>(partitaIva)); // as it is stored
    else if (PreferenzeStatiche::isConfrontaClientiCF)
        cliente = m_perCodiceFiscale.value(codiceFiscale);
    if (!cliente)
        return nullptr;
    const bool isAltroCodice = !codice.isEmpty() && !cliente->getCodice().isEmpty() && cliente->getCodice() != codice;
    const bool isAltraPartitaIva = partitaIva.isEmpty() && !cliente->getPartitaIva().isEmpty();
    return isAltroCodice || isAltraPartitaIva ? nullptr : cliente;
}

void ComparatoreClientiCodicePiva::svuota()
{
    ComparatoreClienti::svuota();
    m_perPartitaIva.clear();
    m_perCodiceFiscale.clear();
}
