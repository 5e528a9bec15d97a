#pragma once

#include <memory>

class Ordine;
class Soggetto;

/// The newest order of each customer and of each branch.
class UltimiOrdini
{
public:
    /// Whatever its state; none for a record that isn't stored. A branch has its own.
    static std::shared_ptr<Ordine> getUltimoOrdine(const Soggetto &soggetto);
};
