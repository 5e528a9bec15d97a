#pragma once

#include "common/file/TipiXML.h"
#include "common/preferenze/Chiave.h"
#include "objects/rapporti/GraphicValue.h"

#include <QList>

/// One series of a statistics block: the figures of a customer, an agent, a product or a year.
class SoggettoRapporto
{
public:
    static constexpr const char *XML_ROOT = "xss";
    CHIAVE_COME(TIPO_CLIENTE, "Cliente");
    CHIAVE_COME(TIPO_AGENTE, "Agente");
    CHIAVE_COME(TIPO_ORDINI, "Ordini");
    CHIAVE_COME(TIPO_PRODOTTI, "Prodotti");
    // A row of the list asks the chart to show or hide its series.
    CHIAVE(ADD);
    CHIAVE(REMOVE);

    SoggettoRapporto();
    static std::shared_ptr<SoggettoRapporto> getFromXML(const ElementoXML &xml);

    /// Gives every year that the points name all its months, with 0 for the new ones. The points are sorted by label;
    /// those before the start stay out, and the work ends at a label that is no month.
    static void normalizzaValoriMese(QList<GraphicValue> &punti, qsizetype inizio = 0);

    bool isVisibile = true;
    QString tipo;
    QString denominazione;
    QString importo; ///< the total as it is shown
    quint32 color = 0; ///< 0xRRGGBB
    QList<GraphicValue> graphicValues;
    QString label; ///< caption of the total
};
