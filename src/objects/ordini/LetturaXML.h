#pragma once

#include "control/prezzi/NumeroFinito.h"
#include "database/ResolverGenerico.h"
#include "objects/FigliXML.h"

/// The number of a child element; 0 when it is missing or no number.
inline double leggiNumeroFinito(const ElementoXML &xml, const char *nome)
{
    return numeroFinito(HelperXML::getNumber(xml, nome));
}

/// Puts the records of a file in place of all stored ones, whole or not at all; answers how many they are.
template<class T>
qsizetype sostituisciTabella(const ElementoXML &radice)
{
    const ListaDi<T> nuovi = leggiFigli<T>(radice, T::XML_ROOT);
    ResolverGenerico &resolver = ResolverGenerico::getInstance();
    Transazioni::Punto punto(resolver.getTransazioni());
    resolver.getConnection().esegui(QStringLiteral("DELETE FROM ") + T::tabella().nome());
    for (const std::shared_ptr<T> &nuovo : nuovi)
        nuovo->salva();
    punto.conferma();
    return nuovi.size();
}
