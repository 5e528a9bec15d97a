#include "views/prodotto/RigheCorrelati.h"

#include "control/descrizioni/GestoreDescrizioni.h"
#include "control/immagini/GestoreImmaginiArticoli.h"
#include "views/articoli/renderers/MisureTessera.h"

void RigheCorrelati::setElenco(ElencoArticoliPtr elenco)
{
    beginResetModel();
    m_elenco = std::move(elenco);
    endResetModel();
}

void RigheCorrelati::ridisegna()
{
    if (!m_elenco->isEmpty())
        Q_EMIT dataChanged(index(0), index(m_elenco->size() - 1));
}

QVariant RigheCorrelati::getDato(int riga, int ruolo) const
{
    const std::shared_ptr<ImageDescriptor> articolo = m_elenco->at(riga);
    if (ruolo == IMMAGINE) // a thumbnail is sharp enough at this size, and a row of photos would take seconds
        return GestoreImmaginiArticoli::getUrlImmaginePrincipale(*articolo, true);
    if (ruolo == TESTO)
        return GestoreDescrizioni::interpretaCorrelatoTesto(*articolo);
    return SpazioTessere::isPrezzoNascosto() ? QString() : GestoreDescrizioni::interpretaCorrelatoPrezzo(*articolo);
}
