#include "views/invio/RigheStorico.h"

#include "common/HelperDate.h"
#include "objects/ordini/Ordine.h"

void RigheStorico::setDocumenti(const QList<VecchioOrdineDescriptor> &documenti)
{
    beginResetModel();
    m_documenti = documenti;
    filtra();
    endResetModel();
}

void RigheStorico::setFiltro(const Filtro &filtro)
{
    m_filtro = filtro;
    setDocumenti(m_documenti);
}

void RigheStorico::filtra()
{
    m_mostrati.clear();
    for (qsizetype i = 0; i < m_documenti.size(); ++i) {
        if (isMostrato(*m_documenti.at(i).ordine))
            m_mostrati += i;
    }
}

bool RigheStorico::isMostrato(const Ordine &documento) const
{
    return (m_filtro.dataInizio == 0 || documento.getData() >= HelperDate::getDataMinOrario(m_filtro.dataInizio))
           && (m_filtro.dataFine == 0 || documento.getData() <= HelperDate::getDataMaxOrario(m_filtro.dataFine))
           && documento.getAgente().contains(m_filtro.agente.trimmed(), Qt::CaseInsensitive);
}

void RigheStorico::inverti(int riga)
{
    if (!hasIndex(riga, 0))
        return;
    m_documenti[m_mostrati[riga]].isSelected ^= true;
    Q_EMIT dataChanged(index(riga), index(riga), {Scelto});
}

QStringList RigheStorico::getIdScelti() const
{
    QStringList id;
    for (const qsizetype posto : m_mostrati) {
        if (m_documenti[posto].isSelected)
            id += m_documenti[posto].ordine->getId();
    }
    return id;
}

QVariant RigheStorico::getDato(int riga, int ruolo) const
{
    const VecchioOrdineDescriptor &documento = m_documenti[m_mostrati[riga]];
    const Ordine &ordine = *documento.ordine;
    if (ruolo == Scelto)
        return documento.isSelected;
    if (ruolo == Agente)
        return ordine.getAgente();
    return QStringList{ordine.getTipoDocumento(), QString::number(ordine.getNumeroAssegnato()),
                       HelperDate::getDMY(ordine.getData())}
        .join(u' ');
}
