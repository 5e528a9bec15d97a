#pragma once

#include "views/modulo/VoceModulo.h"

#include <span>

/// The fields of the customer record: what each shows, and when it is there.
class CampiCliente
{
public:
    // The fields that rules speak of
    CHIAVE_COME(DENOMINAZIONE, "denominazione");
    CHIAVE_COME(SCONTO, "sconto");
    CHIAVE_COME(PAGAMENTO, "pagamento");
    CHIAVE_COME(LISTINO, "listino");
    CHIAVE_COME(FIDO, "fido");

    static std::span<const VoceModulo> getScheda();
    /// Those of the visit round.
    static std::span<const VoceModulo> getVisite();
};
