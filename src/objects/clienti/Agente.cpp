#include "objects/clienti/Agente.h"

#include "common/file/HelperXML.h"

void Agente::getFromXML(const ElementoXML &xml)
{
    DBObject::getFromXML(xml);
    setCodice(HelperXML::getString(xml, "cod"));
    setDescrizione(HelperXML::getString(xml, "des"));
    setProvvigione(HelperXML::getNumber(xml, "pro"));
}
