#pragma once

#include "control/prezzi/NumeroFinito.h"
#include "database/ResolverGenerico.h"
#include "objects/FigliXML.h"

/// The number of a child element; 0 when it is missing or no number.
inline double leggiNumeroFinito(const ElementoXML &xml, const char *nome)
{
    return numeroFinito(HelperXML::getNumber(xml, nome));
}

/// The id of a copy's own row, "0" for what no row can have: it becomes a key, and part of file names.
inline QString leggiIdProprio(const ElementoXML &xml)
{
    const QString id = HelperXML::getString(xml, "id");
    return DBObject::isIdProponibile(id) ? id : QStringLiteral("0");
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
