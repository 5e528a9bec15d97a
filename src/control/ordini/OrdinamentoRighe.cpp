#include "control/ordini/OrdinamentoRighe.h"

#include "common/preferenze/Preferenze.h"
#include "objects/ordini/Ordine.h"
#include "objects/ordini/RigaOrdine.h"

using namespace Qt::StringLiterals;

namespace {
/// What a line is ordered by, from its article `a`.
QString getChiaveOrdinamento()
{
    static const QHash<QString, QString> chiavi{
        {u"codice"_s, u"a.codice"_s},
        {u"descrizione"_s, u"a.descrizione"_s},
        {u"categoria1descrizione"_s,
         u"(SELECT categoria FROM categorie WHERE articolo = a.id AND livello = 1 ORDER BY rowid DESC LIMIT 1) || ' ' || a.descrizione"_s},
        {u"libero1"_s, u"a.campo1"_s},
        {u"libero2"_s, u"a.campo2"_s},
        {u"libero3"_s, u"a.campo3"_s},
        {u"campo1"_s, u"a.campo1"_s},
        {u"campo2"_s, u"a.campo2"_s},
        {u"campo3"_s, u"a.campo3"_s},
        {u"numerico1"_s, u"a.numerico1"_s},
        {u"numerico2"_s, u"a.numerico2"_s},
    };
    return chiavi.value(Preferenze::getPreferenzaString(Definizioni::ORDINA_RIGHE_NUOVO_CAMPO), u"NULL"_s);
}
} // namespace

ListaDi<RigaOrdine> OrdinamentoRighe::getRigheOrdine(const Ordine &ordine)
{
    using Voce = std::pair<QString, std::shared_ptr<RigaOrdine>>;
    std::vector<Voce> voci;
    ResolverGenerico::getInstance().perOgniRiga(
        "SELECT "_L1 + getChiaveOrdinamento()
            + " AS chiave, r.*, a.codice AS codicearticolo FROM righe r LEFT JOIN articoli a ON a.id = r.articolo"
              " WHERE r.ordine = ? AND r.articolo NOT IN (0, '') ORDER BY r.rowid"_L1,
        {ordine.getId()}, [&voci](const Riga &riga) {
            voci.emplace_back(riga.getTesto(0), std::make_shared<RigaOrdine>()).second->getFromRS(riga);
        });
    const bool isCrescente = Preferenze::getPreferenzaBoolean(Definizioni::ORDINA_RIGHE_NUOVO_INVERTI);
    std::ranges::stable_sort(voci, [isCrescente](const Voce &a, const Voce &b) {
        return isCrescente ? a.first < b.first : b.first < a.first;
    });

    ListaDi<RigaOrdine> righe;
    for (Voce &voce : voci)
        righe += std::move(voce.second);
    return righe;
}
