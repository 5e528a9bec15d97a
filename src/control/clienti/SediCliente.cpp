#include "control/clienti/SediCliente.h"

#include "common/eccezioni/Errore.h"
#include "common/preferenze/Preferenze.h"
#include "common/testi/MCatalogo.h"
#include "control/clienti/SalvaSenzaControlli.h"

using namespace Qt::StringLiterals;

ListaDi<Soggetto> SediCliente::getSedi(const Soggetto &cliente, bool isAncheNascoste)
{
    if (!cliente.isSalvato())
        return {};
    return ResolverGenerico::getInstance().getLista<Soggetto>(
        u"SELECT * FROM soggetti WHERE sedeaggiuntiva = ? AND (? OR nascosto IS NOT 1)"_s,
        {cliente.getId(), isAncheNascoste});
}

void SediCliente::setSedi(Soggetto &cliente, const ListaDi<Soggetto> &sedi)
{
    salvaSenzaControlli(cliente, [&sedi](Soggetto &modificato) { modificato.setSediAggiuntive(sedi); });
}

ListaDi<Soggetto> SediCliente::cercaSedi(const QString &testo, const ListaDi<Soggetto> &sedi)
{
    struct Campo
    {
        Chiave abilitato;
        bool predefinito;
        const QString &(Soggetto::*valore)() const;
    };
    constexpr Campo CAMPI[] = {
        {Definizioni::SEDI_RICERCA_COMUNE, true, &Soggetto::getComune},
        {Definizioni::SEDI_RICERCA_DENOMINAZIONE, false, &Soggetto::getDenominazione},
        {Definizioni::SEDI_RICERCA_INDIRIZZO, false, &Soggetto::getIndirizzo},
    };
    ListaDi<Soggetto> trovate = sedi;
    trovate.removeIf([&](const std::shared_ptr<Soggetto> &sede) {
        return std::ranges::none_of(CAMPI, [&](const Campo &campo) {
            return Preferenze::getPreferenzaBoolean(campo.abilitato, campo.predefinito)
                   && ((*sede).*campo.valore)().contains(testo, Qt::CaseInsensitive);
        });
    });
    return trovate;
}

void SediCliente::controllaSedeValida(const Soggetto &sede)
{
    if (sede.getIndirizzo().isEmpty())
        throw EccezioneUtente(M::m(MCatalogo::SEDE_INDIRIZZO_MANCANTE));
    if (sede.getComune().isEmpty())
        throw EccezioneUtente(M::m(MCatalogo::SEDE_COMUNE_MANCANTE));
}
