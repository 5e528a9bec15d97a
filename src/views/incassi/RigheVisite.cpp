#include "views/incassi/RigheVisite.h"

#include "common/eccezioni/Tenta.h"
#include "objects/clienti/Visita.h"

void RigheVisite::carica()
{
    QStringList id = Visita::getIdVisiteTutte();
    beginResetModel();
    m_id = std::move(id);
    endResetModel();
}

std::shared_ptr<Visita> RigheVisite::leggi(const QString &id)
{
    return DBObject::isIdValido(id) ? ResolverGenerico::getInstance().getOggetto<Visita>(id) : nullptr;
}

void RigheVisite::rimuovi(const QString &id)
{
    const int riga = int(m_id.indexOf(id));
    if (riga < 0)
        return;
    beginRemoveRows({}, riga, riga);
    m_id.removeAt(riga);
    endRemoveRows();
}

QVariant RigheVisite::getDato(int riga, int) const
{
    std::shared_ptr<Visita> visita;
    tenta([&] { visita = leggi(m_id.at(riga)); });
    return m_mostra(*(visita ? visita : std::make_shared<Visita>()));
}
