#pragma once

#include "common/preferenze/Preferenze.h"
#include "common/preferenze/PreferenzeStatiche.h"
#include "objects/ResolverCatalogo.h"

/// A company account on its first day: every setting has its default, every table is empty.
inline void apriCatalogoNuovo()
{
    Preferenze::eliminaPreferenze();
    PreferenzeStatiche::inizializza(PreferenzeStatiche::MOTIVO_CAMBIO_ACCOUNT);
    ResolverCatalogo &resolver = ResolverCatalogo::getInstance();
    resolver.eliminaDatabase();
    resolver.inizializza();
}

inline uint contaRighe(const QString &tabella, const QString &condizione = QStringLiteral("1"))
{
    return ResolverGenerico::getInstance().eseguiQueryUpdate(QStringLiteral("SELECT COUNT(*) AS numero FROM ") + tabella
                                                             + QStringLiteral(" WHERE ") + condizione);
}
