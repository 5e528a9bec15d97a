#pragma once

#include "database/DBObject.h"

class Ordine;
class RigaOrdine;

/// Puts an order's lines in the order of a field of their articles, which the settings name.
class OrdinamentoRighe
{
public:
    OrdinamentoRighe() = delete;

    /// The stored lines that have an article. Values compare as texts, the greatest first unless reversed.
    static ListaDi<RigaOrdine> getRigheOrdine(const Ordine &ordine);
};
