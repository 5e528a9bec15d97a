#pragma once

#include "control/ordini/AzioniOrdine.h"
#include "control/ordini/ElencoOrdini.h"
#include "control/ordini/OrdineCorrente.h"
#include "control/ordini/RegoleOrdine.h"
#include "control/ordini/StatiOrdine.h"
#include "control/ordini/UltimiOrdini.h"
#include "objects/ordini/EspansioneRighe.h"

/// The rules around orders, from the open one to the stored ones. Each topic is a class of its own; this is their one
/// front.
class Ordini : public OrdineCorrente,
               public ElencoOrdini,
               public UltimiOrdini,
               public StatiOrdine,
               public RegoleOrdine,
               public AzioniOrdine,
               public EspansioneRighe
{
public:
    Ordini() = delete;
};
