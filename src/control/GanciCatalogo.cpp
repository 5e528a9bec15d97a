#include "control/GanciCatalogo.h"

GanciCatalogo GanciCatalogo::s_ganci;
