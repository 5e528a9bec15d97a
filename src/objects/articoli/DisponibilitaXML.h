#pragma once

#include "common/file/HelperXML.h"
#include "common/preferenze/PreferenzeStatiche.h"

/// Reads the stock of an article or a variant from its download element. Where each agent has a stock of his own, the
/// one for everybody is the site's and may go to a numeric field.
template<class Record>
void leggiDisponibilita(Record &record, const ElementoXML &xml)
{
    const double comune = HelperXML::getNumber(xml, "dis");
    if (!PreferenzeStatiche::isDisponibilitaCodiceAgente)
        return record.setDisponibilita(comune);
    const QByteArray propria = "dis_" + PreferenzeStatiche::codiceAgente.toUtf8();
    record.setDisponibilita(HelperXML::getNumber(xml, propria.constData()));
    if (PreferenzeStatiche::disponibilitaSedeCampo == 1)
        record.setNumerico1(comune);
    else if (PreferenzeStatiche::disponibilitaSedeCampo == 2)
        record.setNumerico2(comune);
}
