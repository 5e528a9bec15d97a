#include "control/clienti/ComparatoreClientiLegacy.h"

#include "common/preferenze/PreferenzeStatiche.h"
#include "common/testi/MCatalogo.h"
#include "objects/clienti/Soggetto.h"

void ComparatoreClientiLegacy::aggiungi(const std::shared_ptr<Soggetto> &cliente)
{
    attendi(PreferenzeStatiche::isConfrontaClientiCodice
                ? cliente->getCodice()
                : QString(cliente->getCodiceFiscale() + cliente->getPartitaIva()),
            cliente);
}

std::shared_ptr<Soggetto> ComparatoreClientiLegacy::getCliente(const QString &codice, const QString &codiceFiscale,
                                                               const QString &partitaIva, const QString &denominazione)
{
    constexpr qsizetype MASSIMO_PARTITA_IVA = 13;
    constexpr qsizetype MASSIMO_CODICE_FISCALE = 16;
    const bool isPerCodice = PreferenzeStatiche::isConfrontaClientiCodice;
    const QString chiave = isPerCodice ? codice : QString(codiceFiscale + partitaIva);
    if (chiave.isEmpty())
        rifiuta(MCatalogo::SYNC_SOGGETTO_NON_IMPORTABILE, denominazione);
    if (!isPerCodice && (partitaIva.size() > MASSIMO_PARTITA_IVA || codiceFiscale.size() > MASSIMO_CODICE_FISCALE))
        rifiuta(MCatalogo::SYNC_CF_PI_LUNGHI, denominazione);
    return prendi(chiave);
}
