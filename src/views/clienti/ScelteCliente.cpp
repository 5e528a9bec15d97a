#include "views/clienti/ScelteCliente.h"

#include "common/preferenze/Preferenze.h"
#include "common/preferenze/PreferenzeStatiche.h"
#include "common/testi/MCatalogo.h"
#include "objects/articoli/Listino.h"
#include "objects/clienti/Soggetto.h"
#include "objects/ordini/TipoPagamento.h"
#include "views/modulo/SceltaCampo.h"
#include "views/popups/PopupOk.h"

void ScelteCliente::scegliPagamento(CampoModulo &campo, const Soggetto &cliente)
{
    const bool isFiltra = Preferenze::getPreferenzaBoolean(Definizioni::PAGAMENTI_FILTRA_BLOCCATI);
    QList<SceltaCampo::Opzione> opzioni;
    for (const std::shared_ptr<TipoPagamento> &tipo : TipoPagamento::getTipiPagamento(isFiltra, &cliente))
        opzioni.append({tipo->getCodice(), tipo->getDescrizione()});
    if (opzioni.isEmpty())
        PopupOk::apriPopupOk(M::m(MCatalogo::CLIENTE_NESSUN_PAGAMENTO));
    else
        SceltaCampo::daElenco(campo, {}, opzioni);
}

void ScelteCliente::scegliListino(CampoModulo &campo, QObject *origine)
{
    // Locked price lists: only those that the company has already given to customers.
    QStringList codici = PreferenzeStatiche::isListiniBloccati ? Listino::getCodiciListiniClienti() : QStringList();
    if (codici.isEmpty())
        codici = Listino::getCodiciListiniGenerici();
    SceltaCampo::daFumetto(campo, origine, codici);
}
