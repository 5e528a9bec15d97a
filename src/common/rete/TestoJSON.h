#pragma once

#include "common/HelperNumber.h"

#include <QJsonValue>

/// A member of a JSON setting or reply as text, whether it was written with quotes or without; "" when it is absent.
inline QString getTestoJSON(const QJsonValue &valore)
{
    return valore.isDouble() ? HelperNumber::getTesto(valore.toDouble()) : valore.toVariant().toString();
}
