#include "views/prodotto/RigheCorrelati.h"

#include "control/descrizioni/GestoreDescrizioni.h"
#include "control/immagini/GestoreImmaginiArticoli.h"
#include "views/articoli/renderers/MisureTessera.h"

void RigheCorrelati::setElenco(ElencoArticoliPtr elenco, const QString &idArticolo)
{
    beginResetModel();
    m_elenco = std::move(elenco);
    m_esclusa = m_elenco->indexOf(idArticolo);
    endResetModel();
}

std::shared_ptr<ImageDescriptor> RigheCorrelati::getArticolo(int riga) const
{
    return m_elenco->at(m_esclusa >= 0 && riga >= m_esclusa ? riga + 1 : riga);
}

void RigheCorrelati::ridisegna()
{
    if (getNumeroRighe() > 0)
        Q_EMIT dataChanged(index(0), index(getNumeroRighe() - 1));
}

QVariant RigheCorrelati::getDato(int riga, int ruolo) const
{
    const std::shared_ptr<ImageDescriptor> articolo = getArticolo(riga);
    if (ruolo == IMMAGINE) // a thumbnail is sharp enough at this size, and a row of photos would take seconds
        return GestoreImmaginiArticoli::getUrlImmaginePrincipale(*articolo, true);
    if (ruolo == TESTO)
        return GestoreDescrizioni::interpretaCorrelatoTesto(*articolo);
    return SpazioTessere::isPrezzoNascosto() ? QString() : GestoreDescrizioni::interpretaCorrelatoPrezzo(*articolo);
}
