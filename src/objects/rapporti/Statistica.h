#pragma once

#include "objects/rapporti/SoggettoRapporto.h"

/// A block of ready-made statistics from the company: a title and its series.
class Statistica
{
public:
    static constexpr const char *XML_ROOT = "xstat";

    /// The series come sorted by name.
    static std::shared_ptr<Statistica> getFromXML(const ElementoXML &xml);

    void ordinaPerNome();
    /// Drops the series without points, and gives those by month whole years, in order.
    void normalizzaAnnoMese();

    QString codice; ///< the title
    QList<std::shared_ptr<SoggettoRapporto>> soggettiRapporti;
};
