#include "objects/clienti/SoggettoDescriptor.h"

void SoggettoDescriptor::getFromRS(const Riga &riga)
{
    DBObject::getFromRS(riga);
    m_descrizione = riga.getTesto("cognome");
    for (const char *campo : {"nome", "denominazione"}) {
        const int colonna = riga.getIndice(campo);
        if (colonna >= 0 && !riga.isNullo(colonna))
            m_descrizione = QString(m_descrizione + u' ' + riga.getTesto(colonna)).trimmed();
    }
}
