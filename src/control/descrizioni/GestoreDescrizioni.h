#pragma once

#include "control/descrizioni/DescrizioniArticoli.h"
#include "control/descrizioni/DescrizioniCatalogo.h"
#include "control/descrizioni/DescrizioniClienti.h"
#include "control/descrizioni/DescrizioniListini.h"
#include "control/descrizioni/DescrizioniOrdini.h"
#include "control/descrizioni/DescrizioniRighe.h"
#include "control/descrizioni/DescrizioniSospesi.h"
#include "control/descrizioni/DescrizioniUnita.h"
#include "control/descrizioni/DescrizioniVisite.h"
#include "control/descrizioni/UscitaDescrizioni.h"

class DBObject;

/// Renders every configurable text: a template with tags in square brackets, for one record. The texts of each kind of
/// record are a class of their own; this is their one front.
class GestoreDescrizioni : public DescrizioniArticoli,
                           public DescrizioniCatalogo,
                           public DescrizioniClienti,
                           public DescrizioniSospesi,
                           public DescrizioniVisite,
                           public DescrizioniOrdini,
                           public DescrizioniRighe,
                           public DescrizioniUnita,
                           public DescrizioniListini
{
public:
    GestoreDescrizioni() = delete;

    /// Renders a template, or the configured one when it is a name such as "CATALOGO1", with the tags of the record's
    /// kind. Without a record only the tags that hold everywhere have a value.
    static QString interpreta(const QString &modello, const DBObject *oggetto);
};
