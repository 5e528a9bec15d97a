#include "views/incassi/RigheVisite.h"

#include "common/eccezioni/Tenta.h"
#include "objects/clienti/Visita.h"

void RigheVisite::carica()
{
    setId(Visita::getIdVisiteTutte());
}

std::shared_ptr<Visita> RigheVisite::leggi(const QString &id)
{
    return DBObject::isIdValido(id) ? ResolverGenerico::getInstance().getOggetto<Visita>(id) : nullptr;
}

QVariant RigheVisite::getDato(int riga, int) const
{
    std::shared_ptr<Visita> visita;
    tenta([&] { visita = leggi(getId(riga)); });
    return m_mostra(*(visita ? visita : std::make_shared<Visita>()));
}
