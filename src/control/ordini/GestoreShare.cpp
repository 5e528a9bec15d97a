#include "control/ordini/GestoreShare.h"

#include "control/GanciCatalogo.h"

void GestoreShare::share(const QString &file, const ProgressListenerPtr &listener, const QString &mime)
{
    GanciCatalogo::get().condividi(file, listener, mime);
}
