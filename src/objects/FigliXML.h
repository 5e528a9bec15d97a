#pragma once

#include "common/file/HelperXML.h"
#include "database/DBObject.h"

/// One new record of each child element of that name.
template<class T>
ListaDi<T> leggiFigli(const ElementoXML &xml, const char *nome)
{
    ListaDi<T> figli;
    for (const ElementoXML &elemento : HelperXML::getListaElementi2(xml, nome)) {
        figli.append(std::make_shared<T>());
        figli.last()->getFromXML(elemento);
    }
    return figli;
}
