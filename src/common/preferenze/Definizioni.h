#pragma once

#include "common/preferenze/DefinizioniChiavi.h"

/// The vocabulary of the system: setting keys, their defaults, and the codes that travel in data.
class Definizioni : public DefinizioniChiavi
{
public:
};
