#include "views/ordini/RigheOrdini.h"

#include "control/ordini/ElencoOrdini.h"
#include "objects/ordini/Ordine.h"
#include "views/ordini/OrdineItemRenderer.h"

void RigheOrdini::setOrdini(const QStringList &id)
{
    if (id == getId())
        return rinfresca(); // the list stays where it is
    m_letti.clear();
    setId(id);
}

void RigheOrdini::rinfresca()
{
    m_letti.clear();
    if (rowCount() > 0)
        Q_EMIT dataChanged(index(0), index(rowCount() - 1));
}

QHash<int, QByteArray> RigheOrdini::roleNames() const
{
    return {{ID, "idOrdine"}, {TITOLO, "testo"}, {DETTAGLIO, "dettaglio"}, {ICONA, "figura"}};
}

QVariant RigheOrdini::getDato(int riga, int ruolo) const
{
    const QString id = getId(riga);
    if (ruolo == ID)
        return id;
    if (!m_letti.contains(id))
        m_letti.insert(id, leggi(id));
    const Aspetto &aspetto = m_letti[id];
    if (ruolo == ICONA)
        return aspetto.icona;
    return ruolo == TITOLO ? aspetto.testo.section(u'\n', 0, 0) : aspetto.testo.section(u'\n', 1);
}

RigheOrdini::Aspetto RigheOrdini::leggi(const QString &id) const
{
    if (const std::shared_ptr<Ordine> ordine = ElencoOrdini::getFromId(id))
        return {ordine->getDescrizioneOggettoInviabile().trimmed(), OrdineItemRenderer::getIconaStato(*ordine)};
    Q_EMIT scomparso(id);
    return {};
}
