#pragma once

#include "control/clienti/DatoMancante.h"

#include <QList>

/// The questions that a company adds to an order, by rules of its own. Most answers belong to the order's visit, and a
/// question rests while a recent visit holds its answer.
class GestoreDatiMancanti
{
public:
    static void aggiungiDatiMancantiPreferenze(QList<DatoMancante> &dati);
    /// Writes the answers into the visit of the open order, which is saved with it.
    static void setDatiMancanti(const QList<DatoMancante> &dati);
};
