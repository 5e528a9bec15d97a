#pragma once

#include <memory>

class Ordine;
class Soggetto;

/// The newest order of each customer and of each branch, whatever its state.
class UltimiOrdini
{
public:
    /// For long lists: all are read at once. None for a record that isn't stored. A branch has its own.
    static std::shared_ptr<Ordine> getUltimoOrdine(const Soggetto &soggetto);
    /// Read anew, and only for that branch when one is given. None when it can't be read.
    static std::shared_ptr<Ordine> getUltimoOrdineCliente(const Soggetto *cliente, const Soggetto *sede = nullptr);
};
