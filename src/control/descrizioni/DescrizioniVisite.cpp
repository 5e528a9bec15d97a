#include "control/descrizioni/DescrizioniVisite.h"

#include "common/preferenze/PreferenzeStatiche.h"
#include "common/testi/MCatalogo.h"
#include "control/descrizioni/DescrizioniOrdini.h"
#include "control/descrizioni/TabellaTag.h"
#include "control/descrizioni/ValoriTag.h"
#include "objects/clienti/Soggetto.h"
#include "objects/clienti/Visita.h"
#include "objects/ordini/Ordine.h"

using namespace Qt::StringLiterals;

namespace tagVisita {
using namespace ValoriTag;

/// Either may be missing.
struct Contesto
{
    const Visita *visita;
    const Ordine *ordine;
};

template<auto Lettore, auto Forma = &comeSta>
constexpr QString (*dellaVisita)(const Contesto &) = &di<&Contesto::visita, Lettore, Forma>;

QString getAccontoSeIncasso(const Visita &visita)
{
    return visita.getAcconto() == 0 ? u""_s : TOTALE(visita.getAcconto());
}

QString getTipo(const Visita &visita)
{
    return M::m(visita.getAcconto() == 0 ? MCatalogo::TIPODOCUMENTO_VISITA : MCatalogo::TIPODOCUMENTO_INCASSO);
}

/// The order renders this tag alone: what the visit's tags gave is never read as a template again.
QString getDellOrdine(const Contesto &contesto, const Tag &tag)
{
    return contesto.ordine ? DescrizioniOrdini::elaboraOrdine(tag.getOriginale(), contesto.ordine) : tag.filtra(u""_s);
}

const TabellaTag<Contesto> &tabella()
{
    using V = Visita;
    static const TabellaTag<Contesto> tabella(
        {
            {u"id", dellaVisita<&V::getId>},
            {u"idvi", dellaVisita<&V::getId>},
            {u"type", dellaVisita<&getTipo>},
            {u"acco", dellaVisita<&V::getAcconto, TOTALE>},
            {u"accv", dellaVisita<&getAccontoSeIncasso>},
            {u"data", dellaVisita<&V::getDataEffettiva, DATA>},
            {u"date", dellaVisita<&V::getDataEffettiva, DATA>},
            {u"dato", dellaVisita<&V::getDataPrevista, DATA>},
            {u"note", dellaVisita<&V::getNote>},
            {u"not2", dellaVisita<&V::getNote>},
            {u"sogc", dellaVisita<&di<&V::getSoggetto, &Soggetto::getCodice, &comeSta, V>>},
            {u"sogd", dellaVisita<&di<&V::getSoggetto, &Soggetto::getDenominazione, &comeSta, V>>},
            {u"sedc", dellaVisita<&di<&V::getSede, &Soggetto::getCodice, &comeSta, V>>},
            {u"sedd", dellaVisita<&di<&V::getSede, &Soggetto::getDenominazione, &comeSta, V>>},
        },
        &getDellOrdine);
    return tabella;
}
} // namespace tagVisita

QString DescrizioniVisite::interpretaVisita(const Visita *visita, const QString &modello)
{
    return interpretaVisitaOrdine(visita, nullptr, modello);
}

QString DescrizioniVisite::interpretaVisitaOrdine(const Visita *visita, const Ordine *ordine, const QString &modello)
{
    return tagVisita::tabella().rendi(modello.isNull() ? PreferenzeStatiche::descrizioneVisita : modello,
                                      {visita, ordine});
}

QString DescrizioniVisite::interpretaOggettoInviabile(const DBObject *oggetto)
{
    if (const auto *ordine = dynamic_cast<const Ordine *>(oggetto))
        return DescrizioniOrdini::elaboraOrdine(PreferenzeStatiche::descrizioneInviareOrdine, ordine);
    if (const auto *visita = dynamic_cast<const Visita *>(oggetto))
        return interpretaVisita(visita, PreferenzeStatiche::descrizioneInviareVisita);
    return u""_s;
}
