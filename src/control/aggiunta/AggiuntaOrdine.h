#pragma once

#include "control/aggiunta/AggiuntaArticolo.h"
#include "control/aggiunta/AggiuntaCondizioni.h"
#include "control/aggiunta/AggiuntaPrezzi.h"
#include "control/aggiunta/AggiuntaQuantita.h"
#include "control/aggiunta/AggiuntaRegole.h"
#include "control/aggiunta/AggiuntaRighe.h"

/// Order entry: one article at a time is made current, gets its quantities and its price, and becomes lines of the open
/// order. Each of these steps is a class of its own over the shared `Immissione`; this is their one front.
class AggiuntaOrdine : public AggiuntaArticolo,
                       public AggiuntaQuantita,
                       public AggiuntaRegole,
                       public AggiuntaPrezzi,
                       public AggiuntaRighe,
                       public AggiuntaCondizioni
{
public:
    AggiuntaOrdine() = delete;
};
