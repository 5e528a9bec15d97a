#pragma once

#include "geo/PuntoGeo.h"

#include <QList>

#include <memory>

class Soggetto;

/// A customer whom a search found. It is what his marker needs: of the thousands on a map only few are ever read.
struct SoggettoMappa
{
    QString id;
    std::optional<PuntoGeo> punto; ///< none when his coordinates can't be used

    /// His record as it is now; none when he has been deleted since.
    std::shared_ptr<Soggetto> leggi() const;
};

using SoggettiMappa = QList<SoggettoMappa>;
