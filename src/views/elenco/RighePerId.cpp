#include "views/elenco/RighePerId.h"

RighePerId::RighePerId()
{
    connect(this, &RighePerId::scomparso, this, &RighePerId::rimuovi, Qt::QueuedConnection);
}

void RighePerId::rimuovi(const QString &id)
{
    const int riga = int(m_id.indexOf(id));
    if (riga < 0)
        return;
    beginRemoveRows({}, riga, riga);
    m_id.removeAt(riga);
    endRemoveRows();
}

void RighePerId::setId(const QStringList &id)
{
    beginResetModel();
    m_id = id;
    endResetModel();
}
