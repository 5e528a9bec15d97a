#pragma once

#include "objects/rapporti/SoggettoRapporto.h"
#include "views/elenco/RigheDi.h"

#include <QQmlEngine>

/// The series of a report as the rows of its legend, each shown in the chart or hidden.
class RigheSerie : public RigheDi<SoggettoRapporto>
{
    Q_OBJECT
    QML_ELEMENT
    QML_UNCREATABLE("belongs to its screen")
    Q_PROPERTY(bool isQualcunaVisibile READ isQualcunaVisibile NOTIFY daRidisegnare)

public:
    RigheSerie();

    bool isQualcunaVisibile() const { return std::ranges::any_of(getRighe(), &SoggettoRapporto::isVisibile); }

    Q_INVOKABLE void mostraNascondi(int riga);
    /// Hides all while any is shown, else shows all.
    Q_INVOKABLE void mostraNascondiTutte();

Q_SIGNALS:
    void daRidisegnare();

private:
    void setVisibili(int prima, int quante, bool isVisibile);
};
