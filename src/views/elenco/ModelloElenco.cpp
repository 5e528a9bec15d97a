#include "views/elenco/ModelloElenco.h"

#include "common/eccezioni/Tenta.h"

QVariant ModelloElenco::data(const QModelIndex &indice, int ruolo) const
{
    if (m_ruoli.isEmpty())
        m_ruoli = roleNames().keys();
    QVariant dato;
    if (indice.isValid() && indice.row() < getNumeroRighe() && m_ruoli.contains(ruolo))
        tenta([&] { dato = getDato(indice.row(), ruolo); });
    return dato;
}
