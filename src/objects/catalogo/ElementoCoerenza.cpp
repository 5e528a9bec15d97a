#include "objects/catalogo/ElementoCoerenza.h"

#include "database/Istruzione.h"

using namespace Qt::StringLiterals;

void ElementoCoerenza::getFromRS(const Riga &riga)
{
    m_tabella = riga.getTesto("tabella");
    m_idMancante = riga.getTesto("idmancante");
    m_campo = riga.getTesto("campodereferenzia");
    m_soluzione = int(riga.getIntero("soluzione"));
}

QString ElementoCoerenza::toString() const
{
    return u"Tabella: %1, id: %2, soluzione: %3"_s.arg(m_tabella, m_idMancante,
                                                       m_soluzione == SOLUZIONE_DEREFERENZIA
                                                           ? u"dereferenzia campo %1"_s.arg(m_campo)
                                                           : u"elimina id %1"_s.arg(m_idMancante));
}
