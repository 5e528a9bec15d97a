#pragma once

class Soggetto;

/// Who may change what in the record of a customer.
class RegoleCliente
{
public:
    static bool isModificabile(const Soggetto &cliente);
    // These need that too.
    static bool isPagamentoModificabile(const Soggetto &cliente);
    static bool isScontoModificabile(const Soggetto &cliente);
    static bool isListinoModificabile(const Soggetto &cliente);
};
