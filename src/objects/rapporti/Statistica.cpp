#include "objects/rapporti/Statistica.h"

#include "common/file/HelperXML.h"

std::shared_ptr<Statistica> Statistica::getFromXML(const ElementoXML &xml)
{
    const auto blocco = std::make_shared<Statistica>();
    blocco->codice = HelperXML::getString(xml, "cod");
    for (const ElementoXML &serie : HelperXML::getListaElementi(xml, SoggettoRapporto::XML_ROOT))
        blocco->soggettiRapporti.append(SoggettoRapporto::getFromXML(serie));
    std::stable_sort(blocco->soggettiRapporti.begin(), blocco->soggettiRapporti.end(),
                     [](const auto &a, const auto &b) { return a->denominazione < b->denominazione; });
    return blocco;
}
