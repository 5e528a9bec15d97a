#pragma once

#include "objects/rapporti/SoggettoRapporto.h"

/// Invented figures, which show what a report looks like to who has no company yet.
class RapportiStub
{
public:
    static QList<std::shared_ptr<SoggettoRapporto>> getStub();
};
