#include "views/ordini/RigheOrdini.h"

#include "objects/ordini/Ordine.h"
#include "views/ordini/OrdineItemRenderer.h"

void RigheOrdini::setOrdini(const ListaDi<Ordine> &ordini)
{
    beginResetModel();
    m_ordini = ordini;
    m_testi.clear();
    endResetModel();
}

void RigheOrdini::rimuovi(const QString &id)
{
    for (int riga = 0; riga < rowCount(); ++riga) {
        if (m_ordini.at(riga)->getId() != id)
            continue;
        beginRemoveRows({}, riga, riga);
        m_ordini.removeAt(riga);
        endRemoveRows();
        return;
    }
}

void RigheOrdini::rinfresca()
{
    m_testi.clear();
    if (!m_ordini.isEmpty())
        Q_EMIT dataChanged(index(0), index(rowCount() - 1));
}

QHash<int, QByteArray> RigheOrdini::roleNames() const
{
    return {{ID, "idOrdine"}, {TITOLO, "testo"}, {DETTAGLIO, "dettaglio"}, {ICONA, "figura"}};
}

QVariant RigheOrdini::getDato(int riga, int ruolo) const
{
    const Ordine &ordine = *m_ordini.at(riga);
    if (ruolo == ID)
        return ordine.getId();
    if (ruolo == ICONA)
        return OrdineItemRenderer::getIconaStato(ordine);
    QString &testo = m_testi[ordine.getId()];
    if (testo.isEmpty())
        testo = ordine.getDescrizioneOggettoInviabile().trimmed();
    return ruolo == TITOLO ? testo.section(u'\n', 0, 0) : testo.section(u'\n', 1);
}
