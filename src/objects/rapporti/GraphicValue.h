#pragma once

#include <QString>

/// One point of a series: usually a month, as 2021-03, and its value.
struct GraphicValue
{
    QString label;
    double value = 0;

    friend bool operator==(const GraphicValue &, const GraphicValue &) = default;
};
