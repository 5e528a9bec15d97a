#pragma once

#include <QString>

#include <optional>

/// A place on the earth, in decimal degrees.
struct PuntoGeo
{
    double latitudine = 0;
    double longitudine = 0;

    /// From the text that a customer keeps. None unless it is two numbers, neither of them 0.
    static std::optional<PuntoGeo> leggi(QStringView coordinate);
    /// Whether there is such a place.
    bool isValido() const;
    QString getTesto() const;
};

/// What a map shows that has no centre of its own.
inline constexpr PuntoGeo CENTRO_ITALIA{41.5, 12.6};
