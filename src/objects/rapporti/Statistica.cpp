#include "objects/rapporti/Statistica.h"

#include "common/file/HelperXML.h"

#include <QRegularExpression>

std::shared_ptr<Statistica> Statistica::getFromXML(const ElementoXML &xml)
{
    const auto blocco = std::make_shared<Statistica>();
    blocco->codice = HelperXML::getString(xml, "cod");
    for (const ElementoXML &serie : HelperXML::getListaElementi(xml, SoggettoRapporto::XML_ROOT))
        blocco->soggettiRapporti.append(SoggettoRapporto::getFromXML(serie));
    blocco->ordinaPerNome();
    return blocco;
}

void Statistica::ordinaPerNome()
{
    std::ranges::stable_sort(soggettiRapporti, {}, &SoggettoRapporto::denominazione);
}

void Statistica::normalizzaAnnoMese()
{
    static const QRegularExpression annoMese(QStringLiteral("[0-9]{4}-[0-9]{2}"));
    soggettiRapporti.removeIf([](const auto &serie) { return serie->graphicValues.isEmpty(); });
    for (const std::shared_ptr<SoggettoRapporto> &serie : std::as_const(soggettiRapporti)) {
        QList<GraphicValue> &punti = serie->graphicValues;
        if (!punti.first().label.contains(annoMese))
            continue;
        if (!std::ranges::is_sorted(punti, {}, &GraphicValue::label))
            std::ranges::stable_sort(punti, {}, &GraphicValue::label);
        SoggettoRapporto::normalizzaValoriMese(punti);
    }
}
