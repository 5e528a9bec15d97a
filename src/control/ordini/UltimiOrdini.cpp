#include "control/ordini/UltimiOrdini.h"

#include "common/preferenze/PreferenzeStatiche.h"
#include "control/ordini/CondizioniOrdini.h"
#include "objects/clienti/Soggetto.h"
#include "objects/ordini/Ordine.h"

using namespace Qt::StringLiterals;

namespace {
QHash<QString, std::shared_ptr<Ordine>> caricaUltimiOrdini()
{
    QHash<QString, std::shared_ptr<Ordine>> ordini;
    const auto aggiungi = [&ordini](QLatin1StringView colonna, const QString &(Ordine::*chiave)() const) {
        // Beside one MAX the other columns come from the row that has it.
        const QString ultimi = "id IN (SELECT id FROM (SELECT id, MAX(data) FROM ordini WHERE "_L1 + colonna
                               + " > 0 GROUP BY "_L1 + colonna + "))"_L1;
        for (const std::shared_ptr<Ordine> &ordine : CondizioniOrdini().e(ultimi).getOrdini())
            ordini.insert(((*ordine).*chiave)(), ordine);
    };
    aggiungi("cliente"_L1, &Ordine::getIdCliente);
    aggiungi("sede"_L1, &Ordine::getIdSede);
    return ordini;
}
} // namespace

std::shared_ptr<Ordine> UltimiOrdini::getUltimoOrdine(const Soggetto &soggetto)
{
    if (!soggetto.isSalvato())
        return nullptr;
    if (!PreferenzeStatiche::mappaUltimiOrdini)
        PreferenzeStatiche::mappaUltimiOrdini = caricaUltimiOrdini();
    return PreferenzeStatiche::mappaUltimiOrdini->value(soggetto.getId());
}

std::shared_ptr<Ordine> UltimiOrdini::getUltimoOrdineCliente(const Soggetto *cliente, const Soggetto *sede)
{
    if (!cliente)
        return nullptr;
    CondizioniOrdini condizioni;
    condizioni.e(u"cliente = ?"_s, {cliente->getId()});
    if (sede)
        condizioni.e(u"sede = ?"_s, {sede->getId()});
    try {
        return condizioni.getUltimo();
    } catch (const Errore &) {
        return nullptr;
    }
}
