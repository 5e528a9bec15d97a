#include "views/popups/RigheLista.h"

void RigheLista::setRighe(QList<Riga> righe)
{
    m_righe = std::move(righe);
    filtra({});
}

void RigheLista::setMostra(Mostra mostra)
{
    beginResetModel();
    m_mostra = std::move(mostra);
    endResetModel();
}

void RigheLista::filtra(const QString &testo)
{
    beginResetModel();
    m_visibili.clear();
    for (int i = 0; i < m_righe.size(); ++i) {
        const Riga &riga = m_righe.at(i);
        if (testo.isEmpty()
            || (riga.testo.isEmpty() ? mostraRiga(riga) : riga.testo).contains(testo, Qt::CaseInsensitive))
            m_visibili += i;
    }
    endResetModel();
}

int RigheLista::rowCount(const QModelIndex &genitore) const
{
    return genitore.isValid() ? 0 : int(m_visibili.size());
}

QVariant RigheLista::data(const QModelIndex &indice, int ruolo) const
{
    return ruolo == Qt::DisplayRole ? mostraRiga(m_righe.at(m_visibili.at(indice.row()))) : QVariant();
}
