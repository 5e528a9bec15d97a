#include "views/clienti/RegoleCliente.h"

#include "common/preferenze/Preferenze.h"
#include "common/preferenze/PreferenzeStatiche.h"
#include "common/testi/MCatalogo.h"
#include "control/account/Modalita.h"
#include "objects/clienti/Soggetto.h"

using D = Definizioni;

namespace {
/// Both the discount and the price list.
bool isPrezziModificabili(const Soggetto &cliente)
{
    return RegoleCliente::isModificabile(cliente) && !Modalita::isModalitaCliente()
           && !Preferenze::getPreferenzaBoolean(D::SCONTI_BLOCCATI_ANAGRAFICA);
}
} // namespace

bool RegoleCliente::isModificabile(const Soggetto &cliente)
{
    if (!cliente.isSalvato() || Preferenze::getPreferenzaBoolean(D::CLIENTI_MODIFICA_PERMESSA))
        return true;
    // A customer's own profile is made by his first login: he may still say who he is.
    return Modalita::isModalitaCliente()
           && M::isTestoDi(MCatalogo::CLIENTI_DENOMINAZIONE_PREDEFINITA, cliente.getDenominazione());
}

bool RegoleCliente::isPagamentoModificabile(const Soggetto &cliente)
{
    const bool isDelGestionale =
        !cliente.getCodice().isEmpty() && Preferenze::getPreferenzaBoolean(D::PAGAMENTI_GESTIONALE_BLOCCATI);
    return isModificabile(cliente) && Modalita::isModalitaAgente() && !isDelGestionale;
}

bool RegoleCliente::isScontoModificabile(const Soggetto &cliente)
{
    return isPrezziModificabili(cliente) && PreferenzeStatiche::isScontoClienteModificabile;
}

bool RegoleCliente::isListinoModificabile(const Soggetto &cliente)
{
    const bool isBloccato = PreferenzeStatiche::isListiniBloccati && cliente.isSalvato()
                            && !Preferenze::getPreferenzaBoolean(D::LISTINI_BLOCCATI_ANAGRAFICHE_PROPRIE);
    return isPrezziModificabili(cliente) && !isBloccato;
}
