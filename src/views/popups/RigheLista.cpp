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
