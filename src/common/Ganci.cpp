#include "common/Ganci.h"

Ganci Ganci::s_ganci;
