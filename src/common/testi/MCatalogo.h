#pragma once

#include "common/testi/M.h"

/// The catalogue's screens, messages and documents: the texts of lang/mcatalogo.it.xml.
class MCatalogo : public M
{
public:
#include "mcatalogo.chiavi"

    // Customers' free fields have a text where the company names them.
    CHIAVE(CLIENTE_CAMPO1);
    CHIAVE(CLIENTE_CAMPO2);
    CHIAVE(CLIENTE_CAMPO3);

    // A number or a letter completes these.
    CHIAVE_COME(CATEGORIE_TUTTE_PREFISSO, "CATEGORIE_TUTTE_");
    CHIAVE_COME(SCONTO_LEGENDA_PREFISSO, "SCONTO_LEGENDA_");
    CHIAVE_COME(ORDINE_CAMPO_, "ORDINE_CAMPO");
};
