#pragma once

#include <QImage>

/// Compares pictures as a person does who looks from a step back: a surface that is missing counts, the smoothing of
/// letters and edges doesn't.
class Confronto
{
public:
    /// "" when they look alike, else where they differ, in points. A point has so many pixels in both.
    static QString getDifferenza(const QImage &una, const QImage &altra, double scala);
};
