#include "control/clienti/CampoCliente.h"

#include "common/testi/MCatalogo.h"
#include "objects/clienti/Soggetto.h"

static constexpr CampoCliente CAMPI[] = {
    {MCatalogo::CLIENTI_DENOMINAZIONE, &Soggetto::getDenominazione, &Soggetto::setDenominazione},
    {MCatalogo::CLIENTE_CAMPO1, &Soggetto::getCampo1, &Soggetto::setCampo1},
    {MCatalogo::CLIENTE_CAMPO2, &Soggetto::getCampo2, &Soggetto::setCampo2},
    {MCatalogo::CLIENTE_CAMPO3, &Soggetto::getCampo3, &Soggetto::setCampo3},
    {MCatalogo::CLIENTI_GIORNO_CHIUSURA, &Soggetto::getChiusura, &Soggetto::setChiusura},
    {MCatalogo::CLIENTI_INDIRIZZO, &Soggetto::getIndirizzo, &Soggetto::setIndirizzo},
    {MCatalogo::CLIENTI_COMUNE, &Soggetto::getComune, &Soggetto::setComune},
    {MCatalogo::CLIENTI_CAP, &Soggetto::getCap, &Soggetto::setCap},
    {MCatalogo::CLIENTI_PROVINCIA, &Soggetto::getProvincia, &Soggetto::setProvincia},
    {MCatalogo::CLIENTI_PARTITAIVA, &Soggetto::getPartitaIva, &Soggetto::setPartitaIva},
    {MCatalogo::CLIENTI_CODICEFISCALE, &Soggetto::getCodiceFiscale, &Soggetto::setCodiceFiscale},
    {MCatalogo::CLIENTI_TELEFONO, &Soggetto::getTelefono, &Soggetto::setTelefono},
    {MCatalogo::CLIENTI_CELLULARE, &Soggetto::getCellulare, &Soggetto::setCellulare},
    {MCatalogo::CLIENTI_FAX, &Soggetto::getFax, &Soggetto::setFax},
    {MCatalogo::CLIENTI_MAIL, &Soggetto::getEmail, &Soggetto::setEmail},
    {MCatalogo::PEC, &Soggetto::getPec, &Soggetto::setPec},
    {MCatalogo::CLIENTI_CODICE_FATTURA, &Soggetto::getCodiceFattura, &Soggetto::setCodiceFattura},
    {MCatalogo::CLIENTI_PAGAMENTO, &Soggetto::getPagamento, &Soggetto::setPagamento},
    {MCatalogo::CLIENTI_BANCA, &Soggetto::getBanca, &Soggetto::setBanca},
    {MCatalogo::CLIENTI_IBAN, &Soggetto::getIban, &Soggetto::setIban},
    {MCatalogo::CLIENTI_NOTE, &Soggetto::getNote, &Soggetto::setNote},
};

const CampoCliente &CampoCliente::get(QStringView chiave)
{
    return *std::ranges::find(CAMPI, chiave, &CampoCliente::chiave);
}

const QString &CampoCliente::getValore(const Soggetto &cliente, QStringView chiave)
{
    return (cliente.*get(chiave).leggi)();
}
