#include "objects/catalogo/Sincronizzazione.h"

const Tabella &Sincronizzazione::tabella()
{
    static constexpr Colonna colonne[] = {colonna<&Sincronizzazione::m_codice>("codice", "VARCHAR(255)")};
    static const Tabella tabella{"sincronizzazioni", colonne};
    return tabella;
}
