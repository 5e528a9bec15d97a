#include "geo/PuntoGeo.h"

#include "common/HelperNumber.h"

#include <cmath>

std::optional<PuntoGeo> PuntoGeo::leggi(QStringView coordinate)
{
    if (coordinate.count(u' ') != 1)
        return std::nullopt;
    const qsizetype spazio = coordinate.indexOf(u' ');
    const PuntoGeo punto{HelperNumber::parse(coordinate.first(spazio)),
                         HelperNumber::parse(coordinate.sliced(spazio + 1))};
    if (punto.latitudine == 0 || punto.longitudine == 0 || !punto.isValido())
        return std::nullopt;
    return punto;
}

bool PuntoGeo::isValido() const
{
    return std::abs(latitudine) <= 90 && std::abs(longitudine) <= 180;
}

QString PuntoGeo::getTesto() const
{
    return HelperNumber::getTesto(latitudine) + u' ' + HelperNumber::getTesto(longitudine);
}
