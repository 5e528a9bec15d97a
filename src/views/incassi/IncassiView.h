#pragma once

#include "views/incassi/ElencoVisite.h"

/// What was collected, as the statement leads to it. IncassiPage.qml shows it.
class IncassiView : public ElencoVisite
{
    Q_OBJECT
    QML_ELEMENT
    QML_UNCREATABLE("made by the navigator")

public:
    IncassiView();
};
