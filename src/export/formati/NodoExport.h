#pragma once

#include "common/file/TipiXML.h"

#include <QString>

/// An element of an export file that is being built. A format lists its fields as a table:
///
///     documento.aggiungi("Row").campi({{"Code", codice}, {"Lot", lotto, !lotto.isEmpty()}});
class NodoExport
{
public:
    struct Campo
    {
        const char *nome;
        QString valore = {};
        bool isScritto = true;
    };
    static Campo seNonVuoto(const char *nome, const QString &valore) { return {nome, valore, !valore.isEmpty()}; }

    explicit NodoExport(const ElementoXML &elemento) : m_elemento(elemento) { }

    /// A new last child, with attributes.
    NodoExport aggiungi(const char *nome, std::initializer_list<Campo> attributi = {}) const;
    /// Children that hold a text each.
    NodoExport campi(std::initializer_list<Campo> campi) const;
    const ElementoXML &getElemento() const { return m_elemento; }

private:
    ElementoXML m_elemento;
};
